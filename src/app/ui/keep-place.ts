import { DestroyRef, afterEveryRender, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { filter } from 'rxjs';

import { StateRouter } from '../session/state-router';
import { readStored } from '../session/stored';

/** In session storage, which goes with its user: the place on each page of the browser's history, by the page's key. */
const PLACES = 'places';
/** How many pages keep their place: as many as a browser leads back through. */
const KEPT = 50;
/** Frames without a change after which a page is drawn. A busy device takes longer for each, as for all that it draws. */
const QUIET = 30;
/** What shows that something is still on its way. */
const WAITING = '[aria-busy=true], [role=progressbar]';

interface Place {
  readonly top: number;
  /** The first row in sight. What lies above it may take another height before it has been drawn. */
  readonly row?: { readonly index: number; readonly top: number };
}

const readPlaces = () => readStored<[key: string, place: Place][]>(PLACES, sessionStorage) ?? [];

const topIn = (scroller: Element, row: Element): number =>
  row.getBoundingClientRect().top - scroller.getBoundingClientRect().top;

const rowsIn = (scroller: Element) => [...scroller.querySelectorAll<HTMLElement>('[data-index]')];

const indexOf = (row: HTMLElement): number => Number(row.dataset['index']);

/** A page that is hidden has no place. */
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

/** How far it is from there to a place. */
function wayTo({ top, row }: Place, scroller: Element): number {
  const rows = row ? rowsIn(scroller) : [];
  const isCut = scroller.querySelector('[aria-rowcount]');
  const [nearest] = rows
    .map((each) => ({ each, missing: row!.index - indexOf(each) }))
    .sort((one, other) => Math.abs(one.missing) - Math.abs(other.missing));
  // A long table draws only rows near the window. How far it is to any other row is a guess until that is near.
  return nearest && (nearest.missing === 0 || isCut)
    ? topIn(scroller, nearest.each) + nearest.missing * nearest.each.offsetHeight - row!.top
    : top - scroller.scrollTop;
}

/**
 * For a frame around pages: the browser's way back, its way forward and a reload lead to where one was on the page, once
 * that is drawn. Whoever scrolls or types before stays where they are. `isLeaving` tells that the former page is still there.
 */
export function keepPlace(scroller: () => HTMLElement, isLeaving: () => boolean = () => false): void {
  const stateRouter = inject(StateRouter);
  const destroyRef = inject(DestroyRef);
  let page: string | undefined;
  let wanted: Place | undefined;
  let following = new AbortController();

  const keep = () => {
    const place = wanted ?? placeIn(scroller());
    if (page && place) {
      const others = readPlaces().filter(([key]) => key !== page);
      sessionStorage.setItem(PLACES, JSON.stringify([...others, [page, place]].slice(-KEPT)));
    }
  };

  const go = (isDrawn: boolean) => {
    if (wanted && !isLeaving()) {
      show(wanted, scroller(), isDrawn);
    }
  };
  // The place is found again before anybody sees the top of the page.
  afterEveryRender(() => go(false));

  const stop = () => {
    wanted = undefined;
    following.abort();
  };

  const lead = (place: Place) => {
    wanted = place;
    following = new AbortController();
    const { signal } = following;
    for (const act of ['wheel', 'touchmove', 'mousedown', 'keydown']) {
      document.addEventListener(act, stop, { capture: true, passive: true, signal });
    }
    let height = 0;
    let quiet = 0;
    const follow = () => {
      if (signal.aborted) {
        return;
      }
      const { scrollHeight } = scroller();
      const isChanging = isLeaving() || scrollHeight !== height || scroller().querySelector(WAITING);
      height = scrollHeight;
      quiet = isChanging ? 0 : quiet + 1;
      const isDrawn = quiet > QUIET;
      go(isDrawn);
      if (isDrawn) {
        stop();
      } else {
        requestAnimationFrame(follow);
      }
    };
    requestAnimationFrame(follow);
  };

  const arrive = () => {
    const { key } = (history.state ?? {}) as { key?: string };
    page = key ?? Math.random().toString(36).slice(2);
    if (!key) {
      history.replaceState({ ...history.state, key: page }, '');
    }
    if (!stateRouter.isSamePage()) {
      stop();
      const place = readPlaces().find(([kept]) => kept === key)?.[1];
      if (place && place.top !== scroller().scrollTop) {
        lead(place);
      }
    }
  };

  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationStart),
      takeUntilDestroyed(),
    )
    .subscribe(keep);
  stateRouter.reached.pipe(takeUntilDestroyed()).subscribe(arrive);
  // The place is kept before a reload as well, and before a phone ends a page that it doesn't show.
  const hide = () => document.hidden && keep();
  document.addEventListener('visibilitychange', hide);
  destroyRef.onDestroy(() => {
    stop();
    document.removeEventListener('visibilitychange', hide);
  });
}

/** As soon as the page reaches that far. One that has become shorter is shown to its end, once it `isDrawn`. */
function show(place: Place, scroller: HTMLElement, isDrawn: boolean): void {
  const top = wayTo(place, scroller);
  const isReached = scroller.scrollTop + top <= scroller.scrollHeight - scroller.clientHeight + 1;
  if (Math.abs(top) >= 1 && (isReached || isDrawn)) {
    scroller.scrollBy({ top, behavior: 'instant' });
  }
}
