/*
 * Lists the items of the open box from the shared synchronizer, which the editor also updates, so
 * saved changes appear here without another request. Typed text passes through an effect into the
 * choice of the held list; the search is read back from there and filters the items by name.
 * Publishing goes to the server first and then into the shared list. Creating is announced by a
 * broadcast, while editing opens the dialog directly.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { mdiPackageVariant, mdiPencilOutline, mdiPlus } from '@mdi/js';

import { ITEM } from '../../../core/apps';
import { Broadcaster } from '../../../core/broadcaster';
import { nextFrame } from '../../../core/next-frame';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnNothingFound } from '../../../ui/lists/vn-nothing-found';
import { VnSearchField } from '../../../ui/search/vn-search-field';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { formatMoney } from '../../../ui/text/money';
import { VnIcon } from '../../../ui/vn-icon';
import { ServicesSrv } from '../../offers/services-srv';
import { ListedItem, itemName, productSynchronizer, sizeOf } from '../../offers/store-lists';
import { Publish, VnPublishButton } from '../../offers/vn-publish-button';

/** Tab with the items of the open box: the sizes in which its products are sold, with prices. */
@Component({
  selector: 'vn-product-items',
  imports: [
    AboutPipe,
    LowerCasePipe,
    TranslatePipe,
    VnColumn,
    VnEmpty,
    VnIcon,
    VnNothingFound,
    VnPublishButton,
    VnSearchField,
    VnTable,
  ],
  templateUrl: './vn-product-items.html',
  styleUrls: ['../../../ui/search/bar.scss', '../../../ui/table/tab.scss', './vn-product-items.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProductItems {
  private readonly broadcaster = inject(Broadcaster);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly lang = inject(Translations).lang;

  protected readonly items = inject(productSynchronizer).items;
  protected readonly text = signal('');
  /**
   * Keeps items whose name contains all words of the search, in any order and letter case: "red
   * box" finds "Box, dark red". An empty search splits into one empty word, which every name
   * contains, so the whole list remains.
   */
  private readonly found = computed((): readonly ListedItem[] => {
    const words = this.search().toLowerCase().split(/\s+/);
    return this.items.items().filter((item) => {
      const name = itemName(item).toLowerCase();
      return words.every((word) => name.includes(word));
    });
  });
  protected readonly list = new HeldList(this.items.loading, this.found);
  protected readonly search = computed(() => this.list.choice().search);
  protected readonly icons = { add: mdiPlus, edit: mdiPencilOutline, item: mdiPackageVariant };

  constructor() {
    void this.items.refresh();
    effect(() => {
      // The text has to be read here and not in the callback below, because an effect tracks just
      // the signals that it reads synchronously. Otherwise it wouldn't run again on typing.
      const search = this.text().trim();
      // Render the typed letter first, since filtering hundreds of rows takes a while on slow devices.
      void nextFrame().then(() => this.list.restart({ search }));
    });
  }

  protected readonly sizeOf = sizeOf;
  protected readonly nameOf = itemName;
  /**
   * Passes the price on undivided, unlike the fees in the editor, which are in cents.
   */
  protected readonly priceOf = ({ price: { price, currency } }: ListedItem): string =>
    formatMoney(price, currency, this.lang());

  /**
   * The list changes after the request has succeeded. If it fails, the old status stays and the
   * error goes to the caller. The entity is copied with its new status, so the object in the list
   * isn't modified in place.
   */
  protected readonly publish: Publish<ListedItem> = async ({ id, entity }, action, status) => {
    await this.servicesSrv.publishSimpleProduct(id, action);
    this.items.change({ id, entity: { ...entity, status } });
  };

  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: ITEM });
  }

  protected edit(item: ListedItem): void {
    // The dynamic import loads the code of the editor when it is first needed, not along with the
    // tab.
    const load = () => import('./editor/vn-edit-product-item').then((m) => m.VnEditProductItem);
    void this.dialogBoxService.open(load, { item });
  }
}
