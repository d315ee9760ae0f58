import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { filter } from 'rxjs';

import { StateRouter } from '../session/state-router';
import { readStored } from '../session/stored';
import { Place, PlaceRestoring, followedLink, placeIn } from './place';

/**
 * Key in session storage, which is cleared when the user signs out. The value holds the scroll position of each history
 * entry by its key.
 */
const PLACES = 'places';
/** Number of history entries whose scroll position is stored. Browsers keep about as many. */
const MOST_ENTRIES = 50;
const readPlaces = () => readStored<[key: string, place: Place][]>(PLACES, [[]], sessionStorage) ?? [];

/**
 * Restores the scroll position after going back or forward and after a reload, as soon as the page is rendered. After
 * going back, the link that the user had followed gets the focus again. Gives up when the user scrolls or types.
 * `isLeaving` returns `true` while the previous page is still shown.
 */
export function keepPlace(scroller: () => HTMLElement, isLeaving: () => boolean = () => false): void {
  const stateRouter = inject(StateRouter);
  const destroyRef = inject(DestroyRef);
  let entryKey: string | undefined;
  const restoring = new PlaceRestoring(scroller, isLeaving);

  const store = (link?: Place['link']) => {
    const place = restoring.wanted ?? placeIn(scroller());
    if (entryKey && place) {
      const others = readPlaces().filter(([key]) => key !== entryKey);
      const entry = [entryKey, { ...place, ...(link && { link }) }];
      sessionStorage.setItem(PLACES, JSON.stringify([...others, entry].slice(-MOST_ENTRIES)));
    }
  };

  const openEntry = () => {
    const { key } = (history.state ?? {}) as { key?: string };
    entryKey = key ?? Math.random().toString(36).slice(2);
    if (!key) {
      history.replaceState({ ...history.state, key: entryKey }, '');
    }
    if (!stateRouter.isSamePage()) {
      restoring.stop();
      const place = readPlaces().find(([kept]) => kept === key)?.[1];
      if (place && (place.link || place.top !== scroller().scrollTop)) {
        restoring.start(place);
      }
    }
  };

  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationStart),
      takeUntilDestroyed(),
    )
    .subscribe(() => store(followedLink(scroller())));
  stateRouter.reached.pipe(takeUntilDestroyed()).subscribe(openEntry);
  // Also store the position before a reload, and before a phone discards a page in the background.
  const hide = () => document.hidden && store();
  document.addEventListener('visibilitychange', hide);
  destroyRef.onDestroy(() => {
    document.removeEventListener('visibilitychange', hide);
  });
}
