import { kept } from './kept';

/**
 * A list that a subject keeps. Each change puts a new list in the place of the old one: by that `derived` knows of
 * it, and the first rows stay as they are for the next reset.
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

  /** Hands back the row that stands there now: the old one is good for nothing any more. */
  change(row: Row, changes: Partial<Row>): Row {
    if (!this.all.includes(row)) {
      throw new Error('This row has been changed or removed since it was read.');
    }
    const changed = { ...row, ...changes };
    this.changeEach((other) => (other === row ? changed : other));
    return changed;
  }

  /** Rows that stay are handed back as they are. */
  changeEach(changed: (row: Row) => Row): void {
    this.all = this.all.map(changed);
  }

  remove(isGone: (row: Row) => boolean): void {
    this.all = this.all.filter((row) => !isGone(row));
  }
}
