import { Injectable, inject } from '@angular/core';

import type { RequestFailure } from '../session/failure-styles';
import { hasNewRelease, leaveRelease } from '../session/new-release';
import { TextKey, Translations } from '../startup/translations';
import { UnsavedInput } from './dialogs/unsaved-input';

/** Loads code of the client that isn't needed from the start. If it is missing, this class knows why, and what to do. */
@Injectable({ providedIn: 'root' })
export class LazyCode {
  private readonly translations = inject(Translations);
  private readonly unsavedInput = inject(UnsavedInput);

  /** Awaits the code of a part of the page. Its failure can be shown by `vn-loading`. */
  load<Code>(code: Promise<Code>, otherwise?: TextKey): Promise<Code> {
    return code.catch(async () => {
      throw await this.whyMissing(otherwise);
    });
  }

  /** Awaits the code of the page that the URL names. If a new release has replaced it, opens the page in that release. */
  loadOrRenew<Code>(code: Promise<Code>): Promise<Code> {
    return this.load(code).catch((failure: RequestFailure) => {
      if (this.renew(failure, location.href)) {
        // Never resolves: the page only has to look as if it were loading, until the browser replaces it.
        return new Promise<Code>(() => undefined);
      }
      throw failure;
    });
  }

  /** Returns what to tell the user: `otherwise`, unless a new release has replaced the code. */
  async whyMissing(otherwise: TextKey = 'NOTIFICATIONS.ON_ERROR'): Promise<RequestFailure> {
    return (await hasNewRelease())
      ? { error: this.translations.get('RELEASE.NEW'), unanswered: true, isReplaced: true }
      : { error: this.translations.get(otherwise), unanswered: true };
  }

  /**
   * Opens a URL in the new release, if that has replaced the missing code. Returns `false` if the page has to stay:
   * users decide themselves whether to leave unsaved text, after reading why the page has to be reloaded.
   */
  renew({ isReplaced }: RequestFailure, address: string): boolean {
    return isReplaced === true && !this.unsavedInput.isLostByReload() && leaveRelease(address);
  }
}
