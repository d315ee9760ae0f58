import { Injector, inject, runInInjectionContext, signal } from '@angular/core';

import { nextFrame } from '../../core/next-frame';
import { Sending } from '../../core/sending';
import { Translations } from '../../startup/translations';
import { ToasterService } from '../../ui/toaster-service';

interface Wish {
  readonly isOn: boolean;
  /** Value of the logical clock when the request ended; `undefined` while it is running. */
  readonly doneAt?: number;
}

/** A switch that the user has clicked. */
interface ClickedSwitch {
  readonly id: string;
  /** Names the switch in the message about a failure. */
  readonly name: string;
  /** State before the click. */
  readonly wasOn: boolean;
  readonly send: (isOn: boolean) => Promise<unknown>;
}

/**
 * Switches in the rows of a list, with optimistic updates. Each switch sends one request at a time, independently of
 * the others.
 */
export class Switches {
  private readonly injector = inject(Injector);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly wishes = new Map<string, Wish>();
  /** Incremented after each change of `wishes`, so that views update although a `Map` is not a signal. */
  private readonly changes = signal(0);
  private time = 0;

  /** Logical clock. Call it before each request for the list, and pass the result to `isOn` as `askedAt`. */
  now(): number {
    return (this.time += 1);
  }

  /**
   * Returns the state to display. `isOnInList` is the state in the list that was requested at the logical time
   * `askedAt`. A change that was saved later overrides it.
   */
  isOn(id: string, isOnInList: boolean, askedAt = 0): boolean {
    this.changes();
    const wish = this.wishes.get(id);
    return wish && (wish.doneAt ?? Infinity) >= askedAt ? wish.isOn : isOnInList;
  }

  /**
   * Changes the switch at once and sends the change. If the user clicks again during the request, the last state is
   * sent after it.
   */
  async turn({ id, name, wasOn, send }: ClickedSwitch, isOn: boolean): Promise<void> {
    const last = this.wishes.get(id);
    this.wish(id, { isOn });
    if (last && last.doneAt === undefined) {
      return;
    }
    const sending = runInInjectionContext(this.injector, () => new Sending());
    await nextFrame();
    let [stored, isCertain] = [wasOn, true];
    let wanted = this.wishes.get(id)!.isOn;
    while (wanted !== stored || !isCertain) {
      const sent = wanted;
      const isDone = await sending.run(async () => {
        await send(sent);
      });
      wanted = this.wishes.get(id)!.isOn;
      const failure = sending.failure();
      if (!failure) {
        [stored, isCertain] = [sent, true];
        if (isDone && wanted === sent) {
          this.tellDone();
        }
      } else if (wanted === sent) {
        this.wish(id, { isOn: stored, doneAt: this.time });
        this.toasterService.failed(name, failure.error);
        return;
      } else {
        isCertain &&= !failure.unanswered;
      }
    }
    this.wish(id, { isOn: stored, doneAt: this.time });
  }

  private wish(id: string, wish: Wish): void {
    this.wishes.set(id, wish);
    // The browser has moved the switch already. Wait for it to be painted: updating a long list or starting a request
    // would delay that.
    void nextFrame().then(() => this.changes.update((count) => count + 1));
  }

  /** Shows that a change was saved. Several changes in a row share one message. */
  private tellDone(): void {
    const done = this.translations.get('MORVIK.SAVED');
    if (!this.toasterService.toasts().some(({ text }) => text === done)) {
      this.toasterService.success(done);
    }
  }
}
