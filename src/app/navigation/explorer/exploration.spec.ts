/*
 * Tests `Exploration` against a simulated HTTP service. The tests open or enter boxes, answer the
 * waiting requests one at a time with `answer`, and compare the ids in `path` and `rows`. The
 * order of steps matters: a request must have been sent before it can be answered, and the checks
 * before an answer show what the user sees while loading.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { BoxSyncService } from '../../core/box-sync-service';
import { rootBox } from '../../core/open-box';
import { BoxRow, BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { Exploration } from './exploration';

/**
 * The three boxes form a chain, 1 > 101 > 110, on which the expected paths below rest.
 */
const oxel = { id: 1, name: 'Workshop', placetype: 'place' } as BoxRow;
const orders = { id: 101, parentid: 1, name: 'Orders', placetype: 'context' } as BoxRow;
const kitchen = { id: 110, parentid: 101, name: 'Kitchen', placetype: 'context' } as BoxRow;

describe('Exploration', () => {
  let service: HttpTestingController;
  let exploration: Exploration;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), Exploration],
    });
    service = TestBed.inject(HttpTestingController);
    exploration = TestBed.inject(Exploration);
  });

  // Without a parent, the open box counts as an Oxel; with one, as a context.
  const openBox = (objid: number | '', parentid = 0) =>
    TestBed.inject(BoxSyncService).set({ ...rootBox, objid, parentid, name: 'Open' });

  /** Responds to the oldest open request with this action or this box id. */
  const answer = async (asked: { action: string } | { objid: number }, reply: object) => {
    // `match` takes all matching requests off the list of open ones, so if several wait, only the
    // oldest gets a reply. If none waits, `flush` fails on `undefined` and so does the test.
    const [waiting] = service.match(({ body, params }) =>
      'action' in asked ? body?.action === asked.action : params.get('objid') === String(asked.objid),
    );
    waiting.flush(reply);
    // A timer fires after the pending promise callbacks, so the reply has been processed when this
    // returns.
    await new Promise((done) => setTimeout(done));
  };

  const path = () => exploration.path().map(({ id }) => id);
  const rows = () => exploration.rows().map(({ id }) => id);

  it('starts at the open context and can go up once its path is loaded', async () => {
    openBox(110, 101);
    exploration.start();
    // The path has only the open context so far, and going up requires an Oxel at its start.
    expect([path(), exploration.canGoUp()]).toEqual([[110], false]);
    await answer({ action: 'get-objroot' }, [oxel, orders, kitchen]);
    exploration.renew();
    // An empty reply must leave the path that is already known.
    await answer({ action: 'get-objroot' }, []);
    expect(path()).toEqual([1, 101, 110]);
    exploration.goUp();
    expect(path()).toEqual([1, 101]);

    exploration.start();
    expect(path()).toEqual([110]);
    exploration.startOver();
    await answer({ action: 'get-objroot' }, [oxel, orders, kitchen]);
    // The reply came after `startOver`, so it must not bring the old path back.
    expect(path()).toEqual([]);
  });

  it('shows the open Oxel even if it is on a later page, but not among search results', async () => {
    openBox(7);
    exploration.start();
    expect(rows()).toEqual([]);
    await answer({ action: 'list' }, [oxel]);
    expect(rows()).toEqual([1, 7]);

    // Trimmed, this has 3 characters, the shortest text that is searched for.
    exploration.text.set(' R&D ');
    exploration.search();
    const { body } = service.expectOne(({ body }) => body?.open_search === 'R&D').request;
    expect(body).toMatchObject({ page_number: 1, per_page: 15, order_by: 'datelast' });
    // Oxel 7 disappears at once, although the search has no reply yet.
    expect(rows()).toEqual([1]);
  });

  it('shows the known Oxels at once, and then those of today, whenever the user returns to them', async () => {
    openBox('');
    exploration.start();
    await answer({ action: 'list' }, [oxel]);
    const names = () => exploration.rows().map(({ name }) => name);
    for (const [name, come] of [
      ['Carpentry', () => exploration.start()],
      ['Joinery', () => [exploration.enter(oxel), exploration.goUp()]],
    ] as const) {
      const known = names();
      come();
      // The list from before stays visible until the reply replaces it: first Workshop, then
      // Carpentry.
      expect(names()).toEqual(known);
      await answer({ action: 'list' }, [{ ...oxel, name }]);
      expect(names()).toEqual([name]);
    }
  });

  it('updates its lists after boxes were created, changed or deleted', async () => {
    const boxesSynchronizer = TestBed.inject(BoxesSynchronizer);
    exploration.enter(oxel);
    await answer({ objid: 1 }, { data: [orders], total: 1 });
    boxesSynchronizer.broadcast('contextAdded', { ...orders, id: 102 } as never);
    boxesSynchronizer.broadcast('contextAdded', { ...kitchen, id: 111 } as never);
    // Context 102 belongs to the entered Oxel 1 and goes to the top. Context 111 belongs to 101,
    // so it is left out.
    expect(rows()).toEqual([102, 101]);

    exploration.enter(orders);
    exploration.enter(kitchen);
    boxesSynchronizer.broadcast('boxChanged', { id: 101, name: 'Jobs' });
    expect(exploration.path().map(({ name }) => name)).toEqual(['Workshop', 'Jobs', 'Kitchen']);
    boxesSynchronizer.broadcast('boxDeleted', { id: 101 });
    // Deleting 101 cuts the path at that level, so Kitchen, which lies inside it, goes as well.
    expect(path()).toEqual([1]);
    boxesSynchronizer.broadcast('boxDeleted', { id: 1 });
    expect([path(), exploration.oxel()]).toEqual([[], undefined]);
  });
});
