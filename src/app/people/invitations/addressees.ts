/** A person to invite, in the format of the service. */
export interface Addressee {
  /** The email address if no name is known. */
  readonly name: string;
  readonly email: string;
  /** URL of the picture, or `false` for people whom the user doesn't know. */
  readonly image: string | false;
}

/** Maximum number of people in one invitation. */
export const MOST_ADDRESSEES = 15;

const ADDRESS = /^[\p{L}\d_.%+-]+@(?:[\p{L}\d_-]+\.)+[\p{L}\d_]{2,}$/u;
/** Characters that may surround an address in a sentence, a list or a link. */
const AROUND = /^[\s"'“”‘’«»([]+|[\s"'“”‘’«»)\].:!?]+$/g;
const MAIL_LINK = /^mailto:([^?]*).*/i;
/**
 * The parts of the text between commas, semicolons, tabs and line breaks. A name in quotes may contain all of these
 * except line breaks.
 */
const PIECES = /(?:"[^"\n]*"|[^,;\t\n])+/g;
/** A row copied from a spreadsheet. The cells before the address contain the name. */
const ROW = /^([^@"\n]*)\t([^\s<>]+@[^\s<>]+)$/gm;
/** The format of address books: Bruno Riva <bruno@posta.example> */
const NAMED = /^([^<>]*)<([^<>]*)>$/;

/** Finds email addresses in typed or pasted text. `rest` is the text that contains no valid address. */
export function readAddressees(text: string): { people: Addressee[]; rest: string } {
  const people: Addressee[] = [];
  const rest: string[] = [];
  const lines = text.replace(ROW, '"$1" <$2>');
  for (const piece of (lines.match(PIECES) ?? []).map((found) => found.trim()).filter(Boolean)) {
    const whole = addresseeIn(piece);
    // Several addresses may be separated by nothing but spaces.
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

/** Combines two lists of people. Of several people with the same address only the first is kept. */
export const mergeAddressees = (
  people: readonly Addressee[],
  more: readonly Addressee[],
): readonly Addressee[] =>
  [...people, ...more].filter(
    ({ email }, index, all) => all.findIndex((other) => other.email === email) === index,
  );
