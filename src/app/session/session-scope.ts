import { Injectable, WritableSignal, inject, signal } from '@angular/core';

/** Something that comes to an end, and what has to be emptied then. */
export class Scope {
  private readonly members = new Set<() => void>();

  /** `empty` runs at every end, until the function that is handed back is called. */
  join(empty: () => void): () => void {
    this.members.add(empty);
    return () => this.members.delete(empty);
  }

  end(): void {
    this.members.forEach((empty) => empty());
  }
}

/**
 * Everything that belongs to the signed-in user joins here: the next user of the same page must see
 * nothing of the one before.
 */
@Injectable({ providedIn: 'root' })
export class SessionScope extends Scope {}

/** In session storage: whose it is. */
const WRITER = 'writer';

/**
 * What somebody has written and not sent joins here instead, or stands in session storage: after a session that
 * ran out it waits for the same person. It goes when they sign out, and when somebody else signs in.
 */
@Injectable({ providedIn: 'root' })
export class WritingScope extends Scope {
  isEmpty(): boolean {
    return sessionStorage.getItem(WRITER) === null;
  }

  begin(person: number): void {
    // Also when there is none: a page that is taken away after its user has signed out leaves its words here.
    if (sessionStorage.getItem(WRITER) !== String(person)) {
      this.end();
    }
    sessionStorage.setItem(WRITER, String(person));
  }

  override end(): void {
    super.end();
    sessionStorage.clear();
  }
}

/** A signal that goes back to its first value when the session ends. */
export function sessionSignal<Value>(first: Value): WritableSignal<Value> {
  const held = signal(first);
  inject(SessionScope).join(() => held.set(first));
  return held;
}
