/** What a picker shows of a thing. */
export interface Pickable {
  readonly id: number | string;
  readonly name: string;
  /** Tells those of one name apart. It is searched as well. */
  readonly detail?: string;
  /** Of those who may have a picture. */
  readonly image?: string | false;
}

/** Where things are found: in a list, or by asking the service for what fits a text. */
export type Source<Thing> = readonly Thing[] | ((text: string) => Promise<readonly Thing[]>);

/** What somebody has typed or pasted, as far as it means something by itself. */
export interface Reading<Thing> {
  readonly found: readonly Thing[];
  readonly rest: string;
}
