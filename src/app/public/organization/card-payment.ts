import { Injectable } from '@angular/core';

/** What the provider has told of a card. The service pays with it; nobody here reads it. */
export type CardToken = object;

/**
 * The only one who knows the provider of card payments: its script is loaded with the first card field. Card numbers
 * never pass through our own code. Each rejects with a `RequestFailure`, mostly in the provider's words.
 */
@Injectable({ providedIn: 'root' })
export class CardPayment {
  /** Shows the provider's card field in `place`. */
  showCardField(place: HTMLElement): Promise<CardField> {
    return Promise.reject(new Error(`Not built yet: ${place.id}`));
  }

  /** Lets the owner of the card confirm a payment that needs it. Hands back the id of the payment. */
  handleCardAction(clientSecret: string): Promise<string> {
    return Promise.reject(new Error(`Not built yet: ${clientSecret.length}`));
  }
}

export interface CardField {
  /** Whose card it is, is told by ourselves. */
  createPaymentMethod(holder: string): Promise<CardToken>;
  /** While something is paid with it. */
  setDisabled(disabled: boolean): void;
  remove(): void;
}
