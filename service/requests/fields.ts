import { refuse } from './refusal';

/** Returns the trimmed text, or refuses the request if it is empty. */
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

/** Accepts only URLs of web pages. Other people will open the link, and other schemes could run a script. */
export function webAddress(link: unknown): string {
  const address = String(link ?? '').trim();
  return /^https?:\/\//i.test(address) && URL.canParse(address)
    ? address
    : refuse(
        "Questo link non porta a una pagina web. Inserisci solo l'indirizzo, per esempio https://vontrel.example",
        "This link doesn't lead to a web page. Enter only the address, for example https://vontrel.example",
      );
}

/** Turns a list of `{ key, value }` or `{ name, value }` pairs into a record. */
export const valuesIn = (pairs: unknown): Readonly<Record<string, unknown>> =>
  Object.fromEntries(
    (Array.isArray(pairs) ? pairs : []).map(Object).map(({ key, name, value }) => [key ?? name, value]),
  );
