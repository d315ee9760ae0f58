/*
 * Prepares a list of the contexts in the open box, together with its view setting and the address
 * of the box. The box is read once at creation, and its id feeds both the list and the address.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';

import { appAddress } from '../../core/app-address';
import { CONTEXTS, appWith } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { keepChoiceInAddress } from '../../core/choice-in-address';
import { keptSignal } from '../../session/kept-signal';
import { TranslatePipe } from '../../startup/translate-pipe';
import { contextList } from '../../stores/context-list';
import { VnBoxCard } from '../../ui/boxes/vn-box-card';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import type { ListView } from '../../ui/search/vn-generic-search';

/** The contexts in the open box. */
@Component({
  selector: 'vn-contexts',
  imports: [RouterLink, TranslatePipe, VnBoxCard, VnCardOf, VnListPage],
  templateUrl: './vn-contexts.html',
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnContexts {
  /** The open box. This needn't be a signal, since opening another box replaces the page. */
  protected readonly box = inject(BoxSyncService).value()!;
  protected readonly app = appWith(CONTEXTS);
  protected readonly home = appAddress(this.box.objid);
  /**
   * The id is passed as a function, which returns the same number at each call because `box` is
   * fixed. It is converted since the list takes a number.
   */
  protected readonly list = contextList(() => Number(this.box.objid), { order: 'datefirst' });
  protected readonly view = keptSignal<ListView>('contextsView', 'default');

  /**
   * Field initializers run before this body, so `list` exists by now.
   */
  constructor() {
    keepChoiceInAddress(this.list);
  }
}
