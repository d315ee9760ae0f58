import type { Charge, DiscountReply, Plan, PlanOrder } from '../../../src/contract/billing';
import { dateOf } from '../../data/days';
import { newId } from '../../data/kept';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { Person } from '../people/data';
import { StoredOrganization, organizationFor, organizationsOf } from '../tenant/data';
import { StoredPlanOrder, planOrders } from './data';
import { StoredPlan, plans } from './first-data/plans';
import { planWithId } from './plans';
import { chargeFor, discountOn } from './prices';

/** Plans, their prices and discounts, and orders of plans. */
export const planRequests: Requests = {
  signedIn: {
    /** `is_active` marks the plan of the user's latest organization, since the request doesn't name one. */
    'GET cluster/:shortname/plans': ({ user, params }): Plan[] => {
      const latest = organizationsOf(user)
        .filter(({ cluster }) => cluster === params.shortname)
        .at(-1);
      return plans
        .filter(({ type }) => type === params.shortname)
        .map((plan) => ({ ...plan, is_active: plan.id === latest?.planId }));
    },

    'POST store/discount/apply': ({ user, fields }): DiscountReply => {
      const plan = planFor(organizationFor(user, fields.organization_id), fields.product_ref_id);
      return discountOn(plan, String(fields.discount_code));
    },

    'POST store/order': ({ user, fields }): { order_details: PlanOrder } => {
      const organization = organizationFor(user, fields.organization_id);
      const plan = planFor(organization, fields.product_ref_id);
      // Refuses a plan without a price.
      chargeFor(plan, organization);
      const order = { id: newId(), organizationId: organization.id, planId: plan.id };
      planOrders.add(order);
      const months = plan.plan_duration === 'YEARLY' ? 12 : 1;
      return { order_details: { order_id: orderNumber(order), expiry_date: monthsFromToday(months) } };
    },

    'GET store/payment/charge/:id': ({ user, params, query }): Charge => {
      const { order, organization, plan } = orderFor(user, params.id, query.organization_id);
      const charge = chargeFor(plan, organization, query.discount_code);
      planOrders.change(order, { discountCode: query.discount_code });
      return charge;
    },
  },
};

interface AskedOrder {
  order: StoredPlanOrder;
  organization: StoredOrganization;
  plan: StoredPlan;
}

/** Returns an order with its organization and plan. Refuses users who don't act for that organization. */
export function orderFor(user: Person, orderId: unknown, organizationId: unknown): AskedOrder {
  const order = planOrders.all.find((one) => orderNumber(one) === orderId);
  if (!order || order.organizationId !== Number(organizationId ?? order.organizationId)) {
    refuse('Questo ordine non esiste.', "This order doesn't exist.");
  }
  const organization = organizationFor(user, order.organizationId);
  return { order, organization, plan: planWithId(order.planId) };
}

/** Orders have a number with letters, since the client must not expect digits. */
const orderNumber = ({ id }: StoredPlanOrder): string => `ORD-${id}`;

function planFor({ cluster }: StoredOrganization, id: unknown): StoredPlan {
  const plan = planWithId(id);
  return plan.type === cluster
    ? plan
    : refuse(
        'Questo piano non è disponibile per questa organizzazione. Scegline un altro.',
        "This plan isn't available for this organization. Choose another one.",
      );
}

/** Returns the same day some months later, or the last day of that month if it is shorter. */
function monthsFromToday(months: number): string {
  const date = new Date(dateOf('0'));
  const day = date.getUTCDate();
  date.setUTCMonth(date.getUTCMonth() + months);
  if (date.getUTCDate() !== day) {
    date.setUTCDate(0);
  }
  return date.toISOString().slice(0, 10);
}
