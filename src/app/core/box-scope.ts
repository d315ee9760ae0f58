import { Injectable } from '@angular/core';

/**
 * Lifetime of the open box. Stores that `join` it are emptied when another box opens or the session ends, but not when
 * the same box is refreshed.
 */
@Injectable({ providedIn: 'root' })
export class BoxScope {
  private readonly members = new Set<() => void>();

  /** Calls `empty` whenever the scope ends. Returns a function that unsubscribes it. */
  join(empty: () => void): () => void {
    this.members.add(empty);
    return () => this.members.delete(empty);
  }

  end(): void {
    this.members.forEach((empty) => empty());
  }
}
