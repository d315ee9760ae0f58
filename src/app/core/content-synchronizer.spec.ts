/*
 * Runs `ContentSynchronizer` against a real `PagedList` to see what remains in the list when an
 * answer is late or lost. The lists are built in an injection context, which
 * `takeUntilDestroyed()` in `keepInStep` needs. Their loaders read variables of the test, so
 * reassigning one changes what the next request returns.
 */
import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { ContentSynchronizer, Item } from './content-synchronizer';
import type { Identified } from './merged';
import { MessageSyncService } from './message-sync-service';
import { PagedList } from './paged-list';

it('keeps a changed title when an answer from before the change arrives', async () => {
  const item = { type: 'image', id: 7 } as const;
  let title = 'Noce';
  let arrive = (): void => undefined;
  const arrived = new Promise<void>((resolve) => (arrive = resolve));
  const synchronizer = TestBed.inject(ContentSynchronizer);
  const list = TestBed.runInInjectionContext(() => {
    const pictures = new PagedList<Item & { title: string }>(async () => {
      // Built before the wait, so the first answer still says "Noce" when it arrives after the
      // change.
      const rows = [{ ...item, title }];
      await arrived;
      return rows;
    });
    synchronizer.keepInStep(pictures, 'media');
    return pictures;
  });
  const late = list.restart();
  title = 'Rovere';
  // Has to happen while the first request is waiting: `keepInStep` repeats a request only if one
  // is under way.
  synchronizer.broadcast('itemChanged', { ...item, title });
  arrive();
  await late;
  await vi.waitFor(() => expect(list.items()).toEqual([{ ...item, title: 'Rovere' }]));
});

it('loads a list again after a lost connection, and keeps it if the answer is lost', async () => {
  let answer: () => Identified[] = () => [{ id: 7 }];
  const list = TestBed.runInInjectionContext(() => {
    const pictures = new PagedList(async () => answer());
    inject(ContentSynchronizer).keepInStep(pictures, 'media');
    return pictures;
  });
  await list.restart();
  answer = () => {
    throw { error: 'No connection', unanswered: true };
  };
  const loseConnection = async () => {
    TestBed.inject(MessageSyncService).broadcast('listening', { again: true });
    // `keepInStep` discards the promise of `refresh`, so the end of the reload shows only in the
    // loading state.
    await vi.waitFor(() => expect(list.loading.underWay()).toBe(false));
  };
  await loseConnection();
  expect([list.items(), list.loading.failure()]).toEqual([[{ id: 7 }], undefined]);
  answer = () => [{ id: 8 }];
  await loseConnection();
  expect(list.items()).toEqual([{ id: 8 }]);
});
