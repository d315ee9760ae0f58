import { Injectable, Injector, effect, inject } from '@angular/core';
import type { Stripe, StripeCardElementOptions, StripeError, StripeErrorType } from '@stripe/stripe-js';

import { loadScript } from '../../core/load-script';
import { RequestFailure, fromElsewhere } from '../../session/failure-styles';
import { REQUEST_TIMEOUT_MS } from '../../session/request-timeout';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { Translations } from '../../startup/translations';

/** Payment method created by the provider. It is passed on to the service, and never read here. */
export type CardToken = object;

/**
 * A payment that was started at the provider. If the cardholder had to confirm it, the card may still be declined,
 * which `isDeclined` checks.
 */
export interface CardIntent {
  readonly id: string;
  /**
   * Client secret, with which the state of the payment can be requested. Present if the cardholder had to confirm it.
   */
  readonly secret?: string;
}

/** Errors after which a payment may have worked all the same. */
const UNCERTAIN_ERRORS: readonly StripeErrorType[] = [
  'api_connection_error',
  'api_error',
  'rate_limit_error',
];

/**
 * Wraps the provider of card payments, which no other class uses directly. Its script is loaded with the first card
 * field, and card numbers never pass through our own code.
 *
 * Each method rejects with a `RequestFailure`, mostly with the provider's message.
 */
@Injectable({ providedIn: 'root' })
export class CardPayment {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly translations = inject(Translations);
  private readonly injector = inject(Injector);
  private readonly timeout = inject(REQUEST_TIMEOUT_MS);

  /** Renders the provider's card field in `place`, which should have the class `card-field`. */
  async showCardField(place: HTMLElement): Promise<CardField> {
    const provider = await this.arrived(this.start(), this.timeout);
    const locale = this.translations.lang();
    const elements = provider.elements({ locale });
    const card = elements.create('card', cardOptions(place));
    const shown = new Promise<unknown>((resolve, reject) => {
      card.on('ready', resolve);
      card.on('loaderror', reject);
    });
    card.mount(place);
    await this.arrived(shown, this.timeout).catch((failure) => {
      card.destroy();
      throw failure;
    });
    const translation = effect(() => elements.update({ locale: this.translations.lang() }), {
      injector: this.injector,
    });
    return {
      createPaymentMethod: (name) =>
        this.accepted(provider.createPaymentMethod({ type: 'card', card, billing_details: { name } })),
      setDisabled: (disabled) => card.update({ disabled }),
      remove: () => {
        translation.destroy();
        card.destroy();
      },
    };
  }

  /** Lets the cardholder confirm a payment that requires it. */
  async handleCardAction(secret: string): Promise<CardIntent> {
    const provider = await this.arrived(this.start());
    const { paymentIntent } = await this.accepted(provider.retrievePaymentIntent(secret));
    // The cardholder may have confirmed it already, in an earlier attempt whose answer was lost. Until then, the status is
    // "requires_action" or, for older accounts at the provider, "requires_source_action".
    if (paymentIntent.status.endsWith('_action')) {
      await this.accepted(provider.handleCardAction(secret));
    }
    return { id: paymentIntent.id, secret };
  }

  /**
   * Whether the payment has failed for good, so that nothing was or will be charged. A card can be declined even after
   * its owner has confirmed the payment.
   */
  async isDeclined({ secret }: CardIntent): Promise<boolean> {
    if (!secret) {
      return false;
    }
    const provider = await this.arrived(this.start());
    const { paymentIntent } = await this.accepted(provider.retrievePaymentIntent(secret));
    // Older accounts at the provider call a missing payment method "requires_source".
    return ['requires_payment_method', 'requires_source', 'canceled'].includes(paymentIntent.status);
  }

  /**
   * Creates a new instance of the provider's library each time, since the language of its messages can't be changed.
   */
  private async start(): Promise<Stripe> {
    await loadScript(this.settings.PAY_SCRIPT);
    return window.Stripe!(this.settings.PAY_KEY, { locale: this.translations.lang() });
  }

  private async accepted<Answer extends { error?: StripeError }>(
    request: Promise<Answer>,
  ): Promise<Exclude<Answer, { error: StripeError }>> {
    const answer = await this.arrived(request);
    if (answer.error) {
      const { type, message: error = this.noAnswer() } = answer.error;
      throw { error, ...(UNCERTAIN_ERRORS.includes(type) && { unanswered: true }) } satisfies RequestFailure;
    }
    return answer as Exclude<Answer, { error: StripeError }>;
  }

  private arrived<Result>(promise: Promise<Result>, maxWait?: number): Promise<Result> {
    return fromElsewhere(promise, this.noAnswer(), maxWait);
  }

  private noAnswer(): string {
    return this.translations.get('INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.NO_CARD_SERVICE');
  }
}

export interface CardField {
  /** The provider's field has no input for the cardholder's name, so the caller passes it. */
  createPaymentMethod(holder: string): Promise<CardToken>;
  /** Locks the field during a payment. */
  setDisabled(disabled: boolean): void;
  remove(): void;
}

/** Passes our styles on to the provider's field, an iframe that our style sheets don't reach. */
function cardOptions(place: HTMLElement): StripeCardElementOptions {
  const styles = getComputedStyle(place);
  const colour = (name: string) => styles.getPropertyValue(`--${name}`);
  return {
    // The invoice form already asks for the address.
    hidePostalCode: true,
    disableLink: true,
    classes: { focus: 'focused', invalid: 'wrong' },
    style: {
      base: {
        color: colour('mat-sys-on-surface'),
        fontFamily: styles.fontFamily,
        fontSize: styles.fontSize,
        // The line is as high as the card field's container, so that the whole container reacts to clicks.
        lineHeight: '3.375em',
        '::placeholder': { color: colour('vn-placeholder') },
      },
      invalid: { color: colour('mat-sys-error') },
    },
  };
}
