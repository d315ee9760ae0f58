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
import type { Identified } from '../../core/merged';
import { mayCreate, noWriting } from '../../core/open-box';
import type { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { ListView, VnGenericSearch } from '../search/vn-generic-search';
import { VnNoWriting } from '../vn-no-writing';
import { VnCardList } from './vn-card-list';
import { VnEmpty } from './vn-empty';
import { VnGoupCard } from './vn-goup-card';
import { VnNothingFound } from './vn-nothing-found';
import { VnPager, hasPages } from './vn-pager';

/**
 * The page of an app that lists what a box holds, page by page. The app adds its request, its card and its words; who may
 * create, its record tells. What stands inside is a further way on from an empty list; with `filters` it stands in the
 * bar, with `above` or `below` around the list.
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
    VnNoWriting,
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
  /** Draws one row of it: a template with `vnCardOf`. */
  readonly card = input.required<TemplateRef<unknown>>();
  readonly app = input.required<AppRecord>();
  /** What it lists, where the name of the app doesn't tell. */
  readonly heading = input<string>();
  /** Whether what lies deeper can be listed too. */
  readonly hasSubLevels = input(false, { transform: booleanAttribute });
  /** Who types something there looks for it on every level. */
  readonly subLevelsOnType = input(false, { transform: booleanAttribute });
  /** Tiles or rows, where there is a choice. */
  readonly view = model<ListView>();
  /** Rows, without a choice. */
  readonly areRows = input(false, { transform: booleanAttribute });

  /** Whether the service can put it into another order. */
  readonly isSortable = input(true);
  /** To the same app one level higher. */
  readonly leadsUp = input(true);

  /** Where none is given, nothing is created. */
  readonly createLabel = input<string>();
  /** What the way to the very first one says, where that is something else. */
  readonly firstLabel = input<string>();

  /** Says that there is nothing yet. */
  readonly text = input.required<string>();

  /** What the app lists comes with messages, and the user cannot write any here. */
  protected readonly isReadOnly = computed(() => {
    const box = this.box();
    return !this.app().needsCreatePermission && !!box && !!noWriting(box);
  });
  protected readonly mayCreate = computed(() => mayCreate(this.app(), this.box() ?? {}));
  protected readonly hasPages = hasPages;

  private readonly bar = viewChild.required(VnGenericSearch);

  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: this.app().id });
  }

  protected widen(): void {
    this.bar().clear();
  }
}
