import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { mdiMagnify } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnEmpty } from './vn-empty';

/** Placeholder for a list in which nothing matches the search or the filters. */
@Component({
  selector: 'vn-nothing-found',
  imports: [TranslatePipe, VnEmpty],
  template: `
    <vn-empty
      [icon]="icon"
      [heading]="
        search()
          ? ('MISC.NO_RESULTS_FOR' | translate) + ' “' + search() + '”'
          : ('PHRASE.LABEL_177' | translate)
      "
      [text]="filter()"
    >
      <button type="button" class="vn-button quiet" (click)="cleared.emit()">
        {{ (search() ? 'MISC.CLEAR_SEARCH' : 'MISC.CLEAR_FILTER') | translate }}
      </button>
    </vn-empty>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  // An alert is read by screen readers although the focus stays in the search field.
  host: { role: 'alert' },
})
export class VnNothingFound {
  readonly search = input.required<string>();
  /** Description of the active filters. */
  readonly filter = input<string>();
  readonly cleared = output();

  protected readonly icon = mdiMagnify;
}
