import { DestroyRef, inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { ToasterService } from '../toaster-service';
import { Unsaved, UnsavedInput } from './unsaved-input';

interface Reporting {
  /** Shows a toast after a success. `isClosed` tells whether the component is gone, and can't show the result itself. */
  succeeded?: (isClosed: boolean) => void;
  /** Whether the user has left without destroying the component, for example by opening another tab. */
  isAway?: () => boolean;
  /** Whether a file is still being uploaded. That may take long, so signing out asks about it instead of waiting. */
  isUploading?: () => boolean;
  /** What is being sent, if the browser may store it. */
  draft?: () => Unsaved['draft'];
}

/** A `Sending` whose user may close the form during the request: a toast then tells the result. */
export class BackgroundSending extends Sending {
  private readonly unsavedInput = inject(UnsavedInput);

  constructor(
    private readonly name: () => string,
    private readonly reporting: Reporting,
  ) {
    const destroyRef = inject(DestroyRef);
    const toasterService = inject(ToasterService);
    super(({ error }) => {
      if (destroyRef.destroyed || reporting.isAway?.()) {
        toasterService.failed(name(), error);
      }
    });
  }

  override run(send: (abortSignal: AbortSignal) => Promise<unknown>): Promise<boolean> {
    const sending = super.run(async (abortSignal) => {
      await send(abortSignal);
      this.reporting.succeeded?.(abortSignal.aborted);
    });
    const unsaved = {
      kind: 'MISC.UNSAVED_TITLE',
      name: this.name(),
      draft: this.reporting.draft?.(),
    } as const;
    return this.unsavedInput.whileSaving(sending, unsaved, this.reporting.isUploading);
  }
}

/**
 * Sends requests of a component that the user may close before the response. If a request then fails, a toast shows
 * `name` and the error. In a form with a save bar, pass `succeeded` as well: the bar promises to tell the result.
 */
export const backgroundSending = (name: () => string, reporting: Reporting = {}): BackgroundSending =>
  new BackgroundSending(name, reporting);
