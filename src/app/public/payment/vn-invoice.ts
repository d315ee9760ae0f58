/*
 * Displays the invoice fields and keeps their values with the organization's purchase, so that a
 * new instance of the component starts with them. `ngOnInit` fills the form from the kept
 * purchase, and an effect writes each later change back. The parent reads `details` to learn what
 * to send.
 */
import { ChangeDetectionStrategy, Component, OnInit, booleanAttribute, effect, input } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../../ui/forms/vn-control';
import { VnCountryField } from '../../ui/forms/vn-country-field';
import { VnField } from '../../ui/forms/vn-field';
import { VnTick } from '../../ui/forms/vn-tick';
import { VnVatField } from '../../ui/forms/vn-vat-field';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { InvoiceForm } from './invoice-form';
import { keepPurchase, readPurchase } from './purchases';

/** Form fields for the payer and the invoice. */
@Component({
  selector: 'vn-invoice',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnCountryField, VnField, VnTick, VnVatField],
  templateUrl: './vn-invoice.html',
  styleUrl: './vn-invoice.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnInvoice implements OnInit {
  /** Organization that gets the invoice. */
  readonly organizationId = input.required<number>();
  readonly disabled = input(false, { transform: booleanAttribute });

  protected readonly form = new InvoiceForm();

  /** Fields to send. `undefined` while a required one is empty. */
  readonly details = this.form.details;

  constructor() {
    // Runs for the first time after `ngOnInit`, so the kept invoice has been taken over before the
    // form's values are written in its place.
    effect(() => keepPurchase(this.organizationId(), { invoice: this.form.values() }));
  }

  ngOnInit(): void {
    // The required input has no value in the constructor yet, so this has to wait until here.
    this.form.take(readPurchase(this.organizationId()).invoice ?? {});
  }
}
