import { inject } from '@angular/core';

import { DOCUMENTS } from '../core/apps';
import { BoxSyncService } from '../core/box-sync-service';
import { FIRST_CHOICE, ListQuery, ListReply } from '../core/paged-list';
import { WidgetMetadataService } from '../core/widget-metadata-service';
import { Auth } from '../session/auth';
import type { RequestFailure } from '../session/failure-styles';
import { OrganizationSrv } from '../session/organization-srv';
import { ServicesSrv } from '../shop/offers/services-srv';
import { ServiceProviderService } from '../shop/sellers/service-provider-service';
import { BoxesService } from '../stores/boxes-service';
import { ContentLists } from '../stores/content-lists';
import { TaskSrv } from '../stores/task-srv';
import { ALL_CATEGORIES } from '../training/documents/kmx-courses-synch-service';
import { KmxDesignationService } from '../training/documents/roles/kmx-designation-service';
import type { Trait } from '../training/documents/roles/trait';
import type { TrainingIds } from '../training/open-training-ids';
import { OrderSrv } from '../unused/orders/order-srv';

// This file provides ids and records to try requests with, from the open box or the user's other data. Its functions
// have to be called in an injection context.

/** Id of the brand Frandoli, the only one that sells food. */
export const FOOD_SHOP = 4;

const latest: ListQuery = { ...FIRST_CHOICE, subLevels: true, page: 1, perPage: 50 };

export const box = (): number => Number(inject(BoxSyncService).value()?.objid);
export const oxel = (): number => Number(inject(BoxSyncService).value()?.realPlaceId);

export const medium = async () => idIn(await inject(ContentLists).getMedia(box(), latest), 'picture');
export const file = async () => idIn(await inject(ContentLists).listFiles(box(), latest), 'file');
export const task = async () => idIn(await inject(TaskSrv).listTasks(box(), latest), 'task');

export const seller = async () => idIn(await inject(ServiceProviderService).list(), 'seller');
export const order = async () => idIn(await inject(OrderSrv).getMyOrders(FOOD_SHOP), 'order');
export const organization = async () =>
  idIn(await inject(OrganizationSrv).requestMyOrganizations(), 'organization');

/** Returns the id of the signed-in user, who stands in for a teacher. */
export const teacher = (): number => inject(Auth).user()!.id;

/** Returns the id of an offer. Searches all Oxels, since not every one has a shop. */
export async function offer(): Promise<number> {
  const servicesSrv = inject(ServicesSrv);
  for (const { id } of await inject(BoxesService).getPlaces(latest)) {
    const { data } = await servicesSrv.getConfigurableProductList(id, { page: 1, per_page: 1 });
    if (data.length > 0) {
      return data[0].id;
    }
  }
  return fail('offer');
}

/** Returns a box in which the Document app is enabled: the open one, or one below it. */
export async function documents(): Promise<TrainingIds> {
  const widgetMetadataService = inject(WidgetMetadataService);
  const { objid, realPlaceId, extra_apps } = inject(BoxSyncService).value()!;
  const below = rowsOf(await inject(BoxesService).getBoxes(Number(objid), latest));
  for (const { id, extra_apps: apps = [] } of [{ id: Number(objid), extra_apps }, ...below]) {
    const app_uid = widgetMetadataService.getExtraAppUid(apps, DOCUMENTS);
    if (app_uid) {
      return { context_id: id, place_id: Number(realPlaceId), app_uid, token: '' };
    }
  }
  return fail('Document app');
}

export async function attribute(): Promise<{ attribute: Trait; appIds: TrainingIds }> {
  const kmxDesignationService = inject(KmxDesignationService);
  const appIds = await documents();
  const category = { id: ALL_CATEGORIES, title: '', can_edit: true };
  const query = { ...latest, by: 'id', order: 'desc' } as const;
  const { items } = await kmxDesignationService.getDesignation({ ...appIds, category }, query);
  return { attribute: firstIn(items, 'attribute'), appIds };
}

const idIn = (list: ListReply<{ id: number }>, thing: string): number => firstIn(list, thing).id;

export const firstIn = <Row>(list: ListReply<Row>, thing: string): Row => rowsOf(list)[0] ?? fail(thing);

export const rowsOf = <Row>(list: ListReply<Row>): readonly Row[] => ('data' in list ? list.data : list);

const fail = (thing: string): never => {
  throw { error: `There is no ${thing} here.` } satisfies RequestFailure;
};
