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
    : refuse('Inserisci un indirizzo email valido.', 'Enter a valid email address.');
}

/** Readers will open it: it must lead to a page, and do nothing else. */
export function webAddress(link: unknown): string {
  const address = String(link ?? '').trim();
  return /^https?:\/\//i.test(address) && URL.canParse(address)
    ? address
    : refuse(
        "Questo link non porta a una pagina web. Inserisci solo l'indirizzo, per esempio https://vontrel.example",
        "This link doesn't lead to a web page. Enter only the address, for example https://vontrel.example",
      );
}

/** Of pairs of a key, or a name, and a value. */
export const valuesIn = (pairs: unknown): Readonly<Record<string, unknown>> =>
  Object.fromEntries(
    (Array.isArray(pairs) ? pairs : []).map(Object).map(({ key, name, value }) => [key ?? name, value]),
  );
