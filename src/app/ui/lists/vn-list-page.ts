import {
  ChangeDetectionStrategy,
  Component,
  TemplateRef,
  booleanAttribute,
  inject,
  input,
  model,
  viewChild,
} from '@angular/core';

import type { AppRecord } from '../../core/app-record';
import { Broadcaster } from '../../core/broadcaster';
import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { ListView, VnGenericSearch } from '../search/vn-generic-search';
import { VnCardList } from './vn-card-list';
import { VnEmpty } from './vn-empty';
import { VnGoupCard } from './vn-goup-card';
import { VnNothingFound } from './vn-nothing-found';
import { VnPager, hasPages } from './vn-pager';

/**
 * The page of an app that lists what a box holds, page by page. The app adds its request, its card and its words;
 * what stands inside is a further way on from an empty list, with `filters` stands between the bar and the list, with
 * `below` after it.
 */
@Component({
  selector: 'vn-list-page',
  imports: [TranslatePipe, VnCardList, VnEmpty, VnGenericSearch, VnGoupCard, VnNothingFound, VnPager],
  templateUrl: './vn-list-page.html',
  styleUrl: './vn-list-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListPage {
  private readonly broadcaster = inject(Broadcaster);

  readonly list = input.required<PagedList<Identified>>();
  /** Draws one row of it: a template with `vnCardOf`. */
  readonly card = input.required<TemplateRef<unknown>>();
  readonly app = input.required<AppRecord>();
  /** What it lists. */
  readonly heading = input.required<string>();
  /** Whether what lies deeper can be listed too. */
  readonly hasSubLevels = input(false, { transform: booleanAttribute });
  /** It is listed always. */
  readonly areLevelsFixed = input(false, { transform: booleanAttribute });
  /** Who types something there looks for it on every level. */
  readonly subLevelsOnType = input(false, { transform: booleanAttribute });
  /** Tiles or rows, where there is a choice. */
  readonly view = model<ListView>();
  /** Rows, without a choice. */
  readonly areRows = input(false, { transform: booleanAttribute });

  /** To the same app one level higher. */
  readonly leadsUp = input(true);

  /** Where none is given, nothing is created. */
  readonly createLabel = input<string>();
  /** What the way to the very first one says, where that is something else. */
  readonly firstLabel = input<string>();
  readonly mayCreate = input(true);

  /** Says that there is nothing yet. */
  readonly text = input.required<string>();
  /** Beside that, where it isn't the app's own. */
  readonly icon = input<string>();

  protected readonly hasPages = hasPages;

  private readonly bar = viewChild.required(VnGenericSearch);

  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: this.app().id });
  }

  protected widen(): void {
    this.bar().clear();
  }
}
