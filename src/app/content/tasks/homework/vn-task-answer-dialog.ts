import { ChangeDetectionStrategy, Component, OnInit, inject, input, output, signal } from '@angular/core';

import type { AnswerStatus, TaskAnswer } from '../../../../contract/tasks';
import { Sending } from '../../../core/sending';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { UnsavedWords } from '../../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnForm } from '../../../ui/forms/vn-form';
import { VnSaveBar } from '../../../ui/forms/vn-save-bar';
import { ToasterService } from '../../../ui/toaster-service';
import { Rewriting } from '../../rewriting';
import { AttachmentsService } from './attachments-service';

type Check = Pick<TaskAnswer, 'comment'> & { status: string };

/** What a teacher says of an answer. Closes with the answer as it was saved last, if it was. */
@Component({
  selector: 'vn-task-answer-dialog',
  imports: [TranslatePipe, VnControl, VnDialog, VnField, VnForm, VnSaveBar],
  templateUrl: './vn-task-answer-dialog.html',
  styles: `
    form {
      display: grid;
      gap: 1rem;
      width: min(22rem, 100vw - 5rem);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskAnswerDialog implements OnInit {
  private readonly attachmentsService = inject(AttachmentsService);
  private readonly toasterService = inject(ToasterService);

  readonly answer = input.required<TaskAnswer>();
  readonly closed = output<TaskAnswer | undefined>();

  protected readonly form = new Rewriting<Check, TaskAnswer>(this.answer, ({ status, comment }) => ({
    status,
    comment: comment ?? '',
  }));
  protected readonly saved = signal<TaskAnswer | undefined>(undefined);
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(() => `answer ${this.answer().id}`, this.form.changes);

  ngOnInit(): void {
    this.form.write(this.unsaved.giveBack());
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const words = this.form.words();
    const change = { ...words, status: words.status as AnswerStatus };
    const send = async () =>
      this.saved.set(await this.attachmentsService.updateTaskAnswer(this.answer().id, change));
    if (await this.saving.run(send)) {
      this.form.before.set(words);
      this.toasterService.done('MISC.SAVED', this.answer().submitted_by);
      // Or whoever went on writing meanwhile would lose that.
      if (!this.form.changes()) {
        dialog.close();
      }
    }
  }
}
