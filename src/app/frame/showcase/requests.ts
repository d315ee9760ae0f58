import { Type, inject } from '@angular/core';

import { HttpHandler } from '../../session/http-handler';
import { getUserMetadata } from '../../session/introductions';
import { queryStringGenerator } from '../../session/query-string';
import { ProductSrv } from '../../shop/offers/product-srv';
import { ServicesSrv } from '../../shop/offers/services-srv';
import { OrderSrv } from '../../shop/orders/order-srv';
import { ServiceProviderService } from '../../shop/sellers/service-provider-service';
import { TeacherContractService } from '../../shop/sellers/teacher-contract-service';
import { ALL_CATEGORIES } from '../../training/documents/kmx-courses-synch-service';
import { KmxSrv } from '../../training/kmx-srv';
import { FOOD_SHOP, WhatThereIs } from './what-there-is';

/** A request that no view sends. */
export interface UnsentRequest {
  readonly name: string;
  /** Called where it may inject. */
  readonly send: () => Promise<unknown>;
  /** It may leave something behind. */
  readonly isChange?: true;
  /** It says nothing at the user's root. */
  readonly needsBox?: true;
}

type Kind = keyof WhatThereIs;
type Found<About extends Kind> = Awaited<ReturnType<WhatThereIs[About]>>;

const ofBox: readonly Kind[] = ['attribute', 'box', 'documents', 'file', 'medium', 'oxel', 'task'];

/** Its name, what it is about, who sends it, and how. */
function request<About extends Kind, Service>(
  name: string,
  about: About,
  service: Type<Service>,
  send: (service: Service, thing: Found<About>) => unknown,
): UnsentRequest {
  const ask = async (sender: Service, there: WhatThereIs) =>
    send(sender, (await there[about]()) as Found<About>);
  return {
    name,
    send: () => ask(inject(service), inject(WhatThereIs)),
    ...(ofBox.includes(about) && { needsBox: true }),
  };
}

const change: typeof request = (...told) => ({ ...request(...told), isChange: true });

const get = (address: string) => (http: HttpHandler, id: unknown) =>
  http.get(address.replace(':id', `${id}`));

const getGroups = (kind: string) => (http: HttpHandler, tgcontent: number) =>
  http.post('message/messageUpdate', { action: `get-rel-groups-${kind}`, tgcontent });

/** Nothing lists them: any number is as good. */
const CONTRACT = 1;

export const requests: readonly UnsentRequest[] = [
  request('getUserMetadata', 'nothing', HttpHandler, getUserMetadata),
  request('getOxelBoxes', 'nothing', HttpHandler, (http) =>
    http.post('place/update', { action: 'get-my-oxel' }),
  ),
  request('getMyMessageCount', 'nothing', HttpHandler, get('summary/oxel-message-count')),
  request('getMyContextMessageCount', 'box', HttpHandler, get('summary/context-message-count/:id')),
  request('getMyOrderCountAtPlace', 'oxel', HttpHandler, get('summary/myorder-count/:id')),
  request('requestOrganizationSettings', 'organization', HttpHandler, get('organization/:id/settings')),

  request('get-rel-groups-media', 'medium', HttpHandler, getGroups('media')),
  request('get-rel-groups-file', 'file', HttpHandler, getGroups('file')),
  request('get-rel-groups-task', 'task', HttpHandler, getGroups('task')),
  request('get-url', 'file', HttpHandler, (http, fileid) =>
    http.post('doc/updateDoc', { action: 'get-url', fileid }),
  ),
  request('tasks/<id>/attachments', 'task', HttpHandler, get('tasks/:id/attachments')),

  request('canEditDocCategory', 'documents', KmxSrv, (kmxSrv, scope) =>
    kmxSrv.canEditDocCategory(ALL_CATEGORIES, scope),
  ),
  request('getDesignationCourses', 'attribute', HttpHandler, (http, { attribute, scope }) =>
    http.get(`kmxdata/designation/course/${attribute.id}?${queryStringGenerator({ ...scope })}`),
  ),
  change('editDesignation', 'attribute', HttpHandler, (http, { attribute, scope }) =>
    http.patch(`kmxdata/designation/${attribute.id}?${queryStringGenerator({ ...scope })}`, {
      data: { title: attribute.title },
    }),
  ),

  request('getConfigurable', 'offer', ServicesSrv, (offers, id) => offers.getConfigurable(id)),
  request('serviceSrv.send', 'box', ProductSrv, (products, id) =>
    products.send({ action: 'get-groups', 'place-id': id }),
  ),
  request('getSPByCluster', 'nothing', ServiceProviderService, (sellers) =>
    sellers.getSPByCluster('kestrano'),
  ),
  request('getOrders', 'seller', ServiceProviderService, (sellers, id) => sellers.getOrders(id)),
  request('getAdmins', 'seller', ServiceProviderService, (sellers, id) => sellers.getAdmins(id)),
  request('getPeople', 'seller', ServiceProviderService, (sellers, id) => sellers.getPeople(id)),
  request('getOrganizationAdmins', 'organization', ServiceProviderService, (sellers, id) =>
    sellers.getOrganizationAdmins(id, 'ADMIN'),
  ),
  request('getProviderPermission', 'seller', ServiceProviderService, (sellers, id) =>
    sellers.getProviderPermission(id),
  ),
  request('getTermsConditions', 'seller', ServiceProviderService, (sellers, id) =>
    sellers.getTermsConditions(id),
  ),
  change('addTermsConditions', 'seller', ServiceProviderService, (sellers, id) =>
    sellers.addTermsConditions(id, {}),
  ),
  change('editTermsConditions', 'seller', ServiceProviderService, (sellers, id) =>
    sellers.editTermsConditions(id, {}),
  ),
  request('getTransactionInvoices', 'seller', ServiceProviderService, (sellers, id) =>
    sellers.getTransactionInvoices(id),
  ),
  request('getAPIToken', 'seller', ServiceProviderService, (sellers, id) => sellers.getAPIToken(id)),
  change('requestAPIToken', 'nothing', ServiceProviderService, (sellers) => sellers.requestAPIToken({})),
  change('updateAPIToken', 'nothing', ServiceProviderService, (sellers) => sellers.updateAPIToken({})),

  request('getSimpleProducts', 'teaching', TeacherContractService, (teachers, { seller, teacher }) =>
    teachers.getSimpleProducts(seller, teacher),
  ),
  request('getTeacherContract', 'teaching', TeacherContractService, (teachers, { teacher }) =>
    teachers.getTeacherContract(teacher, CONTRACT),
  ),
  change('generateTeacherContract', 'teaching', TeacherContractService, (teachers, { teacher }) =>
    teachers.generateTeacherContract(teacher, CONTRACT),
  ),
  change('updateTeacherContract', 'teaching', TeacherContractService, (teachers, { teacher }) =>
    teachers.updateTeacherContract(teacher, CONTRACT, {}),
  ),

  request('store/orders', 'nothing', ServicesSrv, (offers) => offers.getMyOrders()),
  change('updateOrder', 'order', ServicesSrv, (offers, id) => offers.updateOrder(id, {})),
  request('getMyOrders', 'nothing', OrderSrv, (orders) => orders.getMyOrders(FOOD_SHOP)),
  request('getOrdersBySPId', 'seller', OrderSrv, (orders, id) => orders.getOrdersBySPId(id)),
  request('getOrdersByClusterId', 'nothing', OrderSrv, (orders) => orders.getOrdersByClusterId(FOOD_SHOP)),
];
