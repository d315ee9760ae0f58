/** Item of a list with checkboxes, such as a person or a group. */
export interface Choice {
  readonly id: number;
  readonly name: string;
  readonly image?: string;
}

/** A change of the selection: the user has selected or deselected `choice`. */
export interface Change<Row extends Choice = Choice> {
  readonly choice: Row;
  readonly isChosen: boolean;
}

/**
 * Applies changes to the selected items. Newly selected ones come first, the latest on top, so that the user sees them.
 */
export function withChanges<Row extends Choice>(
  present: readonly Row[],
  changes: readonly Change<Row>[],
): readonly Row[] {
  const added = changes.filter(({ isChosen }) => isChosen).map(({ choice }) => choice);
  const changed = new Set(changes.map(({ choice }) => choice.id));
  return [...added.reverse(), ...present.filter(({ id }) => !changed.has(id))];
}
