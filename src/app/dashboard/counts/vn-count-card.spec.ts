/*
 * Mounts count cards in a small page with a fake HttpHandler and checks what they show and how
 * often they ask. The page stands for a dashboard on which several cards share sources, with two
 * cards that can be hidden and given another box. Each test opens it anew through `open`, then
 * changes the page's signals or broadcasts on the synchronizers and reads the figures from the
 * DOM.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';

import { BoxSyncService } from '../../core/box-sync-service';
import { rootBox } from '../../core/open-box';
import { HttpHandler } from '../../session/http-handler';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { VnCountCard } from './vn-count-card';

@Component({
  imports: [VnCountCard],
  template: `
    @if (isShown()) {
      <vn-contexts-sub-count [id]="id()" />
      <vn-place-context-count [id]="id()" />
    }
    <vn-context-count />
    <vn-invitation-count />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Page {
  readonly id = signal<number | undefined>(undefined);
  readonly isShown = signal(true);
}

describe('cards with counts', () => {
  // Paths not listed here answer 1. The object outlives a single test, so what a test adds stays
  // for those after it.
  const totals: Record<string, number> = {
    'context/1/summary/contexts-count': 4,
  };
  const get = vi.fn(async (path: string): Promise<unknown> =>
    path === 'received-invitations' ? [{ id: 8 }, { id: 9 }] : { total: totals[path] ?? 1 },
  );
  const asked = (path: string) => get.mock.calls.filter(([called]) => called === path).length;

  async function open() {
    get.mockClear();
    TestBed.configureTestingModule({
      providers: [provideRouter([]), { provide: HttpHandler, useValue: { get } }],
    });
    // The cards without an id fall back to this box, hence the 1 in the paths asked for.
    TestBed.inject(BoxSyncService).set({ ...rootBox, objid: 1 });
    const page = TestBed.createComponent(Page);
    await page.whenStable();
    const figures = (card: string) =>
      [...page.nativeElement.querySelectorAll(`${card} .value`)].map(({ textContent }) => textContent);
    return { page, figures };
  }

  it('ask once for what several show, and again when none was left', async () => {
    const { page, figures } = await open();
    // The sub count shows one figure and the context count two. Both 4s come from the same
    // request.
    expect(figures('vn-contexts-sub-count, vn-place-context-count')).toEqual(['4', '4', '1']);
    expect(asked('context/1/summary/contexts-count')).toBe(1);
    page.componentInstance.isShown.set(false);
    await page.whenStable();
    // No card is left that shows the source, so this change must not cause a request. The next one
    // comes when the cards return.
    TestBed.inject(BoxesSynchronizer).broadcast('contextPlaced', { id: 7 });
    expect(asked('context/1/summary/contexts-count')).toBe(1);
    page.componentInstance.isShown.set(true);
    await page.whenStable();
    expect(asked('context/1/summary/contexts-count')).toBe(2);
  });

  it('never show the figure of one box for another', async () => {
    const { page, figures } = await open();
    // Keeps the reply for box 2 pending, so that the state between two boxes can be seen. Only the
    // next call gets this promise.
    let answer: (reply: object) => void;
    get.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)));
    page.componentInstance.id.set(2);
    await page.whenStable();
    // Not ['4'], which was the figure of box 1.
    expect(figures('vn-contexts-sub-count')).toEqual([]);
    answer!({ total: 5 });
    await vi.waitFor(() => expect(figures('vn-contexts-sub-count')).toEqual(['5']));
  });

  it('are right at once when an invitation is accepted', async () => {
    const { page, figures } = await open();
    const invitations = TestBed.inject(InvSynchronizer);
    await invitations.load();
    await page.whenStable();
    expect([figures('vn-context-count'), figures('vn-invitation-count')]).toEqual([['1', '1'], ['2']]);
    totals['summary/places-count'] = 2;
    totals['summary/people-count'] = 6;
    // Makes the counts of places and people ask again and find the new totals, while the
    // invitations are counted from the list in memory: 2 less the one with id 8.
    TestBed.inject(BoxesSynchronizer).broadcast('placeAdded', { id: 3 } as never);
    invitations.takeOutArray([{ id: 8 }] as never);
    await page.whenStable();
    expect([figures('vn-context-count'), figures('vn-invitation-count')]).toEqual([['2', '6'], ['1']]);
  });
});
