import { DOCUMENT, Injectable, inject } from '@angular/core';

import { SESSION_HEADER, STORED_TOKEN } from '../../session/session-token';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';

/** Files that the service gives to signed-in users alone. */
@Injectable({ providedIn: 'root' })
export class ProtectedFiles {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly document = inject(DOCUMENT);

  /**
   * Opens one outside the client; `file` is its path below the service's. A window sends no header, so the
   * session travels in the address, which is put together only now and stands nowhere in the page.
   */
  onFileDownload(file: string): void {
    const address = new URL(this.settings.VN_API_URL + file, this.document.baseURI);
    address.searchParams.set(SESSION_HEADER, localStorage.getItem(STORED_TOKEN) ?? '');
    this.openOutside(address.href);
  }

  /** For an address that holds all that it takes to open it. */
  openOutside(address: string): void {
    window.open(address, this.settings.IS_PHONE_BUILD ? '_system' : '_blank', 'noopener,noreferrer');
  }
}
