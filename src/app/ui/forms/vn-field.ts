import { ChangeDetectionStrategy, Component, ViewEncapsulation, input, signal } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';

export type Problem = 'missing' | 'noEmail' | 'unfit';

let fields = 0;

/**
 * The frame of one control of a form: its name, what it lacks, a hint. The control itself stands inside:
 * <vn-field label="Name"><input required [(vnControl)]="name" /></vn-field>
 */
@Component({
  selector: 'vn-field',
  imports: [TranslatePipe],
  template: `
    <ng-content />
    <label [for]="id">{{ label() }}</label>
    @let word = problem() && words()[problem()!];
    @if (word) {
      <p [id]="id + '-note'">{{ word }}</p>
      @if (hint()) {
        <p class="hint">{{ hint() }}</p>
      }
    } @else if (problem() === 'missing') {
      <p [id]="id + '-note'">{{ 'MISC.REQUIRED' | translate }}</p>
    } @else if (problem() === 'noEmail') {
      <p [id]="id + '-note'">{{ 'MISC.NO_EMAIL' | translate }}</p>
    } @else if (hint()) {
      <p [id]="id + '-note'">{{ hint() }}</p>
    }
  `,
  styleUrl: './vn-field.scss',
  // The control comes from outside, beyond the reach of a view's own styles.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.named]': 'placeholder()', '[class.wrong]': 'problem()' },
})
export class VnField {
  readonly label = input.required<string>();
  /** Shown in the empty control, below its name. Without one the name itself stands there. */
  readonly placeholder = input<string>();
  /** Always there; also what is said of a text that does not fit, unless there are words for it. */
  readonly hint = input('');
  /** What is said of a problem, in the place of what every field says. */
  readonly words = input<Partial<Record<Problem, string>>>({});

  readonly id = `vn-field-${++fields}`;
  /** Told by the control inside. */
  readonly problem = signal<Problem | undefined>(undefined);
}
