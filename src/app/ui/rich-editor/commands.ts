import type { Command, CommandProps, Editor } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';
import { TextSelection } from '@tiptap/pm/state';
import { CellSelection, cellAround } from '@tiptap/pm/tables';

import { plainText } from './plain-text';
import { styleOf, withStyle } from './styles';

/** Pixels by which one step indents a block. */
const STEP = 40;

export function alignment({ state }: Editor): string {
  return styleOf(state.selection.$from.parent.attrs['style'], 'text-align');
}

export function alignTo(side: string): Command {
  return (props) => changeLines(props, 'text-align', () => side);
}

/** Moves list items one level deeper or higher, and other blocks by `STEP` pixels. */
export function indent(direction: 1 | -1): Command {
  return (props) => {
    const { editor, commands } = props;
    if (editor.isActive('listItem')) {
      return direction > 0 ? commands.sinkListItem('listItem') : commands.liftListItem('listItem');
    }
    const next = (present: string) => {
      const width = (Number.parseFloat(present) || 0) + direction * STEP;
      return width > 0 ? `${width}px` : '';
    };
    return changeLines(props, 'padding-left', next);
  };
}

/**
 * Returns the value of a CSS property at the start of the selected text. If several marks set it, the innermost one
 * counts.
 */
export function textStyle({ state }: Editor, name: string): string {
  const { $from } = state.selection;
  const marks = $from.nodeAfter?.marks ?? $from.marks();
  return (
    marks
      .map((mark) => styleOf(mark.attrs['style'], name))
      .filter(Boolean)
      .at(-1) ?? ''
  );
}

/**
 * Sets a CSS property of the selected text; `''` removes it. Without a selection, it applies to the text typed next.
 */
export function styleText(name: string, value: string): Command {
  return ({ tr, state }) => {
    const { wordLooks } = state.schema.marks;
    const look = wordLooks.create({ style: withStyle(null, name, value) });
    for (const { $from, $to } of tr.selection.ranges) {
      tr.doc.nodesBetween($from.pos, $to.pos, (node, position) => {
        if (!node.isText) {
          return;
        }
        const start = Math.max(position, $from.pos);
        const end = Math.min(position + node.nodeSize, $to.pos);
        for (const mark of node.marks.filter(({ attrs }) => styleOf(attrs['style'], name))) {
          const style = withStyle(mark.attrs['style'], name, '');
          tr.removeMark(start, end, mark);
          if (style || mark.type !== wordLooks) {
            tr.addMark(start, end, mark.type.create({ ...mark.attrs, style }));
          }
        }
        if (value) {
          tr.addMark(start, end, look);
        }
      });
    }
    if (tr.selection.empty && value) {
      tr.addStoredMark(look);
    }
    return true;
  };
}

export const isRightToLeft = ({ state }: Editor): boolean =>
  state.selection.$from.parent.attrs['dir'] === 'rtl';

export const turnLines: Command = ({ commands, editor }) =>
  isRightToLeft(editor) ? commands.unsetTextDirection() : commands.setTextDirection('rtl');

/** Removes all formatting from the selected text, but keeps links. */
export const clearFormatting: Command = ({ tr, state, dispatch }) => {
  if (!dispatch) {
    return true;
  }
  for (const { $from, $to } of tr.selection.ranges) {
    for (const mark of Object.values(state.schema.marks)) {
      if (mark.name !== 'link') {
        tr.removeMark($from.pos, $to.pos, mark);
      }
    }
  }
  tr.setStoredMarks([]);
  return true;
};

/** Joins the selected lines into one code block. `setCodeBlock` alone would make a block of each line. */
export const joinLines: Command = ({ tr, state }) => {
  const { $from, $to } = tr.selection;
  const { start = 0, end = 0, startIndex = 0, endIndex = 0, parent } = $from.blockRange($to) ?? {};
  const lines = parent?.children.slice(startIndex, endIndex) ?? [];
  if (lines.length > 1 && lines.every(({ isTextblock }) => isTextblock)) {
    const text = plainText(lines);
    const { codeBlock } = state.schema.nodes;
    tr.replaceWith(start, end, codeBlock.create(null, text ? state.schema.text(text) : null));
    tr.setSelection(TextSelection.create(tr.doc, start + 1, start + 1 + text.length));
  }
  return true;
};

/** Returns the cell with the cursor or, if several are selected, the one in which the selection began. */
export function selectedCell({ state }: Editor): Node | null | undefined {
  const { selection } = state;
  return selection instanceof CellSelection
    ? selection.$anchorCell.nodeAfter
    : cellAround(selection.$from)?.nodeAfter;
}

export function changeCells(styles: Readonly<Record<string, string>>): Command {
  return ({ tr }) => {
    const change = (cell: Node, position: number) => {
      const style = Object.entries(styles).reduce<string | null>(
        (all, [name, value]) => withStyle(all, name, value),
        cell.attrs['style'],
      );
      tr.setNodeAttribute(position, 'style', style);
    };
    const { selection } = tr;
    const cell = cellAround(selection.$from);
    if (selection instanceof CellSelection) {
      selection.forEachCell(change);
    } else if (cell) {
      change(cell.nodeAfter!, cell.pos);
    }
    return true;
  };
}

/** Sets a CSS property of the selected lines. Returns whether any line changes or, without `dispatch`, would change. */
function changeLines(
  { tr, dispatch }: CommandProps,
  name: string,
  next: (present: string) => string,
): boolean {
  let isChanged = false;
  for (const { $from, $to } of tr.selection.ranges) {
    tr.doc.nodesBetween($from.pos, $to.pos, (node, position) => {
      if (isChanged && !dispatch) {
        return;
      }
      const { style } = node.attrs;
      const current = styleOf(style, name);
      const value = next(current);
      if (node.isTextblock && value !== current) {
        isChanged = true;
        if (dispatch) {
          tr.setNodeAttribute(position, 'style', withStyle(style, name, value));
        }
      }
    });
  }
  return isChanged;
}
