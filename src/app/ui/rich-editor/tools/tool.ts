import type { ChainedCommands, Editor } from '@tiptap/core';

import type { TextKey } from '../../../startup/translations';
import type { forms } from '../forms';

/** Panels of the editor. `preview` and `source` replace the text, the others are shown above it. */
export type Panel = keyof typeof forms | 'date' | 'find' | 'preview' | 'source' | 'symbol';

/** Actions that the editor runs at once, without a panel. */
type EditorAction = 'copy' | 'cut' | 'newText' | 'paste' | 'pasteText' | 'print' | 'restore';

/** What a tool requests from `VnRichEditor`: to open a panel, or to run an action. */
export type ToolRequest = Panel | EditorAction;

export interface Tool {
  readonly label: TextKey;
  readonly icon: string;
  readonly run: ToolRequest | ((chain: ChainedCommands) => ChainedCommands);
  readonly isOn?: (editor: Editor) => boolean;
  /** Element that the cursor has to be in. Only used by tools that open a panel or run an `EditorAction`. */
  readonly inside?: 'table';
}

/** Toolbar button that opens a menu of tools. */
export interface ToolMenu {
  readonly label: TextKey;
  /** Absent if the button shows the name of the active tool instead. */
  readonly icon?: string;
  readonly groups: readonly (readonly Tool[])[];
}

export function canUse({ run, inside, isOn }: Tool, editor: Editor): boolean {
  if (typeof run === 'string') {
    return !inside || editor.isActive(inside);
  }
  // Keep an active tool enabled, even if using it again would change nothing.
  return isOn?.(editor) || run(editor.can().chain()).run();
}
