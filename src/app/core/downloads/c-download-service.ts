import { HttpClient, HttpResponse } from '@angular/common/http';
import { Injectable, inject, signal } from '@angular/core';
import { catchError, finalize, firstValueFrom, switchMap } from 'rxjs';

import type { RequestFailure } from '../../session/failure-styles';
import { refusalIn } from '../../session/refusal-in-text';
import { sessionParam } from '../../session/session-token';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { TextKey, Translations } from '../../startup/translations';
import { Named, savedName } from './saved-name';

const FOLDER = 'vontrel';

/** Maximum size of an error response in bytes. A longer response is the file itself, even if it looks like an error. */
const LONGEST_REFUSAL = 10_000;

interface Source {
  /** Base URL of the server. */
  readonly base: string;
  readonly params?: Record<string, string>;
  /** Whether the file is a report. Servers of reports send an error message with any content type, not only as JSON. */
  readonly isReport?: boolean;
}

/** Saves files of the service to the browser's downloads, or on the phone. */
@Injectable({ providedIn: 'root' })
export class CDownloadService {
  private readonly http = inject(HttpClient);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly translations = inject(Translations);
  private readonly begun = signal<ReadonlySet<string>>(new Set());

  isUnderWay(file: string): boolean {
    return this.begun().has(file);
  }

  /**
   * Downloads `file`, a path below the service's base URL. Returns the name under which it was saved, or `undefined` if
   * the same download is already running. Rejects with a `RequestFailure`.
   */
  download(file: string, named: Named): Promise<string | undefined> {
    // The session token must not be a header: the service may redirect to another host, which would receive headers but
    // not this query.
    return this.fetch(file, named, { base: this.settings.VN_API_URL, params: sessionParam() });
  }

  /**
   * Downloads a report from a server without a session, such as that of the training apps. On a phone, the system
   * browser opens the report.
   */
  async downloadReport(
    report: string,
    filename: string,
    base = this.settings.KMX_API_URL,
  ): Promise<string | undefined> {
    if (this.settings.IS_PHONE_BUILD) {
      window.open(new URL(base + report, document.baseURI).href, '_system', 'noopener,noreferrer');
      return undefined;
    }
    return this.fetch(report, { title: '', filename }, { base, isReport: true });
  }

  private async fetch(
    file: string,
    named: Named,
    { base, params, isReport = false }: Source,
  ): Promise<string | undefined> {
    if (this.isUnderWay(file)) {
      return undefined;
    }
    this.begun.update((begun) => new Set(begun).add(file));
    const saved = this.http.get(base + file, { params, observe: 'response', responseType: 'blob' }).pipe(
      catchError(() => this.fail('MISC.DOWNLOAD_FAILED')),
      switchMap((response) => this.whole(response, isReport)),
      switchMap(async (content) => {
        const name = savedName(named, content.type);
        return { name, type: content.type, address: await this.save(content, name) };
      }),
      switchMap(async ({ name, type, address }) => {
        await this.open(address, type);
        return name;
      }),
      finalize(() => this.begun.update((begun) => new Set([...begun].filter((other) => other !== file)))),
    );
    return firstValueFrom(saved, { defaultValue: undefined });
  }

  private async whole({ body, headers }: HttpResponse<Blob>, isReport: boolean): Promise<Blob> {
    const content = body ?? new Blob([]);
    const mayRefuse = (isReport || content.type.includes('json')) && content.size < LONGEST_REFUSAL;
    const refusal = mayRefuse && refusalIn(await content.text());
    if (refusal) {
      throw refusal;
    }
    // An empty response with a content type is an empty file. A report is never empty.
    return content.size > 0 || (!isReport && headers.has('Content-Type'))
      ? content
      : this.fail('MISC.DOWNLOAD_FAILED');
  }

  /** Returns the location of the file on a phone, or `undefined` in a browser. */
  private async save(content: Blob, name: string): Promise<string | undefined> {
    if (window.phoneShell) {
      return window.phoneShell.files
        .write(FOLDER, name, content)
        .catch(() => this.fail('MISC.DOWNLOAD_FAILED'));
    }
    const link = document.createElement('a');
    link.href = URL.createObjectURL(content);
    link.download = name;
    link.click();
    // Some browsers read the URL only a while after the click.
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
    return undefined;
  }

  private async open(address: string | undefined, type: string): Promise<void> {
    if (address) {
      await window.phoneShell?.files.open(address, type).catch(() => this.fail('MISC.NO_APP_FOR_FILE'));
    }
  }

  private async fail(text: TextKey): Promise<never> {
    throw { error: this.translations.get(text) } satisfies RequestFailure;
  }
}
