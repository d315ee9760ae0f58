import { kept } from './kept';

/**
 * A table in memory, which a reset restores to its seed data. Each change creates a new array: `derived` detects
 * changes that way, and the seed data stays intact for the next reset.
 */
export class Rows<Row extends object> {
  private readonly kept = kept(() => ({ rows: this.first() }));

  constructor(private readonly first: () => readonly Row[]) {}

  get all(): readonly Row[] {
    return this.kept().rows;
  }

  private set all(rows: readonly Row[]) {
    this.kept().rows = rows;
  }

  add(...added: readonly Row[]): void {
    this.all = [...this.all, ...added];
  }

  addFirst(...added: readonly Row[]): void {
    this.all = [...added, ...this.all];
  }

  /** Returns the changed row, which replaces `row`. Changing the old object again throws an error. */
  change(row: Row, changes: Partial<Row>): Row {
    if (!this.all.includes(row)) {
      throw new Error('This row has been changed or removed since it was read.');
    }
    const changed = { ...row, ...changes };
    this.changeEach((other) => (other === row ? changed : other));
    return changed;
  }

  /** Replaces each row by the result of `changed`, which returns the row itself where nothing changes. */
  changeEach(changed: (row: Row) => Row): void {
    this.all = this.all.map(changed);
  }

  remove(isGone: (row: Row) => boolean): void {
    this.all = this.all.filter((row) => !isGone(row));
  }
}
