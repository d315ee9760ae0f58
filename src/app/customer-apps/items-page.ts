/** A page of a list, as the service tells it to the apps of single customers. */
export interface ItemsPage<Row> {
  readonly items?: readonly Row[];
  readonly total?: number;
}

/** The same, as tables want it. */
export const pageOf = <Row>({ items = [], total = items.length }: ItemsPage<Row>) => ({ data: items, total });
