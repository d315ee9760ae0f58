const host = '[a-z0-9]+(?:-+[a-z0-9]+)*';
const addressStart = `(?:https?://(?!www)|www\\.)${host}\\.\\S{2}`;

/** Somewhere in the text: it may have been copied with words around it. */
export const holdsWebAddress = (text: string): boolean => new RegExp(addressStart, 'i').test(text);

/** Blanks in a path belong to it, as in the names of shared folders; where another address follows, they part the two. */
const whole = /^(https?:\/\/|www\.)(\S*$|[^\s/]+\/(?!.*\s(https?:\/\/|www\.)).*$)/i;

/** The address alone, as one that leads there. What holds none stays as it is. */
export function addressIn(text: string): string {
  const typed = text.trim();
  const address = whole.test(typed) ? typed.replace(/\s/g, '%20') : copiedAddress(typed);
  if (!address || !holdsWebAddress(address)) {
    return text;
  }
  return /^https?:\/\//i.test(address) ? address : `http://${address}`;
}

/** Brackets, quotes and the end of a sentence belong to the words around it. */
function copiedAddress(text: string): string | undefined {
  const [address] = new RegExp(`${addressStart}[^\\s()<>[\\]"'«»]*`, 'i').exec(text) ?? [];
  return address?.replace(/[.,;:!?]+$/, '');
}
