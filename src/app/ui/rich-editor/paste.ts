import { Fragment, Slice } from '@tiptap/pm/model';
import type { Selection } from '@tiptap/pm/state';
import type { EditorProps, EditorView } from '@tiptap/pm/view';

import { cleanMarkup } from '../text/clean-markup';
import { openPage } from './markup';
import { listTypedLines } from './typed-lists';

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

/** `onLoss` hears of pictures that stayed behind. */
export function pasting(onLoss: () => void): EditorProps {
  let isForeign = false;
  return {
    transformPastedHTML: (markup) => {
      isForeign = !isFromEditor(markup);
      const pasted = pastedMarkup(markup);
      if (pasted.isLossy) {
        onLoss();
      }
      return pasted.markup;
    },
    transformPasted: (slice, { state }) => {
      // An editor copies words out of a heading together with it, and they are to go on with the text.
      const isWords = !isForeign && isWithinBlock(slice.content);
      // What is dragged comes without markup, from here.
      isForeign = false;
      return isWords ? slice : keepForms(slice, state.selection);
    },
  };
}

/** What is pasted takes the looks of the text around it, but keeps its own structure. */
export function pastedMarkup(markup: string): { markup: string; isLossy: boolean } {
  const copied = openPage(markup);
  listTypedLines(copied);
  const page = openPage(cleanMarkup(copied.innerHTML));
  let isLossy = false;
  // What comes from an editor like this one has been in a text before, with its looks and pictures.
  if (!isFromEditor(markup)) {
    const lost = page.querySelectorAll('img:not([src^="http"])');
    isLossy = lost.length > 0;
    lost.forEach((picture) => picture.remove());
    for (const element of page.querySelectorAll<HTMLElement>('[style]')) {
      const own = STRUCTURE.map((name) => [name, element.style.getPropertyValue(name)]);
      element.removeAttribute('style');
      own.forEach(([name, value]) => element.style.setProperty(name, value));
    }
  }
  return { markup: page.innerHTML, isLossy };
}

const isFromEditor = (markup: string): boolean => markup.includes('data-pm-slice');

const isWithinBlock = (content: Fragment): boolean =>
  content.childCount === 1 && (content.firstChild!.isTextblock || isWithinBlock(content.firstChild!.content));

/** Beside text, the editor would take the words out of their form. Only those of plain lines go on with that text. */
function keepForms({ content, openStart, openEnd }: Slice, { $from }: Selection): Slice {
  const [block] = content.content;
  if (content.childCount === 1 && /List$/.test(block.type.name) && $from.node(-1)?.type.name === 'listItem') {
    return new Slice(block.content, 0, 0);
  }
  return new Slice(
    content,
    Math.min(openStart, plainDepth(content, 'firstChild')),
    Math.min(openEnd, plainDepth(content, 'lastChild')),
  );
}

function plainDepth(content: Fragment, side: 'firstChild' | 'lastChild'): number {
  const block = content[side];
  return block && ['paragraph', 'container'].includes(block.type.name)
    ? 1 + plainDepth(block.content, side)
    : 0;
}
