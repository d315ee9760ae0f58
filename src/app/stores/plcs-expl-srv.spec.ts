/*
 * Checks how incomplete replies are filled in: limits missing from a plan, a missing plan, and
 * texts of a new Oxel that arrive as `false`.
 */
import { TestBed } from '@angular/core/testing';

import { quotaStatus } from '../core/quota-status';
import { Auth } from '../session/auth';
import { HttpHandler } from '../session/http-handler';
import { PlcsExplSrv } from './plcs-expl-srv';

it('a user has exceeded a plan without a limit, but not one that the service does not tell', async () => {
  const get = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: HttpHandler, useValue: { get } }] });
  const service = TestBed.inject(PlcsExplSrv);
  // `allowed_members` is left out and becomes 0, so 3 used members exceed it, while 5 of 10 is
  // within the limit for space.
  get.mockResolvedValueOnce({ quota: { used_space: 5, allowed_space: 10, used_members: 3 } });
  const { quota } = await service.requestGlobalQuota('vontrel');
  expect(quotaStatus(quota.used_space, quota.allowed_space)).toBe('WITHIN_LIMIT');
  expect(quotaStatus(quota.used_members, quota.allowed_members)).toBe('EXCEED');
  get.mockResolvedValueOnce({});
  // The zeros fill gaps inside a quota only. Without any quota it stays undefined, so an unknown
  // plan doesn't look exceeded.
  expect((await service.requestGlobalQuota('vontrel')).quota).toBeUndefined();
});

it('a new Oxel has the texts that its user has entered, if the service writes them as `false`', async () => {
  const post = vi.fn().mockResolvedValue([{ id: 7, name: 'Casa', descr: false, icon: false }]);
  const httpHandler = { withLongTimeout: { post } };
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpHandler, useValue: httpHandler },
      { provide: Auth, useValue: { user: () => ({ id: 12 }) } },
    ],
  });
  const entered = { name: 'Casa', descr: 'Sul lago', image: '', cell_image: 'lake.png', cluster_id: 1 };
  const created = await TestBed.inject(PlcsExplSrv).create(entered);
  // The entered `descr` survives the `false`, and `icon` comes from the entered `cell_image`.
  expect(created).toMatchObject({ id: 7, name: 'Casa', descr: 'Sul lago', icon: 'lake.png' });
});
