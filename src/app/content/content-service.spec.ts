/*
 * Checks how `ContentService.share` combines the user's ticks with the groups that the service
 * reports at that moment, using a fake `HttpHandler`.
 */
import { TestBed } from '@angular/core/testing';

import { HttpHandler } from '../session/http-handler';
import { ContentService } from './content-service';

const item = { type: 'internal', id: 7, objid: 110 } as const;

// The user only adds group 2. In the second case others have removed group 1 and added group 3, so
// 2 and 3 are sent. In the third, group 1 no longer exists at all.
it.each([
  { now: { 1: true, 2: false }, sent: [1, 2] },
  { now: { 1: false, 2: false, 3: true }, sent: [2, 3] },
  { now: { 2: false, 3: true }, sent: [2, 3] },
])('sharing with group 2 keeps what others have changed meanwhile: $now', async ({ now, sent }) => {
  const groups = Object.entries(now).map(([id, targetin]) => ({
    id: Number(id),
    targetin: Number(targetin),
  }));
  const post = vi.fn(async () => groups);
  const postChange = vi.fn(async (_: string, body: object) => [body]);
  TestBed.configureTestingModule({
    providers: [{ provide: HttpHandler, useValue: { post, postChange } }],
  });
  await TestBed.inject(ContentService).share(item, { 1: true, 2: false }, { 1: true, 2: true });
  expect(postChange.mock.calls[0][1]).toMatchObject({ newgroups: sent });
});

it('never hides an item from everybody because two users have each kept another group', async () => {
  const postChange = vi.fn();
  const post = vi.fn(async () => [
    { id: 1, targetin: 1 },
    { id: 2, targetin: 0 },
  ]);
  TestBed.configureTestingModule({ providers: [{ provide: HttpHandler, useValue: { post, postChange } }] });
  // This user removes group 1 while the service already reports group 2 as removed. Together that
  // leaves no group, so `share` must fail before it posts.
  const sharing = TestBed.inject(ContentService).share(item, { 1: true, 2: true }, { 1: false, 2: true });
  await expect(sharing).rejects.toHaveProperty('text');
  expect(postChange).not.toHaveBeenCalled();
});
