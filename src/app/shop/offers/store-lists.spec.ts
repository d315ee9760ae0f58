/*
 * Runs the product lists against stubbed services that hold back their answers for box 1 and
 * resolve at once for other boxes. Box 1 is left while its requests are pending, so its answers
 * arrive once when box 2 is open and once when no box is. Both times the lists must ignore them.
 */
import { TestBed } from '@angular/core/testing';

import type { ConfigurableProduct, SimpleProduct } from '../../../contract/store';
import { BoxScope } from '../../core/box-scope';
import { BoxSyncService } from '../../core/box-sync-service';
import type { OpenBox } from '../../core/open-box';
import { ServiceProviderService } from '../sellers/service-provider-service';
import { ProductSrv } from './product-srv';
import { ServicesSrv } from './services-srv';
import { productSynchronizer } from './store-lists';

it('offers, items and sellers of a box never appear in the next one', async () => {
  const late: (() => void)[] = [];
  const answer = <Reply>(boxId: number, reply: Reply) =>
    boxId === 1 ? new Promise<Reply>((come) => late.push(() => come(reply))) : Promise.resolve(reply);
  const servicesSrv: Partial<ServicesSrv> = {
    getConfigurableProductList: (id) => answer(id, { data: [{ id } as ConfigurableProduct], total: 1 }),
    getSimpleProductListByContextId: (id) => answer(id, [{ entity: { id } } as SimpleProduct]),
  };
  const serviceProviderService: Partial<ServiceProviderService> = {
    getSPByPlace: (id) =>
      answer(id, [{ id, title: `Seller in ${id}`, profile_picture: '', status: 'APPROVED' }]),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: ProductSrv, useValue: { getCategories: async () => [] } },
      { provide: ServicesSrv, useValue: servicesSrv },
      { provide: ServiceProviderService, useValue: serviceProviderService },
    ],
  });
  const lists = TestBed.inject(productSynchronizer);
  const open = (objid: number) => {
    // Ending the scope runs the clearing that the lists have joined to it, so the next box starts
    // with empty lists.
    TestBed.inject(BoxScope).end();
    TestBed.inject(BoxSyncService).set({ objid } as OpenBox);
    lists.prepare();
    return Promise.all([lists.offers.restart(), lists.items.restart()]);
  };
  const shown = () => ({
    offers: lists.offers.items().map(({ id }) => id),
    items: lists.items.items().map(({ id }) => id),
    providers: lists.providers.answer()?.map(({ id }) => id),
  });
  // Not awaited, since the requests of box 1 stay pending until the functions in `late` are
  // called.
  void open(1);
  await open(2);
  late.forEach((come) => come());
  // A timer fires after the pending promise callbacks, so the late answers have been handled
  // before the checks.
  await new Promise((resolve) => setTimeout(resolve));
  // One request each for offers, items and sellers. Categories don't go through `answer`.
  expect(late).toHaveLength(3);
  expect(shown()).toEqual({ offers: [2], items: [2], providers: [2] });

  // The lists are empty again while the next box is loading, and when no box is open.
  void open(1);
  expect(shown()).toEqual({ offers: [], items: [], providers: undefined });
  TestBed.inject(BoxScope).end();
  // Resolvers of the first visit are called again here, without effect, as a promise settles only
  // once.
  late.forEach((come) => come());
  await new Promise((resolve) => setTimeout(resolve));
  expect(shown()).toEqual({ offers: [], items: [], providers: undefined });
});
