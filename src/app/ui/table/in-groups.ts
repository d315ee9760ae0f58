import { computed } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { HeldList } from './held-list';

/** Converts a list of groups into the rows of a table with headings. Sorting and paging apply to whole groups. */
export function inGroups<Group extends Identified, Row extends Identified>(
  groups: HeldList<Group>,
  rowsOf: (group: Group) => readonly Row[],
): HeldList<Row> {
  const items = computed(() => groups.items().flatMap(rowsOf));
  return Object.create(groups, { items: { value: items } }) as HeldList<Row>;
}
