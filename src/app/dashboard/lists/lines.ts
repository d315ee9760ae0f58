import { Signal, Type, computed } from '@angular/core';

import type { Loading } from '../../core/loading';
import type { Identified } from '../../core/merged';
import type { DialogInputs } from '../../ui/dialogs/dialog-inputs';

/** As many as a card has room for. */
export const SHOWN = 5;

/** A view, and what it is handed. */
interface Line {
  readonly view: Type<unknown>;
  readonly inputs: Record<string, unknown>;
}

/** What a card draws of its list, whatever that holds. */
export interface Lines {
  readonly loading: Loading<unknown>;
  /** Also of those that have no room. */
  readonly count: Signal<number>;
  readonly shown: Signal<readonly (Line & Identified)[]>;
}

export const line = <View>(view: Type<View>, inputs: DialogInputs<View>): Line => ({ view, inputs });

/** `draw` is also told which others are shown with each. */
export function linesOf<Row extends Identified>(
  { items, loading }: { items: Signal<readonly Row[]>; loading: Loading<unknown> },
  draw: (row: Row, all: readonly Row[]) => Line,
): Lines {
  const shown = computed(() => {
    const rows = items().slice(0, SHOWN);
    return rows.map((row) => ({ id: row.id, ...draw(row, rows) }));
  });
  return { loading, shown, count: computed(() => items().length) };
}
