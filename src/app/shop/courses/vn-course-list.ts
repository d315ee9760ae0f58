import { ChangeDetectionStrategy, Component, DOCUMENT, computed, inject } from '@angular/core';

import type { ConfigurableProduct } from '../../../contract/store';
import { COURSES, appWith } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { keepChoiceInAddress } from '../../core/choice-in-address';
import { hasCreatePermission } from '../../core/open-box';
import { OutsideStates } from '../../session/outside-states';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { servicesSynchronizer } from '../offers/store-lists';
import { VnOfferCard } from '../offers/vn-offer-card';

/** Tab with the courses of the open box. Their pages and forms open in the store, in another window. */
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
  private readonly outsideStates = inject(OutsideStates);
  /**
   * Whether the user has opened a course for editing in the store. The list is then reloaded whenever this window is
   * shown again.
   */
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
    this.outsideStates.open('vontrelStoreClusterSingleItem', { cluster: 'kestrano', id });
  }

  protected edit({ id }: ConfigurableProduct): void {
    this.isChanging = true;
    const params = { cluster: 'kestrano', id, edit: 'edit' };
    this.outsideStates.open('vontrelStoreClusterSingleItem', params);
  }
}
