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

const ADDRESS = /^[\p{L}\d_.%+-]+@(?:[\p{L}\d_-]+\.)+[\p{L}\d_]{2,}$/u;
/** What a sentence, a list or a link puts around one. */
const AROUND = /^[\s"'“”‘’«»([]+|[\s"'“”‘’«»)\].:!?]+$/g;
const MAIL_LINK = /^mailto:([^?]*).*/i;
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
    const whole = addresseeIn(piece);
    // Several may have nothing but blanks between them.
    const found = whole ? [whole] : piece.split(/\s+/).map(addresseeIn);
    if (found.every((person) => person !== undefined)) {
      people.push(...found);
    } else {
      rest.push(piece);
    }
  }
  return { people, rest: rest.join(', ') };
}

function addresseeIn(piece: string): Addressee | undefined {
  const [, name = '', address = piece] = NAMED.exec(piece) ?? [];
  const email = address.replace(AROUND, '').replace(MAIL_LINK, '$1').toLowerCase();
  return ADDRESS.test(email)
    ? { name: name.replace(/["\t]+/g, ' ').trim() || email, email, image: false }
    : undefined;
}

/** Each address once, as it was told first. */
export const joined = (people: readonly Addressee[], more: readonly Addressee[]): readonly Addressee[] =>
  [...people, ...more].filter(
    ({ email }, index, all) => all.findIndex((other) => other.email === email) === index,
  );
