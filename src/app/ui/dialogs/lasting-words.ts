import { DestroyRef, inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { Auth } from '../../session/auth';
import { RequestFailure, isRefusal } from '../../session/failure-styles';
import { Deed, ToasterService } from '../toaster-service';
import type { Discarding } from './dialog-box-service';
import { Leaving } from './leaving';
import { UnsavedWords } from './unsaved-words';

/** In milliseconds: who signs out doesn't wait longer for what is still being sent. */
const LONGEST_WAY_OUT = 5000;

const pause = (time: number) => new Promise((done) => setTimeout(done, time));

interface Written<Words> {
  /** Tells its form from others. */
  form: () => string;
  /** What is written, as long as there is anything to send. */
  words: () => Words | undefined;
  /** How a toast names what was sent, once the form is gone. */
  name: (sent: Words) => string;
  deed?: Deed;
  /** Asked in place of the usual question, where it is no text that would be lost. */
  question?: Discarding;
}

interface Kept<Words> {
  readonly words: Words;
  /** Why they could not be sent, if the form was gone by then. */
  readonly failure?: RequestFailure;
}

/**
 * What is written in a dialog that can be closed while it is being sent. That goes on to its end, and nothing is asked
 * unless more was written since. A toast tells how it ended. After a failure the next such form has what was sent.
 */
export class LastingWords<Words extends object> extends UnsavedWords<Kept<Words>> {
  private readonly destroyRef = inject(DestroyRef);
  private readonly leaving = inject(Leaving);
  private readonly toasterService = inject(ToasterService);
  private readonly user = inject(Auth).user;
  private sent?: Words;
  /** Which form that was: by the time that sending fails, another box may be open, or none. */
  private sentFrom?: string;
  private failed?: Kept<Words>;

  readonly sending = new Sending((failure) => {
    if (this.destroyRef.destroyed) {
      this.tell(failure);
    }
  });

  constructor(private readonly written: Written<Words>) {
    const unsaved = () => {
      const words = written.words();
      return this.failed ?? (words && { words });
    };
    const isSent = () =>
      this.sending.underWay() && JSON.stringify(written.words()) === JSON.stringify(this.sent);
    super(() => (this.failed && this.sentFrom) ?? written.form(), unsaved, {
      isSent,
      question: written.question,
    });
  }

  /**
   * True when it went well, and whoever sent it still looks at the form. `send` hands back `false` when nothing was done, or
   * a text when there is something particular to say.
   */
  async run(
    send: (left: AbortSignal) => Promise<unknown>,
    words: Words | undefined = this.written.words(),
  ): Promise<boolean> {
    const sending = this.send(send, words);
    const release = this.leaving.hold(() => this.destroyRef.destroyed);
    // What takes several steps would end with the session in the middle of them.
    const stay = this.leaving.join(async (isSigningOut) => {
      await (isSigningOut && Promise.race([sending.catch(() => undefined), pause(LONGEST_WAY_OUT)]));
      return true;
    });
    try {
      return await sending;
    } finally {
      release();
      stay();
    }
  }

  private send(send: (left: AbortSignal) => Promise<unknown>, words?: Words): Promise<boolean> {
    const sender = this.user()?.id;
    return this.sending.run(async (left) => {
      this.sent = words;
      this.sentFrom = this.written.form();
      const told = await send(left).catch((failure: unknown) => {
        // Also when the session ends with it: its user may come back.
        if (left.aborted && [sender, undefined].includes(this.user()?.id)) {
          this.leaveBehind(isRefusal(failure) ? failure : undefined);
        }
        throw failure;
      });
      if (told !== false) {
        this.forget();
      }
      if (told === false || !left.aborted || this.user()?.id !== sender) {
        return;
      }
      if (told && typeof told === 'string') {
        this.toasterService.success(told);
      } else {
        this.toasterService.done(this.written.deed ?? 'MISC.SAVED', this.written.name(words!));
      }
    });
  }

  override async mayDiscard(over: AbortSignal): Promise<boolean> {
    const wasUnderWay = this.sending.underWay();
    const isDiscarded = await super.mayDiscard(over);
    const failure = this.sending.failure();
    if (isDiscarded && wasUnderWay && failure) {
      // The failure came behind the question, where nobody has read it.
      this.leaveBehind(failure);
      this.tell(failure);
    }
    return isDiscarded;
  }

  /** What a closed form has left behind. Why it was not sent is told in this one as well. */
  override giveBack(): Kept<Words> | undefined {
    const left = super.giveBack();
    if (left?.failure) {
      void this.sending.run(() => Promise.reject(left.failure!));
    }
    return left;
  }

  private leaveBehind(failure?: RequestFailure): void {
    this.failed = { words: this.sent!, failure };
    this.keep();
  }

  private tell(failure: RequestFailure): void {
    this.toasterService.failed(this.written.name(this.sent!), failure.error);
  }
}
