/*
 * Runs the card service against a fake provider, which `window.Stripe` returns in place of the
 * real library. The script element is really added to the page, but its `load` or `error` event is
 * fired by hand. Only the first test does so: the later ones open card fields without answering a
 * script, so they need that test to have run before them. The provider's mocks are shared by all
 * tests too.
 */
import { TestBed } from '@angular/core/testing';
import type { StripeConstructor } from '@stripe/stripe-js';

import { ENVIRONMENT_GLOBALS, readSettings } from '../../startup/environment-globals';
import { Translations } from '../../startup/translations';
import { CardPayment } from './card-payment';

const PAY_SCRIPT = 'https://provider.example/v3/';
/**
 * Part of the Italian text, so `beforeEach` has to switch the language to `it` before a failure is
 * compared with it.
 */
const unreachable = { error: expect.stringContaining('non sono disponibili'), unanswered: true };

const provider = {
  elements: vi.fn(),
  createPaymentMethod: vi.fn(),
  handleCardAction: vi.fn(),
  retrievePaymentIntent: vi.fn(),
};
let cardPayment: CardPayment;

const scripts = () => document.querySelectorAll(`script[src="${PAY_SCRIPT}"]`);

/** Fires the event of the provider's script, which is never really loaded in tests. */
async function answerScript(event: 'load' | 'error'): Promise<void> {
  // Waits, as the element may not be there yet when the caller gets here. A failed script still
  // standing beside its successor would make two and end the wait with an error.
  await vi.waitFor(() => expect(scripts()).toHaveLength(1));
  scripts()[0]!.dispatchEvent(new Event(event));
}

beforeEach(async () => {
  const settings = { ...readSettings(), PAY_SCRIPT, PAY_KEY: 'pk' };
  TestBed.configureTestingModule({ providers: [{ provide: ENVIRONMENT_GLOBALS, useValue: settings }] });
  await TestBed.inject(Translations).use('it');
  cardPayment = TestBed.inject(CardPayment);
  const listeners: Record<string, () => void> = {};
  const card = {
    on: (event: string, listener: () => void) => (listeners[event] = listener),
    // Reports `ready` at once, which works because `showCardField` registers its listeners before
    // it mounts the card. In the reverse order there would be no listener to call.
    mount: () => listeners['ready']!(),
  };
  provider.elements.mockReturnValue({ create: () => card, update: vi.fn() });
  window.Stripe = (() => provider) as unknown as StripeConstructor;
});

it('loads the script with the first card field, and again after a failure', async () => {
  expect(scripts()).toHaveLength(0);
  // Not awaited yet: the promise can't settle before the script's event is fired below.
  const refused = cardPayment.showCardField(document.body);
  await answerScript('error');
  await expect(refused).rejects.toEqual(unreachable);

  const field = cardPayment.showCardField(document.body);
  await answerScript('load');
  await expect(field).resolves.toBeDefined();
});

it('rejects with a readable message, whatever fails', async () => {
  const field = await cardPayment.showCardField(document.body);
  provider.createPaymentMethod.mockResolvedValueOnce({ error: { message: 'Numero non valido' } });
  // An error without one of the uncertain types must come without `unanswered`, as the provider
  // has clearly refused.
  await expect(field.createPaymentMethod('Anna')).rejects.toEqual({ error: 'Numero non valido' });
  provider.createPaymentMethod.mockRejectedValueOnce(new Error('No connection'));
  await expect(field.createPaymentMethod('Anna')).rejects.toEqual(unreachable);
  // This type means that the request may have worked all the same, so the provider's message is
  // kept but `unanswered` is added.
  const noConnection = { error: { type: 'api_connection_error', message: 'Nessuna connessione' } };
  provider.createPaymentMethod.mockResolvedValueOnce(noConnection);
  const failure = { error: 'Nessuna connessione', unanswered: true };
  await expect(field.createPaymentMethod('Anna')).rejects.toEqual(failure);
  // Both end with `_action`, so the cardholder is asked, and the refusal of that step is what
  // rejects.
  for (const status of ['requires_action', 'requires_source_action']) {
    provider.retrievePaymentIntent.mockResolvedValueOnce({ paymentIntent: { status } });
    provider.handleCardAction.mockResolvedValueOnce({ error: { message: 'Non confermato' } });
    await expect(cardPayment.handleCardAction('pi_1_secret_2')).rejects.toEqual({ error: 'Non confermato' });
  }

  // The provider's script throws this way if the setting `PAY_KEY` is missing.
  window.Stripe = (() => {
    throw new Error('Whose payments?');
  }) as unknown as StripeConstructor;
  // `start` is async, so the error becomes a rejection, whose text `arrived` replaces with the
  // general one.
  await expect(cardPayment.showCardField(document.body)).rejects.toEqual(unreachable);
});

it('requests the confirmation of a payment only once, and recognizes a payment declined after it', async () => {
  window.Stripe = (() => provider) as unknown as StripeConstructor;
  const intent = { id: 'pi_1', secret: 'pi_1_secret_2' };
  // The test before has called this mock, and those calls would count below.
  provider.handleCardAction.mockClear();
  provider.retrievePaymentIntent.mockResolvedValue({ paymentIntent: { id: 'pi_1', status: 'succeeded' } });
  // `succeeded` doesn't end with `_action`, so the intent is returned without asking the
  // cardholder again.
  await expect(cardPayment.handleCardAction(intent.secret)).resolves.toEqual(intent);
  expect(provider.handleCardAction).not.toHaveBeenCalled();
  await expect(cardPayment.isDeclined(intent)).resolves.toBe(false);

  for (const status of ['requires_payment_method', 'requires_source']) {
    provider.retrievePaymentIntent.mockResolvedValue({ paymentIntent: { id: 'pi_1', status } });
    await expect(cardPayment.isDeclined(intent)).resolves.toBe(true);
  }
});
