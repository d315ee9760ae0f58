import { cleanBody } from '../../ui/text/clean-markup';

/** Cuts formatted text after `length` visible characters, and keeps the formatting. */
export function cutMarkup(markup: string, length: number): string {
  const body = cleanBody(markup);
  const texts = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  let remaining = length;
  for (let text = texts.nextNode() as Text | null; text; text = texts.nextNode() as Text | null) {
    if (text.length > remaining) {
      const rest = body.ownerDocument.createRange();
      // An emoji consists of two characters, and must not be cut in half.
      const isWithin = text.data.codePointAt(remaining - 1)! > 0xffff;
      rest.setStart(text, isWithin ? remaining - 1 : remaining);
      rest.setEnd(body, body.childNodes.length);
      rest.deleteContents();
      text.after('…');
      return body.innerHTML;
    }
    remaining -= text.length;
  }
  return markup;
}
