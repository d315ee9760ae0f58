import { isCardNumber } from '../../card-number';
import type { Word } from './words';

/** Values as typed, pasted or filled in by the browser. */
export interface Card {
  number: string;
  expiry: string;
  code: string;
}

/**
 * Test cards whose payments are declined or need the bank's confirmation. Every other valid number is accepted, such as
 * 4242 4242 4242 4242.
 */
const behaviours: Record<string, 'declined' | 'confirm'> = {
  '4000000000000002': 'declined',
  '4000002500003155': 'confirm',
};

export const behaviourOf = ({ number }: Card): 'ok' | 'declined' | 'confirm' =>
  behaviours[digitsOf(number)] ?? 'ok';

export function problemOf({ number, expiry, code }: Card, today: Date): Word | undefined {
  const digits = digitsOf(number);
  if (digits.length < 13) {
    return 'numberIncomplete';
  }
  if (!isCardNumber(digits)) {
    return 'numberWrong';
  }
  const [month, year] = monthAndYear(expiry) ?? [];
  if (!month || !year) {
    return 'expiryIncomplete';
  }
  // A card is valid until the end of its month.
  if (new Date(2000 + year, month) <= today) {
    return 'expiryPast';
  }
  return /^\d{3,4}$/.test(code.trim()) ? undefined : 'codeIncomplete';
}

export const inGroups = (number: string): string => digitsOf(number).replace(/\d{4}(?=\d)/g, '$& ');

export function asExpiry(text: string): string {
  const parts = monthAndYear(text)?.map((part) => String(part).padStart(2, '0'));
  return parts?.join(' / ') ?? text;
}

const digitsOf = (number: string): string => number.replace(/[\s-]/g, '');

/** Accepts "1227" without a slash, as number keypads of phones have none, and "12/2027", which browsers may fill in. */
function monthAndYear(text: string): [number, number] | undefined {
  const [, month, year] = /^(0?[1-9]|1[0-2])\/?(?:20)?(\d\d)$/.exec(text.replace(/\s/g, '')) ?? [];
  return month && year ? [Number(month), Number(year)] : undefined;
}
