import type { Editor } from '@tiptap/core';

import type { TextKey } from '../../startup/translations';

type Values = Readonly<Record<string, string>>;

export interface FormField {
  readonly name: string;
  readonly label: TextKey;
  readonly type?: 'color' | 'number' | 'url';
  readonly required?: boolean;
  readonly fits?: (text: string) => boolean;
  readonly hint?: TextKey;
}

/** What a tool has to know before it can do its work. */
export interface ToolForm {
  readonly heading: TextKey;
  readonly fields: (editor: Editor) => readonly FormField[];
  /** What is there already. */
  readonly read: (editor: Editor) => Values;
  readonly apply: (editor: Editor, values: Values) => void;
  /** Takes away what is there. */
  readonly remove?: {
    readonly isPossible: (editor: Editor) => boolean;
    readonly run: (editor: Editor) => void;
  };
}
