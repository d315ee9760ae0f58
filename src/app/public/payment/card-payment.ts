import { Injectable, Injector, effect, inject } from '@angular/core';
import type { Stripe, StripeCardElementOptions, StripeError, StripeErrorType } from '@stripe/stripe-js';

import { loadScript } from '../../core/load-script';
import { RequestFailure } from '../../session/failure-styles';
import { loaded } from '../../session/loaded';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { Translations } from '../../startup/translations';

/** What the provider has told of a card. The service pays with it; nobody here reads it. */
export type CardToken = object;

/** A payment that the provider has accepted. */
export interface CardIntent {
  readonly id: string;
  /** Where the owner of the card had to confirm it: what became of it can be asked for. */
  readonly secret?: string;
}

/** Nobody has refused: it may have worked all the same. */
const unanswered: readonly StripeErrorType[] = ['api_connection_error', 'api_error', 'rate_limit_error'];

/**
 * The only one who knows the provider of card payments: its script is loaded with the first card field. Card numbers
 * never pass through our own code. Each rejects with a `RequestFailure`, mostly in the provider's words.
 */
@Injectable({ providedIn: 'root' })
export class CardPayment {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly translations = inject(Translations);
  private readonly injector = inject(Injector);

  /** Shows the provider's card field in `place`. With the class of `card-field.scss` that looks like our own fields. */
  async showCardField(place: HTMLElement): Promise<CardField> {
    const provider = await this.arrived(this.start());
    const locale = this.translations.lang();
    const elements = provider.elements({ locale });
    const card = elements.create('card', lookOf(place));
    const shown = new Promise<unknown>((resolve, reject) => {
      card.on('ready', resolve);
      card.on('loaderror', reject);
    });
    card.mount(place);
    await this.arrived(shown).catch((failure) => {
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

  /** Lets the owner of the card confirm a payment that needs it. */
  async handleCardAction(secret: string): Promise<CardIntent> {
    const provider = await this.arrived(this.start());
    const { paymentIntent } = await this.accepted(provider.retrievePaymentIntent(secret));
    // It can be confirmed only once, and the answer to an earlier try may have been lost.
    if (paymentIntent.status === 'requires_action') {
      await this.accepted(provider.handleCardAction(secret));
    }
    return { id: paymentIntent.id, secret };
  }

  /** Whether nothing was charged, and nothing will be: a confirmed card may still lack the money. */
  async isDeclined({ secret }: CardIntent): Promise<boolean> {
    if (!secret) {
      return false;
    }
    const provider = await this.arrived(this.start());
    const { paymentIntent } = await this.accepted(provider.retrievePaymentIntent(secret));
    return ['requires_payment_method', 'canceled'].includes(paymentIntent.status);
  }

  /** Anew each time: what it says follows the language that it began with. */
  private async start(): Promise<Stripe> {
    await loadScript(this.settings.PAY_SCRIPT);
    return window.Stripe!(this.settings.PAY_KEY, { locale: this.translations.lang() });
  }

  private async accepted<Answer extends { error?: StripeError }>(
    asked: Promise<Answer>,
  ): Promise<Exclude<Answer, { error: StripeError }>> {
    const answer = await this.arrived(asked);
    if (answer.error) {
      const { type, message: error = this.noAnswer() } = answer.error;
      throw { error, ...(unanswered.includes(type) && { unanswered: true }) } satisfies RequestFailure;
    }
    return answer as Exclude<Answer, { error: StripeError }>;
  }

  private arrived<Thing>(thing: Promise<Thing>): Promise<Thing> {
    return loaded(thing, this.noAnswer());
  }

  private noAnswer(): string {
    return this.translations.get('INSIDE_PAGE.ORGANIZATIONS.REVIEW_AND_PAY_PANEL.NO_CARD_SERVICE');
  }
}

export interface CardField {
  /** Whose card it is, is told by ourselves. */
  createPaymentMethod(holder: string): Promise<CardToken>;
  /** While something is paid with it. */
  setDisabled(disabled: boolean): void;
  remove(): void;
}

/** The field lies in a frame of its own, which no style of ours reaches. */
function lookOf(place: HTMLElement): StripeCardElementOptions {
  const styles = getComputedStyle(place);
  const colour = (name: string) => styles.getPropertyValue(`--mat-sys-${name}`);
  return {
    // Where the invoice goes is known already.
    hidePostalCode: true,
    disableLink: true,
    classes: { focus: 'focused', invalid: 'wrong' },
    style: {
      base: {
        color: colour('on-surface'),
        fontFamily: styles.fontFamily,
        fontSize: styles.fontSize,
        // The whole height of the place can be clicked.
        lineHeight: '3.375em',
        '::placeholder': { color: colour('on-surface-variant') },
      },
      invalid: { color: colour('error') },
    },
  };
}
