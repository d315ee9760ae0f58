import { DestroyRef, inject } from '@angular/core';

import { Auth } from '../../session/auth';
import { RequestFailure, isRefusal } from '../../session/failure-styles';
import { Deed, ToasterService } from '../toaster-service';
import type { Discarding } from './dialog-box-service';
import { lastingSending } from './lasting-sending';
import { Leaving } from './leaving';
import { UnsavedWords } from './unsaved-words';

interface FormOptions<Words> {
  /** Key of the form. Input that could not be sent is restored when a form with the same key opens. */
  form: () => string;
  /** The current input, or `undefined` if there is nothing to save. */
  words: () => Words | undefined;
  /** Name of the sent record. A toast shows it if the user closes the form before the response. */
  name: (sent: Words) => string;
  deed?: Deed;
  /** Whether a file is still being uploaded, which may take long. */
  isUploading?: () => boolean;
  /** Replaces the question whether to discard unsaved text, for forms whose input is not text. */
  question?: Discarding;
}

interface UnsentInput<Words> {
  readonly words: Words;
  /** Error of the request. Only set if the form was closed before the user saw it. */
  readonly failure?: RequestFailure;
}

/**
 * Input of a dialog that can be closed during the request. The request continues, and a toast shows the result. Closing
 * asks for confirmation only if the input has changed since it was sent. After a failure, the input is restored when
 * the form opens again.
 */
export class LastingWords<Words extends object> extends UnsavedWords<UnsentInput<Words>> {
  private readonly destroyRef = inject(DestroyRef);
  private readonly leaving = inject(Leaving);
  private readonly toasterService = inject(ToasterService);
  private readonly user = inject(Auth).user;
  private sent?: Words;
  /**
   * Key of the form when it was sent. `written.form()` may return another key later, for example after the user has
   * opened another box.
   */
  private sentFrom?: string;
  private failed?: UnsentInput<Words>;

  readonly sending = lastingSending(() => (this.sent ? this.written.name(this.sent) : ''), {
    isUploading: () => this.written.isUploading?.() === true,
  });

  constructor(private readonly written: FormOptions<Words>) {
    const unsaved = () => {
      const words = written.words();
      return this.failed ?? (words && { words });
    };
    const isSent = () =>
      this.sending.underWay() && JSON.stringify(written.words()) === JSON.stringify(this.sent);
    super(() => (this.failed && this.sentFrom) ?? written.form(), unsaved, {
      isSent,
      question: written.question,
      name: () => {
        const words = written.words();
        return words && written.name(words);
      },
    });
  }

  /**
   * Sends the input. Returns `true` if the request succeeded and the form is still open. `send` returns `false` if
   * nothing had to be done, or a text that replaces the usual success toast.
   */
  async run(
    send: (viewSignal: AbortSignal) => Promise<unknown>,
    words: Words | undefined = this.written.words(),
  ): Promise<boolean> {
    const stopWarning = this.leaving.hold(() => this.destroyRef.destroyed);
    try {
      return await this.send(send, words);
    } finally {
      stopWarning();
    }
  }

  private send(send: (viewSignal: AbortSignal) => Promise<unknown>, words?: Words): Promise<boolean> {
    const sender = this.user()?.id;
    return this.sending.run(async (viewSignal) => {
      this.sent = words;
      this.sentFrom = this.written.form();
      const result = await send(viewSignal).catch((failure: unknown) => {
        // Keep the input even if the session has ended, since the same user may sign in again.
        if (viewSignal.aborted && [sender, undefined].includes(this.user()?.id)) {
          this.leaveBehind(isRefusal(failure) ? failure : undefined);
        }
        throw failure;
      });
      if (result !== false) {
        this.forget();
      }
      if (result === false || !viewSignal.aborted || this.user()?.id !== sender) {
        return;
      }
      if (result && typeof result === 'string') {
        this.toasterService.success(result);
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
      // Show the error as a toast: in the form, it was covered by the question whether to discard the input.
      this.leaveBehind(failure);
      this.tell(failure);
    }
    return isDiscarded;
  }

  /** Returns the input of a form that was closed before its request failed, and shows that failure in this form. */
  override giveBack(): UnsentInput<Words> | undefined {
    const unsent = super.giveBack();
    if (unsent?.failure) {
      void this.sending.run(() => Promise.reject(unsent.failure!));
    }
    return unsent;
  }

  private leaveBehind(failure?: RequestFailure): void {
    this.failed = { words: this.sent!, failure };
    this.keep();
  }

  private tell(failure: RequestFailure): void {
    this.toasterService.failed(this.written.name(this.sent!), failure.error);
  }
}
