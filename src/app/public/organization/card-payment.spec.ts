/*
 * Checks how CardPayment asks for the provider's script and turns failures into rejections with
 * readable words. The tests fire the script tag's load or error event by hand, and a fake
 * `window.Stripe` hands out the `provider` mocks. Both tests share these mocks and the document,
 * while TestBed builds a new CardPayment for each.
 */
import { TestBed } from '@angular/core/testing';
import type { StripeConstructor } from '@stripe/stripe-js';

import { ENVIRONMENT_GLOBALS, readSettings } from '../../startup/environment-globals';
import { Translations } from '../../startup/translations';
import { CardPayment } from './card-payment';

const PAY_SCRIPT = 'https://provider.example/v3/';
/**
 * `unanswered` tells a missing answer from a refusal. PlanPayment drops a begun payment only after
 * an answered refusal, so the refusals below are expected without it.
 */
const unreachable = { error: expect.stringContaining('non è raggiungibile'), unanswered: true };

const provider = { elements: vi.fn(), createPaymentMethod: vi.fn(), handleCardAction: vi.fn() };
let cardPayment: CardPayment;

const scripts = () => document.querySelectorAll(`script[src="${PAY_SCRIPT}"]`);

/** No script is loaded here. What would become of it, the test says. */
async function answerScript(event: 'load' | 'error'): Promise<void> {
  // Waits for exactly one tag: a failed one left beside its successor would make this time out.
  await vi.waitFor(() => expect(scripts()).toHaveLength(1));
  scripts()[0]!.dispatchEvent(new Event(event));
}

beforeEach(async () => {
  const settings = { ...readSettings(), PAY_SCRIPT, PAY_KEY: 'pk' };
  TestBed.configureTestingModule({ providers: [{ provide: ENVIRONMENT_GLOBALS, useValue: settings }] });
  // The expected messages are Italian, so the language has to be in use before a test starts.
  await TestBed.inject(Translations).use('it');
  cardPayment = TestBed.inject(CardPayment);
  const listeners: Record<string, () => void> = {};
  const card = {
    on: (event: string, listener: () => void) => (listeners[event] = listener),
    // Calls the listener at once, so `ready` must be registered before `mount`, or this throws.
    mount: () => listeners['ready']!(),
  };
  provider.elements.mockReturnValue({ create: () => card, update: vi.fn() });
  window.Stripe = (() => provider) as unknown as StripeConstructor;
});

it('asks for the script with the first card field, and again when it did not come', async () => {
  expect(scripts()).toHaveLength(0);
  const refused = cardPayment.showCardField(document.body);
  await answerScript('error');
  await expect(refused).rejects.toEqual(unreachable);

  const field = cardPayment.showCardField(document.body);
  await answerScript('load');
  await expect(field).resolves.toBeDefined();
});

it('tells whatever fails in words', async () => {
  // No event is fired in this test, so the field has to come without waiting for one.
  const field = await cardPayment.showCardField(document.body);
  provider.createPaymentMethod.mockResolvedValueOnce({ error: { message: 'Numero non valido' } });
  await expect(field.createPaymentMethod('Anna')).rejects.toEqual({ error: 'Numero non valido' });
  provider.createPaymentMethod.mockRejectedValueOnce(new Error('No connection'));
  await expect(field.createPaymentMethod('Anna')).rejects.toEqual(unreachable);
  provider.handleCardAction.mockResolvedValueOnce({ error: { message: 'Non confermato' } });
  await expect(cardPayment.handleCardAction('pi_1_secret_2')).rejects.toEqual({ error: 'Non confermato' });

  // As the provider does without a key.
  window.Stripe = (() => {
    throw new Error('Whose payments?');
  }) as unknown as StripeConstructor;
  // Holds only if `window.Stripe` is called again for this field, since the provider of the first
  // one would still work.
  await expect(cardPayment.showCardField(document.body)).rejects.toEqual(unreachable);
});
