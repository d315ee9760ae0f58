/** A person, group or thing that the user can tick in a list. */
export interface Choice {
  readonly id: number;
  readonly name: string;
  readonly image?: string;
}

/** A tick of the user: adds an item to the selection, or removes it. */
export interface Change<Row extends Choice = Choice> {
  readonly choice: Row;
  readonly isChosen: boolean;
}

/** Applies changes to the selected items. New items come first, the latest on top, so that the user sees them. */
export function withChanges<Row extends Choice>(
  present: readonly Row[],
  changes: readonly Change<Row>[],
): readonly Row[] {
  const added = changes.filter(({ isChosen }) => isChosen).map(({ choice }) => choice);
  const changed = new Set(changes.map(({ choice }) => choice.id));
  return [...added.reverse(), ...present.filter(({ id }) => !changed.has(id))];
}
