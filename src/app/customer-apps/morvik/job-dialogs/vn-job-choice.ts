import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';

import type { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnLoading } from '../../../ui/vn-loading';

export interface Choice {
  readonly id: string;
  readonly name: string;
}

/**
 * Selects the operator, the station or the operation of a job. If the options load slowly or fail to load, the rest of
 * the form can still be used.
 */
@Component({
  selector: 'vn-job-choice',
  imports: [TranslatePipe, VnControl, VnField, VnLoading],
  template: `
    <vn-field [label]="label()" [errors]="{ missing: 'MORVIK.PHRASE.LABEL_42' | translate }">
      <select required [(vnControl)]="chosen">
        <option value=""></option>
        @if (from().underWay()) {
          <option disabled>{{ 'VERBS.LOADING' | translate }}</option>
        }
        @for (choice of choices(); track choice.id) {
          <!-- Mark the chosen option itself: the select ignores its value while the options are loading. -->
          <option [value]="choice.id" [selected]="choice.id === chosen()">
            {{ choice.name || ('VERBS.LOADING' | translate) }}
          </option>
        }
      </select>
    </vn-field>
    @if (from().failure()) {
      <vn-loading class="line" [of]="from()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.5rem;
      align-content: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnJobChoice {
  readonly label = input.required<string>();
  readonly from = input.required<Loading<readonly Choice[]>>();
  /** The original operator, station or operation of the job, which may be missing among the options. */
  readonly own = input.required<Choice>();
  readonly chosen = model.required<string>();

  protected readonly choices = computed(() => {
    const offered = this.from().answer() ?? [];
    const chosen = this.chosen();
    // Restored input may name an option that isn't loaded yet. Without it, the form would seem incomplete.
    const isRestored = !this.from().answer() && chosen && chosen !== this.own().id;
    const { id, name } = isRestored ? { id: chosen, name: '' } : this.own();
    // Show the id if there is no name, but not while names are still loading.
    const known = { id, name: name || (this.from().underWay() ? '' : id) };
    return id && !offered.some((choice) => choice.id === id) ? [...offered, known] : offered;
  });
}
