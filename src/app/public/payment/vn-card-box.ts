/*
 * Shows the payment provider's card field inside this component and turns what the user typed into
 * a token to pay with. The field is requested once the template has rendered, and its result is
 * held by `field`, which both the lock and `createPaymentMethod` read. An abort of that request
 * removes the field again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';

import { Loading } from '../../core/loading';
import type { RequestFailure } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnLoading } from '../../ui/vn-loading';
import { CardField, CardPayment, CardToken } from './card-payment';

/** Fields for the card to pay with: the cardholder's name, and the payment provider's own card field. */
@Component({
  selector: 'vn-card-box',
  imports: [TranslatePipe, VnControl, VnField, VnLoading],
  templateUrl: './vn-card-box.html',
  styleUrl: './vn-card-box.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCardBox {
  private readonly cardPayment = inject(CardPayment);
  private readonly translations = inject(Translations);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');

  readonly locked = input(false, { transform: booleanAttribute });

  protected readonly field = new Loading<CardField>();
  protected readonly holder = signal('');

  constructor() {
    // The provider's field is placed in the `place` element, which exists only after rendering;
    // reading the required `viewChild` earlier would throw.
    afterNextRender(() => void this.field.ask((abortSignal) => this.showField(abortSignal)));
    effect(() => this.field.answer()?.setDisabled(this.locked()));
  }

  /** Waits for the provider's field if that is still loading. */
  async createPaymentMethod(): Promise<CardToken> {
    await this.field.settled();
    const field = this.field.answer();
    if (!field) {
      const error = this.translations.get('NOTIFICATIONS.ON_ERROR');
      // Without a field, the caller gets the reason why loading failed, or else a general message
      // of the same shape.
      throw this.field.failure() ?? ({ error } satisfies RequestFailure);
    }
    return field.createPaymentMethod(this.holder().trim());
  }

  private async showField(abortSignal: AbortSignal): Promise<CardField> {
    const field = await this.cardPayment.showCardField(this.place().nativeElement);
    // A signal that was aborted during the wait fires no further event, so the listener below
    // would miss it and the field would stay in the page.
    if (abortSignal.aborted) {
      field.remove();
    }
    abortSignal.addEventListener('abort', () => field.remove());
    return field;
  }
}
