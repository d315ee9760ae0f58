/**
 * Collects rows under their key in one pass; keys and rows keep the order of first appearance.
 */
export function groupedBy<Row, Key>(rows: readonly Row[], keyOf: (row: Row) => Key): Map<Key, Row[]> {
  const found = new Map<Key, Row[]>();
  for (const row of rows) {
    const key = keyOf(row);
    const same = found.get(key);
    if (same) {
      same.push(row);
    } else {
      found.set(key, [row]);
    }
  }
  return found;
}
