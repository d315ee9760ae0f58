const host = '[a-z0-9]+(?:-+[a-z0-9]+)*';
const addressStart = `(?:https?://(?!www)|www\\.)${host}\\.\\S{2}`;

/** Somewhere in the text: it may have been copied with words around it. */
export const holdsWebAddress = (text: string): boolean => new RegExp(addressStart, 'i').test(text);

/** The address alone, as one that leads there. What holds none stays as it is. */
export function addressIn(text: string): string {
  const typed = text.trim();
  const address = /^(https?:\/\/|www\.)\S*$/i.test(typed) ? typed : copiedAddress(typed);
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
