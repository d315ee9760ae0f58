import { DestroyRef, Signal, effect, inject, untracked } from '@angular/core';

import { readStored } from '../../session/stored';
import { MESSAGES_PER_PAGE } from '../../stores/message-service';
import { Place, PlaceRestoring, onUserAction, placeIn } from '../place';
import type { VnMessageStream } from './vn-message-stream';

/** Key in session storage, which is cleared when the user signs out. */
const READING_PLACE = 'readingPlace';

/** Number of messages that fill any window. */
const FILLING = 7;

interface ReadingPlace extends Place {
  /** Id of the first visible message. Its index changes with new messages. */
  readonly id?: string;
  /** Key of the entry in the browser's history, which stays the same when the page is reloaded. */
  readonly key?: string;
}

const historyKey = () => (history.state as { key?: string } | null)?.key;

/**
 * Restores the scroll position of the messages after a reload, and loads the older ones that this takes. Gives up when
 * the user scrolls or types.
 */
export function keepReadingPlace(list: Signal<VnMessageStream>): void {
  const scroller = () => list().scroller().nativeElement;
  const restoring = new PlaceRestoring(scroller);
  const stored = readStored<ReadingPlace>(READING_PLACE, { top: 0 }, sessionStorage);
  let wanted = stored?.key === historyKey() ? stored : undefined;
  const over = new AbortController();

  const hide = () => {
    const place = restoring.wanted ?? placeIn(scroller());
    if (document.hidden && place) {
      const id = list().stream.rows()[place.row?.index ?? 0]?.id;
      sessionStorage.setItem(READING_PLACE, JSON.stringify({ ...place, id, key: historyKey() }));
    }
  };
  document.addEventListener('visibilitychange', hide, { signal: over.signal });
  // Older messages may take a while to load. By then, the user may be reading elsewhere.
  onUserAction(() => (wanted = undefined), over.signal);
  inject(DestroyRef).onDestroy(() => over.abort());

  effect(() => {
    const { rows, stream } = list();
    const messages = stream.rows();
    const cards = rows();
    const isLoading = stream.loading.underWay() || stream.older.underWay();
    if (!wanted?.row || !cards || cards.isHidden() || isLoading) {
      return;
    }
    const { id, row, top } = wanted;
    const index = messages.findIndex((message) => message.id === id);
    // The list can only be scrolled to a message if those below it fill the window.
    const isReached = index >= 0 && messages.length - index > FILLING;
    // Newer messages may have moved the wanted one down, by a page at most.
    const mayFollow = messages.length <= row.index + MESSAGES_PER_PAGE && stream.hasOlder();
    if (!isReached && mayFollow && !stream.older.failure()) {
      untracked(() => void stream.more());
      return;
    }
    wanted = undefined;
    if (index >= 0) {
      cards.skipTo(index);
      restoring.start({ top, row: { ...row, index } });
    }
  });
}
