import { Signal, inject, signal } from '@angular/core';
import { BehaviorSubject, Observable } from 'rxjs';

import { SessionScope } from '../session/session-scope';

/**
 * Holds what is open right now. A subscriber gets the latest value at once, `undefined` while there is
 * none, then every one that is set, before `set` returns.
 */
export class StateHolder<Value extends object> {
  private readonly subject = new BehaviorSubject<Value | undefined>(undefined);
  // The record is shared and changed in place: setting the same one again must redraw its readers.
  private readonly held = signal<Value | undefined>(undefined, { equal: () => false });

  readonly changes: Observable<Value | undefined> = this.subject.asObservable();
  readonly value: Signal<Value | undefined> = this.held.asReadonly();

  constructor() {
    inject(SessionScope).join(() => this.set(undefined));
  }

  set(value: Value | undefined): void {
    this.held.set(value);
    this.subject.next(value);
  }
}
