import type { TextKey } from '../startup/translations';
import type { CreationId } from './creations';

/** A tab of an app. Every tab has a URL of its own. */
export interface AppTab {
  /** Last segment of the URL, after the `uri` of the app. `''` for the first tab. */
  readonly id: string;
  /** What the "+" menu creates in this tab, if that differs from the rest of the app. */
  readonly creates?: AppRecord['creates'];
  /** Label in the "+" menu for what this tab creates, if the usual one in `creations.ts` doesn't fit. */
  readonly createTooltip?: TextKey;
}

/** An app of a box, or of the root above all Oxels. */
export interface AppRecord {
  readonly id: number;
  readonly name: string;
  /** Key of the translated name. Without one, `name` is shown in every language. */
  readonly nameKey?: TextKey;
  /** Segment of the URL. An app of a box may have the same one as an app of the root above all Oxels. */
  readonly uri: string;
  /** Where the app exists: in boxes ('codefinside'), at the root above all Oxels ('codefoxel'), or in both. */
  readonly layer: 'codefboth' | 'codefinside' | 'codefoxel';
  /**
   * Where users find the app: always in the app bar ('x'), in the list of all apps ('z'), or only through its `parent`
   * ('y'). The app bar also shows the 'z' app that was opened last.
   */
  readonly orientation: 'x' | 'z' | 'y';
  /**
   * Every box has the 'default' apps. All others are switched on for single boxes; the client treats 'services' and ''
   * alike.
   */
  readonly group: 'default' | 'services' | '';
  /** Sorts the apps of each list. Those with the same number keep the order of the table in `apps.ts`. */
  readonly order: number;
  readonly parent?: number;
  readonly icon: string;
  /** Icon while the app is open, if that differs from `icon`. */
  readonly activeIcon?: string;
  /** What the "+" menu creates while this app is open, in addition to a message. */
  readonly creates?: readonly CreationId[];
  /** Hides the "+" button while the app is open, so that not even a message can be created. */
  readonly hasNoPlus?: true;
  /** Whether "+" requires the right to edit the box, or to administer its courses. */
  readonly needsCreatePermission?: true;
  /** Short name of the only brand that has this app (`onlyIn`), or of the only one that lacks it (`notIn`). */
  readonly onlyIn?: string;
  readonly notIn?: string;
}
