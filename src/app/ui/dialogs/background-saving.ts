import { inject } from '@angular/core';

import { FailedChanges } from '../../core/failed-changes';
import { isBug, isSessionOver } from '../../session/failure-styles';
import { Deed, ToasterService } from '../toaster-service';
import { backgroundSending } from './background-sending';
import type { Discarding } from './dialog-box-service';
import { ProtectedInput } from './protected-input';

interface FormOptions<Values> {
  /**
   * Key of the form. Input that could not be sent is restored when a form with the same key opens. `''` if no form could
   * restore it.
   */
  form: () => string;
  /** The current input, or `undefined` if there is nothing to save. */
  values: () => Values | undefined;
  /** Name of the sent record. A toast shows it if the user closes the form before the response. */
  name: (sent: Values) => string;
  deed?: Deed;
  /** Whether a file is still being uploaded, which may take long. */
  isUploading?: () => boolean;
  /** Replaces the question whether to discard unsaved text, for forms whose input is not text. */
  question?: Discarding;
  /** Whether the browser may store the input while the page is hidden, see `draft` of `Unsaved`. */
  isStorable?: () => boolean;
}

interface SentInput<Values> {
  readonly values: Values;
  /** Error of the request. Only set if the form was closed before the user saw it. */
  failure?: unknown;
}

/**
 * Input of a dialog that can be closed during the request. The request continues, and a toast shows the result. Closing
 * asks for confirmation only if the input has changed since it was sent. After a failure, the input is restored when
 * the form opens again.
 */
export class BackgroundSaving<Values extends object> extends ProtectedInput<SentInput<Values>> {
  private readonly failedChanges = inject(FailedChanges);
  private readonly toasterService = inject(ToasterService);
  private sent?: Values;
  /**
   * Key of the form when it was sent. `input.form()` may return another key later, for example after the user has
   * opened another box.
   */
  private sentFrom?: string;
  private failed?: SentInput<Values>;

  readonly sending = backgroundSending(() => (this.sent ? this.input.name(this.sent) : ''), {
    isUploading: () => this.input.isUploading?.() === true,
    draft: () =>
      this.input.isStorable?.() && this.sentFrom && this.sent
        ? { form: this.sentFrom, values: { values: this.sent } }
        : undefined,
  });

  constructor(private readonly input: FormOptions<Values>) {
    const unsaved = () => {
      const values = input.values();
      return this.failed ?? (values && { values });
    };
    const isSent = () =>
      this.sending.underWay() && JSON.stringify(input.values()) === JSON.stringify(this.sent);
    super(() => (this.failed && this.sentFrom) ?? input.form(), unsaved, {
      isSent,
      question: input.question,
      isStorable: input.isStorable,
      name: () => {
        const values = input.values();
        return values && input.name(values);
      },
    });
  }

  /**
   * Sends the input. Returns `true` if the request succeeded and the form is still open. `send` returns `false` if
   * nothing had to be done, or a text that replaces the usual success toast.
   */
  run(
    send: (viewSignal: AbortSignal) => Promise<unknown>,
    values: Values | undefined = this.input.values(),
  ): Promise<boolean> {
    return this.sending.run(async (viewSignal) => {
      this.sent = values;
      this.sentFrom = this.input.form();
      const result = await send(viewSignal).catch((failure: unknown) => {
        // Keep the input even if the session has ended, since the same user may sign in again.
        if (viewSignal.aborted) {
          this.leaveBehind(isBug(failure) || isSessionOver(failure) ? undefined : failure);
        }
        throw failure;
      });
      if (result !== false) {
        this.forget();
      }
      if (result === false || !viewSignal.aborted) {
        return;
      }
      if (this.kept) {
        // After a login, the open page may have loaded its lists too early.
        this.failedChanges.tell();
      }
      if (result && typeof result === 'string') {
        this.toasterService.success(result);
      } else {
        this.toasterService.done(this.input.deed ?? 'MISC.SAVED', this.input.name(values!));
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
      this.toasterService.failed(this.input.name(this.sent!), failure.error);
    }
    return isDiscarded;
  }

  /** Returns the input of a form that was closed before its request failed, and shows that failure in this form. */
  override giveBack(): SentInput<Values> | undefined {
    const unsent = super.giveBack();
    if (unsent?.failure) {
      void this.sending.run(() => Promise.reject(unsent.failure));
    }
    return unsent;
  }

  private leaveBehind(failure: unknown): void {
    if (this.kept) {
      // The session had ended first. What the user has typed since sending is kept, too.
      this.kept.failure = failure;
    } else if (this.input.form()) {
      this.failed = { values: this.sent!, failure };
      this.keep();
    }
  }
}
