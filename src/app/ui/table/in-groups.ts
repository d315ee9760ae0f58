import { computed } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { HeldList } from './held-list';

/** For a table with headings: whole groups are ordered and make up a page, and each is shown as the rows that it has. */
export function inGroups<Group extends Identified, Row extends Identified>(
  groups: HeldList<Group>,
  rowsOf: (group: Group) => readonly Row[],
): HeldList<Row> {
  const items = computed(() => groups.items().flatMap(rowsOf));
  return Object.create(groups, { items: { value: items } }) as HeldList<Row>;
}
