import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiFileTreeOutline } from '@mdi/js';

import type { ContextRow } from '../../../contract/boxes';
import { appAddress } from '../../core/app-address';
import { CONTEXTS, apps } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { hasCreatePermission } from '../../core/open-box';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxesService } from '../../stores/boxes-service';
import { followContexts } from '../../ui/boxes/follow-contexts';
import { VnBoxCard } from '../../ui/boxes/vn-box-card';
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
    followContexts(this.list, () => this.box.objid);
    void this.list.restart();
  }
}
