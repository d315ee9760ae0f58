import type { EditorView } from '@tiptap/pm/view';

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
