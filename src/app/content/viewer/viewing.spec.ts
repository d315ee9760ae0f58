/*
 * Tests `Viewing` without any component: which item is current after a deletion, how a list and a
 * task open, and how changes from other views arrive. Each case gets its own instance from
 * `TestBed`, sets signals or calls `show`, then reads the result. Changes are sent through the
 * same `ContentSynchronizer` that `Viewing` subscribes to in its constructor.
 */
import { TestBed } from '@angular/core/testing';

import type { ContentItem } from '../../../contract/attachments';
import type { Message } from '../../../contract/messages';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { AttachmentsService } from '../../stores/attachments-service';
import type { WholeTask } from '../tasks/follow-task';
import { Viewing } from './viewing';

const picture = (id: number) => ({ type: 'image', id }) as ContentItem;

// Deleting picture 3 while it is open leaves two items, so index 2 is cut to 1, which is picture
// 2. Deleting picture 1 while 2 is open moves the index from 1 to 0. Picture 4 isn't in the list,
// so nothing changes.
it.each([
  { shown: 1, deleted: 1, next: 2 },
  { shown: 3, deleted: 3, next: 2 },
  { shown: 2, deleted: 1, next: 2 },
  { shown: 2, deleted: 3, next: 2 },
  { shown: 2, deleted: 4, next: 2 },
])('while picture $shown of 3 is open, deleting picture $deleted leads to picture $next', (row) => {
  const viewing = TestBed.configureTestingModule({ providers: [Viewing] }).inject(Viewing);
  viewing.items.set([1, 2, 3].map(picture));
  viewing.index.set(row.shown - 1);
  expect(viewing.leaveOut(picture(row.deleted))).toBe(true);
  expect(viewing.current()?.id).toBe(row.next);
});

it('a list opens at the chosen item and shows changes made in other views', async () => {
  const viewing = TestBed.configureTestingModule({ providers: [Viewing] }).inject(Viewing);
  const items = [1, 2, 3].map(picture);
  viewing.show({ type: 'list', items, id: 3 });
  TestBed.inject(ContentSynchronizer).broadcast('itemChanged', { type: 'image', id: 3, title: 'Noce' });
  expect(viewing.current()).toEqual({ ...picture(3), title: 'Noce' });
  // Items of a list have no message to hide, so this holds for every window size.
  expect(viewing.isFull()).toBe(false);
  // No item has id 4, so `findIndex` gives -1, which `show` raises to 0.
  viewing.show({ type: 'list', items, id: 4 });
  expect(viewing.current()?.id).toBe(1);
  // The code of the view is still loading, which must not outlast the tests.
  await vi.waitFor(() => expect(viewing.area.answer()).toBeDefined());
});

it.each([
  { sent: {}, shown: 'Da fare' },
  { sent: { id: '3', content: 'Da rifare' }, shown: 'Da rifare' },
])('a task opens beside its message, whether the service sends $sent with it', async ({ sent, shown }) => {
  // Without an `id` in the answer, `fetch` keeps the message that came with the request.
  const getTaskAttachments = async () => ({ ...sent, attachments: { task: { id: 7 }, files: [] } });
  const viewing = TestBed.configureTestingModule({
    providers: [Viewing, { provide: AttachmentsService, useValue: { getTaskAttachments } }],
  }).inject(Viewing);
  viewing.show({ type: 'task', id: 7, message: { id: '3', content: 'Da fare' } as Message });
  await vi.waitFor(() => expect(viewing.area.answer()).toBeDefined());
  expect(viewing.task()?.task.id).toBe(7);
  expect(viewing.message()?.content).toBe(shown);
});

it('a task shows changes made in other views, and nothing is left to show when it is deleted', () => {
  const viewing = TestBed.configureTestingModule({ providers: [Viewing] }).inject(Viewing);
  viewing.task.set({ task: { id: 7, title: 'Fresare', done: '0' }, files: [] } as unknown as WholeTask);
  const contentSynchronizer = TestBed.inject(ContentSynchronizer);
  // A picture with the same id must leave the task alone, since type and id identify an item
  // together.
  contentSynchronizer.broadcast('itemChanged', { type: 'image', id: 7, title: 'Noce' });
  contentSynchronizer.broadcast('itemChanged', { type: 'task', id: 7, done: '1' });
  expect(viewing.task()?.task).toEqual({ id: 7, title: 'Fresare', done: '1' });
  // There are no items here, so `true` depends on `without` returning the same array if nothing
  // matches.
  expect(viewing.leaveOut({ type: 'image', id: 7 })).toBe(true);
  expect(viewing.leaveOut({ type: 'task', id: 7 })).toBe(false);
});
