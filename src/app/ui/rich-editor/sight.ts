/*
 * Shows block outlines and signs for blanks and line ends in the editor without changing the
 * document. The two switches live in the state of a ProseMirror plugin: `toggleSight` sends a new
 * pair as transaction metadata, `apply` stores it, and `decorations` builds the marks from it and
 * the current document. `isShown` reads the same state, so a button can tell whether its switch is
 * on.
 */
import { Command, Editor, Extension } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import { Decoration, DecorationSet } from '@tiptap/pm/view';

/** What the editor can make visible: outlines of blocks, or symbols for spaces and line ends, such as "¶". */
type HiddenMark = 'blocks' | 'signs';

const key = new PluginKey<Readonly<Record<HiddenMark, boolean>>>('sight');

/**
 * Gives false, not an error, if the plugin isn't registered in this editor.
 */
export const isShown = ({ state }: Editor, what: HiddenMark): boolean => key.getState(state)?.[what] ?? false;

export function toggleSight(what: HiddenMark): Command {
  return ({ tr, editor }) => {
    // Send both switches, as `apply` replaces the whole record: with only the toggled one, the
    // other would be lost.
    tr.setMeta(key, { ...key.getState(editor.state), [what]: !isShown(editor, what) });
    return true;
  };
}

export const Sight = Extension.create({
  name: 'sight',
  addProseMirrorPlugins: () => [
    new Plugin({
      key,
      state: {
        init: () => ({ blocks: false, signs: false }),
        // Transactions without this metadata, such as typing, keep the previous record.
        apply: (change, shown) => change.getMeta(key) ?? shown,
      },
      props: {
        decorations: (state) => {
          const { doc } = state;
          const { blocks, signs } = key.getState(state)!;
          return DecorationSet.create(doc, [
            ...(blocks ? blocksOf(doc) : []),
            ...(signs ? signsOf(doc) : []),
          ]);
        },
      },
    }),
  ],
});

function blocksOf(text: Node): Decoration[] {
  const blocks: Decoration[] = [];
  text.descendants((node, position) => {
    const shape = node.isBlock && !node.isLeaf && node.type.spec.toDOM?.(node);
    if (Array.isArray(shape)) {
      blocks.push(Decoration.node(position, position + node.nodeSize, { 'data-block': shape[0] }));
    }
    // Don't descend into tables: their structure is visible without outlines.
    return node.type.name !== 'table';
  });
  return blocks;
}

function signsOf(text: Node): Decoration[] {
  const signs: Decoration[] = [];
  text.descendants((node, position) => {
    if (node.isTextblock) {
      signs.push(Decoration.node(position, position + node.nodeSize, { class: 'line' }));
    } else if (node.type.name === 'hardBreak') {
      // The widget stands at the position before the break, so the arrow appears at the end of the
      // line that it closes.
      signs.push(Decoration.widget(position, () => document.createTextNode('↵')));
    }
    for (const blank of node.text?.matchAll(/[ \u00a0]/g) ?? []) {
      // A text node's position is that of its first character: in "a b" at position 1, the blank
      // has index 1 and is marked from 2 to 3.
      const start = position + blank.index;
      signs.push(Decoration.inline(start, start + 1, { class: blank[0] === ' ' ? 'blank' : 'firm blank' }));
    }
  });
  return signs;
}
