import type { TextKey } from '../startup/translations';

/** A tab of an app. Every tab has a URL of its own. */
export interface AppTab {
  /** Last URL segment, behind that of the app. The first tab has none: `''`. */
  readonly id: string;
  /** Ids of what "+" creates in this tab, if that differs from the rest of the app. */
  readonly creates?: AppRecord['creates'];
  /** Label of "+" for what this tab creates, if it differs from the one in `creations`. */
  readonly createTooltip?: TextKey;
}

/** An app that a box, or the user's root above all boxes, can show. */
export interface AppRecord {
  readonly id: number;
  readonly name: string;
  /** Text key for a translated name. Without one, `name` is shown in every language. */
  readonly nameKey?: TextKey;
  /** URL segment. An app inside a box and one at the user's root may have the same. */
  readonly uri: string;
  readonly layer: 'codefboth' | 'codefinside' | 'codefoxel';
  /**
   * Where the app is listed: always in the app bar ('x'), in the list beside it ('z'), or only under its `parent`
   * ('y').
   */
  readonly orientation: 'x' | 'z' | 'y';
  /** Every box has the "default" apps; the others are switched on for single boxes. */
  readonly group: 'default' | 'services' | '';
  readonly order: number;
  readonly parent?: number;
  readonly icon: string;
  /** Icon while the app is open, if that differs from `icon`. */
  readonly activeIcon?: string;
  /** Ids of what "+" creates while this app is open, in addition to a message. A tab can override them. */
  readonly creates?: readonly number[];
  /** Hides "+" while the app is open, so that not even a message can be created. */
  readonly hasNoPlus?: true;
  /** Whether creating an item takes the right to create in the box. Otherwise the right to write there is enough. */
  readonly needsCreatePermission?: true;
  /** Short name of the only brand that has this app (`onlyIn`), or of the only one that lacks it (`notIn`). */
  readonly onlyIn?: string;
  readonly notIn?: string;
}
