import { Selection } from '@tiptap/extensions';

/**
 * Keeps the selected text visible while a tool has the focus.
 *
 * By default, the extension also selects it again one frame after the text gets the focus. A key pressed before, such as
 * End, would then have no effect, and the next letter would replace the selected text. The editor itself restores the
 * selection, unless the user has moved the cursor.
 */
export const KeptSelection = Selection.extend({
  addProseMirrorPlugins() {
    const plugins = this.parent?.() ?? [];
    plugins.forEach(({ props }) => delete props.handleDOMEvents?.focus);
    return plugins;
  },
});
