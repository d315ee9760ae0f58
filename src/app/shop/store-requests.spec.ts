/*
 * Checks the method, URL and body of the requests that the shop's services send. Each row of the
 * table names the expected request, calls one service method and may give the expected body. The
 * test sets up a fake backend, starts the call, takes the captured request and compares it,
 * without ever answering it. The rows are built before a test runs, so they hold functions that
 * get their service later. Ids in a row mostly differ from each other, so that swapped arguments
 * change the URL or the body.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import type { CourseForm, ProviderData, SimpleProductForm } from '../../contract/store';
import { FIRST_CHOICE } from '../core/paged-list';
import { Translations } from '../startup/translations';
import { OrderSrv } from '../unused/orders/order-srv';
import { TeacherContractService } from '../unused/teacher-contract-service';
import { ProviderOrderStatsService } from './courses/provider-order-stats-service';
import { MembershipService } from './courses/registrations/membership-service';
import { ProductSrv } from './offers/product-srv';
import { ServicesSrv } from './offers/services-srv';
import { ServiceProviderService } from './sellers/service-provider-service';

/**
 * These are functions because the table is built before the test module is configured. Injecting a
 * service at that point would create the test injector, and configureTestingModule would then
 * throw.
 */
const offers = () => TestBed.inject(ServicesSrv);
/**
 * Both this service and ServicesSrv have a getCategories without arguments, but the URLs differ:
 * product/categories?cluster_id=4 here, store/categories?cluster_id=2 there.
 */
const products = () => TestBed.inject(ProductSrv);
/**
 * The arguments don't follow the order of the URL: getMemberShipListByMember(7, 3) must request
 * member/3/context/7.
 */
const memberships = () => TestBed.inject(MembershipService);
/**
 * Its getMyOrders takes a cluster and requests v2/store/my-orders, whereas the method of the same
 * name in ServicesSrv takes nothing and requests store/orders.
 */
const orders = () => TestBed.inject(OrderSrv);
const orderStats = () => TestBed.inject(ProviderOrderStatsService);
const sellers = () => TestBed.inject(ServiceProviderService);
const teachers = () => TestBed.inject(TeacherContractService);

/**
 * Contains characters that would change a query string if they weren't encoded: & would start
 * another parameter, and + may be read as a space. The expected result is R%26D%2050%25%20a%2Bb.
 */
const search = 'R&D 50% a+b';
/**
 * Uses the app's own name perPage, which getMembership must turn into per_page=25. Likewise, the
 * row adds by: 'order_id' and expects sort=order_id.
 */
const page = { ...FIRST_CHOICE, page: 3, perPage: 25, search };
/**
 * The casts allow samples with a single field. That is enough here, since the rows only check that
 * the object arrives as the body.
 */
const item = { product: { price: 12 } } as SimpleProductForm;
const course = { acceptedRule: 'yes' } as CourseForm;
/**
 * The empty fields show how the two requests differ: create must leave out rep_birth_date and
 * iban, while update must send them as empty strings, so that a stored value can be cleared.
 */
const seller = { title: 'Ferri', birth_date: '1981-03-29', rep_birth_date: '', iban: '' } as ProviderData;
/**
 * Expected form of the seller's birth date, at midnight in UTC. A conversion from local midnight
 * one hour east of UTC would give 1981-03-28T23:00:00.000Z instead, which is the day before.
 */
const birth_date = '1981-03-29T00:00:00.000Z';
const form = { note: 'as it is given' };

