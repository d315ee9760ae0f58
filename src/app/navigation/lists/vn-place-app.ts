/*
 * Loads the user's Oxels page by page into one growing list, limited to the current cluster if
 * there is one. The synchronizer keeps the list up to date while the page is open, and a
 * subscription adds new Oxels as they are announced. The template gets the list, its view setting
 * and a label that names the cluster.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mdiHexagonOutline } from '@mdi/js';

import type { OxelRow } from '../../../contract/boxes';
import { MY_OXELS } from '../../core/apps';
import { Broadcaster } from '../../core/broadcaster';
import { keepChoiceInAddress } from '../../core/choice-in-address';
import { PagedList } from '../../core/paged-list';
import { keptSignal } from '../../session/kept-signal';
import { LocalStorageSrv } from '../../session/local-storage-srv';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { BoxesService } from '../../stores/boxes-service';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { VnBoxCard } from '../../ui/boxes/vn-box-card';
import { VnCardList } from '../../ui/lists/vn-card-list';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnNothingFound } from '../../ui/lists/vn-nothing-found';
import { ListView, VnGenericSearch } from '../../ui/search/vn-generic-search';
import { CapitalPipe } from '../../ui/text/capital-pipe';

/** The Oxels that the user belongs to. An Oxel is the topmost box of a tree. */
@Component({
  selector: 'vn-place-app',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnBoxCard,
    VnCardList,
    VnCardOf,
    VnEmpty,
    VnGenericSearch,
    VnNothingFound,
  ],
  templateUrl: './vn-place-app.html',
  styleUrl: '../../ui/lists/vn-list-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlaceApp {
  private readonly broadcaster = inject(Broadcaster);
  private readonly boxesService = inject(BoxesService);
  private readonly translations = inject(Translations);
  private readonly cluster = inject(LocalStorageSrv).cluster;

  /**
   * The cluster is read at each request, not when the list is created. Without a cluster its id is
   * undefined.
   */
  protected readonly list = new PagedList<OxelRow>(
    (query) => this.boxesService.getPlaces(query, { cluster: this.cluster()?.id }),
    // The request contains no page size, since the service decides it. A page of fewer than 12 Oxels is the last one.
    { order: 'savedorder', perPage: 12, grows: true },
  );
  protected readonly view = keptSignal<ListView>('oxelsView', 'default');
  /**
   * Undefined without a cluster; otherwise the translated phrase, a space and the title of the
   * cluster.
   */
  protected readonly onlyHere = computed(() => {
    const cluster = this.cluster();
    return cluster && `${this.translations.get('PHRASE.LABEL_344')} ${cluster.title}`;
  });
  protected readonly icon = mdiHexagonOutline;

  /**
   * `takeUntilDestroyed` without an argument needs an injection context, so the subscription is
   * made here and ends with the component.
   */
  constructor() {
    const boxesSynchronizer = inject(BoxesSynchronizer);
    boxesSynchronizer.keepInStep(this.list);
    boxesSynchronizer
      .on('placeAdded')
      .pipe(takeUntilDestroyed())
      .subscribe((oxel) => this.list.add(oxel));
    keepChoiceInAddress(this.list);
  }

  /**
   * Only broadcasts the wish to create an Oxel and adds nothing to the list itself. The
   * subscription to `placeAdded` does that once the Oxel is announced.
   */
  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: MY_OXELS });
  }
}
