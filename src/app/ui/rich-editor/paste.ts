import { Fragment, Slice } from '@tiptap/pm/model';
import type { Selection } from '@tiptap/pm/state';
import type { EditorProps, EditorView } from '@tiptap/pm/view';

import { cleanBody } from '../text/clean-markup';
import { parseHtml } from './markup';
import { listTypedLines } from './typed-lists';

const STRUCTURE = ['font-style', 'font-weight', 'text-align', 'text-decoration', 'vertical-align'];

/** Pastes the content of the clipboard. Rejects if the browser or the user denies access to it. */
export async function pasteInto(view: EditorView, isPlain: boolean): Promise<void> {
  const [item] = await navigator.clipboard.read();
  const read = async (type: string) => (await item.getType(type)).text();
  if (item.types.includes('text/html') && !isPlain) {
    view.pasteHTML(await read('text/html'));
  } else {
    view.pasteText(await read('text/plain'));
  }
}

/** Editor options that clean pasted content. `onLoss` is called if pictures had to be left out. */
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
      // Insert text that was copied from a single block of this editor into the line at the cursor. `keepBlocks` would
      // insert it as a block of its own, such as a heading.
      const isWithinLine = !isForeign && isWithinBlock(slice.content);
      // Reset the flag for text that is dragged within the editor: `transformPastedHTML`, which sets it, is not called
      // then.
      isForeign = false;
      return isWithinLine ? slice : keepBlocks(slice, state.selection);
    },
  };
}

/**
 * Cleans pasted HTML: text from other programs keeps its structure, such as headings and bold text, but loses its
 * fonts, sizes and colours. `isLossy` tells whether pictures were left out.
 */
export function pastedMarkup(markup: string): { markup: string; isLossy: boolean } {
  const copied = parseHtml(markup);
  listTypedLines(copied);
  restoreSpaces(copied);
  const body = cleanBody(copied.innerHTML);
  let isLossy = false;
  // Text copied from this editor keeps its fonts, colours and pictures. Other text loses them, except for pictures from
  // the web.
  if (!isFromEditor(markup)) {
    const lost = body.querySelectorAll('img:not([src^="http"])');
    isLossy = lost.length > 0;
    lost.forEach((picture) => picture.remove());
    for (const element of body.querySelectorAll<HTMLElement>('[style]')) {
      const own = STRUCTURE.map((name) => [name, element.style.getPropertyValue(name)]);
      element.removeAttribute('style');
      own.forEach(([name, value]) => element.style.setProperty(name, value));
    }
  }
  return { markup: body.innerHTML, isLossy };
}

/**
 * Safari copies the spaces beside formatted words as non-breaking ones, at which no line would break. The editor itself
 * recognises them by their class, which doesn't survive the cleaning.
 */
function restoreSpaces(copied: HTMLElement): void {
  for (const space of copied.querySelectorAll('.Apple-converted-space')) {
    if (space.textContent === '\u00a0') {
      space.replaceWith(' ');
    }
  }
}

const isFromEditor = (markup: string): boolean => markup.includes('data-pm-slice');

const isWithinBlock = (content: Fragment): boolean =>
  content.childCount === 1 && (content.firstChild!.isTextblock || isWithinBlock(content.firstChild!.content));

/**
 * Merges plain paragraphs into the line at the cursor, but keeps headings, lists and other blocks. The items of a list
 * that is pasted into another list join that list.
 */
function keepBlocks({ content, openStart, openEnd }: Slice, { $from }: Selection): Slice {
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
