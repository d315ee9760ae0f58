import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { mdiFileTreeOutline } from '@mdi/js';
import { merge } from 'rxjs';

import type { ContextRow } from '../../../contract/boxes';
import { appAddress } from '../../core/app-address';
import { CONTEXTS, apps } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { hasCreatePermission } from '../../core/open-box';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxesService } from '../../stores/boxes-service';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { VnBoxCard } from '../../ui/boxes/vn-box-card';
import { focusBeside } from '../../ui/focus-beside';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import type { ListView } from '../../ui/search/vn-generic-search';

/** What lies below the open box. */
@Component({
  selector: 'vn-contexts',
  imports: [RouterLink, TranslatePipe, VnBoxCard, VnCardOf, VnListPage],
  templateUrl: './vn-contexts.html',
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnContexts {
  private readonly boxesService = inject(BoxesService);
  private readonly openBox = inject(BoxSyncService).value;

  /** The page stands for one box as long as it lives. */
  protected readonly box = this.openBox()!;
  protected readonly app = apps[CONTEXTS];
  protected readonly home = appAddress(this.box.objid);
  protected readonly mayCreate = computed(() => hasCreatePermission(this.openBox() ?? this.box));
  protected readonly list = new PagedList<ContextRow>(
    (query) => this.boxesService.getBoxes(Number(this.box.objid), query),
    { order: 'datefirst' },
  );
  protected readonly view = signal<ListView>('default');
  protected readonly icon = mdiFileTreeOutline;

  constructor() {
    const boxesSynchronizer = inject(BoxesSynchronizer);
    boxesSynchronizer.keepInStep(this.list);
    merge(boxesSynchronizer.on('boxDeleted'), boxesSynchronizer.on('contextMoved'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.refresh());
    boxesSynchronizer
      .on('contextAdded')
      .pipe(takeUntilDestroyed())
      .subscribe((context) => this.show(context));
    void this.list.restart();
  }

  private async refresh(): Promise<void> {
    await this.list.refresh();
    // The card that is about to leave may have the focus.
    await focusBeside()();
  }

  /** The new one stands first, unless the user has chosen what to see. */
  private show({ parentid }: ContextRow): void {
    const { search, order } = this.list.choice();
    if (!search && sameId(parentid, this.box.objid)) {
      void this.list.restart({ order: order === 'datefirst' ? 'datelast' : order });
    }
  }
}
