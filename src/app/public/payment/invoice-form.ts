import { WritableSignal, computed, signal } from '@angular/core';

import type { BillingType, InvoiceKey, ProfileField } from '../../../contract/billing';
import type { Country } from '../../ui/forms/countries';
import { vatNumber } from '../../ui/forms/vat-number';

type Entry = [InvoiceKey, string];

/**
 * Code of the Italian invoice exchange for recipients without an SDI code. They get invoices by certified email (PEC),
 * if at all.
 */
const NO_SDI = '0000000';

const fields = [
  'clientType',
  'country',
  'wantsInvoice',
  'firstname',
  'surname',
  'companyName',
  'vat',
  'fiscalCode',
  'street',
  'postalCode',
  'city',
  'sdi',
  'pec',
] as const;

/** Values of the invoice form. */
export type InvoiceValues = { readonly [Field in (typeof fields)[number]]?: ReturnType<InvoiceForm[Field]> };

/**
 * Holds the values of the invoice form, and decides which of them are sent. Fields that aren't sent keep their values,
 * in case the user returns to the former client type or country.
 */
export class InvoiceForm {
  /** "INDIVIDUAL" or "COMPANY". */
  readonly clientType = signal('INDIVIDUAL');
  readonly country = signal<Country | undefined>(undefined);
  readonly wantsInvoice = signal(false);
  readonly firstname = signal('');
  readonly surname = signal('');
  readonly companyName = signal('');
  readonly vat = signal('');
  readonly fiscalCode = signal('');
  readonly street = signal('');
  readonly postalCode = signal('');
  readonly city = signal('');
  readonly sdi = signal('');
  readonly pec = signal('');

  readonly values = computed(
    () => Object.fromEntries(fields.map((field) => [field, this[field]()])) as InvoiceValues,
  );

  readonly isCompany = computed(() => this.clientType() === 'COMPANY');
  readonly isItalian = computed(() => this.country()?.code === 'IT');
  /** Companies always get an invoice, individuals only in Italy and on request. */
  readonly isInvoiceSelected = computed(() => this.isCompany() || (this.isItalian() && this.wantsInvoice()));

  /** Fields to send, in the order that the service expects. `undefined` while a required one is empty. */
  readonly details = computed<readonly ProfileField<InvoiceKey>[] | undefined>(() => {
    const country = this.country();
    if (!country) {
      return undefined;
    }
    const entries: Entry[] = [
      ...(this.isInvoiceSelected() ? this.invoice(country) : [billing('RECEIPT')]),
      ['client_type', this.clientType()],
      ['invoice_country', country.name],
      ['invoice_country_code', country.code],
    ];
    const details = entries.map(([key, value]) => ({
      key,
      value: value.trim(),
      visibility: 'PRIVATE' as const,
    }));
    return details.every(({ key, value }) => value || key === 'invoice_pec') ? details : undefined;
  });

  /** Restores values that were typed before. */
  take(values: InvoiceValues): void {
    for (const field of fields) {
      const value = values[field];
      if (value !== undefined) {
        (this[field] as WritableSignal<typeof value>).set(value);
      }
    }
  }

  private invoice({ code }: Country): Entry[] {
    const company: Entry[] = [
      ['invoice_name', this.companyName()],
      ['invoice_vat', vatNumber(code, this.vat())],
    ];
    return [
      ...(this.isCompany() ? company : [['invoice_fiscal_code', this.fiscalCode()] satisfies Entry]),
      ['invoice_postal_code', this.postalCode()],
      ['invoice_street', this.street()],
      ['invoice_city', this.city()],
      ['invoice_firstname', this.firstname()],
      ['invoice_surname', this.surname()],
      billing('INVOICE'),
      ['invoice_sdi', this.sdi().trim() || NO_SDI],
      ['invoice_pec', this.pec()],
    ];
  }
}

const billing = (type: BillingType): Entry => ['billing_type', type];
