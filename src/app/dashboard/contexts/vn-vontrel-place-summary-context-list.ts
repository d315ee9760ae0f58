import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { appAddress } from '../../core/app-address';
import { CONTEXTS, appWith } from '../../core/apps';
import { Broadcaster } from '../../core/broadcaster';
import { OpenBox, hasCreatePermission } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnBoxCard } from '../../ui/boxes/vn-box-card';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnSummaryRow } from '../vn-summary-row';
import { BoxFigures } from '../welcome/box-figures';

/** Row with the first contexts directly inside the open box. */
@Component({
  selector: 'vn-vontrel-place-summary-context-list',
  imports: [TranslatePipe, VnBoxCard, VnCardOf, VnSummaryRow],
  template: `
    <vn-summary-row
      [heading]="'INSIDE_PAGE.MESSAGE_OXEL.CONTEXT_INSIDE' | translate"
      [icon]="app.icon"
      [address]="address()"
      [list]="list"
      [card]="card"
      [empty]="'INSIDE_PAGE.SUMMARY_OXEL.NO_CONTEXT' | translate"
      [mayCreate]="mayCreate()"
      (createWanted)="create()"
    />
    <ng-template #card [vnCardOf]="list" let-context
      ><vn-box-card [box]="context" [hasWhere]="false"
    /></ng-template>
  `,
  styleUrl: './vn-vontrel-place-summary-context-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelPlaceSummaryContextList {
  private readonly broadcaster = inject(Broadcaster);

  readonly box = input.required<OpenBox>();

  protected readonly list = inject(BoxFigures).contexts;
  protected readonly app = appWith(CONTEXTS);
  protected readonly address = computed(() => appAddress(this.box().objid, this.app.uri));
  protected readonly mayCreate = computed(() => hasCreatePermission(this.box()));

  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: CONTEXTS });
  }
}
