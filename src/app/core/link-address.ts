const host = '[a-z0-9]+(?:-+[a-z0-9]+)*';
const addressStart = `(?:https?://(?!www)|www\\.)${host}\\.\\S{2}`;

/** Whether a text contains a web address. Other words around it are fine, since users copy them along. */
export const holdsWebAddress = (text: string): boolean => new RegExp(addressStart, 'i').test(text);

/**
 * Matches a text that is one URL. Its path may contain spaces, as names of shared folders do, unless another URL
 * follows.
 */
const whole = /^(https?:\/\/|www\.)(\S*$|[^\s/]+\/(?!.*\s(https?:\/\/|www\.)).*$)/i;

/** Extracts the URL from a text and completes its protocol. A text without a URL is returned unchanged. */
export function addressIn(text: string): string {
  const typed = text.trim();
  const address = whole.test(typed) ? typed.replace(/\s/g, '%20') : copiedAddress(typed);
  if (!address || !holdsWebAddress(address)) {
    return text;
  }
  return /^https?:\/\//i.test(address) ? address : `http://${address}`;
}

/** Finds a URL among other words. Brackets, quotes and final punctuation are not part of it. */
function copiedAddress(text: string): string | undefined {
  const [address] = new RegExp(`${addressStart}[^\\s()<>[\\]"'«»]*`, 'i').exec(text) ?? [];
  return address?.replace(/[.,;:!?]+$/, '');
}
