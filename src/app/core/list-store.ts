import { signal } from '@angular/core';

import type { Scope } from '../session/session-scope';
import { Identified, merged } from './merged';

/**
 * The items of one kind that screens show, kept where a dialog or a live event can change them. A kind is
 * declared by what it belongs to and by the fields that a change brings.
 */
export class ListStore<Item extends Identified> {
  private readonly held = signal<readonly Item[]>([]);
  private readonly changing: readonly (keyof Item)[];

  readonly items = this.held.asReadonly();

  constructor(scope: Scope, ...changing: (keyof Item)[]) {
    this.changing = changing;
    scope.join(() => this.clear());
  }

  /** Known items take over what changed, new ones are added at the end. */
  pushIntoArray(items: readonly Item[]): void {
    this.held.update((held) => merged(held, items, (known, item) => ({ ...known, ...this.changesIn(item) })));
  }

  /** An item that is not held changes nothing. */
  takeOutArray(items: readonly Item[]): void {
    const gone = new Set(items.map(({ id }) => String(id)));
    this.held.update((held) => held.filter(({ id }) => !gone.has(String(id))));
  }

  setInitialArray(items: readonly Item[]): void {
    this.clear();
    this.pushIntoArray(items);
  }

  clear(): void {
    this.held.set([]);
  }

  private changesIn(item: Item): Partial<Item> {
    const told = this.changing.filter((field) => item[field] !== undefined);
    return Object.fromEntries(told.map((field) => [field, item[field]])) as Partial<Item>;
  }
}
