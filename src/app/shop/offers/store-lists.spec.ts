import { TestBed } from '@angular/core/testing';

import type { ConfigurableProduct } from '../../../contract/store';
import { BoxScope } from '../../core/box-scope';
import { BoxSyncService } from '../../core/box-sync-service';
import type { OpenBox } from '../../core/open-box';
import { ServiceProviderService } from '../sellers/service-provider-service';
import { ServicesSrv } from './services-srv';
import { servicesSynchronizer } from './store-lists';

it('what a box offers, and who sells there, never arrives in the next one', async () => {
  const late: (() => void)[] = [];
  const answer = <Reply>(boxId: number, reply: Reply) =>
    boxId === 1 ? new Promise<Reply>((come) => late.push(() => come(reply))) : Promise.resolve(reply);
  const servicesSrv: Partial<ServicesSrv> = {
    getCategories: async () => [],
    getConfigurableProductList: (id) => answer(id, { data: [{ id } as ConfigurableProduct], total: 1 }),
  };
  const serviceProviderService: Partial<ServiceProviderService> = {
    getSPByPlace: (id) =>
      answer(id, [{ id, title: `Seller in ${id}`, profile_picture: '', status: 'APPROVED' }]),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: ServicesSrv, useValue: servicesSrv },
      { provide: ServiceProviderService, useValue: serviceProviderService },
    ],
  });
  const lists = TestBed.inject(servicesSynchronizer);
  const open = (objid: number) => {
    TestBed.inject(BoxScope).end();
    TestBed.inject(BoxSyncService).set({ objid } as OpenBox);
    lists.prepare();
    return lists.offers.restart();
  };
  void open(1);
  await open(2);
  late.forEach((come) => come());
  await Promise.resolve();
  expect(late).toHaveLength(2);
  expect(lists.offers.items()).toEqual([{ id: 2 }]);
  expect(lists.providers.answer()?.map(({ id }) => id)).toEqual([2]);
});
