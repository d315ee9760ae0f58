/** Rows that have no ids of their own are told by their places. */
export const numbered = <Row extends object>(rows: readonly Row[] = []): (Row & { id: number })[] =>
  rows.map((row, id) => ({ ...row, id }));
