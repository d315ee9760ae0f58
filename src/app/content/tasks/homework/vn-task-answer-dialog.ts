/*
 * Lets a teacher edit the status and comment of one answer and saves them through `Editing`. On
 * saving, the current answer is read with `find`, merged with the edits, sent to the service and
 * then handed to `take`. In `VnHomeworkAnswers`, `take` updates the row and makes reading the
 * answer again unnecessary.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { AnswerStatus, TaskAnswer } from '../../../../contract/tasks';
import { mergeChanges } from '../../../core/merge-changes';
import { updated } from '../../../session/with-defaults';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { AttachmentsService } from '../../../stores/attachments-service';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';

/**
 * `status` is widened to a plain string for the form, so `save` has to cast it back.
 */
type Check = Pick<TaskAnswer, 'comment'> & { status: string };

const checkOf = ({ status, comment }: TaskAnswer): Check => ({ status, comment });

/** Dialog in which a teacher marks an answer as checked and comments on it. */
@Component({
  selector: 'vn-task-answer-dialog',
  imports: [TranslatePipe, VnControl, VnDialog, VnEditing, VnField],
  templateUrl: './vn-task-answer-dialog.html',
  styles: `
    form {
      width: min(22rem, 100vw - 5rem);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskAnswerDialog {
  private readonly attachmentsService = inject(AttachmentsService);

  readonly answer = input.required<TaskAnswer>();
  /** Reads the current state of the answer from the service. */
  readonly find = input.required<() => Promise<TaskAnswer | undefined>>();
  /** Receives the saved answer, even if the dialog was closed while it was being saved. */
  readonly take = input.required<(saved: TaskAnswer) => void>();
  readonly closed = output<unknown>();

  protected readonly editing = new Editing<Check, TaskAnswer>({
    key: ({ id }) => `answer ${id}`,
    record: this.answer,
    values: checkOf,
    name: () => this.answer().submitted_by,
    labels: { status: 'PHRASE.HOMEWORK_STATUS', comment: 'PHRASE.SHORT_COMMENT' },
    // The first call reads the input, the second runs the function it holds. The arrow delays
    // both, as a required input can't be read while the class is being constructed.
    find: () => this.find()(),
    change: (before, after) => this.save(before, after),
  });

  private async save(before: Check, after: Check): Promise<void> {
    // Falls back to the answer the dialog was opened with if `find` returns nothing. If `find`
    // rejects, nothing has been written yet.
    const now = checkOf((await this.find()()) ?? this.answer());
    const { status, comment } = mergeChanges(before, after, now);
    const change = { status: status as AnswerStatus, comment };
    const saved = await this.attachmentsService.updateTaskAnswer(this.answer().id, change);
    // Reached only after a successful update; otherwise `take` isn't called.
    this.take()(updated({ ...this.answer(), ...change }, saved));
  }
}
