import { Injectable, inject } from '@angular/core';

import type { CourseSubscription, Membership } from '../../../../contract/store';
import type { ListQuery } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';

/** Who has enrolled in a box, and who is a member there. */
@Injectable({ providedIn: 'root' })
export class MembershipService {
  private readonly httpHandler = inject(HttpHandler);

  getSubscriptionsWithSearch(placeId: number, search: string): Promise<CourseSubscription[]> {
    return this.httpHandler.get(path`courses/subscription/context/${placeId}`, { search });
  }

  /** `appUid` tells the instance of the open app there, where it has one. */
  async getMembership(
    boxId: number,
    appUid: string,
    { by, order, page, perPage, search }: ListQuery,
  ): Promise<{ data: Membership[]; total: number }> {
    const { items, total } = await this.httpHandler.get<{ items: Membership[]; total: number }>(
      path`courses/subscription/context/${boxId}`,
      {
        context_id: boxId,
        sort: by,
        order,
        page,
        per_page: perPage,
        app_uid: appUid,
        membership: 'YES',
        search,
      },
    );
    return { data: items, total };
  }

  getMemberShipListByMember(boxId: number, memberId: number): Promise<Membership[]> {
    return this.httpHandler.get(path`memberships-type/member/${memberId}/context/${boxId}`);
  }

  getMemberShipListByOrder(boxId: number, orderId: number): Promise<Membership[]> {
    return this.httpHandler.get(path`memberships-type/order/${orderId}/context/${boxId}`);
  }
}
