/** Somebody who is invited, as the service wants to be told of them. */
export interface Addressee {
  /** The address, where there is no other. */
  readonly name: string;
  readonly email: string;
  /** Only people whom one knows have one. */
  readonly image: string | false;
}

/** In one go. */
export const MOST_ADDRESSEES = 15;

const ADDRESS = /^[^\s@<>"]+@(?:[^\s@<>".]+\.)+[^\s@<>".]{2,}$/;
/** Commas, semicolons, cells and line ends stand between them, or inside a name in quotes. */
const PIECES = /(?:"[^"\n]*"|[^,;\t\n])+/g;
/** A row of a spreadsheet: what stands before the address is the name. */
const ROW = /^([^@"\n]*)\t([^\s<>]+@[^\s<>]+)$/gm;
/** Of an address book: Bruno Riva <bruno@posta.example> */
const NAMED = /^([^<>]*)<([^<>]*)>$/;

/** `rest` is what is no address. */
export function readAddressees(text: string): { people: Addressee[]; rest: string } {
  const people: Addressee[] = [];
  const rest: string[] = [];
  const lines = text.replace(ROW, '"$1" <$2>');
  for (const piece of (lines.match(PIECES) ?? []).map((found) => found.trim()).filter(Boolean)) {
    const [, name = '', address = piece] = NAMED.exec(piece) ?? [];
    const email = address.trim().toLowerCase();
    if (ADDRESS.test(email)) {
      people.push({ name: name.replace(/["\t]+/g, ' ').trim() || email, email, image: false });
    } else {
      rest.push(piece);
    }
  }
  return { people, rest: rest.join(', ') };
}

/** Each address once, as it was told first. */
export const joined = (people: readonly Addressee[], more: readonly Addressee[]): readonly Addressee[] =>
  [...people, ...more].filter(
    ({ email }, index, all) => all.findIndex((other) => other.email === email) === index,
  );
