import { DOCUMENT, Injectable, inject } from '@angular/core';

import { CDownloadService } from '../../core/downloads/c-download-service';
import type { Named } from '../../core/downloads/saved-name';
import { OwnFailure, isBug, shownFailure } from '../../session/failure-styles';
import { REQUEST_TIMEOUT_MS } from '../../session/request-timeout';
import { SESSION_HEADER, sessionParam } from '../../session/session-token';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { Translations } from '../../startup/translations';
import { ToasterService } from '../toaster-service';

/**
 * Content types that browsers display without running scripts. SVG and other XML types contain a "+". If a header lists
 * several types, separated by commas, the browser may choose any of them.
 */
const HARMLESS = /^((image|audio|video)\/[\w.-]+|application\/pdf|text\/plain)\s*(;[^,]*)?$/i;

/** Milliseconds after which a window closes if no page has appeared in it. */
const LONGEST_EMPTY = 30_000;

/** Head of a new window without a page. It has none of the client's styles. */
const PLAIN_HEAD = `
  <meta name="viewport" content="width=device-width">
  <style>
    :root { color-scheme: light dark }
    body { display: grid; place-content: safe center; min-height: 100vh; margin: 0; font: 1rem system-ui }
  </style>`;

/** Opens and saves files that others have uploaded. */
@Injectable({ providedIn: 'root' })
export class ProtectedFiles {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly timeout = inject(REQUEST_TIMEOUT_MS);
  private readonly document = inject(DOCUMENT);
  private readonly translations = inject(Translations);
  private readonly cDownloadService = inject(CDownloadService);
  private readonly toasterService = inject(ToasterService);

  /**
   * Opens a file in a new window if browsers only display its type, and saves any other. So no script of a file can read
   * the session token, neither from the URL nor from the client's storage. `file` is the path relative to the URL of the
   * service.
   *
   * A new window can't send headers, so the token is part of the URL. Views call this on a click instead of rendering a
   * link, so that the token never appears in the page.
   */
  onFileDownload(file: string, named: Named): Promise<void> {
    const address = this.addressOf(file);
    return this.tellFailure(async () => {
      if (!(await this.openRequested(this.ifHarmless(address)))) {
        await this.download(file, named);
      }
    });
  }

  /** Saves a file. `file` is its path relative to the URL of the service. */
  save(file: string, named: Named): Promise<void> {
    return this.tellFailure(() => this.download(file, named));
  }

  /**
   * Returns the headers of a file, without loading its content. `undefined` if the service keeps the file on another
   * host, which doesn't let the client read them.
   */
  async headersOf(file: string): Promise<Headers | undefined> {
    const response = await this.ask(this.addressOf(file)).catch(() => undefined);
    return response?.ok ? response.headers : undefined;
  }

  /**
   * Opens a picture in a new window. The picture is an image in an empty page, where no file can run scripts, not even
   * SVG or HTML.
   */
  openPicture(address: string, name: string): void {
    if (this.settings.IS_PHONE_BUILD) {
      this.openOutside(address);
      return;
    }
    const opened = this.openEmpty(name);
    if (opened) {
      const picture = opened.document.createElement('img');
      picture.src = address;
      picture.alt = name;
      opened.document.body.replaceChildren(picture);
    }
  }

  /**
   * Opens a complete URL that has to be requested first. Returns false if there is none, or if the browser allows no new
   * window. The window opens at once, because browsers block windows that open only a while after the click.
   */
  async openRequested(requested: Promise<string | undefined>): Promise<boolean> {
    const opened = this.settings.IS_PHONE_BUILD
      ? undefined
      : this.openEmpty(this.translations.get('VERBS.LOADING_IN_PROGRESS'));
    try {
      const address = await requested;
      if (address === undefined) {
        opened?.close();
        return false;
      }
      if (this.settings.IS_PHONE_BUILD) {
        this.openOutside(address);
      } else if (opened) {
        opened.location.replace(address);
        // The window stays empty if the browser saves the file instead of displaying it.
        setTimeout(() => isEmpty(opened) && opened.close(), LONGEST_EMPTY);
      }
      return this.settings.IS_PHONE_BUILD || opened !== null;
    } catch (failure) {
      opened?.close();
      throw failure;
    }
  }

  /** Opens a URL in the phone's own browser. */
  private openOutside(address: string): void {
    window.open(address, '_system', 'noopener,noreferrer');
  }

  /** Opens a window that only contains `text`. */
  private openEmpty(text: string): Window | null {
    const opened = window.open('', '_blank');
    if (opened) {
      opened.opener = null;
      opened.document.head.innerHTML = PLAIN_HEAD;
      opened.document.title = text;
      opened.document.body.textContent = text;
    }
    return opened;
  }

  /** Returns the URL if its file is harmless. Reads only the headers, so that large files open at once. */
  private async ifHarmless(address: string): Promise<string | undefined> {
    const signal = AbortSignal.timeout(this.timeout);
    try {
      let response = await this.ask(address, { signal, redirect: 'manual' });
      if (response.type === 'opaqueredirect') {
        // The service may keep its files on another host, which the client needn't be allowed to read.
        response = await this.ask(address, { signal, mode: 'no-cors' });
      }
      // Only another origin's response is "opaque". Its scripts see neither the client's storage nor this URL.
      return response.type === 'opaque' || isHarmless(response) ? address : undefined;
    } catch {
      throw new OwnFailure('MISC.DOWNLOAD_FAILED');
    }
  }

  /** Requests a file, but reads only its headers. */
  private async ask(
    address: string,
    options: RequestInit = { signal: AbortSignal.timeout(this.timeout) },
  ): Promise<Response> {
    const response = await fetch(address, options);
    void response.body?.cancel();
    return response;
  }

  private addressOf(file: string): string {
    const address = new URL(this.settings.VN_API_URL + file, this.document.baseURI);
    address.searchParams.set(SESSION_HEADER, sessionParam()[SESSION_HEADER]);
    return address.href;
  }

  private async download(file: string, named: Named): Promise<void> {
    const name = await this.cDownloadService.download(file, named);
    if (name) {
      this.toasterService.done('MISC.SAVED', name);
    }
  }

  private async tellFailure(act: () => Promise<void>): Promise<void> {
    try {
      await act();
    } catch (failure) {
      const shown = shownFailure(failure, this.translations);
      this.toasterService.error(shown.error);
      if (isBug(failure)) {
        throw failure;
      }
    }
  }
}

/** Whether a new window displays this file, and can't run it. Browsers save an attachment, whatever its type. */
const isHarmless = ({ ok, headers }: Response): boolean =>
  ok &&
  HARMLESS.test(headers.get('Content-Type') ?? '') &&
  !headers.get('Content-Disposition')?.trim().toLowerCase().startsWith('attachment');

/** Whether a window still has no page. The URL of a page of another origin can't be read. */
function isEmpty(opened: Window): boolean {
  try {
    return opened.location.href === 'about:blank';
  } catch {
    return false;
  }
}
