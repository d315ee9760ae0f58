import type { EditorView } from '@tiptap/pm/view';

import { cleanMarkup } from '../text/clean-markup';
import { openPage } from './markup';

const STRUCTURE = ['font-style', 'font-weight', 'text-align', 'text-decoration', 'vertical-align'];

/** Rejects when the browser or the user does not allow it. */
export async function pasteInto(view: EditorView, isPlain: boolean): Promise<void> {
  const [item] = await navigator.clipboard.read();
  const read = async (type: string) => (await item.getType(type)).text();
  if (item.types.includes('text/html') && !isPlain) {
    view.pasteHTML(await read('text/html'));
  } else {
    view.pasteText(await read('text/plain'));
  }
}

/** What is pasted takes the looks of the text around it, but keeps its own structure. */
export function pastedMarkup(markup: string): string {
  const page = openPage(cleanMarkup(markup));
  // What comes from an editor like this one has been in a text before, with its looks and pictures.
  if (!markup.includes('data-pm-slice')) {
    page.querySelectorAll('img:not([src^="http"])').forEach((picture) => picture.remove());
    for (const element of page.querySelectorAll<HTMLElement>('[style]')) {
      const own = STRUCTURE.map((name) => [name, element.style.getPropertyValue(name)]);
      element.removeAttribute('style');
      own.forEach(([name, value]) => element.style.setProperty(name, value));
    }
  }
  return page.innerHTML;
}
