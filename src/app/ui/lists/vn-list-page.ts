import {
  ChangeDetectionStrategy,
  Component,
  TemplateRef,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  viewChild,
} from '@angular/core';

import { AppNamePipe } from '../../core/app-name-pipe';
import type { AppRecord } from '../../core/app-record';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { mainCreationOf } from '../../core/creations';
import type { Identified } from '../../core/merged';
import { mayCreate } from '../../core/open-box';
import type { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { ListView, VnGenericSearch } from '../search/vn-generic-search';
import { VnCardList } from './vn-card-list';
import { VnEmpty } from './vn-empty';
import { VnGoupCard } from './vn-goup-card';
import { VnNothingFound } from './vn-nothing-found';
import { VnPager, hasPages } from './vn-pager';

/**
 * Page of an app that lists what a box holds, with a search bar and pages. The app provides the request, the card and
 * the texts; its `AppRecord` decides who may create items, unless `anyoneCreates`.
 *
 * Projected content is shown in the search bar if it has the attribute `filters`, and above or below the list if it has
 * `above` or `below`. Any other content is shown only while the list is empty, beside the button that creates the first
 * item.
 */
@Component({
  selector: 'vn-list-page',
  imports: [
    AppNamePipe,
    TranslatePipe,
    VnCardList,
    VnEmpty,
    VnGenericSearch,
    VnGoupCard,
    VnNothingFound,
    VnPager,
  ],
  templateUrl: './vn-list-page.html',
  styleUrl: './vn-list-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListPage {
  private readonly box = inject(BoxSyncService).value;
  private readonly broadcaster = inject(Broadcaster);

  readonly list = input.required<PagedList<Identified>>();
  /** Template of a card, marked with `vnCardOf`. */
  readonly card = input.required<TemplateRef<unknown>>();
  readonly app = input.required<AppRecord>();
  /** Name of the listed items, if it isn't the name of the app. */
  readonly heading = input<string>();
  /** Whether the list can also include what the contexts inside of the box hold. */
  readonly hasSubLevels = input(false, { transform: booleanAttribute });
  /** Whether the search field tells if it covers those contexts. */
  readonly hasScope = input(true);
  /** Whether typing a search automatically includes the contexts inside of the box. */
  readonly subLevelsOnType = input(false, { transform: booleanAttribute });
  /** Tiles or rows. `undefined` if the user has no choice between them. */
  readonly view = model<ListView>();
  /** Whether the items are always shown as rows, so that the user can't choose tiles. */
  readonly areRows = input(false, { transform: booleanAttribute });

  /** Whether the service can sort the list. */
  readonly isSortable = input(true);
  /** Whether to show a link that leads one level up. */
  readonly leadsUp = input(true);

  /** Label of the button that creates an item. Without a label there is no button. */
  readonly createLabel = input<string>();
  /** Label for creating the very first item, if it differs from `createLabel`. */
  readonly firstLabel = input<string>();
  /** Whether that button is there for all users, whatever their rights. The service may refuse what they create. */
  readonly anyoneCreates = input(false, { transform: booleanAttribute });

  /** Text for an empty list. */
  readonly text = input.required<string>();

  protected readonly mayCreate = computed(
    () => this.anyoneCreates() || mayCreate(this.app(), this.box() ?? {}),
  );
  protected readonly hasPages = hasPages;

  private readonly bar = viewChild.required(VnGenericSearch);

  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: mainCreationOf(this.app())! });
  }

  protected widen(): void {
    this.bar().clear();
  }
}
