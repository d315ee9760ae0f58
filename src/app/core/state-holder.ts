import { Signal, signal } from '@angular/core';
import { BehaviorSubject, Observable } from 'rxjs';

/**
 * Holds what is currently open, such as a box. `changes` emits the present value on subscription (`undefined` if there
 * is none), and each new one before `set` returns.
 */
export class StateHolder<Value extends object> {
  private readonly subject = new BehaviorSubject<Value | undefined>(undefined);
  // Notify the readers of the signal after each `set`, even if it is the same object with changed fields.
  private readonly held = signal<Value | undefined>(undefined, { equal: () => false });

  readonly changes: Observable<Value | undefined> = this.subject.asObservable();
  readonly value: Signal<Value | undefined> = this.held.asReadonly();

  set(value: Value | undefined): void {
    this.held.set(value);
    this.subject.next(value);
  }
}
