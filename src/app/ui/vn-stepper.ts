/*
 * Renders a numbered list of steps and, above it, a line with the position and name of the current
 * one. Both follow from comparing indexes with `current`: lower ones get a check mark instead of
 * their number, and the equal one is marked for screen readers. The parent owns `current`; nothing
 * here changes it.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
import { Translations } from '../startup/translations';
import { check } from './icons';
import { VnIcon } from './vn-icon';

/** Steps of a longer process, with the current one highlighted. */
@Component({
  selector: 'vn-stepper',
  imports: [TranslatePipe, VnIcon],
  template: `
    @if (steps()[current()]; as name) {
      <p>
        {{ place() }}
        <strong>{{ name }}</strong>
      </p>
    }
    <ol>
      @for (step of steps(); track $index) {
        <li [class.done]="$index < current()" [attr.aria-current]="$index === current() ? 'step' : null">
          <span class="sign">
            @if ($index < current()) {
              <vn-icon [path]="check" />
            } @else {
              {{ $index + 1 }}
            }
          </span>
          <span class="name">{{ step }}</span>
          @if ($index < current()) {
            <span class="vn-unseen">({{ 'VERBS.DONE' | translate }})</span>
          }
        </li>
      }
    </ol>
  `,
  styleUrl: './vn-stepper.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnStepper {
  private readonly translations = inject(Translations);

  readonly steps = input.required<readonly string[]>();
  /** Index of the current step. Equals the number of steps once all are done. */
  readonly current = input.required<number>();

  /**
   * Counts from 1, while `current` counts from 0: index 1 of 4 steps gives "2" and "4" between the
   * translated words. Once `current` equals the number of steps, the template finds no name and
   * drops the whole line, so "5" of "4" isn't shown.
   */
  protected readonly place = computed(() => {
    const [step, of] = [this.translations.get('MISC.STEP'), this.translations.get('MISC.STEP_OF')];
    return `${step} ${this.current() + 1} ${of} ${this.steps().length}:`;
  });
  protected readonly check = check;
}
