/*
 * Tests the choice of a destination and the move itself against a fake HTTP backend. Each reply is
 * given by hand, so the order of the calls to `answer` is also the order in which the code must
 * send its requests.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { ContextRow } from '../../../contract/boxes';
import { Translations } from '../../startup/translations';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { ContextMoving } from './context-moving';
import { Destinations } from './destinations';

/**
 * Ids are numbers but levels are strings, which the code converts. The depth of 3 makes 7 - 3 = 4
 * the deepest level that can take the context.
 */
const box = (id: number, parentid = 0, Level = '1') => ({ id, parentid, Level, depth: '3' }) as never;
const kitchen = box(110, 101, '2') as ContextRow;
const shop = box(130, 102, '2') as ContextRow;

describe('moving a context', () => {
  let service: HttpTestingController;

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), ContextMoving],
    });
    service = TestBed.inject(HttpTestingController);
    await TestBed.inject(Translations).use('en');
  });

  // Fails unless exactly one open request has an address that contains `asked`. The timeout lets
  // pending promises finish, so that the next request is sent before the test goes on.
  const answer = async (asked: string, reply: object | null) => {
    service.expectOne(({ url }) => url.includes(asked)).flush(reply);
    await new Promise((done) => setTimeout(done));
  };

  it('offers neither the context nor its content, and searches everything around it', async () => {
    const destinations = TestBed.runInInjectionContext(() => new Destinations(signal(kitchen)));
    destinations.start();
    // Without its last entry, the context itself, this path ends at box 101, which becomes the
    // starting box.
    await answer('context/update', [box(1), box(101, 1), kitchen]);
    expect(destinations.isHome()).toBe(true);
    // The context is filtered out of the rows. Of the other two, level 4 is just allowed and level
    // 5 is too deep.
    await answer('context', { data: [kitchen, box(111, 101, '4'), box(112, 101, '5')], total: 3 });
    const [deep, tooDeep] = destinations.rows();
    expect([deep, tooDeep].map((row) => destinations.isTooDeep(row))).toEqual([false, true]);

    // Now the path has three boxes and the starting path two, so the search returns to box 101.
    destinations.show([...destinations.path(), deep]);
    destinations.text.set('a');
    destinations.search();
    const found = service.expectOne(({ params }) => params.get('open_search') === 'a');
    expect(found.request.params.get('objid')).toBe('101');
    // Box 150 is dropped as a child of the context. Box 151 stays, since `rows` compares only the
    // direct parent; `wayTo` refuses such a box later.
    found.flush({ data: [box(150, 110, '3'), box(151, 150, '4')], total: 2 });
    await new Promise((done) => setTimeout(done));
    expect(destinations.rows().map(({ id }) => id)).toEqual([151]);
  });

  it('checks the position of the context after a lost response and before the next try', async () => {
    const moved: unknown[] = [];
    TestBed.inject(BoxesSynchronizer)
      .on('contextPlaced')
      .subscribe((event) => moved.push(event));
    const move = () =>
      TestBed.inject(ContextMoving)
        .move(kitchen, shop as never)
        .then(
          () => 'moved',
          ({ error }) => error,
        );

    const first = move();
    // Neither the move nor the check of the position gets a usable reply, so the outcome stays
    // unknown and nothing is broadcast.
    await answer('movecontext', null);
    await answer('context/update', null);
    expect(await first).toContain('whether the context has been moved');
    expect(moved).toEqual([]);
    const second = move();
    // The last but one entry is the destination, so the second try succeeds without another move
    // request. `verify` confirms that none is left open.
    await answer('context/update', [box(1), box(102, 1), shop, kitchen]);
    expect(await second).toBe('moved');
    expect(moved).toEqual([{ id: 110 }]);
    service.verify();
  });
});
