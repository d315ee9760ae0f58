import { Injectable, inject } from '@angular/core';

import { isRefusal } from '../../session/failure-styles';
import { loadedCode } from '../../session/loaded';
import { hasNewRelease, leaveRelease } from '../../session/new-release';
import { Translations } from '../../startup/translations';
import { Leaving } from './leaving';

/** Loads the code of pages. If a new release has replaced it, the browser opens the page in that release. */
@Injectable({ providedIn: 'root' })
export class PageCode {
  private readonly leaving = inject(Leaving);
  private readonly translations = inject(Translations);

  /** Awaits the code of the page that the URL names. */
  async load<Code>(code: Promise<Code>): Promise<Code> {
    return loadedCode(code, this.translations).catch((failure: unknown) => {
      if (isRefusal(failure) && failure.isReplaced && this.leave(location.href)) {
        // Never resolves: the page only has to look as if it were loading, until the browser replaces it.
        return new Promise<Code>(() => undefined);
      }
      throw failure;
    });
  }

  /** Opens a URL in the new release, if there is one. Returns `false` if the page has to stay. */
  async renew(address: string): Promise<boolean> {
    return (await hasNewRelease()) && this.leave(address);
  }

  /** Doesn't leave unsaved text by itself. The user decides then, after reading why the page has to be reloaded. */
  private leave(address: string): boolean {
    return !this.leaving.isHeld() && leaveRelease(address);
  }
}
