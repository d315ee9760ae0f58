/*
 * Tests how count cards share, reload and replace their figures, using real services on top of a
 * fake `HttpHandler`. `get` answers with totals and `post` with box data, and each test starts
 * with `open()`, which makes box 1 the open one and renders the page.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';

import { Broadcaster } from '../../core/broadcaster';
import { BoxSyncService } from '../../core/box-sync-service';
import { rootBox } from '../../core/open-box';
import { HttpHandler } from '../../session/http-handler';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { VnCountCard } from './vn-count-card';

/**
 * `placeOwner` is set because box 2 is never opened here: without it the storage card would show
 * its remark instead of figures.
 */
@Component({
  imports: [VnCountCard],
  template: `
    @if (isShown()) {
      <vn-contexts-sub-count [id]="id()" />
      <vn-place-context-count [id]="id()" />
    }
    <vn-place-storage-count [id]="id()" [placeOwner]="true" />
    <vn-context-count (viewInfo)="wanted.push($event)" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Page {
  /**
   * While undefined, the cards fall back to the open box, which has the id 1.
   */
  readonly id = signal<number | undefined>(undefined);
  readonly isShown = signal(true);
  readonly wanted: unknown[] = [];
}

describe('cards with counts', () => {
  // Paths without an entry are answered with 1. Entries that a test adds stay for the tests after
  // it.
  const totals: Record<string, number> = { 'context/1/summary/contexts-count': 4 };
  const get = vi.fn(async (path: string): Promise<unknown> => ({ total: totals[path] ?? 1 }));
  // The members depend on the id, so a figure reveals its origin: the open box is set with 10, a
  // reply for box 1 has 11 and one for box 2 has 12.
  const post = vi.fn(async (_path: string, { objid }: { objid: number }) => ({
    ...rootBox,
    id: objid,
    used_members: 10 + objid,
    allowed_members: 50,
  }));
  const countRequests = (path: string) => get.mock.calls.filter(([called]) => called === path).length;

  async function open() {
    // The mocks outlive a single test, so earlier calls must be forgotten before requests are
    // counted.
    get.mockClear();
    post.mockClear();
    TestBed.configureTestingModule({
      providers: [provideRouter([]), { provide: HttpHandler, useValue: { get, post } }],
    });
    TestBed.inject(BoxSyncService).set({ ...rootBox, objid: 1, used_members: 10, allowed_members: 50 });
    const page = TestBed.createComponent(Page);
    await page.whenStable();
    // `:is()` applies ` .value` to each tag in a list such as `a, b`; otherwise `a` itself would
    // match.
    const figures = (card: string) =>
      [...page.nativeElement.querySelectorAll(`:is(${card}) .value`)].map(({ textContent }) => textContent);
    return { page, figures };
  }

  it('request a shared figure once, and again after its last card was removed', async () => {
    const { page, figures } = await open();
    const shown = () => figures('vn-contexts-sub-count, vn-place-context-count');
    // The contexts of both cards, then the people of the second card.
    await vi.waitFor(() => expect(shown()).toEqual(['4', '4', '1']));
    expect(countRequests('context/1/summary/contexts-count')).toBe(1);
    page.componentInstance.isShown.set(false);
    await page.whenStable();
    // The shared source was destroyed with its last card, and its subscription with it, so this
    // change must not cause a request.
    TestBed.inject(BoxesSynchronizer).broadcast('contextPlaced', { id: 7 });
    expect(countRequests('context/1/summary/contexts-count')).toBe(1);
    page.componentInstance.isShown.set(true);
    await page.whenStable();
    expect(countRequests('context/1/summary/contexts-count')).toBe(2);
  });

  it('never show the figure of the previous box while the next one is loading', async () => {
    const { page, figures } = await open();
    let answer: (reply: object) => void;
    // Keeps the contexts request for box 2 pending until the test calls `answer`.
    get.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
    page.componentInstance.id.set(2);
    await page.whenStable();
    // Box 2 has a source of its own, whose figures are undefined until the reply, so the 4 of box
    // 1 must be gone.
    expect(figures('vn-contexts-sub-count')).toEqual([]);
    answer!({ total: 5 });
    await vi.waitFor(() => expect(figures('vn-contexts-sub-count')).toEqual(['5']));
  });

  it('reload the number of Oxels after an invitation was answered elsewhere', async () => {
    const { figures } = await open();
    await vi.waitFor(() => expect(figures('vn-context-count')).toEqual(['1', '1']));
    totals['summary/places-count'] = 2;
    totals['summary/people-count'] = 6;
    // The totals are changed first, because this event triggers the requests that read them.
    TestBed.inject(Broadcaster).broadcast('PUSHER_INVITATION_EVENT');
    await vi.waitFor(() => expect(figures('vn-context-count')).toEqual(['2', '6']));
  });

  it('show the information button only if the parent listens', async () => {
    const { page } = await open();
    const offers = page.nativeElement.querySelectorAll('header button');
    // Of the four cards, only `vn-context-count` has a listener for `viewInfo`.
    expect(offers).toHaveLength(1);
    offers[0].click();
    expect(page.componentInstance.wanted).toEqual([{ id: 1 }]);
  });

  it('request the resources of the open box only after people have come or gone, those of other boxes at once', async () => {
    const { page, figures } = await open();
    // Members are the last figure of the card, after the space.
    const members = (expected: string) =>
      vi.waitFor(() => expect(figures('vn-place-storage-count').at(-1)).toBe(expected));
    await members('10 / 50');
    expect(post).not.toHaveBeenCalled();
    // Box 1 is open, so this refreshes the open box and brings the 11 from `post`.
    TestBed.inject(PeopleSynchronizer).broadcast('personRemoved', { idu: 5 });
    await members('11 / 50');
    // Box 2 isn't open, so its data is requested without waiting for a change.
    page.componentInstance.id.set(2);
    await members('12 / 50');
  });
});
