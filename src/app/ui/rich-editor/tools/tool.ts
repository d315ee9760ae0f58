import type { ChainedCommands, Editor } from '@tiptap/core';

import type { TextKey } from '../../../startup/translations';
import type { forms } from '../forms';

/** What stands above the text when it is asked for, or in its place. */
export type Panel = keyof typeof forms | 'date' | 'find' | 'preview' | 'source' | 'symbol';

/** What the view around the text does at once. */
type Deed = 'copy' | 'cut' | 'newText' | 'paste' | 'pasteText' | 'print' | 'restore';

/** What a tool asks of the view around the text. */
export type ToolRequest = Panel | Deed;

export interface Tool {
  readonly label: TextKey;
  readonly icon: string;
  readonly run: ToolRequest | ((chain: ChainedCommands) => ChainedCommands);
  readonly isOn?: (editor: Editor) => boolean;
  /** What it works in. */
  readonly inside?: 'table';
}

/** Those that are seldom used. */
export interface ToolMenu {
  readonly label: TextKey;
  /** None where the name of what is on says more. */
  readonly icon?: string;
  readonly groups: readonly (readonly Tool[])[];
}

export function canUse({ run, inside, isOn }: Tool, editor: Editor): boolean {
  if (typeof run === 'string') {
    return !inside || editor.isActive(inside);
  }
  // What is on already would change nothing, which is no fault of the user.
  return isOn?.(editor) || run(editor.can().chain()).run();
}
