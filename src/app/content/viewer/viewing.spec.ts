import { TestBed } from '@angular/core/testing';

import type { ContentItem } from '../../../contract/attachments';
import { Viewing } from './viewing';

const picture = (id: number) => ({ type: 'image', id }) as ContentItem;

it.each([
  { shown: 1, deleted: 1, next: 2 },
  { shown: 3, deleted: 3, next: 2 },
  { shown: 2, deleted: 1, next: 2 },
  { shown: 2, deleted: 3, next: 2 },
  { shown: 2, deleted: 4, next: 2 },
])('of pictures 1, 2 and 3, $shown is shown and $deleted deleted: $next stands there', (row) => {
  const viewing = TestBed.configureTestingModule({ providers: [Viewing] }).inject(Viewing);
  viewing.items.set([1, 2, 3].map(picture));
  viewing.index.set(row.shown - 1);
  expect(viewing.leaveOut(picture(row.deleted))).toBe(true);
  expect(viewing.current()?.id).toBe(row.next);
});
