/** Adds ids to rows that have none. The id is the position of the row. */
export const numbered = <Row extends object>(rows: readonly Row[] = []): (Row & { id: number })[] =>
  rows.map((row, id) => ({ ...row, id }));
