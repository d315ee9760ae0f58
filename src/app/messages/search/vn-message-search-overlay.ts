/*
 * Edits a working copy of the search, `chosen`, to which the text field and the options both
 * write. Starting the search emits that copy, and closing emits no search at all, so the parent's
 * selection stays as it was. Clearing only resets the copy and leaves the form open for another
 * text.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { MessageSearchSelection } from '../../stores/message-service';
import { SearchHistory } from '../../ui/search/search-history';
import { VnSearchPanel } from '../../ui/search/vn-search-panel';
import { EVERYTHING } from './everything';
import { VnMessageSearchOptions } from './vn-message-search-options';

/** Full-screen form of the message search, for phones. Changes apply only when the user starts the search. */
@Component({
  selector: 'vn-message-search-overlay',
  imports: [TranslatePipe, VnMessageSearchOptions, VnSearchPanel],
  template: `
    <vn-search-panel
      [placeholder]="'INSIDE_PAGE.MESSAGES.SEARCH_BOX_LABEL' | translate"
      [suggestions]="suggestions()"
      [text]="chosen().search"
      (textChange)="type($event)"
      (searched)="searched.emit(chosen())"
      (cleared)="chosen.set(everything)"
      (closed)="closed.emit()"
    >
      <vn-message-search-options [(selection)]="chosen" />
    </vn-search-panel>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageSearchOverlay {
  private readonly searchHistory = inject(SearchHistory);

  /** The search in the search bar. The form starts with a copy of it. */
  readonly selection = input.required<MessageSearchSelection>();
  readonly searched = output<MessageSearchSelection>();
  readonly closed = output();

  /**
   * Writable, but derived: when the parent passes another selection, the copy starts again from it
   * and drops edits that were not searched.
   */
  protected readonly chosen = linkedSignal(() => this.selection());
  /**
   * Reads the copy, not the input, so that the suggestions follow the typing.
   */
  protected readonly suggestions = computed(() =>
    this.searchHistory.matching('search_history', this.chosen().search),
  );
  protected readonly everything = EVERYTHING;

  protected type(search: string): void {
    // The copy may still be the parent's object or the shared `EVERYTHING`, so it is replaced and
    // never changed in place.
    this.chosen.update((chosen) => ({ ...chosen, search }));
  }
}
