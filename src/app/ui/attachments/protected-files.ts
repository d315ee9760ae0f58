import { DOCUMENT, Injectable, inject } from '@angular/core';

import { SESSION_HEADER, STORED_TOKEN } from '../../session/session-token';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';

/** Opens files that the service sends to signed-in users only. */
@Injectable({ providedIn: 'root' })
export class ProtectedFiles {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly document = inject(DOCUMENT);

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

  /** Opens a complete URL in a new window. In the phone app, this is the phone's browser. */
  openOutside(address: string): void {
    window.open(address, this.settings.IS_PHONE_BUILD ? '_system' : '_blank', 'noopener,noreferrer');
  }
}
