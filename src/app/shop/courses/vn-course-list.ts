import { ChangeDetectionStrategy, Component, DOCUMENT, computed, inject } from '@angular/core';

import type { ConfigurableProduct } from '../../../contract/store';
import { COURSES, appWith } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { keepChoiceInAddress } from '../../core/choice-in-address';
import { hasCreatePermission } from '../../core/open-box';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { servicesSynchronizer } from '../offers/store-lists';
import { VnOfferCard } from '../offers/vn-offer-card';

/** What is taught in the open box, with the way to the store. */
@Component({
  selector: 'vn-course-list',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnOfferCard],
  templateUrl: './vn-course-list.html',
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(document:visibilitychange)': 'lookAgain()' },
})
export class VnCourseList {
  private readonly box = inject(BoxSyncService).value;
  private readonly document = inject(DOCUMENT);
  private readonly stateRouter = inject(StateRouter);
  /** A form of the store is open in another window, where a course is published as well. */
  private isChanging = false;

  protected readonly app = appWith(COURSES);
  protected readonly list = inject(servicesSynchronizer).offers;
  protected readonly mayEdit = computed(() => hasCreatePermission(this.box() ?? {}));

  constructor() {
    keepChoiceInAddress(this.list, '');
  }

  protected lookAgain(): void {
    if (this.isChanging && !this.document.hidden) {
      void this.list.refresh();
    }
  }

  protected view({ id }: ConfigurableProduct): void {
    void this.stateRouter.openOutside('vontrelStoreClusterSingleItem', { cluster: 'kestrano', id });
  }

  protected edit({ id }: ConfigurableProduct): void {
    this.isChanging = true;
    const params = { cluster: 'kestrano', id, edit: 'edit' };
    void this.stateRouter.openOutside('vontrelStoreClusterSingleItem', params);
  }
}
