import { DestroyRef, afterEveryRender, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { filter } from 'rxjs';

import { StateRouter } from '../session/state-router';
import { readStored } from '../session/stored';

/**
 * Key in session storage, which is cleared when the user signs out. The value holds the scroll position of each history
 * entry by its key.
 */
const PLACES = 'places';
/** Number of history entries whose scroll position is stored. Browsers keep about as many. */
const MOST_ENTRIES = 50;
/**
 * Number of frames without a change after which a page counts as completely rendered. Counting frames instead of
 * milliseconds gives slow devices more time.
 */
const QUIET_FRAMES = 30;
/** Matches elements that show that something is still loading. */
const LOADING = '[aria-busy=true], [role=progressbar]';

interface Place {
  readonly top: number;
  /**
   * The first visible row. It is more reliable than `Place.top`, the scroll position in pixels, since the rows above
   * may have another height until they are rendered.
   */
  readonly row?: { readonly index: number; readonly top: number };
}

const readPlaces = () => readStored<[key: string, place: Place][]>(PLACES, sessionStorage) ?? [];

const topIn = (scroller: Element, row: Element): number =>
  row.getBoundingClientRect().top - scroller.getBoundingClientRect().top;

const rowsIn = (scroller: Element) => [...scroller.querySelectorAll<HTMLElement>('[data-index]')];

const indexOf = (row: HTMLElement): number => Number(row.dataset['index']);

/** Returns the scroll position, or `undefined` if the page is hidden. */
function placeIn(scroller: Element): Place | undefined {
  if (scroller.clientHeight === 0) {
    return undefined;
  }
  const { scrollTop: top } = scroller;
  const row = top > 0 && rowsIn(scroller).find((each) => topIn(scroller, each) >= 0);
  return {
    top,
    ...(row && { row: { index: indexOf(row), top: topIn(scroller, row) } }),
  };
}

/** Returns the distance from the current scroll position to the stored one, in pixels. */
function distanceTo({ top, row }: Place, scroller: Element): number {
  const rows = row ? rowsIn(scroller) : [];
  const isVirtual = scroller.querySelector('[aria-rowcount]');
  const [nearest] = rows
    .map((each) => ({ each, missing: row!.index - indexOf(each) }))
    .sort((one, other) => Math.abs(one.missing) - Math.abs(other.missing));
  // A long table renders only the rows near the window. For any other row, return an estimate: scrolling there renders
  // the row, and the next call returns the exact distance.
  return nearest && (nearest.missing === 0 || isVirtual)
    ? topIn(scroller, nearest.each) + nearest.missing * nearest.each.offsetHeight - row!.top
    : top - scroller.scrollTop;
}

/**
 * Restores the scroll position after going back or forward and after a reload, as soon as the page is rendered. Gives
 * up when the user scrolls or types. `isLeaving` returns `true` while the previous page is still shown.
 */
export function keepPlace(scroller: () => HTMLElement, isLeaving: () => boolean = () => false): void {
  const stateRouter = inject(StateRouter);
  const destroyRef = inject(DestroyRef);
  let entryKey: string | undefined;
  let wanted: Place | undefined;
  let following = new AbortController();

  const store = () => {
    const place = wanted ?? placeIn(scroller());
    if (entryKey && place) {
      const others = readPlaces().filter(([key]) => key !== entryKey);
      sessionStorage.setItem(PLACES, JSON.stringify([...others, [entryKey, place]].slice(-MOST_ENTRIES)));
    }
  };

  const restore = (isDrawn: boolean) => {
    if (wanted && !isLeaving()) {
      show(wanted, scroller(), isDrawn);
    }
  };
  // Restore the position with each render, so that the user never sees the top of the page first.
  afterEveryRender(() => restore(false));

  const stopRestoring = () => {
    wanted = undefined;
    following.abort();
  };

  const startRestoring = (place: Place) => {
    wanted = place;
    following = new AbortController();
    const { signal } = following;
    for (const eventName of ['wheel', 'touchmove', 'mousedown', 'keydown']) {
      document.addEventListener(eventName, stopRestoring, { capture: true, passive: true, signal });
    }
    let height = 0;
    let quietFrames = 0;
    const follow = () => {
      if (signal.aborted) {
        return;
      }
      const { scrollHeight } = scroller();
      const isChanging = isLeaving() || scrollHeight !== height || scroller().querySelector(LOADING);
      height = scrollHeight;
      quietFrames = isChanging ? 0 : quietFrames + 1;
      const isDrawn = quietFrames > QUIET_FRAMES;
      restore(isDrawn);
      if (isDrawn) {
        stopRestoring();
      } else {
        requestAnimationFrame(follow);
      }
    };
    requestAnimationFrame(follow);
  };

  const openEntry = () => {
    const { key } = (history.state ?? {}) as { key?: string };
    entryKey = key ?? Math.random().toString(36).slice(2);
    if (!key) {
      history.replaceState({ ...history.state, key: entryKey }, '');
    }
    if (!stateRouter.isSamePage()) {
      stopRestoring();
      const place = readPlaces().find(([kept]) => kept === key)?.[1];
      if (place && place.top !== scroller().scrollTop) {
        startRestoring(place);
      }
    }
  };

  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationStart),
      takeUntilDestroyed(),
    )
    .subscribe(store);
  stateRouter.reached.pipe(takeUntilDestroyed()).subscribe(openEntry);
  // Also store the position before a reload, and before a phone discards a page in the background.
  const hide = () => document.hidden && store();
  document.addEventListener('visibilitychange', hide);
  destroyRef.onDestroy(() => {
    stopRestoring();
    document.removeEventListener('visibilitychange', hide);
  });
}

/**
 * Scrolls to the stored position once the page is long enough. If a rendered page (`isDrawn`) has become shorter, this
 * scrolls to its end.
 */
function show(place: Place, scroller: HTMLElement, isDrawn: boolean): void {
  const top = distanceTo(place, scroller);
  const isReached = scroller.scrollTop + top <= scroller.scrollHeight - scroller.clientHeight + 1;
  if (Math.abs(top) >= 1 && (isReached || isDrawn)) {
    scroller.scrollBy({ top, behavior: 'instant' });
  }
}
