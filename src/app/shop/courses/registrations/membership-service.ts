/*
 * Reads registrations and memberships through `HttpHandler` and fills gaps in the replies, so that
 * callers can read the listed fields without checking for `undefined`. Both membership lists and
 * the paged request share `membershipDefaults`; a field added there affects all three.
 */
import { Injectable, inject } from '@angular/core';

import type { CourseSubscription, Membership } from '../../../../contract/store';
import { ItemsPage, ListQuery, itemsPage } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { Defaults, withDefaults } from '../../../session/with-defaults';

/** Defaults for fields that the service may leave out. */
const membershipDefaults: Defaults<Membership> = {
  first_name: '',
  last_name: '',
  email: '',
  external_membership_id: '',
  start_date: '',
  end_date: '',
  orders: { readable_code: '', product_name: '', sub_product_name: '', paid_on: '' },
};

/** Requests for the registrations and memberships of a box. */
@Injectable({ providedIn: 'root' })
export class MembershipService {
  private readonly httpHandler = inject(HttpHandler);

  /**
   * The single row holds the defaults of every row. A reply that is no list becomes an empty one,
   * as do missing `attendees`.
   */
  getSubscriptionsWithSearch(placeId: number, search: string): Promise<CourseSubscription[]> {
    return withDefaults(this.httpHandler.get(path`courses/subscription/context/${placeId}`, { search }), [
      {
        orderCreatedOn: '',
        customerName: '',
        attendees: [{ attendeeName: '', readable_code: '' }],
        courseTitle: '',
        sessionTitle: '',
        orderCode: '',
      },
    ]);
  }

  /** Returns a page of memberships. `appUid` is the instance id of the courses app in this box, '' if it has none. */
  getMembership(
    boxId: number,
    appUid: string,
    { by, order, page, perPage, search }: ListQuery,
  ): Promise<{ data: Membership[]; total?: number }> {
    // The path is the same as in `getSubscriptionsWithSearch`; the parameters, such as
    // `membership`, tell the two requests apart. The box id is sent in the path and again as
    // `context_id`.
    const members = this.httpHandler.get<ItemsPage<Membership>>(path`courses/subscription/context/${boxId}`, {
      context_id: boxId,
      sort: by,
      order,
      page,
      per_page: perPage,
      app_uid: appUid,
      membership: 'YES',
      search,
    });
    return itemsPage(members, membershipDefaults);
  }

  /**
   * Returns the whole list, without pages. Both ids are numbers, so the compiler doesn't notice if
   * they are swapped: the box comes first here, but last in the path.
   */
  getMemberShipListByMember(boxId: number, memberId: number): Promise<Membership[]> {
    return withDefaults(this.httpHandler.get(path`memberships-type/member/${memberId}/context/${boxId}`), [
      membershipDefaults,
    ]);
  }

  /**
   * Works like `getMemberShipListByMember`, but selects by order. A membership without `orders`
   * still gets that record, with empty texts.
   */
  getMemberShipListByOrder(boxId: number, orderId: number): Promise<Membership[]> {
    return withDefaults(this.httpHandler.get(path`memberships-type/order/${orderId}/context/${boxId}`), [
      membershipDefaults,
    ]);
  }
}
