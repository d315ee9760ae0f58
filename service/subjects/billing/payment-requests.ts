import type { PlanPaymentIntentReply, PlanReceipt } from '../../../src/contract/billing';
import { newId } from '../../data/kept';
import { valuesIn } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { seal } from '../../requests/tokens';
import { organizations } from '../tenant/data';
import { cardsOf } from './card-requests';
import { StoredIntent, intents, planOrders } from './data';
import { chargeFor } from './prices';
import { orderFor } from './requests';

/**
 * Charges a card as often as the client asks for it, even for an order that is already paid: only the client can prevent
 * that. The simulated payment provider gives each entered card an id, which can be used once, and which decides what
 * happens: `pm_ok` is charged at once, `pm_confirm` only after confirmation by the card's owner, and `pm_declined` is
 * refused.
 */
export const paymentRequests: Requests = {
  signedIn: {
    'POST stripe/payment-intent': ({ user, fields, language }): PlanPaymentIntentReply => {
      const { order, organization, plan } = orderFor(user, fields.order_id, fields.org_id);
      const method = String(Object(Object(fields.data).paymentMethod).id);
      if (intents.all.some((intent) => intent.method === method)) {
        refuse('Inserisci di nuovo la carta.', 'Enter your card again.');
      }
      const { final_due_amount, currency } = chargeFor(plan, organization, order.discountCode);
      if (fields.amount !== Math.round(final_due_amount * 100) || fields.currency !== currency) {
        refuse(
          "L'importo non corrisponde al prezzo del piano. Ricarica la pagina e riprova.",
          "The amount doesn't match the price of the plan. Reload the page and try again.",
        );
      }
      if (method.startsWith('pm_declined')) {
        const text = { it: 'La carta è stata rifiutata.', en: 'Your card was declined.' };
        return { result: { error: text[language] } };
      }
      if (!/^pm_(ok|confirm)./.test(method)) {
        refuse('Questa carta non esiste.', "This card doesn't exist.");
      }
      const intent = { id: `pi_${newId()}`, orderId: order.id, method };
      intents.add(intent);
      return intentReply(intent);
    },

    'POST store/payment': ({ user, fields }): PlanReceipt => {
      const { order_id, stripeToken, saved_cc_id, free_trail, discount_code } = valuesIn(fields.billing);
      const { order, organization, plan } = orderFor(user, order_id, fields.organization_id);
      const paidWith = String(stripeToken ?? saved_cc_id);
      if (order.payment) {
        refuse('Questo ordine è già stato pagato.', 'This order has already been paid.');
      }
      if (discount_code !== order.discountCode) {
        refuse(
          'Il codice sconto è cambiato. Controlla il prezzo e riprova.',
          'The discount code has changed. Check the price and try again.',
        );
      }
      if (stripeToken === undefined) {
        const { final_due_amount } = chargeFor(plan, organization, order.discountCode);
        if (free_trail !== 'YES' || (plan.trial_duration === 0 && final_due_amount > 0)) {
          refuse('Questo piano va pagato subito.', 'This plan has to be paid for immediately.');
        }
      }
      const isKnown =
        stripeToken === undefined
          ? cardsOf(user, organization).some(({ id }) => String(id) === paidWith)
          : intents.all.some(({ id, orderId }) => id === paidWith && orderId === order.id);
      if (!isKnown) {
        refuse('Questo pagamento non esiste.', "This payment doesn't exist.");
      }
      const receipt = { invoice_id: newId(), transaction_id: `VN-${newId()}` };
      planOrders.change(order, { payment: { paidWith, receipt } });
      organizations.change(organization, { planId: plan.id });
      return receipt;
    },
  },
};

/**
 * Orders that were charged to a card, oldest first. If the card's owner has to confirm the payment, the order counts
 * once it is paid.
 */
export const charges = (): { order_id: number; organization_id: number; product_ref_id: number }[] =>
  intents.all.flatMap((intent) => {
    const order = planOrders.all.find(({ id }) => id === intent.orderId)!;
    return isWithoutQuestion(intent) || order.payment?.paidWith === intent.id
      ? [{ order_id: order.id, organization_id: order.organizationId, product_ref_id: order.planId }]
      : [];
  });

const isWithoutQuestion = ({ method }: StoredIntent): boolean => method.startsWith('pm_ok');

/**
 * Contains the id of the payment intent, unless the card's owner has to confirm the payment. The client then gets the
 * id from the payment provider's script, after the confirmation.
 */
function intentReply(intent: StoredIntent): PlanPaymentIntentReply {
  const { id } = intent;
  return isWithoutQuestion(intent)
    ? { result: {}, intent: { id } }
    : { result: { requires_action: true, payment_intent_client_secret: `${id}_secret_${seal(id)}` } };
}
