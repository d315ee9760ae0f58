import type { Mark, Node } from '@tiptap/pm/model';
import type { Transaction } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';

/**
 * Returns the marks, such as bold, for text that replaces the given range. The text is linked if the range begins and
 * ends in the same link.
 */
export function marksBetween(text: Node, from: number, to: number): readonly Mark[] {
  const [start, end] = [text.resolve(from), text.resolve(to)];
  const marks = start.marksAcross(end) ?? [];
  const link = linkOf(start.nodeAfter);
  return link && linkOf(end.nodeBefore)?.eq(link) ? link.addToSet(marks) : marks;
}

/**
 * Links typed text if it replaces a part of a link or continues its last word. Any other text after a link is not
 * linked. Returns whether the input was handled.
 */
export function typeInLink(
  view: EditorView,
  from: number,
  to: number,
  typed: string,
  change: () => Transaction,
): boolean {
  const text = view.state.doc;
  const { nodeBefore } = text.resolve(from);
  const isSameWord = /[\p{L}\p{N}]$/u.test(nodeBefore?.text ?? '') && /^[\p{L}\p{N}]/u.test(typed);
  const link =
    from < to ? marksBetween(text, from, to).find(isLink) : isSameWord ? linkOf(nodeBefore) : undefined;
  if (link) {
    view.dispatch(change().addMark(from, from + typed.length, link));
  }
  return link !== undefined;
}

/**
 * Deletes selected text at the end of a link before an input method, such as the keyboard of a phone, replaces it. The
 * browser would insert the new text after the link, and its first letter twice.
 */
export function composeInLink(view: EditorView): void {
  const { doc, selection, tr } = view.state;
  const { empty, from, to, $to } = selection;
  const marks = empty || linkOf($to.nodeAfter) ? [] : marksBetween(doc, from, to);
  if (marks.some(isLink)) {
    view.dispatch(tr.deleteSelection().setStoredMarks(marks));
  }
}

const isLink = ({ type }: Mark): boolean => type.name === 'link';
const linkOf = (node: Node | null): Mark | undefined => node?.marks.find(isLink);
