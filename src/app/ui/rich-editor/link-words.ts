import type { Mark, Node } from '@tiptap/pm/model';
import type { Transaction } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';

/** Of words that take the place of others: in a link they lead where those did. */
export function marksBetween(text: Node, from: number, to: number): readonly Mark[] {
  const [start, end] = [text.resolve(from), text.resolve(to)];
  const marks = start.marksAcross(end) ?? [];
  const link = linkOf(start.nodeAfter);
  return link && linkOf(end.nodeBefore)?.eq(link) ? link.addToSet(marks) : marks;
}

/** Whoever corrects a word of a link, or its end, is still in it. All else that is typed behind it is no part of it. */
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

/** A phone's keyboard would begin the new last word behind the link, and write its first letter twice. */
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
