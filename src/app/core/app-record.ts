/** One app that a box, or the user's own level above all boxes, can show. */
export interface AppRecord {
  id: number;
  name: string;
  /** The app's word in addresses; an app inside a box and one above them may share it. */
  uri: string;
  layer: 'codefboth' | 'codefinside' | 'codefoxel';
  /** Fixed in the app bar, listed beside it, or shown under its `parent`. */
  orientation: 'x' | 'z' | 'y';
  parent?: number;
  order: number;
}
