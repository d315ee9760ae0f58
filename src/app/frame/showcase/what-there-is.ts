/*
 * Finds real ids for sample requests, so that each can be tried with data the user can reach. The
 * synchronous methods read the open box or the signed-in user, while the asynchronous ones ask a
 * store for a list and take its first usable row. Some build on others: the attribute needs the
 * scope that the search for the Document app returns, and a teaching pairs a seller with the user.
 * Where a list has no usable row, a failure is thrown instead of returning undefined.
 */
import { Injectable, inject } from '@angular/core';

import { DOCUMENTS } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { FIRST_CHOICE, ListQuery, ListReply } from '../../core/paged-list';
import { WidgetMetadataService } from '../../core/widget-metadata-service';
import { Auth } from '../../session/auth';
import type { RequestFailure } from '../../session/failure-styles';
import { OrganizationSrv } from '../../session/organization-srv';
import { ServicesSrv } from '../../shop/offers/services-srv';
import { OrderSrv } from '../../shop/orders/order-srv';
import { ServiceProviderService } from '../../shop/sellers/service-provider-service';
import { BoxesService } from '../../stores/boxes-service';
import { ContentLists } from '../../stores/content-lists';
import { TaskSrv } from '../../stores/task-srv';
import { ALL_CATEGORIES } from '../../training/documents/kmx-courses-synch-service';
import { KmxDesignationService } from '../../training/documents/roles/kmx-designation-service';
import type { Trait } from '../../training/documents/roles/trait';
import type { Scope } from '../../training/training-scope';

export const FOOD_SHOP = 4;
/**
 * One row is enough, since only the first is used. Callers that have to search spread this and set
 * a larger `perPage` after it, because the later property wins.
 */
const first: ListQuery = { ...FIRST_CHOICE, subLevels: true, page: 1, perPage: 1 };

/** What a request can be tried with: something of the open box, or else of what the user has elsewhere. */
@Injectable({ providedIn: 'root' })
export class WhatThereIs {
  private readonly boxesService = inject(BoxesService);
  private readonly contentLists = inject(ContentLists);
  private readonly kmxDesignationService = inject(KmxDesignationService);
  /**
   * Holds the signal and not its value, so every call sees the box that is open at that moment.
   */
  private readonly openBox = inject(BoxSyncService).value;
  private readonly orderSrv = inject(OrderSrv);
  private readonly organizationSrv = inject(OrganizationSrv);
  private readonly serviceProviderService = inject(ServiceProviderService);
  private readonly servicesSrv = inject(ServicesSrv);
  private readonly taskSrv = inject(TaskSrv);
  private readonly user = inject(Auth).user;
  private readonly widgetMetadataService = inject(WidgetMetadataService);

  nothing(): void {
    // Some are asked without.
  }

  box(): number {
    // Gives NaN while no box is open, since the optional chain then passes undefined to Number.
    return Number(this.openBox()?.objid);
  }

  oxel(): number {
    return Number(this.openBox()?.realPlaceId);
  }

  /** The Document app may be switched on in the open box, or in one below it. */
  async documents(): Promise<Scope> {
    const below = await this.boxesService.getBoxes(this.box(), { ...first, perPage: 50 });
    const { extra_apps = [] } = this.openBox() ?? {};
    // The open box comes first and so wins over those below it. Boxes without the app yield an
    // empty array, which flatMap drops. `context_id` is the box where the app was found, but
    // `place_id` is that of the open box in every case.
    const [place] = [{ id: this.box(), extra_apps }, ...rowsOf(below)].flatMap(({ id, extra_apps }) => {
      const app_uid = this.widgetMetadataService.getExtraAppUid(extra_apps, DOCUMENTS);
      return app_uid ? { context_id: id, place_id: this.oxel(), app_uid } : [];
    });
    return place ?? none('Document app');
  }

  async attribute(): Promise<{ attribute: Trait; scope: Scope }> {
    const scope = await this.documents();
    const category = { id: ALL_CATEGORIES, title: '', can_edit: true };
    const { items } = await this.kmxDesignationService.getDesignation({ ...scope, category });
    return { attribute: items[0] ?? none('attribute'), scope };
  }

  async organization(): Promise<number> {
    // The reply is keyed, so its values are taken to get the plain array that idIn accepts.
    return idIn(Object.values(await this.organizationSrv.requestMyOrganizations()), 'organization');
  }

  async medium(): Promise<number> {
    return idIn(await this.contentLists.getMedia(this.box(), first), 'picture');
  }

  async file(): Promise<number> {
    return idIn(await this.contentLists.listFiles(this.box(), first), 'file');
  }

  async task(): Promise<number> {
    return idIn(await this.taskSrv.listTasks(this.box(), first), 'task');
  }

  async seller(): Promise<number> {
    return idIn(await this.serviceProviderService.list(), 'seller');
  }

  /** Whoever asks may teach as well. */
  teacher(): number {
    return this.user()?.id ?? none('teacher');
  }

  async teaching(): Promise<readonly [seller: number, teacher: number]> {
    // Runs in turn: if there is no seller, that failure is thrown before the user is read.
    return [await this.seller(), this.teacher()];
  }

  async order(): Promise<number> {
    return idIn(await this.orderSrv.getMyOrders(FOOD_SHOP), 'order');
  }

  async offer(): Promise<number> {
    const oxels = await this.boxesService.getPlaces({ ...first, perPage: 50 });
    // Tries the Oxel of the open box first, then the others one by one, and stops at the first
    // with a product. The filter drops NaN too, as NaN > 0 is false: with no open box and places
    // 12 and 15, it asks 12, and 15 only if 12 has none.
    for (const { id } of [{ id: this.oxel() }, ...oxels].filter(({ id }) => id > 0)) {
      const { data } = await this.servicesSrv.getConfigurableProductList(id, { page: 1, per_page: 1 });
      if (data.length > 0) {
        return data[0].id;
      }
    }
    return none('offer');
  }
}

const idIn = (list: ListReply<{ id: number }>, thing: string): number => firstIn(list, thing).id;

export const firstIn = <Row>(list: ListReply<Row>, thing: string): Row => rowsOf(list)[0] ?? none(thing);

/**
 * Accepts both forms of a reply: [{ id: 5 }] is returned as it is, { data: [{ id: 5 }] } is
 * unwrapped.
 */
export const rowsOf = <Row>(list: ListReply<Row>): readonly Row[] => ('data' in list ? list.data : list);

/**
 * Returns never, so it can stand to the right of `??` without widening the type. What it throws is
 * a plain object and not an Error.
 */
const none = (thing: string): never => {
  throw { error: `There is no ${thing} here.` } satisfies RequestFailure;
};
