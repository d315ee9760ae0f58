import { Injectable, WritableSignal, inject, signal } from '@angular/core';

/** A period such as a session, at whose end data has to be cleared. */
export class Scope {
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

/**
 * The session of the signed-in user. Everything that holds data of the user joins it, since the next user of the same
 * page must not see that data.
 */
@Injectable({ providedIn: 'root' })
export class SessionScope extends Scope {}

/**
 * Local storage key of the ids of sent drafts. They outlive the session, since each window keeps its copy of a draft when
 * the session expires.
 */
export const SENT_DRAFTS = 'sentDrafts';

/** Session storage key of the id of the user who wrote the unsent texts. */
const WRITER = 'writer';

/** Returns the id of the user who has used this window last and hasn't signed out, even if the session has expired. */
export function lastWriter(): number | undefined {
  const id = sessionStorage.getItem(WRITER);
  return id === null ? undefined : Number(id);
}

/**
 * Lifetime of texts that a user has written but not sent. It continues after the session has expired, and ends when
 * that user signs out or a different one signs in, which also clears session storage.
 */
@Injectable({ providedIn: 'root' })
export class WritingScope extends Scope {
  isEmpty(): boolean {
    return lastWriter() === undefined;
  }

  begin(person: number): void {
    // Texts without a known writer are cleared too: a page that closes after signing out may have left some.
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

/** A signal that returns to its initial value when the session ends. */
export function sessionSignal<Value>(first: Value): WritableSignal<Value> {
  const state = signal(first);
  inject(SessionScope).join(() => state.set(first));
  return state;
}
