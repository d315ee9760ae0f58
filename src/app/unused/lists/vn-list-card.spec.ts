/*
 * Renders list cards against a mocked HTTP backend and checks which box they ask for, which answer
 * they keep and how they cut long names. Small host components put the cards on a page by their
 * tag names. Each card test sets the open box, creates the page, and only then changes the state
 * or answers requests, so the test decides the order in which answers arrive. The last test calls
 * `shortenTo` directly.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';

import type { OxelRow } from '../../../contract/boxes';
import { BoxSyncService } from '../../core/box-sync-service';
import { rootBox } from '../../core/open-box';
import { Translations } from '../../startup/translations';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { shortenTo } from './cut';
import { VnListCard } from './vn-list-card';

@Component({
  imports: [VnListCard],
  template: `
    <vn-contexts-widget [id]="id()" />
    <vn-members-widget />
    <vn-members-widget level="oxel" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Page {
  /**
   * Starts as `undefined`, so the card falls back to the open box. Setting a number later moves
   * the same card to another box.
   */
  readonly id = signal<number | undefined>(undefined);
}

@Component({
  imports: [VnListCard],
  template: '<vn-places-widget />',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Oxels {}

it('cards show the open box or the one in `id`, and ignore a late answer for the former box', async () => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  await TestBed.inject(Translations).use('en');
  // Must come before `createComponent`, because the card reads the open box only once, while it is
  // being created.
  TestBed.inject(BoxSyncService).set({ ...rootBox, objid: 5, edit: '0' });
  const service = TestBed.inject(HttpTestingController);
  const page = TestBed.createComponent(Page);
  await page.whenStable();
  // `expectOne` throws until a matching request exists, so `waitFor` repeats it. A match also
  // leaves the queue, so each call claims a new request.
  const contexts = (objid: number) =>
    vi.waitFor(() =>
      service.expectOne(({ url, params }) => /\/context$/.test(url) && params.get('objid') === `${objid}`),
    );
  const first = await contexts(5);
  // These two calls are checks in themselves: without `level` the card asks for the people of box
  // 5, with "oxel" for those of all boxes.
  service.expectOne(({ url }) => /context\/5\/people$/.test(url));
  service.expectOne(({ url }) => /web\/people$/.test(url));

  // Switches to box 7 while the request for box 5 is still unanswered.
  page.componentInstance.id.set(7);
  await page.whenStable();
  const second = await contexts(7);
  // The answer for box 5 must reach a card that already shows box 7. `flush` throws on a cancelled
  // request, so the first one has to be still open here.
  first.flush([{ id: 1, name: 'Of the first', parentname: '', image: '' }]);
  second.flush([{ id: 2, name: 'Of the second', parentname: '', image: '' }]);
  const card: HTMLElement = page.nativeElement.querySelector('vn-contexts-widget');
  await vi.waitFor(() => expect(card.textContent).toContain('[ Of the second ]'));
  // Checked only after the second name has appeared, since a card that is still empty would pass
  // as well.
  expect(card.textContent).not.toContain('Of the first');
});

it('an Oxel that the user joins while the list is loading is shown first, wherever the service lists it', async () => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  TestBed.inject(BoxSyncService).set(rootBox);
  const service = TestBed.inject(HttpTestingController);
  const page = TestBed.createComponent(Oxels);
  await page.whenStable();
  const oxel = (id: number) => ({ id, name: `Oxel ${id}`, groupname: '', image: '' }) as OxelRow;
  // Sent before any answer, so the list has to keep Oxel 7 until the rows arrive.
  TestBed.inject(BoxesSynchronizer).broadcast('placeAdded', oxel(7));
  // `match` accepts any number of requests, and the cancelled ones are left out because flushing
  // them would throw. The answer holds Oxels 1 to 6, without 7.
  service
    .match(({ url }) => url.endsWith('place/update'))
    .filter(({ cancelled }) => !cancelled)
    .forEach((request) => request.flush([1, 2, 3, 4, 5, 6].map(oxel)));
  // Six loaded rows and the joined one make seven, of which the card draws `MAX_LINES`, that is 5.
  await vi.waitFor(() => expect(page.nativeElement.querySelectorAll('li a')).toHaveLength(5));
  expect(page.nativeElement.querySelector('li').textContent).toContain('Oxel 7');
});

// With a limit of 20, a text of 21 characters keeps 17 and gets " ...", while one of exactly 20
// stays whole. The cakes take two UTF-16 units each, so counting by `length` would wrongly cut
// them.
it.each([
  ['Twenty letters, no mo', 'Twenty letters, n ...'],
  ['Twenty letters, no m', 'Twenty letters, no m'],
  ['🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂', '🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂🎂'],
])('"%s" is shown as "%s"', (text, shown) => expect(shortenTo(text, 20)).toBe(shown));
