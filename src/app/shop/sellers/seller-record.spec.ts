/*
 * Checks the conversion between form values and stored sellers in both directions, and which empty
 * fields an update leaves out. Most cases start from one filled set of values and override a few
 * fields.
 */
import type { ProviderData } from '../../../contract/store';
import { newSeller, readSeller, withoutUnknown, writeSeller } from './seller-record';
import type { SellerValues } from './seller-values';

const firm: Partial<SellerValues> = { type: 'ORGANIZATION' };
/**
 * Has a bank account for both types and a scan, so that a test can notice fields of the type that
 * is not chosen.
 */
const values = {
  ...newSeller('Anna Ferri'),
  iban: 'IT60',
  org_iban: 'DE89',
  filekey: 'me/scan_1.pdf',
  filename: 'scan.pdf',
};

it.each<[string, Partial<SellerValues>, Partial<ProviderData>]>([
  [
    'a VAT number with its country prefix',
    { vat_country_code: 'DE', org_vat: '123' },
    { org_vat: 'DE123', vat_country_code: 'DE' },
  ],
  [
    'a VAT number that was typed with the prefix',
    { vat_country_code: 'DE', org_vat: 'DE 123' },
    { org_vat: 'DE123' },
  ],
  [
    'a VAT number from outside the EU',
    { vat_country_code: 'OTHER', org_vat: 'CHE-1' },
    { org_vat: 'CHE-1', vat_country_code: undefined },
  ],
  [
    'no prefix without a VAT number',
    { vat_country_code: 'DE', org_vat: '' },
    { org_vat: '', vat_country_code: undefined },
  ],
  ['placeholders for a missing SDI code and PEC', {}, { org_invoice_sdi: '0000000', org_invoice_pec: 'NA' }],
  ['an SDI code', { org_invoice_sdi: 'M5UXCR1' }, { org_invoice_sdi: 'M5UXCR1' }],
  [
    'its country',
    { org_country: 'Germany', org_country_code: 'DE' },
    { org_country_code: 'DE', orgCountryObj: { name: 'Germany', code: 'DE' } },
  ],
  ['no fields of a person', {}, { iban: undefined, filekey: undefined, org_iban: 'DE89' }],
])('sends of an organization: %s', (_, typed, sent) => {
  // `firm` has to come after `values`, whose type is 'PERSONAL'.
  const record: Partial<ProviderData> = writeSeller({ ...values, ...firm, ...typed });
  const names = Object.keys(sent) as (keyof ProviderData)[];
  // Compares just the names listed in `sent`. A field missing from the record reads as
  // `undefined`, which is how the last row shows that `iban` isn't sent.
  expect(Object.fromEntries(names.map((name) => [name, record[name]]))).toEqual(sent);
});

it('sends a new scan of a person, but no fields of organizations or of the form alone', () => {
  const record = writeSeller({ ...values, country: 'Italy', country_code: 'IT', isRepresentative: true });
  expect(record).toMatchObject({
    title: 'Anna Ferri',
    iban: 'IT60',
    filekey: 'me/scan_1.pdf',
    filename: 'scan.pdf',
    countryObj: { name: 'Italy', code: 'IT' },
  });
  // `toMatchObject` ignores additional fields, so unwanted ones are looked for by the start of
  // their names, such as `is` for `isRepresentative`.
  const foreign = Object.keys(record).filter((name) => /^(org|rep|vat|is|has|other)/.test(name));
  expect(foreign).toEqual([]);
});

it.each([
  ['FR123', 'FR', '123'],
  ['CH123', 'OTHER', 'CH123'],
  ['', 'IT', ''],
])('the VAT number "%s" is read as one of %s', (org_vat, code, number) => {
  // With 'OTHER', the number is written as it stands, prefix included.
  const stored = writeSeller({ ...values, ...firm, vat_country_code: 'OTHER', org_vat });
  const read = readSeller(stored);
  expect(read).toMatchObject({
    vat_country_code: code,
    org_vat: number,
    org_invoice_sdi: '',
    org_invoice_pec: '',
  });
  // Writing has to restore the stored number: "FR123" is split into 'FR' and '123', then joined
  // again.
  expect(writeSeller(read).org_vat).toBe(org_vat);
});

it('reads a text that the service writes as `false` as empty', () => {
  const stored = { type: 'PERSONAL', title: 'Anna Ferri', website: false, house_no: 12 } as object;
  expect(readSeller(stored)).toMatchObject({ title: 'Anna Ferri', website: '', house_no: '12' });
});

// The third time is midnight in a zone one hour ahead of UTC. Taking its first ten characters
// would give the 28th.
it.each(['1981-03-29', '1981-03-29T00:00:00.000Z', '1981-03-28T23:00:00.000Z', '1981-03-29 00:00:00'])(
  'reads "%s" as the same day of birth',
  (day) =>
    expect(readSeller({ birth_date: day, rep_birth_date: '' })).toMatchObject({
      birth_date: '1981-03-29',
      rep_birth_date: '',
    }),
);

it('deletes no bank account or SDI code that the service keeps to itself, but a website that the user has removed', () => {
  const stored = { id: 51, type: 'PERSONAL', title: 'Anna Ferri', website: 'https://ferri.example' } as const;
  // `iban` is empty and absent from `stored`, so it is left out. `website` is just as empty, but
  // `stored` has one, so the '' is sent and clears it.
  const sent = withoutUnknown(writeSeller({ ...readSeller(stored), website: '' }), stored);
  expect(sent).toEqual({ type: 'PERSONAL', title: 'Anna Ferri', website: '' });

  const company = { id: 52, type: 'ORGANIZATION', title: 'Ferri' } as const;
  // The SDI code is read as '' and written as '0000000'. That equals the value of an empty
  // organization, so the placeholder is left out too.
  expect(withoutUnknown(writeSeller(readSeller(company)), company)).toEqual({
    type: 'ORGANIZATION',
    title: 'Ferri',
  });
});
