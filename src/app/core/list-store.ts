import { signal } from '@angular/core';

import { Identified, merged } from './merged';

/**
 * A list that several screens show and that dialogs and live events change. `changing` names the fields that an update of
 * a known item may overwrite.
 */
export class ListStore<Item extends Identified> {
  private readonly held = signal<readonly Item[]>([]);
  private readonly changing: readonly (keyof Item)[];

  readonly items = this.held.asReadonly();

  constructor(...changing: (keyof Item)[]) {
    this.changing = changing;
  }

  /** Updates known items and appends new ones. */
  pushIntoArray(items: readonly Item[]): void {
    this.held.update((existing) =>
      merged(existing, items, (known, item) => ({ ...known, ...this.changesIn(item) })),
    );
  }

  /** Removes items by their ids. Unknown ids are ignored. */
  takeOutArray(items: readonly Item[]): void {
    const removedIds = new Set(items.map(({ id }) => id));
    this.held.update((existing) => existing.filter(({ id }) => !removedIds.has(id)));
  }

  setInitialArray(items: readonly Item[]): void {
    this.clear();
    this.pushIntoArray(items);
  }

  clear(): void {
    this.held.set([]);
  }

  private changesIn(item: Item): Partial<Item> {
    const sentFields = this.changing.filter((field) => item[field] !== undefined);
    return Object.fromEntries(sentFields.map((field) => [field, item[field]])) as Partial<Item>;
  }
}
