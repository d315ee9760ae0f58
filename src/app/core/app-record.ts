import type { TextKey } from '../startup/translations';
import type { CreateData } from './create-data';

/** Which page shows the app, by its key in the table of pages. */
export type PageKey =
  | 'belcaro'
  | 'box-dashboard'
  | 'certificate-bi'
  | 'connector'
  | 'contexts'
  | 'courses'
  | 'estimate'
  | 'fenwo'
  | 'gallery'
  | 'gorv-lenta'
  | 'gorv-lenta2'
  | 'gorv-lenta3'
  | 'groups'
  | 'invitations'
  | 'kelto-global'
  | 'kmx'
  | 'messages'
  | 'morvik'
  | 'notes'
  | 'operator'
  | 'oxel-dashboard'
  | 'people'
  | 'places'
  | 'planner'
  | 'products'
  | 'qd'
  | 'quandel'
  | 'report-costing'
  | 'ridirer'
  | 'rilvano'
  | 'ruvano-operator'
  | 'shop-bi'
  | 'tasks'
  | 'tavessa'
  | 'upsell'
  | 'voxley';

/** Which dialog creates what the app holds, by its key in the table of editors. */
export type EditorKey =
  'course' | 'group' | 'invitation' | 'message' | 'place' | 'product' | 'product-item' | 'task-template';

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
  readonly embpage?: PageKey;
  readonly editController?: EditorKey;
  /** What a message is written for the sake of: content reaches a box as its attachment. */
  readonly composerTab?: CreateData['tab'];
  /** What its entry in the "+" says. */
  readonly createTooltip?: TextKey;
  /** Ids of the apps that the "+" creates for while this one is open, beside a message. */
  readonly creates?: readonly number[];
  /** Nothing at all is created while it is open, not even a message. */
  readonly hasNoPlus?: true;
  /** Only those who may create in the box itself create here. */
  readonly needsCreatePermission?: true;
  /** The short name of the one brand that has it, or has it not. */
  readonly onlyIn?: string;
  readonly notIn?: string;
}
