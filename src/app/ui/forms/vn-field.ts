import {
  ChangeDetectionStrategy,
  Component,
  Signal,
  ViewEncapsulation,
  computed,
  input,
  signal,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';

export type Problem = 'missing' | 'noEmail' | 'unfit';

let fields = 0;

/**
 * Frame of one form control, with its label, error and hint. The control itself is the content:
 * <vn-field label="Name"><input required [(vnControl)]="name" /></vn-field>
 */
@Component({
  selector: 'vn-field',
  imports: [TranslatePipe],
  template: `
    <ng-content />
    <!-- The asterisk is for the eye: screen readers already say that the control is required. -->
    <label [for]="id"
      >{{ label() }}<span aria-hidden="true">{{ asterisk() }}</span></label
    >
    @let customError = problem() && errors()[problem()!];
    @if (customError) {
      <p [id]="id + '-note'">{{ customError }}</p>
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
  // Encapsulated styles wouldn't apply to the control, which belongs to the parent's template.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.named]': 'placeholder()', '[class.wrong]': 'problem()' },
})
export class VnField {
  readonly label = input.required<string>();
  /** Whether the label has an asterisk. Default: whether the control is required. */
  readonly marked = input<boolean>();
  /** Placeholder of the empty control. By default, the label stands there. */
  readonly placeholder = input<string>();
  /** Text below the control. It also serves as the error for an invalid value, unless `errors` has a text for that. */
  readonly hint = input('');
  /** Errors that replace the default ones. */
  readonly errors = input<Partial<Record<Problem, string>>>({});

  readonly id = `vn-field-${++fields}`;
  /** The `vnControl` directive of the control, which sets this itself. */
  readonly control = signal<{ required: Signal<boolean> } | undefined>(undefined);
  protected readonly asterisk = computed(() => ((this.marked() ?? this.control()?.required()) ? ' *' : ''));
  /** Current error of the control, set by its `vnControl` directive. */
  readonly problem = signal<Problem | undefined>(undefined);
}
