import { cleanMarkup } from '../../ui/text/clean-markup';

/** The beginning of a formatted text: so many letters that can be read, in the form that they have there. */
export function cutMarkup(markup: string, length: number): string {
  const { body } = new DOMParser().parseFromString(cleanMarkup(markup), 'text/html');
  const texts = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  let left = length;
  for (let text = texts.nextNode() as Text | null; text; text = texts.nextNode() as Text | null) {
    if (text.length > left) {
      const rest = body.ownerDocument.createRange();
      // An emoji counts as two.
      const isWithin = text.data.codePointAt(left - 1)! > 0xffff;
      rest.setStart(text, isWithin ? left - 1 : left);
      rest.setEnd(body, body.childNodes.length);
      rest.deleteContents();
      text.after('…');
      return body.innerHTML;
    }
    left -= text.length;
  }
  return markup;
}
