import type { TextKey } from '../startup/translations';

/** One of several things that an app holds, each with an address of its own. */
export interface AppTab {
  /** Its word in addresses, behind that of the app. The first tab has none: ''. */
  readonly id: string;
  /** Where that differs from what the app creates. */
  readonly creates?: AppRecord['creates'];
  /** What the "+" says, where the tab has a name of its own for what it creates. */
  readonly createTooltip?: TextKey;
}

/** One app that a box, or the user's own level above all boxes, can show. */
export interface AppRecord {
  readonly id: number;
  readonly name: string;
  /** For the few names that are words of the language. */
  readonly nameKey?: TextKey;
  /** The app's word in addresses; an app inside a box and one above them may share it. */
  readonly uri: string;
  readonly layer: 'codefboth' | 'codefinside' | 'codefoxel';
  /** Fixed in the app bar, listed beside it, or shown under its `parent`. */
  readonly orientation: 'x' | 'z' | 'y';
  /** Only "default" apps belong to every box; the others are switched on for single ones. */
  readonly group: 'default' | 'services' | '';
  readonly order: number;
  readonly parent?: number;
  readonly icon: string;
  /** While the app is open. */
  readonly activeIcon?: string;
  /** Ids of what the "+" creates while this app is open, beside a message. Its tabs may tell otherwise. */
  readonly creates?: readonly number[];
  /** Nothing at all is created while it is open, not even a message. */
  readonly hasNoPlus?: true;
  /** Only those who may create in the box itself create here. */
  readonly needsCreatePermission?: true;
  /** The short name of the one brand that has it, or has it not. */
  readonly onlyIn?: string;
  readonly notIn?: string;
}
