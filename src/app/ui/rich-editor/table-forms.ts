/*
 * Defines the forms for a new table, for the current table and for selected cells. `read` gives
 * the field values as strings, and `apply` turns the submitted strings into editor commands. Width
 * and background are kept in a `style` attribute, so they pass through the helpers for styles. The
 * two forms for existing content read it again in `apply` and compare, so that a value they can't
 * show, such as a width in pixels, isn't overwritten by an untouched field.
 */
import { changeCells, selectedCell } from './commands';
import { hexColour, styleOf, withStyle } from './styles';
import type { ToolForm } from './tool-form';

const WHITE = '#ffffff';

/**
 * Accepts 1 to 99 without a leading zero: "12" fits, but "0", "05", "100" and an empty text don't.
 */
const isCount = (text: string): boolean => /^[1-9]\d?$/.test(text);

export const table: ToolForm = {
  heading: 'EDITOR.TABLE_NEW',
  fields: () => [
    { name: 'rows', label: 'EDITOR.ROWS', type: 'number', required: true, fits: isCount },
    { name: 'cols', label: 'EDITOR.COLUMNS', type: 'number', required: true, fits: isCount },
  ],
  read: () => ({ rows: '3', cols: '3' }),
  apply: (editor, { rows, cols }) => {
    editor
      .chain()
      .insertTable({ rows: Number(rows), cols: Number(cols), withHeaderRow: false })
      .updateAttributes('table', { style: 'width: 100%' })
      .run();
  },
};

/** Widths are entered in percent of the surrounding element. */
const isShare = (text: string): boolean => Number(text) <= 100;

/**
 * "50%" gives "50"; another unit, such as "200px", gives an empty field.
 */
const percent = (width: string): string => (width.endsWith('%') ? width.slice(0, -1) : '');

export const tableForm: ToolForm = {
  heading: 'EDITOR.TABLE_FORM',
  fields: () => [
    { name: 'caption', label: 'EDITOR.CAPTION' },
    { name: 'width', label: 'EDITOR.WIDTH', type: 'number', fits: isShare },
  ],
  read: (editor) => {
    const { caption, style } = editor.getAttributes('table');
    return { caption: caption ?? '', width: percent(styleOf(style, 'width')) };
  },
  // Reads through `this`, so call it as a method of the form, not as a detached function.
  apply(editor, { caption, width }) {
    const { style } = editor.getAttributes('table');
    // A width of "200px" is read as an empty field. If it is still empty, the style stays as it
    // is; without this check, the empty value would remove the 200px. Emptying a field that showed
    // "50" does remove the width.
    const isKept = width === this.read(editor)['width'];
    editor.commands.updateAttributes('table', {
      caption: caption || null,
      style: isKept ? style : withStyle(style, 'width', width && `${width}%`),
    });
  },
};

export const cell: ToolForm = {
  heading: 'EDITOR.CELL_FORM',
  fields: () => [
    { name: 'background-color', label: 'EDITOR.BACKGROUND', type: 'color' },
    { name: 'width', label: 'EDITOR.WIDTH', type: 'number', fits: isShare },
  ],
  read: (editor) => {
    // Without a selected cell, the style is undefined, which gives white and an empty width.
    const style = selectedCell(editor)?.attrs['style'];
    return {
      'background-color': hexColour(styleOf(style, 'background-color'), WHITE),
      width: percent(styleOf(style, 'width')),
    };
  },
  apply(editor, values) {
    const current = this.read(editor);
    // White also stands for "no background", as `read` gives it for a cell without one. Choosing
    // it therefore passes an empty value rather than a white one.
    const colour = values['background-color'];
    // Change only the fields that the user has edited: other selected cells may differ, and widths may have another
    // unit than percent.
    editor.commands.command(
      changeCells({
        ...(colour !== current['background-color'] && { 'background-color': colour === WHITE ? '' : colour }),
        ...(values['width'] !== current['width'] && { width: values['width'] && `${values['width']}%` }),
      }),
    );
  },
};
