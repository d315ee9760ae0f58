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

/** Who has done a job, where, or what it was. Its list may come late, or fail: that holds nothing else back. */
@Component({
  selector: 'vn-job-choice',
  imports: [TranslatePipe, VnControl, VnField, VnLoading],
  template: `
    <vn-field [label]="label() + ' *'" [words]="{ missing: 'MORVIK.PHRASE.LABEL_42' | translate }">
      <select required [(vnControl)]="chosen">
        <option value=""></option>
        @if (from().underWay()) {
          <option disabled>{{ 'VERBS.LOADING' | translate }}</option>
        }
        @for (choice of choices(); track choice.id) {
          <!-- They may come after what was chosen before. -->
          <option [value]="choice.id" [selected]="choice.id === chosen()">{{ choice.name }}</option>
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
  /** What the job had before. It may no longer be offered. */
  readonly own = input.required<Choice>();
  readonly chosen = model.required<string>();

  protected readonly choices = computed(() => {
    const offered = this.from().answer() ?? [];
    const { id, name } = this.own();
    // Its number says little, but more than nothing where no name will come.
    const own = { id, name: name || (this.from().underWay() ? '' : id) };
    return id && !offered.some((choice) => choice.id === id) ? [...offered, own] : offered;
  });
}
