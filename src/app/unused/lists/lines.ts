import { Signal, Type, computed } from '@angular/core';

import type { Loading } from '../../core/loading';
import type { Identified } from '../../core/merged';
import type { DialogInputs } from '../../ui/dialogs/dialog-inputs';

export const MAX_LINES = 5;

/** A line of a card: the component that renders it, and the component's inputs. */
interface Line {
  readonly view: Type<unknown>;
  readonly inputs: Record<string, unknown>;
}

/** The first items of a list as lines of a card, and the state of their request. */
export interface Lines {
  readonly loading: Loading<unknown>;
  /** Number of loaded items, including those that don't fit into the card. */
  readonly count: Signal<number>;
  readonly shown: Signal<readonly (Line & Identified)[]>;
}

export const line = <View>(view: Type<View>, inputs: DialogInputs<View>): Line => ({ view, inputs });

/** Turns a list into the lines of a card. `draw` returns the line for an item; it also receives all visible items. */
export function linesOf<Row extends Identified>(
  { items, loading }: { items: Signal<readonly Row[]>; loading: Loading<unknown> },
  draw: (row: Row, all: readonly Row[]) => Line,
): Lines {
  const shown = computed(() => {
    const rows = items().slice(0, MAX_LINES);
    return rows.map((row) => ({ id: row.id, ...draw(row, rows) }));
  });
  return { loading, shown, count: computed(() => items().length) };
}
