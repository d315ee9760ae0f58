/*
 * Checks the untyped fields of an item's form and converts them to the types that are stored.
 * `givenItem` reads text, quantity and package, `givenPrice` the price, and both refuse the
 * request at the first value that doesn't fit. Nothing is stored here, so callers can run them
 * before any change.
 */
import { weightUnits } from '../../../src/contract/store';
import { refuse } from '../../requests/refusal';
import type { StoredItem, StoredOffer } from './data';
import { givenText } from './offer-text';

type Given = Readonly<Record<string, unknown>>;

/** Reads the fields of an item's form, except for the price: see `givenPrice`. */
export function givenItem(given: Given, product: StoredOffer): Pick<StoredItem, 'text' | 'qty' | 'general'> {
  // `Object` turns a missing `dimension` into an empty object, so `amount` refuses the missing
  // measures with a message instead of a type error being thrown.
  const { length, width, height, package_weight }: Given = Object(given.dimension);
  return {
    text: givenText(given, product.default_language),
    qty: { total_qty: amount(given.total_qty) },
    general: {
      weight: amount(given.weight),
      weight_unit:
        weightUnits.find((unit) => unit === given.weight_unit) ??
        refuse("Scegli un'unità di misura.", 'Choose a unit of measurement.'),
      length: amount(length),
      width: amount(width),
      height: amount(height),
      package_weight: amount(package_weight),
      marketing_fee: fee(given.marketing_fee),
      logistics_fee: fee(given.logistics_fee),
      ...(given.max_storage_duration ? { max_storage_duration: amount(given.max_storage_duration) } : {}),
    },
  };
}

/** Keeps all other fields of the price record, which the client sends back unchanged. */
export function givenPrice(record: Given): StoredItem['price'] {
  const { price, currency } = record;
  // Text, negative and infinite values all count as 0 here, so they are refused like a price that
  // is too low.
  if (numberFrom(price) < 0.1) {
    refuse('Il prezzo minimo è di 0,10 euro.', 'The minimum price is 0.10 euros.');
  }
  if (currency !== 'EUR') {
    refuse('Il prezzo deve essere in euro.', 'The price has to be in euros.');
  }
  // The checked price comes after the spread, so a text such as "12.50" is stored as the number
  // 12.5.
  return { ...record, price: numberFrom(price), currency };
}

function amount(value: unknown): number {
  // Blank values need their own test, because `Number` turns null and an empty string into 0,
  // which would pass as an amount. A typed 0 is accepted.
  const isGiven = String(value ?? '').trim() !== '' && Number(value) >= 0;
  return isGiven
    ? Number(value)
    : refuse(
        'Inserisci peso, quantità e misure del pacco.',
        'Enter the weight, the quantity and the package dimensions.',
      );
}

/** Returns 0 if the value isn't a positive number. */
function numberFrom(value: unknown): number {
  const number = Number(value);
  return number > 0 && Number.isFinite(number) ? number : 0;
}

function fee(cents: unknown): number {
  // Unlike amounts, fees have to arrive as numbers: the text "150" is refused, and so is 1.5.
  return typeof cents === 'number' && Number.isInteger(cents) && cents >= 0
    ? cents
    : refuse(
        'Le commissioni devono essere un numero intero di centesimi.',
        'Fees have to be a whole number of cents.',
      );
}
