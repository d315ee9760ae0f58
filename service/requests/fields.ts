import { refuse } from './refusal';

/** A text that must be given. */
export function required(value: unknown, it: string, en: string): string {
  return String(value ?? '').trim() || refuse(it, en);
}

export function emailAddress(given: unknown): string {
  const email = String(given ?? '')
    .trim()
    .toLowerCase();
  return /^[^\s@,;<>]+@[^\s@,;<>]+\.[^\s@,;<>.]+$/.test(email)
    ? email
    : refuse('Scrivi un indirizzo e-mail valido.', 'Enter a valid e-mail address.');
}
