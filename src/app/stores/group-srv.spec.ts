/*
 * Runs `update` against a fake `HttpHandler` to check how the posted form combines the group as
 * opened, as edited and as stored now.
 */
import { TestBed } from '@angular/core/testing';

import type { Group } from '../../contract/groups';
import { HttpHandler } from '../session/http-handler';
import { GroupSrv } from './group-srv';

it('keeps the name that another user has given to a group meanwhile', async () => {
  const before = { id: 7, name: 'Cantiere', descr: '' } as Group;
  const get = vi.fn(async () => ({ groups: [{ ...before, name: 'Montaggio' }] }));
  const postChange = vi.fn(async (_: string, body: object) => [body]);
  TestBed.configureTestingModule({ providers: [{ provide: HttpHandler, useValue: { get, postChange } }] });
  // The name equals the one in `before`, so only `descr` counts as changed by this user.
  await TestBed.inject(GroupSrv).update(110, before, { name: 'Cantiere', descr: 'Chi monta' });
  expect(postChange.mock.calls[0][1]).toMatchObject({ name: 'Montaggio', descr: 'Chi monta' });
});