// Many of these requests have no screen yet, so no other test would notice a wrong URL or body.
it.each<[request: string, ask: () => Promise<unknown>, body?: unknown]>([
  [
    'GET context/7/store?page=3&per_page=25&search=R%26D%2050%25%20a%2Bb',
    () => offers().getConfigurableProductList(7, { page: 3, per_page: 25, search }),
  ],
  ['GET store/product/type/configurable/id/8', () => offers().getConfigurable(8)],
  ['POST store/product/type/configurable', () => offers().createConfigurable(course), course],
  ['PUT store/product/type/configurable/id/8', () => offers().updateConfigurableProduct(8, course), course],
  [
    'PUT store/product/type/configurable/id/8/publish',
    () => offers().publishConfigurableProduct(8, 'publish'),
  ],
  ['GET context/7/simple-products', () => offers().getSimpleProductListByContextId(7)],
  ['POST store/product/type/simple', () => offers().createSimpleProduct(item), item],
  ['PUT store/product/type/simple/id/9', () => offers().updateSimpleProduct(9, item), item],
  ['PUT store/product/type/simple/id/9/unpublish', () => offers().publishSimpleProduct(9, 'unpublish')],
  ['GET store/categories?cluster_id=2', () => offers().getCategories()],
  ['GET courses/setting/context/5', () => offers().getProudctSetting(5)],
  [
    'PUT courses/setting/context/5',
    () => offers().updateProudctSetting(5, 6, true),
    { action: 'CREATE', group_id: 6, context_id: 5 },
  ],
  [
    'PUT courses/setting/context/5',
    () => offers().updateProudctSetting(5, 6, false),
    { action: 'REMOVE', group_id: 6, context_id: 5 },
  ],
  ['GET store/orders', () => offers().getMyOrders()],
  ['PUT store/order/4', () => offers().updateOrder(4, form), form],

  ['GET product/categories?cluster_id=4', () => products().getCategories()],
  ['GET cluster/4/logistics-fee', () => products().getShippingCost()],
  [
    'POST service/serviceAPI',
    () => products().send({ action: 'get-groups', 'place-id': 5 }),
    { action: 'get-groups', 'place-id': 5 },
  ],

  ['GET v2/store/my-orders?cluster_id=4', () => orders().getMyOrders(4)],
  // Without a day of delivery, all orders of the seller are requested.
  ['GET v2/store/provider/2/orders', () => orders().getOrdersBySPId(2)],
  ['GET v2/store/provider/2/orders?ed=2026-12-31', () => orders().getOrdersBySPId(2, '2026-12-31')],
  ['GET v2/store/cluster/4/orders?ed=2026-12-31', () => orders().getOrdersByClusterId(4, '2026-12-31')],
  ['GET v2/store/order-processing/available-status?cluster_id=4', () => orders().getAvailableOrderStatus(4)],
  ['GET v2/store/item-processing/available-status?cluster_id=4', () => orders().getAvailableItemStatus(4)],
  ['GET v2/store/order/8/processing-history', () => orders().getOrderHistory(8)],
  [
    'PUT v2/store/process-order/8',
    () => orders().updateOrderStatus(4, 8, 'IN_TRANSIT', ''),
    { cluster_id: 4, action: 'IN_TRANSIT' },
  ],
  [
    'PUT v2/store/process-item/9',
    () => orders().updateItemStatus(4, 9, 'ITEM_PACKAGED', 'In cima'),
    { cluster_id: 4, action: 'ITEM_PACKAGED', status_comment: 'In cima' },
  ],

  // An empty search requests all registrations.
  ['GET courses/subscription/context/5?search=', () => memberships().getSubscriptionsWithSearch(5, '')],
  [
    'GET courses/subscription/context/5?search=R%26D%2050%25%20a%2Bb',
    () => memberships().getSubscriptionsWithSearch(5, search),
  ],
  [
    'GET courses/subscription/context/7?context_id=7&sort=order_id&order=desc&page=3&per_page=25&app_uid=mine' +
      '&membership=YES&search=R%26D%2050%25%20a%2Bb',
    () => memberships().getMembership(7, 'mine', { ...page, by: 'order_id', order: 'desc' }),
  ],
  ['GET memberships-type/member/3/context/7', () => memberships().getMemberShipListByMember(7, 3)],
  ['GET memberships-type/order/4/context/7', () => memberships().getMemberShipListByOrder(7, 4)],
  ['GET summary/sp-order-count/5', () => orderStats().getOrderStats(5)],

  ['GET service-provider', () => sellers().list()],
  ['GET context/7/service-providers', () => sellers().getSPByPlace(7)],
  ['GET cluster/kestrano/service-providers', () => sellers().getSPByCluster('kestrano')],
  ['GET service-provider/2', () => sellers().getProvider(2)],
  [
    'POST service-provider',
    () => sellers().create(seller),
    { provider_data: { title: 'Ferri', birth_date } },
  ],
  ['PUT service-provider/2', () => sellers().update(2, seller), { provider_data: { ...seller, birth_date } }],
  ['GET service-provider/2/orders', () => sellers().getOrders(2)],
  ['GET service-provider/2/admins', () => sellers().getAdmins(2)],
  ['GET service-provider/2/people', () => sellers().getPeople(2)],
  ['GET organization/1/admins/type/owner', () => sellers().getOrganizationAdmins(1, 'owner')],
  ['GET service-provider/2/permission', () => sellers().getProviderPermission(2)],
  ['GET service-provider/2/terms-conditions', () => sellers().getTermsConditions(2)],
  ['POST service-provider/2/terms-conditions', () => sellers().addTermsConditions(2, form), form],
  ['PATCH service-provider/2/terms-conditions', () => sellers().editTermsConditions(2, form), form],
  ['GET service-provider/2/transaction/list/invoices', () => sellers().getTransactionInvoices(2)],
  ['GET external/token/2', () => sellers().getAPIToken(2)],
  ['POST external/token', () => sellers().requestAPIToken(form), form],
  ['PUT external/token', () => sellers().updateAPIToken(form), form],

  ['GET settings/service-provider/2/kestrano/teachers/3', () => teachers().getSimpleProducts(2, 3)],
  ['GET settings/teacher/3/contract/4', () => teachers().getTeacherContract(3, 4)],
  ['POST settings/teacher/3/contract/4', () => teachers().generateTeacherContract(3, 4), {}],
  ['PUT settings/teacher/3/contract/4', () => teachers().updateTeacherContract(3, 4, form), form],
])('%s', (request, ask, body = null) => {
  // Must come before the first inject. The testing provider follows provideHttpClient because it
  // replaces the backend that the latter sets up, so nothing reaches a network. The stub of
  // Translations returns the key itself, so no texts have to be loaded.
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: Translations, useValue: { get: (key: string) => key } },
    ],
  });
  // Not awaited, since no response is ever given and the promise would stay pending. The service
  // must therefore send its request before it waits for anything else.
  void ask();
  // Takes whatever was sent, so that a wrong URL shows up as a readable difference in the
  // comparison below. If nothing was sent, the destructuring throws and the test fails here.
  const [{ request: sent }] = TestBed.inject(HttpTestingController).match(() => true);
  // Cuts off everything up to the first /server/web/, so /server/web/store/orders becomes
  // store/orders. A URL without that part stays whole and doesn't match.
  expect(`${sent.method} ${sent.urlWithParams.replace(/^.*?\/server\/web\//, '')}`).toBe(request);
  // A row without a body expects null, which is what Angular's HttpRequest holds then. toEqual
  // ignores properties that are undefined, which JSON leaves out as well.
  expect(sent.body).toEqual(body);
});
