import { DOCUMENT, Injectable, inject } from '@angular/core';

import { SESSION_HEADER, STORED_TOKEN } from '../../session/session-token';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { Translations } from '../../startup/translations';

/** Opens files that the service sends to signed-in users only. */
@Injectable({ providedIn: 'root' })
export class ProtectedFiles {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly document = inject(DOCUMENT);
  private readonly translations = inject(Translations);

  /**
   * Opens a file in a new window; `file` is its path relative to the URL of the service. A new window can't send
   * headers, so the session token is part of the URL. Views call this on a click instead of rendering a link, so that
   * the token never appears in the page.
   */
  onFileDownload(file: string): void {
    const address = new URL(this.settings.VN_API_URL + file, this.document.baseURI);
    address.searchParams.set(SESSION_HEADER, localStorage.getItem(STORED_TOKEN) ?? '');
    this.openOutside(address.href);
  }

  /**
   * Opens a complete URL that has to be requested first. The window opens at once and is empty until then, because
   * browsers block windows that open only a while after the click.
   */
  async openRequested(address: Promise<string>): Promise<void> {
    if (this.settings.IS_PHONE_BUILD) {
      this.openOutside(await address);
      return;
    }
    const opened = window.open('', '_blank');
    if (opened) {
      opened.opener = null;
      opened.document.title = this.translations.get('VERBS.LOADING_IN_PROGRESS');
    }
    try {
      opened?.location.replace(await address);
    } catch (failure) {
      opened?.close();
      throw failure;
    }
  }

  /** Opens a complete URL in a new window. In the phone app, this is the phone's browser. */
  private openOutside(address: string): void {
    window.open(address, this.settings.IS_PHONE_BUILD ? '_system' : '_blank', 'noopener,noreferrer');
  }
}
