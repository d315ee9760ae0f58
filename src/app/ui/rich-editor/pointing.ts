import { NodeSelection, TextSelection } from '@tiptap/pm/state';
import type { EditorView } from '@tiptap/pm/view';

/** Selects the picture or text position that was clicked, unless it lies within the selection. */
export function selectAt(view: EditorView, { clientX, clientY }: MouseEvent): void {
  const { pos = -1 } = view.posAtCoords({ left: clientX, top: clientY }) ?? {};
  const { doc, selection, tr } = view.state;
  if (pos >= 0 && (pos < selection.from || pos > selection.to)) {
    const isPicture = doc.nodeAt(pos)?.type.name === 'image';
    const clicked = isPicture ? NodeSelection.create(doc, pos) : TextSelection.near(doc.resolve(pos));
    view.dispatch(tr.setSelection(clicked));
  }
}
