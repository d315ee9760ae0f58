import type { AnyId } from '../../core/ids';

/** How a picker shows an item. */
export interface Pickable {
  readonly id: AnyId;
  readonly name: string;
  /** Second line that distinguishes items of the same name. The search includes it. */
  readonly detail?: string;
  /** URL of a picture. `false` or `''` shows the initials instead; absent for items without an avatar. */
  readonly image?: string | false;
}

/** Items to choose from: a list, or a function that asks the service for matches of a text. */
export type Source<Item> = readonly Item[] | ((text: string) => Promise<readonly Item[]>);

/** Items that were parsed from free text, such as email addresses, and the text that could not be parsed. */
export interface Reading<Item> {
  readonly found: readonly Item[];
  readonly rest: string;
}
