import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';

import type { TaskAnswer } from '../../../../contract/tasks';
import { formatPunctually } from '../../../core/dates';
import { nextFrame } from '../../../core/next-frame';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { answerStates, statusTexts } from '../../../ui/attachments/task-status';
import { VnAvatar } from '../../../ui/vn-avatar';

/** In rows. The styles know how high it is. */
const PART = 20;

/** Who has handed in a homework, with the newest answer of each. Lectures have hundreds: a row holds little. */
@Component({
  selector: 'vn-submissions',
  imports: [TranslatePipe, VnAvatar],
  template: `
    <table [class.complete]="isComplete()">
      <thead>
        <tr>
          <th>{{ 'PHRASE.SUBMITTED_BY' | translate }}</th>
          <th>{{ 'PHRASE.HOMEWORK_STATUS' | translate }}</th>
          <th>{{ 'PHRASE.SUBMITTED_ON' | translate }}</th>
          <th class="vn-unseen">{{ 'PHRASE.ACTION' | translate }}</th>
        </tr>
      </thead>
      @for (part of parts(); track $index) {
        <tbody>
          @for (answer of part; track answer.user_id) {
            @let state = states[answer.status];
            <tr>
              <td class="who">
                @if (isComplete()) {
                  <vn-avatar [name]="answer.submitted_by" [image]="answer.submitted_by_image" />
                }
                <span [id]="'student-' + answer.user_id">{{ answer.submitted_by }}</span>
              </td>
              <td>
                <span class="badge" [class]="state">{{ texts[state] | translate }}</span>
              </td>
              <td class="when">{{ moment(answer.created_on) }}</td>
              <td class="actions">
                <button
                  type="button"
                  class="vn-button quiet"
                  [id]="'answers-of-' + answer.user_id"
                  [attr.aria-describedby]="'student-' + answer.user_id"
                  (click)="chosen.emit(answer)"
                >
                  ({{ answer.total_answers }}) {{ 'VERBS.VIEW' | translate }}
                </button>
              </td>
            </tr>
          }
        </tbody>
      }
    </table>
  `,
  styleUrls: ['../../../ui/attachments/task-badge.scss', './answers.scss', './vn-submissions.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSubmissions {
  private readonly lang = inject(Translations).lang;

  readonly newest = input.required<readonly TaskAnswer[]>();
  readonly chosen = output<TaskAnswer>();

  /** What is out of sight costs the browser little at first, and the less the fewer parts there are. */
  protected readonly parts = computed(() => {
    const answers = this.newest();
    return Array.from({ length: Math.ceil(answers.length / PART) }, (_, index) =>
      answers.slice(index * PART, (index + 1) * PART),
    );
  });
  protected readonly states = answerStates;
  protected readonly texts = statusTexts;
  /**
   * With pictures, and laid out wherever it is: after the words, which a slow device has drawn by then. Otherwise each
   * part would hold up scrolling, and screen readers would know only of those in sight.
   */
  protected readonly isComplete = signal(false);

  constructor() {
    void nextFrame().then(() => this.isComplete.set(true));
  }

  protected moment(text: string): string {
    return formatPunctually(text, this.lang());
  }
}
