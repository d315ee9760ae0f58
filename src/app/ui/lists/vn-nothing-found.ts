import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { mdiMagnify } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnEmpty } from './vn-empty';

/** Stands where a search, or a filter alone, leaves nothing of a list. */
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
  // The focus stays in the search.
  host: { role: 'alert' },
})
export class VnNothingFound {
  readonly search = input.required<string>();
  /** What else narrows the list, in words. */
  readonly filter = input<string>();
  readonly cleared = output();

  protected readonly icon = mdiMagnify;
}
