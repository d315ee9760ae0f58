import type {
  CreatePaymentMethodCardData,
  PaymentIntent,
  PaymentIntentResult,
  PaymentMethodResult,
  StripeCardElementOptions,
  StripeConstructor,
  StripeConstructorOptions,
  StripeElementLocale,
  StripeElementsOptions,
  StripeElementsUpdateOptions,
} from '@stripe/stripe-js';

import { askOwner } from './bank';
import { CardField } from './card-field';
import { words } from './words';

const confirmed = new Set<string>();

function intentOf(clientSecret: string): PaymentIntent {
  const [id] = clientSecret.split('_secret_');
  const status = confirmed.has(clientSecret) ? 'requires_confirmation' : 'requires_action';
  return { id, object: 'payment_intent', status } as PaymentIntent;
}

/** Simulates the API of the payment provider, as far as the client uses it. */
function start(key: string, { locale }: StripeConstructorOptions = {}) {
  if (!key) {
    throw new Error('The provider has to be told whom the payments are for.');
  }
  return {
    elements(options: StripeElementsOptions = {}) {
      let language = (options.locale ?? locale) as StripeElementLocale | undefined;
      const fields: CardField[] = [];
      return {
        create(_type: 'card', look: StripeCardElementOptions = {}): CardField {
          const field = new CardField(look, language);
          fields.push(field);
          return field;
        },
        update(changes: StripeElementsUpdateOptions): void {
          language = changes.locale ?? language;
          fields.forEach((field) => field.speak(language));
        },
      };
    },

    async createPaymentMethod(data: CreatePaymentMethodCardData): Promise<PaymentMethodResult> {
      const { behaviour, error } = (data.card as unknown as CardField).read();
      if (error) {
        return { error };
      }
      const name = data.billing_details?.name ?? null;
      return {
        paymentMethod: {
          id: `pm_${behaviour}_${crypto.randomUUID()}`,
          object: 'payment_method',
          type: 'card',
          billing_details: { name, address: null, email: null, phone: null },
          created: Math.floor(Date.now() / 1000),
          customer: null,
          livemode: false,
          metadata: {},
        },
      };
    },

    async retrievePaymentIntent(clientSecret: string): Promise<PaymentIntentResult> {
      return { paymentIntent: intentOf(clientSecret) };
    },

    async handleCardAction(clientSecret: string): Promise<PaymentIntentResult> {
      const say = words(locale);
      if (await askOwner(say)) {
        confirmed.add(clientSecret);
        return { paymentIntent: intentOf(clientSecret) };
      }
      const code = 'payment_intent_authentication_failure';
      return { error: { type: 'invalid_request_error', code, message: say('refused') } };
    },
  };
}

window.Stripe = start as unknown as StripeConstructor;
