/*
 * Plays one user's way through several boxes against a fake HTTP backend, and checks brand and
 * organization after each stop. The steps share one TenantWatch and build on each other, so their
 * order matters.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { BoxSyncService } from '../core/box-sync-service';
import { rootBox } from '../core/open-box';
import { LocalStorageSrv } from '../session/local-storage-srv';
import { TenantWatch } from './tenant-watch';

it('brand and customer follow the open box, and ignore late responses for the former one', async () => {
  localStorage.clear();
  localStorage.setItem('organizationInfo', JSON.stringify({ id: 20 }));
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  // Creating it is enough, as its constructor subscribes to the box changes.
  TestBed.inject(TenantWatch);
  const service = TestBed.inject(HttpTestingController);
  const settled = () => new Promise((done) => setTimeout(done));
  const boxSyncService = TestBed.inject(BoxSyncService);
  const enter = async (objid: number | '', cluster_id: number, organization_id?: number) => {
    boxSyncService.set({ ...rootBox, objid, cluster_id, organization_id });
    await settled();
  };
  const tenant = () => {
    const { cluster, organization } = TestBed.inject(LocalStorageSrv);
    return [cluster()?.shortname, organization()?.id];
  };
  // expectOne throws unless exactly one such request is open, so this also checks that it was
  // sent.
  const organization = (id: number) => service.expectOne(({ url }) => url.endsWith(`organization/${id}`));

  await enter('', 0);
  expect(tenant()).toEqual([undefined, 20]);

  await enter(7, 3, 22);
  service.expectOne(({ url }) => url.endsWith('clusters')).flush({ 3: { id: 3, shortname: 'pallido' } });
  await settled();
  organization(22).flush({ id: 22 });
  await settled();
  expect(tenant()).toEqual(['pallido', 22]);

  await enter(8, 3, 21);
  // Held back until box 1 is open. Its answer, organization 21, must then have no effect.
  const late = organization(21);
  await enter(1, 1);
  late.flush({ id: 21 });
  await settled();
  expect(tenant()).toEqual(['vontrel', undefined]);

  await enter(7, 3, 22);
  organization(22).flush({ id: 22 });
  await settled();
  // After a box has failed to load, no box is open.
  boxSyncService.set(undefined);
  // The undefined box didn't reset `wasInBox`, so this still counts as leaving box 7: organization
  // 22 goes, the brand stays.
  await enter('', 0);
  expect(tenant()).toEqual(['pallido', undefined]);
});
