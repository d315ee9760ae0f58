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

/** Form of a tool that needs input, such as the URL of a link. */
export interface ToolForm {
  readonly heading: TextKey;
  readonly fields: (editor: Editor) => readonly FormField[];
  /** Returns the current values for the fields, by name. */
  readonly read: (editor: Editor) => Values;
  readonly apply: (editor: Editor, values: Values) => void;
  /** Removes what the form edits, such as a link. Absent if the form has no such button. */
  readonly remove?: {
    readonly isPossible: (editor: Editor) => boolean;
    readonly run: (editor: Editor) => void;
  };
}
