import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  input,
  model,
  signal,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';

/**
 * Checkbox with its label as the content. `isSwitch` displays it as a switch, for settings that take effect at once
 * instead of when a form is submitted.
 */
@Component({
  selector: 'vn-tick',
  imports: [TranslatePipe],
  template: `
    <label>
      <input
        #box
        type="checkbox"
        [attr.role]="isSwitch() ? 'switch' : null"
        [disabled]="disabled()"
        [required]="required()"
        [checked]="checked()"
        [attr.aria-invalid]="isMissing() || null"
        (change)="checked.set(box.checked)"
        (invalid)="isAsked.set(true)"
      />
      <span>
        <ng-content />
        @if (isMissing()) {
          <em>{{ 'MISC.REQUIRED' | translate }}</em>
        }
      </span>
    </label>
  `,
  styleUrls: ['./vn-tick.scss', './switch.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTick {
  readonly required = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly isSwitch = input(false, { transform: booleanAttribute });
  readonly checked = model(false);

  protected readonly isAsked = signal(false);
  protected readonly isMissing = computed(() => this.required() && this.isAsked() && !this.checked());
}
