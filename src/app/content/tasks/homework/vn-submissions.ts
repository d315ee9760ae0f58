/*
 * Renders one row for each answer in the given `HeldList` and emits the answer whose button is
 * clicked. It loads nothing and remembers no choice; both are left to the component around it. The
 * button ids, such as `answers-of-7` for user 7, are what `VnHomeworkAnswers.showAll` looks up to
 * return the focus, so the two must change together.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { TaskAnswer } from '../../../../contract/tasks';
import { formatPunctually } from '../../../core/dates';
import { minutes } from '../../../core/minutes';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { stateOf, statusTexts } from '../../../ui/attachments/task-status';
import type { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { VnAvatar } from '../../../ui/vn-avatar';

/**
 * Table of the students who have handed in their homework, with the newest answer of each. Its cells are simple, since
 * a lecture may have hundreds of students.
 */
@Component({
  selector: 'vn-submissions',
  imports: [TranslatePipe, VnAvatar, VnColumn, VnTable],
  template: `
    <vn-table [label]="'PHRASE.HOMEWORK_SUBMITTED_BY' | translate" [list]="list()">
      <div *vnColumn="let answer of list(); name: 'PHRASE.SUBMITTED_BY' | translate" class="who">
        <vn-avatar [name]="answer.submitted_by" [image]="answer.submitted_by_image" />
        <span [id]="'student-' + answer.user_id">{{ answer.submitted_by }}</span>
      </div>
      <span
        *vnColumn="let answer of list(); name: 'PHRASE.HOMEWORK_STATUS' | translate; as: 'state'"
        class="badge"
        [class]="stateOf(answer.status)"
      >
        {{ texts[stateOf(answer.status)] | translate }}
      </span>
      <span *vnColumn="let answer of list(); name: 'PHRASE.SUBMITTED_ON' | translate" class="when">
        {{ moment(answer.created_on) }}
      </span>
      <button
        *vnColumn="let answer of list(); name: 'PHRASE.ACTION' | translate; as: 'deeds'"
        type="button"
        class="vn-button quiet"
        [id]="'answers-of-' + answer.user_id"
        [attr.aria-describedby]="'student-' + answer.user_id"
        (click)="chosen.emit(answer)"
      >
        ({{ answer.total_answers }}) {{ 'VERBS.VIEW' | translate }}
      </button>
    </vn-table>
  `,
  styleUrls: ['../../../ui/attachments/task-badge.scss', './answers.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSubmissions {
  private readonly lang = inject(Translations).lang;
  private readonly now = minutes();

  readonly list = input.required<HeldList<TaskAnswer>>();
  /**
   * Carries the whole answer, since `VnHomeworkAnswers.show` keeps it as the chosen student and
   * later reads its `user_id` and `submitted_by`.
   */
  readonly chosen = output<TaskAnswer>();

  /**
   * Templates reach only class members, hence these two fields. The result of `stateOf` serves
   * both as the badge's CSS class and as the key into `texts`.
   */
  protected readonly stateOf = stateOf;
  protected readonly texts = statusTexts;

  /**
   * Reads both signals during rendering, so a new language or a new time refreshes the cells under
   * `OnPush`, even though no input has changed.
   */
  protected moment(text: string): string {
    return formatPunctually(text, this.lang(), this.now().getTime());
  }
}
