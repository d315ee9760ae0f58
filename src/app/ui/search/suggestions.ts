import { Signal, computed, linkedSignal, signal } from '@angular/core';

/** What a field offers below itself, only while somebody types in it. The arrow keys choose, and lead back to none. */
export class Suggestions<T> {
  private readonly isTyping = signal(false);

  readonly list: Signal<readonly T[]> = computed(() => (this.isTyping() ? this.fitting() : []));
  /** The place of the one that Enter takes, or -1. */
  readonly active = linkedSignal(() => (this.list().length > 0 ? this.first() : -1));
  readonly chosen = computed<T | undefined>(() => this.list()[this.active()]);

  constructor(
    private readonly fitting: () => readonly T[],
    /** The one that is chosen before any arrow key. */
    private readonly first = () => -1,
  ) {}

  open(): void {
    this.isTyping.set(true);
  }

  fold(): void {
    this.isTyping.set(false);
  }

  step(event: Event, by: 1 | -1): void {
    const places = this.list().length + 1;
    if (places > 1) {
      event.preventDefault();
      this.active.update((active) => ((active + 1 + by + places) % places) - 1);
    }
  }

  /** The first Escape is for them, not for the text or for what the field stands in. */
  escape(event: Event): void {
    if (this.list().length > 0) {
      event.preventDefault();
      event.stopPropagation();
      this.fold();
    }
  }
}
