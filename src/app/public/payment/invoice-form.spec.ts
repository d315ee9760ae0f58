/*
 * Fills an invoice form field by field and checks which details it would send. `sent` flattens
 * each detail to a text of key and value, so one comparison covers selection, order and trimming.
 * The cases build on a shared owner and company, and change only what matters to them.
 */
import { InvoiceForm } from './invoice-form';

const ITALY = { code: 'IT', name: 'Italy' };
const GERMANY = { code: 'DE', name: 'Germany' };
const SWITZERLAND = { code: 'CH', name: 'Switzerland' };

const owner = {
  firstname: 'Ada',
  surname: 'Rossi',
  street: 'Via Verdi 12',
  postalCode: '24121',
  city: 'Bergamo',
};
/**
 * The middle part, equal for individuals and companies: the name or tax fields come before it, the
 * SDI code and the country after it.
 */
const address = [
  'invoice_postal_code 24121',
  'invoice_street Via Verdi 12',
  'invoice_city Bergamo',
  'invoice_firstname Ada',
  'invoice_surname Rossi',
  'billing_type INVOICE',
];
const company = { ...owner, clientType: 'COMPANY', companyName: 'Ferri', vat: '123' };

type Filled = Partial<{ [Field in keyof InvoiceForm]: unknown }>;

function fill(fields: Filled): InvoiceForm {
  const form = new InvoiceForm();
  for (const [name, value] of Object.entries(fields)) {
    // The cast to one text field only satisfies the compiler; `country` and `wantsInvoice` are set
    // here as well, with values of their own types.
    form[name as 'city'].set(value as string);
  }
  return form;
}

/**
 * Gives `undefined` while the form is incomplete, as `details` does.
 */
const sent = (fields: Filled) =>
  fill(fields)
    .details()
    ?.map(({ key, value }) => `${key} ${value}`);

// Germany gives a receipt although an invoice is wanted, since individuals get one only in Italy.
// The Italian individual's company name and VAT number are left out, and the empty SDI code
// becomes `0000000`. `invoice_pec ` ends with a space because its value may be empty.
it.each<[string, Filled, string[]]>([
  [
    'private person abroad, who gets no invoice',
    { country: GERMANY, wantsInvoice: true },
    ['billing_type RECEIPT', 'client_type INDIVIDUAL', 'invoice_country Germany', 'invoice_country_code DE'],
  ],
  [
    'private person in Italy, who wants an invoice',
    {
      ...owner,
      country: ITALY,
      wantsInvoice: true,
      fiscalCode: ' RSSDAA ',
      companyName: 'Ferri',
      vat: '123',
    },
    [
      'invoice_fiscal_code RSSDAA',
      ...address,
      'invoice_sdi 0000000',
      'invoice_pec ',
      'client_type INDIVIDUAL',
      'invoice_country Italy',
      'invoice_country_code IT',
    ],
  ],
  [
    'company in Italy',
    {
      ...company,
      country: ITALY,
      vat: 'IT123',
      fiscalCode: 'RSSDAA',
      sdi: 'ABC1234',
      pec: 'ferri@pec.example',
    },
    [
      'invoice_name Ferri',
      'invoice_vat IT123',
      ...address,
      'invoice_sdi ABC1234',
      'invoice_pec ferri@pec.example',
      'client_type COMPANY',
      'invoice_country Italy',
      'invoice_country_code IT',
    ],
  ],
])('sends the details of a %s', (_, fields, details) => {
  expect(sent(fields)).toEqual(details);
});

it('adds no country prefix to a VAT number from outside the EU', () => {
  expect(sent({ ...company, country: SWITZERLAND })).toContain('invoice_vat 123');
});

/**
 * Complete as it stands, so that each case below fails for its one gap. Without `wantsInvoice` it
 * would need only a receipt, and no missing address or fiscal code would be noticed.
 */
const italian = { ...owner, country: ITALY, wantsInvoice: true, fiscalCode: 'RSSDAA' };

it.each<[string, Filled]>([
  ['a country', {}],
  ['a country of a company', company],
  ['a fiscal code', { ...italian, fiscalCode: '' }],
  ['a VAT number, not its country alone', { ...company, country: GERMANY, vat: 'DE' }],
  ['the name of a company', { ...company, country: GERMANY, companyName: '' }],
  ...Object.keys(owner).map((field): [string, Filled] => [
    `the ${field}, not spaces`,
    { ...italian, [field]: '  ' },
  ]),
])('is incomplete without %s', (_, fields) => {
  // Spaces count as empty because values are trimmed before they are checked.
  expect(sent(fields)).toBeUndefined();
});
