import { DestroyRef, afterEveryRender, inject } from '@angular/core';

/**
 * Number of frames without a change after which a page counts as completely rendered. Counting frames instead of
 * milliseconds gives slow devices more time.
 */
const QUIET_FRAMES = 30;
/** Matches elements that show that something is still loading. */
const LOADING = '[aria-busy=true], [role=progressbar]';

/** A scroll position. */
export interface Place {
  readonly top: number;
  /**
   * The first visible row. It is more reliable than `Place.top`, the scroll position in pixels, since the rows above
   * may have another height until they are rendered.
   */
  readonly row?: { readonly index: number; readonly top: number };
  /** The link that the user has followed from there: its URL, and its position among all links with this URL. */
  readonly link?: { readonly href: string; readonly index: number };
}

const topIn = (scroller: Element, row: Element): number =>
  row.getBoundingClientRect().top - scroller.getBoundingClientRect().top;

const rowsIn = (scroller: Element) => [...scroller.querySelectorAll<HTMLElement>('[data-index]')];

const indexOf = (row: HTMLElement): number => Number(row.dataset['index']);

/** Returns the scroll position, or `undefined` if the page is hidden. */
export function placeIn(scroller: Element): Place | undefined {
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

const linksTo = (scroller: Element, href: string) =>
  [...scroller.querySelectorAll('a')].filter((link) => link.getAttribute('href') === href);

/** Returns the link that has the focus. */
export function followedLink(scroller: Element): Place['link'] {
  const link = document.activeElement;
  const href = link instanceof HTMLAnchorElement && scroller.contains(link) && link.getAttribute('href');
  return href ? { href, index: linksTo(scroller, href).indexOf(link) } : undefined;
}

/** Returns the focus to a link, unless the user has already moved it on from the start of the page. */
function focusLink({ href, index }: NonNullable<Place['link']>, scroller: Element): void {
  if (document.activeElement?.matches('body, h1')) {
    linksTo(scroller, href)[index]?.focus({ preventScroll: true });
  }
}

/** Returns the distance from the current scroll position to the stored one, in pixels. */
function distanceTo({ top, row }: Place, scroller: Element): number {
  const rows = row ? rowsIn(scroller) : [];
  const isVirtual = scroller.querySelector('[aria-rowcount], vn-message-rows');
  const [nearest] = rows
    .map((each) => ({ each, missing: row!.index - indexOf(each) }))
    .sort((one, other) => Math.abs(one.missing) - Math.abs(other.missing));
  // A long list renders only the rows near the window. For any other row, return an estimate: scrolling there renders
  // the row, and the next call returns the exact distance.
  return nearest && (nearest.missing === 0 || isVirtual)
    ? topIn(scroller, nearest.each) + nearest.missing * nearest.each.offsetHeight - row!.top
    : top - scroller.scrollTop;
}

/** Calls `act` when the user scrolls, clicks or types, until `signal` is aborted. */
export function onUserAction(act: () => void, signal: AbortSignal): void {
  for (const eventName of ['wheel', 'touchmove', 'mousedown', 'keydown']) {
    document.addEventListener(eventName, act, { capture: true, passive: true, signal });
  }
}

/**
 * Scrolls to a former position as soon as the content there is rendered, and focuses the link that the user has
 * followed from there. Gives up when the user scrolls or types. `isLeaving` returns `true` while the previous page is
 * still shown.
 */
export class PlaceRestoring {
  private following = new AbortController();
  private place?: Place;

  constructor(
    private readonly scroller: () => HTMLElement,
    private readonly isLeaving: () => boolean = () => false,
  ) {
    // Restore the position with each render, so that the user never sees the top of the page first.
    afterEveryRender(() => this.restore(false));
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  /** The position that is being restored. */
  get wanted(): Place | undefined {
    return this.place;
  }

  start(place: Place): void {
    this.stop();
    this.place = place;
    this.following = new AbortController();
    const { signal } = this.following;
    onUserAction(() => this.stop(), signal);
    let height = 0;
    let quietFrames = 0;
    const follow = () => {
      if (signal.aborted) {
        return;
      }
      const { scrollHeight } = this.scroller();
      const isChanging =
        this.isLeaving() || scrollHeight !== height || this.scroller().querySelector(LOADING);
      height = scrollHeight;
      quietFrames = isChanging ? 0 : quietFrames + 1;
      const isDrawn = quietFrames > QUIET_FRAMES;
      this.restore(isDrawn);
      if (isDrawn) {
        this.stop();
      } else {
        requestAnimationFrame(follow);
      }
    };
    requestAnimationFrame(follow);
  }

  stop(): void {
    this.place = undefined;
    this.following.abort();
  }

  private restore(isDrawn: boolean): void {
    if (this.place && !this.isLeaving()) {
      show(this.place, this.scroller(), isDrawn);
      if (this.place.link) {
        focusLink(this.place.link, this.scroller());
      }
    }
  }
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
