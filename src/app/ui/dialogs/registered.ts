import { DestroyRef, ElementRef, afterNextRender, inject, signal } from '@angular/core';

/**
 * What views and services have registered, such as functions that return unsaved input. What a view registers counts from
 * its first rendering, since its inputs are missing before that, until it is destroyed.
 */
export class Registered<Member> {
  private readonly members = signal<readonly Member[]>([]);
  readonly all = this.members.asReadonly();

  /** Call this in a constructor. */
  add(member: Member): void {
    const join = () => this.members.update((members) => [...members, member]);
    const isInView = inject(ElementRef, { optional: true }) !== null;
    if (isInView) {
      afterNextRender(join);
    } else {
      join();
    }
    inject(DestroyRef).onDestroy(() =>
      this.members.update((members) => members.filter((other) => other !== member)),
    );
  }
}
