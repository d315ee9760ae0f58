/*
 * Checks that `PlcSynchronizer` counts its followers: the first one triggers a request, further
 * ones share it, and nothing is requested after the last is gone. Signals stand in for the tenant
 * choice, and a mock records the brand of each request.
 */
import { EnvironmentInjector, createEnvironmentInjector, runInInjectionContext, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { TenantChoice } from '../../session/tenant-choice';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { PlcSynchronizer } from './plc-synchronizer';

it('loads the quota once for all views that follow it, until the last one is destroyed', () => {
  // Without an organization id, `refresh` asks by brand, provided that `withoutPlan` doesn't list
  // it.
  const brand = signal('vontrel');
  const requestGlobalQuota = vi.fn(async (brand: string) => ({ quota: { brand } }));
  TestBed.configureTestingModule({
    providers: [
      { provide: TenantChoice, useValue: { brand, organizationId: signal(undefined) } },
      { provide: PlcsExplSrv, useValue: { requestGlobalQuota } },
    ],
  });
  const plan = TestBed.inject(PlcSynchronizer);
  const follow = () => {
    // Destroying this injector runs the callback that `follow` registers, as destroying a
    // component would.
    const view = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    runInInjectionContext(view, () => plan.follow());
    // Runs the effect that reacts to the new follower.
    TestBed.tick();
    return view;
  };
  const addOxel = () => TestBed.inject(BoxesSynchronizer).broadcast('placeAdded', {} as never);
  const asked = () => requestGlobalQuota.mock.calls.map(([brand]) => brand);

  const [first, second] = [follow(), follow()];
  // The second follower raises the count from 1 to 2, so `isFollowed` stays true and the effect
  // has no reason to run again.
  expect(asked()).toEqual(['vontrel']);
  first.destroy();
  addOxel();
  brand.set('frandoli');
  TestBed.tick();
  expect(asked()).toEqual(['vontrel', 'vontrel', 'frandoli']);
  second.destroy();
  addOxel();
  brand.set('vontrel');
  TestBed.tick();
  expect(asked()).toHaveLength(3);
});
