import { Injector, inject, runInInjectionContext, signal } from '@angular/core';

import { nextFrame } from '../../core/next-frame';
import { Sending } from '../../core/sending';
import { holdSession } from '../../session/hold-session';
import { Translations } from '../../startup/translations';
import { ToasterService } from '../../ui/toaster-service';

interface Wish {
  readonly isOn: boolean;
  /** Absent: it is on its way to the server. */
  readonly doneAt?: number;
}

/** What is switched, with all that it takes. */
interface Switched {
  readonly id: string;
  /** As people know it. */
  readonly name: string;
  /** How it was until now. */
  readonly wasOn: boolean;
  readonly send: (isOn: boolean) => Promise<unknown>;
}

/** The switches in a list. Each shows at once what is wanted of it, and has its own way to the server. */
export class Switches {
  private readonly injector = inject(Injector);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly wishes = new Map<string, Wish>();
  /** Grows with each of them. */
  private readonly changes = signal(0);
  private time = 0;

  /** `reload` asks for the list as it is, after a change that failed. */
  constructor(private readonly reload: () => unknown) {}

  /** To be remembered with every question for the list. */
  now(): number {
    return (this.time += 1);
  }

  /** `told` is what the list says, and `askedAt` when it was asked for: it may not know of what was done since. */
  isOn(id: string, told: boolean, askedAt = 0): boolean {
    this.changes();
    const wish = this.wishes.get(id);
    return wish && (wish.doneAt ?? Infinity) >= askedAt ? wish.isOn : told;
  }

  /** Whoever changes their mind meanwhile is heard as soon as the answer has come. */
  async turn({ id, name, wasOn, send }: Switched, isOn: boolean): Promise<void> {
    const last = this.wishes.get(id);
    this.wish(id, { isOn });
    if (last && last.doneAt === undefined) {
      return;
    }
    const sending = runInInjectionContext(this.injector, () => new Sending());
    const checkSession = holdSession();
    await nextFrame();
    let [known, isKnown] = [wasOn, true];
    let wanted = this.wishes.get(id)!.isOn;
    while (wanted !== known || !isKnown) {
      const sent = wanted;
      const isDone = await sending.run(async () => {
        checkSession();
        await send(sent);
      });
      wanted = this.wishes.get(id)!.isOn;
      const failure = sending.failure();
      if (!failure) {
        [known, isKnown] = [sent, true];
        if (isDone && wanted === sent) {
          this.tellDone();
        }
      } else if (wanted === sent) {
        this.wish(id, { isOn: known, doneAt: this.time });
        this.toasterService.failed(name, failure.error);
        this.reload();
        return;
      } else {
        isKnown &&= !failure.unanswered;
      }
    }
    this.wish(id, { isOn: known, doneAt: this.time });
  }

  private wish(id: string, wish: Wish): void {
    this.wishes.set(id, wish);
    // The switch has moved by itself. To look through a long list, or to begin a request, would hold that up.
    void nextFrame().then(() => this.changes.update((count) => count + 1));
  }

  /** Once for many that are switched in a row. */
  private tellDone(): void {
    const done = this.translations.get('MORVIK.SAVED');
    if (!this.toasterService.toasts().some(({ text }) => text === done)) {
      this.toasterService.success(done);
    }
  }
}
