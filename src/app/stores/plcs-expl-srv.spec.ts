import { TestBed } from '@angular/core/testing';

import { quotaStatus } from '../core/quota-status';
import { HttpHandler } from '../session/http-handler';
import { PlcsExplSrv } from './plcs-expl-srv';

it('a user has exceeded a plan without a limit, but not one that the service does not tell', async () => {
  const get = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: HttpHandler, useValue: { get } }] });
  const service = TestBed.inject(PlcsExplSrv);
  get.mockResolvedValueOnce({ quota: { used_space: 5, allowed_space: 10, used_members: 3 } });
  const { quota } = await service.requestGlobalQuota('vontrel');
  expect(quotaStatus(quota.used_space, quota.allowed_space)).toBe('WITHIN_LIMIT');
  expect(quotaStatus(quota.used_members, quota.allowed_members)).toBe('EXCEED');
  get.mockResolvedValueOnce({});
  expect((await service.requestGlobalQuota('vontrel')).quota).toBeUndefined();
});
