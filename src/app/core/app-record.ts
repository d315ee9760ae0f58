import type { TextKey } from '../startup/translations';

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
  'course' | 'group' | 'invitation' | 'media' | 'message' | 'place' | 'product' | 'product-item';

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
  /** What its entry in the "+" says. */
  readonly createTooltip?: TextKey;
}
