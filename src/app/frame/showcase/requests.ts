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

const inBox: readonly Kind[] = ['attribute', 'box', 'documents', 'file', 'medium', 'oxel', 'task'];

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
    ...(inBox.includes(about) && { needsBox: true }),
  };
}

const get = (name: string, address: string, about: Kind = 'nothing') =>
  request(name, about, HttpHandler, (http, id) => http.get(address.replace(':id', `${id}`)));

const getGroups = (action: string, about: 'file' | 'medium' | 'task') =>
  request(action, about, HttpHandler, (http, tgcontent) =>
    http.post('message/messageUpdate', { action, tgcontent }),
  );

/** One that a service of ours has already. It takes what it is about, and then the rest. */
const call = <Service, Name extends string & keyof Service>(
  service: Type<Service>,
  name: Name,
  about: Kind,
  ...rest: readonly unknown[]
) =>
  request(name, about, service, (sender, thing) => {
    const given = thing === undefined ? [] : [thing].flat();
    return Reflect.apply(sender[name] as () => unknown, sender, [...given, ...rest]);
  });

const changing = (...changes: readonly UnsentRequest[]): UnsentRequest[] =>
  changes.map((change) => ({ ...change, isChange: true }));

/** Nothing lists them: any number is as good. */
const CONTRACT = 1;

export const requests: readonly UnsentRequest[] = [
  request('getUserMetadata', 'nothing', HttpHandler, getUserMetadata),
  request('getOxelBoxes', 'nothing', HttpHandler, (http) =>
    http.post('place/update', { action: 'get-my-oxel' }),
  ),
  get('getMyMessageCount', 'summary/oxel-message-count'),
  get('getMyContextMessageCount', 'summary/context-message-count/:id', 'box'),
  get('getMyOrderCountAtPlace', 'summary/myorder-count/:id', 'oxel'),
  get('requestOrganizationSettings', 'organization/:id/settings', 'organization'),

  getGroups('get-rel-groups-media', 'medium'),
  getGroups('get-rel-groups-file', 'file'),
  getGroups('get-rel-groups-task', 'task'),
  request('get-url', 'file', HttpHandler, (http, fileid) =>
    http.post('doc/updateDoc', { action: 'get-url', fileid }),
  ),
  get('tasks/<id>/attachments', 'tasks/:id/attachments', 'task'),

  request('canEditDocCategory', 'documents', KmxSrv, (kmxSrv, scope) =>
    kmxSrv.canEditDocCategory(ALL_CATEGORIES, scope),
  ),
  request('getDesignationCourses', 'attribute', HttpHandler, (http, { attribute, scope }) =>
    http.get(`kmxdata/designation/course/${attribute.id}?${queryStringGenerator({ ...scope })}`),
  ),
  ...changing(
    request('editDesignation', 'attribute', HttpHandler, (http, { attribute: { id, title }, scope }) =>
      http.patch(`kmxdata/designation/${id}?${queryStringGenerator({ ...scope })}`, { data: { title } }),
    ),
  ),

  call(ServicesSrv, 'getConfigurable', 'offer'),
  call(ServicesSrv, 'getMyOrders', 'nothing'),
  ...changing(call(ServicesSrv, 'updateOrder', 'order', {})),
  request('serviceSrv.send', 'box', ProductSrv, (productSrv, box) =>
    productSrv.send({ action: 'get-groups', 'place-id': box }),
  ),
  call(OrderSrv, 'getMyOrders', 'nothing', FOOD_SHOP),
  call(OrderSrv, 'getOrdersBySPId', 'seller'),

  call(ServiceProviderService, 'getSPByCluster', 'nothing', 'kestrano'),
  call(ServiceProviderService, 'getOrders', 'seller'),
  call(ServiceProviderService, 'getAdmins', 'seller'),
  call(ServiceProviderService, 'getPeople', 'seller'),
  call(ServiceProviderService, 'getOrganizationAdmins', 'organization', 'ADMIN'),
  call(ServiceProviderService, 'getProviderPermission', 'seller'),
  call(ServiceProviderService, 'getTransactionInvoices', 'seller'),
  call(ServiceProviderService, 'getTermsConditions', 'seller'),
  call(ServiceProviderService, 'getAPIToken', 'seller'),
  ...changing(
    call(ServiceProviderService, 'addTermsConditions', 'seller', {}),
    call(ServiceProviderService, 'editTermsConditions', 'seller', {}),
    call(ServiceProviderService, 'requestAPIToken', 'nothing', {}),
    call(ServiceProviderService, 'updateAPIToken', 'nothing', {}),
  ),

  call(TeacherContractService, 'getSimpleProducts', 'teaching'),
  call(TeacherContractService, 'getTeacherContract', 'teacher', CONTRACT),
  ...changing(
    call(TeacherContractService, 'generateTeacherContract', 'teacher', CONTRACT),
    call(TeacherContractService, 'updateTeacherContract', 'teacher', CONTRACT, {}),
  ),
];
