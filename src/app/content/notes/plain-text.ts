/** Returns the text of a note without its formatting. Paragraphs and other blocks start on a new line. */
export function plainText(markup: string): string {
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  body.querySelectorAll('br, p, div, li, tr, h1, h2, h3, h4, h5, h6').forEach((block) => block.after('\n'));
  return body.textContent.trim();
}
