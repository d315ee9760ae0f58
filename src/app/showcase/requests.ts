import { inject } from '@angular/core';

import { HttpHandler } from '../session/http-handler';
import { getUserMetadata } from '../session/introductions';
import { path } from '../session/path';
import { queryStringGenerator } from '../session/query-string';
import { ProductSrv } from '../shop/offers/product-srv';
import { ServicesSrv } from '../shop/offers/services-srv';
import { ServiceProviderService } from '../shop/sellers/service-provider-service';
import { ALL_CATEGORIES } from '../training/documents/kmx-courses-synch-service';
import { KmxSrv } from '../training/kmx-srv';
import { OrderSrv } from '../unused/orders/order-srv';
import { TeacherContractService } from '../unused/teacher-contract-service';
import * as samples from './what-there-is';

/** A request that no view sends, to be tried in the showcase. */
export interface UnsentRequest {
  readonly name: string;
  /** Called in an injection context, so `inject` only works before the first `await`. */
  readonly send: () => unknown;
  /** Whether the request changes data. */
  readonly isChange?: true;
  /** Whether the request needs an open box, and makes no sense at the top level above all Oxels. */
  readonly needsBox?: true;
}

const http = () => inject(HttpHandler);
const sellers = () => inject(ServiceProviderService);
const teachers = () => inject(TeacherContractService);

const getGroups = async (action: string, item: Promise<number>) =>
  http().post('message/messageUpdate', { action, tgcontent: await item });

/**
 * Id of a teacher's contract. No request lists the existing ones, so the service may answer that this one doesn't
 * exist.
 */
const CONTRACT = 1;

const anywhere: Record<string, UnsentRequest['send']> = {
  getUserMetadata,
  getOxelBoxes: () => http().post('place/update', { action: 'get-my-oxel' }),
  getMyMessageCount: () => http().get('summary/oxel-message-count'),
  getInvitationCount: () => http().get('summary/invitations-count'),
  requestOrganizationSettings: async () =>
    http().get(path`organization/${await samples.organization()}/settings`),

  getConfigurable: async () => inject(ServicesSrv).getConfigurable(await samples.offer()),
  'servicesSrv.getMyOrders': () => inject(ServicesSrv).getMyOrders(),
  'orderSrv.getMyOrders': () => inject(OrderSrv).getMyOrders(samples.FOOD_SHOP),
  getOrdersBySPId: async () => inject(OrderSrv).getOrdersBySPId(await samples.seller()),

  getSPByCluster: () => sellers().getSPByCluster('kestrano'),
  getOrders: async () => sellers().getOrders(await samples.seller()),
  getAdmins: async () => sellers().getAdmins(await samples.seller()),
  getPeople: async () => sellers().getPeople(await samples.seller()),
  getOrganizationAdmins: async () => sellers().getOrganizationAdmins(await samples.organization(), 'ADMIN'),
  getProviderPermission: async () => sellers().getProviderPermission(await samples.seller()),
  getTransactionInvoices: async () => sellers().getTransactionInvoices(await samples.seller()),
  getTermsConditions: async () => sellers().getTermsConditions(await samples.seller()),
  getAPIToken: async () => sellers().getAPIToken(await samples.seller()),

  getSimpleProducts: async () => {
    const teacher = samples.teacher();
    return teachers().getSimpleProducts(await samples.seller(), teacher);
  },
  getTeacherContract: () => teachers().getTeacherContract(samples.teacher(), CONTRACT),
};

const inBox: typeof anywhere = {
  getMyContextMessageCount: () => http().get(path`summary/context-message-count/${samples.box()}`),
  getMyOrderCountAtPlace: () => http().get(path`summary/myorder-count/${samples.oxel()}`),

  'get-rel-groups-media': () => getGroups('get-rel-groups-media', samples.medium()),
  'get-rel-groups-file': () => getGroups('get-rel-groups-file', samples.file()),
  // Unlike the other requests in this list, this one is also sent by a view: the menu of a task.
  'get-rel-groups-task': () => getGroups('get-rel-groups-task', samples.task()),
  'get-url': async () => http().post('doc/updateDoc', { action: 'get-url', fileid: await samples.file() }),
  'tasks/<id>/attachments': async () => http().get(path`tasks/${await samples.task()}/attachments`),

  canEditDocCategory: async () =>
    inject(KmxSrv).canEditDocCategory(ALL_CATEGORIES, await samples.documents()),
  getDesignationCourses: async () => {
    const handler = http();
    const { attribute, appIds } = await samples.attribute();
    const { context_id, place_id, app_uid } = appIds;
    const query = queryStringGenerator({ context_id, place_id, app_uid });
    return handler.get(path`kmxdata/designation/course/${attribute.id}` + `?${query}`);
  },

  'serviceSrv.send': () => inject(ProductSrv).send({ action: 'get-groups', 'place-id': samples.box() }),
};

const changes: typeof anywhere = {
  updateOrder: async () => inject(ServicesSrv).updateOrder(await samples.order(), {}),
  addTermsConditions: async () => sellers().addTermsConditions(await samples.seller(), {}),
  editTermsConditions: async () => sellers().editTermsConditions(await samples.seller(), {}),
  requestAPIToken: () => sellers().requestAPIToken({}),
  updateAPIToken: () => sellers().updateAPIToken({}),
  generateTeacherContract: () => teachers().generateTeacherContract(samples.teacher(), CONTRACT),
  updateTeacherContract: () => teachers().updateTeacherContract(samples.teacher(), CONTRACT, {}),
};

const changesInBox: typeof anywhere = {
  /**
   * Tries out the request that renames an attribute of people or things, which the service calls a designation. The
   * title stays the same, so that no data changes.
   */
  editDesignation: async () => {
    const handler = http();
    const { attribute, appIds } = await samples.attribute();
    const { context_id, app_uid } = appIds;
    const query = queryStringGenerator({ env: 'production', context_id, app_uid });
    const data = { title: attribute.title };
    return handler.patch(path`kmxdata/designation/${attribute.id}` + `?${query}`, { data });
  },
};

const named = (
  requests: typeof anywhere,
  more: Pick<UnsentRequest, 'isChange' | 'needsBox'> = {},
): readonly UnsentRequest[] => Object.entries(requests).map(([name, send]) => ({ name, send, ...more }));

export const requests: readonly UnsentRequest[] = [
  ...named(anywhere),
  ...named(inBox, { needsBox: true }),
  ...named(changes, { isChange: true }),
  ...named(changesInBox, { isChange: true, needsBox: true }),
];
