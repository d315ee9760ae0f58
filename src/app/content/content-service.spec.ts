import { TestBed } from '@angular/core/testing';

import { HttpHandler } from '../session/http-handler';
import { ContentService } from './content-service';

const item = { type: 'internal', id: 7, objid: 110 } as const;

it.each([
  { now: { 1: true, 2: false }, sent: [1, 2] },
  { now: { 1: false, 2: false, 3: true }, sent: [2, 3] },
])('only adds group 2 to a document that $now see meanwhile', async ({ now, sent }) => {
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
