import { ChangeDetectionStrategy, Component, OnInit, inject, input, output, signal } from '@angular/core';

import type { AnswerStatus, TaskAnswer } from '../../../../contract/tasks';
import { besideOthers } from '../../../core/beside-others';
import { Sending } from '../../../core/sending';
import { holdSession } from '../../../session/hold-session';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { AttachmentsService } from '../../../stores/attachments-service';
import { UnsavedWords } from '../../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnForm } from '../../../ui/forms/vn-form';
import { VnSaveBar } from '../../../ui/forms/vn-save-bar';
import { ToasterService } from '../../../ui/toaster-service';
import { Rewriting } from '../../rewriting';

type Check = Pick<TaskAnswer, 'comment'> & { status: string };

const checkOf = ({ status, comment }: TaskAnswer): Check => ({ status, comment: comment ?? '' });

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
  /** The answer as it is stored by now. */
  readonly find = input.required<() => Promise<TaskAnswer | undefined>>();
  readonly closed = output<TaskAnswer | undefined>();

  protected readonly form = new Rewriting<Check, TaskAnswer>(this.answer, checkOf);
  protected readonly saved = signal<TaskAnswer | undefined>(undefined);
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(() => `answer ${this.answer().id}`, this.form.changes);

  ngOnInit(): void {
    this.form.write(this.unsaved.giveBack());
    void this.form.readAnew(this.find()());
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const words = this.form.words();
    const before = this.form.before();
    const checkSession = holdSession();
    const send = async () => {
      const now = checkOf((await this.find()()) ?? this.answer());
      checkSession();
      const { status, comment } = besideOthers(before, words, now);
      const change = { status: status as AnswerStatus, comment };
      this.saved.set(await this.attachmentsService.updateTaskAnswer(this.answer().id, change));
    };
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
