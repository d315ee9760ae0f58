const host = '[a-z0-9]+(?:-+[a-z0-9]+)*';
const webAddress = new RegExp(`(?:https?://(?!www)|www\\.)${host}\\.\\S{2}`, 'i');

/** Somewhere in the text: it may have been copied with words around it. */
export const holdsWebAddress = (text: string): boolean => webAddress.test(text);

/** The address alone, as one that leads there. What holds none stays as it is. */
export function addressIn(text: string): string {
  const address = text.split(/\s+/).find(holdsWebAddress) ?? text;
  return !holdsWebAddress(address) || /^https?:\/\//i.test(address) ? address : `http://${address}`;
}
