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
  /** Returns the current value of each field, by its name. */
  readonly read: (editor: Editor) => Values;
  readonly apply: (editor: Editor, values: Values) => void;
  /** Button of the form that removes, for example, the selected link. */
  readonly remove?: {
    readonly isPossible: (editor: Editor) => boolean;
    readonly run: (editor: Editor) => void;
  };
}
