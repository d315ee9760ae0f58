/*
 * Derives the heading, the link and the list from the one Oxel that the parent passes in. The id
 * is handed on as a signal, so the same panel can serve another Oxel when the selection changes.
 * Closing is only reported: the parent decides whether the panel goes away.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { mdiClose } from '@mdi/js';

import type { OxelRow } from '../../../contract/boxes';
import { appAddress } from '../../core/app-address';
import { CONTEXTS, appWith } from '../../core/apps';
import { askForBox } from '../../core/ask-for-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { FIRST_BOXES } from '../../stores/boxes-service';
import { contextList } from '../../stores/context-list';
import { VnBoxCard } from '../../ui/boxes/vn-box-card';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnIcon } from '../../ui/vn-icon';
import { VnSummaryRow } from '../vn-summary-row';

/** Panel with the first contexts of the Oxel that is selected in the row above. */
@Component({
  selector: 'vn-vontrel-summary-content-detail',
  imports: [TranslatePipe, VnBoxCard, VnCardOf, VnIcon, VnSummaryRow],
  template: `
    <vn-summary-row
      [heading]="('INSIDE_PAGE.SUMMARY_PLACE.CONTEXTS_TXT' | translate) + ' in ' + oxel().name"
      [icon]="app.icon"
      [address]="address()"
      [list]="list"
      [card]="card"
      [empty]="'INSIDE_PAGE.SUMMARY_OXEL.NO_CONTEXT' | translate"
      [level]="3"
    >
      <button
        action
        type="button"
        class="vn-icon-button"
        [attr.aria-label]="
          ('VERBS.CLOSE' | translate) + ': ' + ('INSIDE_PAGE.SUMMARY_PLACE.CONTEXTS_TXT' | translate)
        "
        (click)="closed.emit()"
      >
        <vn-icon [path]="icon" />
      </button>
    </vn-summary-row>
    <ng-template #card [vnCardOf]="list" let-context>
      <vn-box-card [box]="context" [hasWhere]="false" />
    </ng-template>
  `,
  styleUrl: './vn-vontrel-summary-content-detail.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryContentDetail {
  readonly oxel = input.required<OxelRow>();
  readonly closed = output();

  /**
   * Narrows the row to its id. A computed signal tells its readers only of a different value, so
   * when Oxel 7 is merely renamed, the heading changes while the address and the list see no
   * change.
   */
  private readonly id = computed(() => this.oxel().id);
  protected readonly app = appWith(CONTEXTS);
  protected readonly address = computed(() => appAddress(this.id(), this.app.uri));
  /**
   * Both functions get the signal itself and not its value, because a required input can't be read
   * yet while the fields are being initialized. `FIRST_BOXES` is also the page size of the row of
   * Oxels.
   */
  protected readonly list = askForBox(
    contextList(this.id, { order: 'datefirst', perPage: FIRST_BOXES, isPreview: true }),
    this.id,
  );
  protected readonly icon = mdiClose;
}
