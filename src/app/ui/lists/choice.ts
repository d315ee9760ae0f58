/** Somebody or something that can be ticked. */
export interface Choice {
  readonly id: number;
  readonly name: string;
  readonly image?: string;
}

/** What the user wants otherwise than it is. */
export interface Change<Row extends Choice = Choice> {
  readonly choice: Row;
  readonly isChosen: boolean;
}

/** The latest additions come first, so that each shows. */
export function withChanges<Row extends Choice>(
  present: readonly Row[],
  changes: readonly Change<Row>[],
): readonly Row[] {
  const added = changes.filter(({ isChosen }) => isChosen).map(({ choice }) => choice);
  const changed = new Set(changes.map(({ choice }) => choice.id));
  return [...added.reverse(), ...present.filter(({ id }) => !changed.has(id))];
}
