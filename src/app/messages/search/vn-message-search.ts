import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  linkedSignal,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuContent } from '@angular/material/menu';
import { RouterLink } from '@angular/router';
import { mdiArrowUp, mdiHelpCircleOutline } from '@mdi/js';

import { BoxSyncService } from '../../core/box-sync-service';
import { addressOf } from '../../session/states';
import { SupportChat } from '../../session/support-chat';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { MessageSearchSelection } from '../../stores/message-service';
import { isWide } from '../../ui/is-wide';
import { SearchHistory } from '../../ui/search/search-history';
import { searchScope } from '../../ui/search/search-scope';
import { VnFilterControl } from '../../ui/search/vn-filter-control';
import { VnSearchField } from '../../ui/search/vn-search-field';
import { VnIcon } from '../../ui/vn-icon';
import { VnMenuPanel } from '../../ui/vn-menu-panel';
import { EVERYTHING } from './everything';
import { VnMessageSearchOptions } from './vn-message-search-options';
import { VnMessageSearchOverlay } from './vn-message-search-overlay';

/** Search bar above the messages of a box, with a link to the messages of the box above. */
@Component({
  selector: 'vn-message-search',
  imports: [
    MatMenu,
    MatMenuContent,
    RouterLink,
    TranslatePipe,
    VnFilterControl,
    VnIcon,
    VnMenuPanel,
    VnMessageSearchOptions,
    VnMessageSearchOverlay,
    VnSearchField,
  ],
  templateUrl: './vn-message-search.html',
  styleUrls: ['../../ui/search/bar.scss', './vn-message-search.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageSearch {
  private readonly searchHistory = inject(SearchHistory);
  private readonly box = inject(BoxSyncService).value;
  private readonly objid = computed(() => this.box()?.objid);
  private readonly field = viewChild.required(VnSearchField);

  /** The current search, or `undefined` while all messages are shown. */
  readonly selection = model<MessageSearchSelection>();

  /**
   * Text and options in the bar, which may not be applied yet. Opening another box resets them, but not the arrival of
   * the one for which the user has waited.
   */
  protected readonly typed = linkedSignal<
    { selection?: MessageSearchSelection; objid: unknown },
    MessageSearchSelection
  >({
    source: () => ({ selection: this.selection(), objid: this.objid() }),
    computation: ({ selection }, before) =>
      selection ?? (before && before.source.objid === undefined ? before.value : EVERYTHING),
  });
  protected readonly suggestions = computed(() =>
    this.searchHistory.matching('search_history', this.typed().search),
  );
  protected readonly isNarrowed = computed(() => this.typed().content !== this.typed().person);
  protected readonly scope = searchScope(() => true);
  protected readonly isPanelOpen = signal(false);
  protected readonly everything = EVERYTHING;

  /** URL of the box above the open one or, for an Oxel, of the start page. `null` if no box is open. */
  protected readonly parent = computed(() => {
    const { objid, parentid } = this.box() ?? {};
    if (!objid) {
      return null;
    }
    return parentid
      ? addressOf('vontrelApp.context', { type: 'context', uid: parentid })
      : addressOf('vontrelApp', {});
  });
  protected readonly isWide = isWide();
  protected readonly supportChat = inject(SupportChat);
  protected readonly icons = { help: mdiHelpCircleOutline, up: mdiArrowUp };

  /** Ends the search and focuses the field. */
  clear(): void {
    this.selection.set(undefined);
    this.field().typeOn();
  }

  /** Emptying the field ends the search at once: with an empty field, the results would look like all messages. */
  protected type(search: string): void {
    this.typed.update((typed) => ({ ...typed, search }));
    if (!search) {
      this.search();
    }
  }

  protected search(wanted = this.typed()): void {
    const search = wanted.search.trim();
    this.searchHistory.remember('search_history', search);
    this.selection.set(search ? { ...wanted, search } : undefined);
    this.typed.set({ ...wanted, search });
  }
}
