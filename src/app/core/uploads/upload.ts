import { HttpErrorResponse } from '@angular/common/http';
import { computed, signal } from '@angular/core';
import { firstValueFrom, fromEvent, race, timer } from 'rxjs';

import { OwnFailure, RequestFailure, shownFailure } from '../../session/failure-styles';
import type { Translations } from '../../startup/translations';
import { Naming, cleanedName } from './object-names';
import type { ObjectStorage } from './object-storage';

/** Larger files are uploaded in parts of this size (in bytes), so that a retry need not repeat the complete ones. */
const PART = 10_485_760;

/** Milliseconds before a retry while the device is offline. */
const LONGEST_PAUSE = 8000;
/**
 * Milliseconds before the first retry, the second one and so on. When another part is complete, counting starts again.
 */
const PAUSES = [1000, 2000, 4000, LONGEST_PAUSE];

/** The upload of one file to the object storage. */
export class Upload {
  private readonly leaving = new AbortController();
  private readonly bytes = signal(0);
  private readonly storedAs = signal<string | undefined>(undefined);
  private readonly lastFailure = signal<RequestFailure | undefined>(undefined);
  private key?: string;
  /** Id of an upload in parts, until it is complete. `tags` holds the ETags of the parts that have arrived. */
  private id?: string;
  private tags: string[] = [];

  /** Key by which the service finds the file. `undefined` until the upload is complete. */
  readonly fileKey = this.storedAs.asReadonly();
  /** Why the upload has stopped. It continues only when `run` is called again. */
  readonly failure = this.lastFailure.asReadonly();
  readonly isRunning = computed(() => !this.fileKey() && !this.failure());
  /** Progress in percent, rounded down. */
  readonly progress = computed(() => Math.floor((this.bytes() / this.file.size || 0) * 100));

  constructor(
    readonly file: File,
    private readonly name: Naming,
    private readonly storage: ObjectStorage,
    private readonly translations: Pick<Translations, 'get'>,
  ) {}

  /** Names that the service may give to the uploaded file. */
  storedNames(): readonly string[] {
    const { name } = this.file;
    return [name, cleanedName(name), this.fileKey()?.split('/').at(-1) ?? []].flat();
  }

  /** Uploads the file, or continues after the last complete part. Failed requests are retried a few times. */
  async run(): Promise<void> {
    const { signal: abortSignal } = this.leaving;
    this.lastFailure.set(undefined);
    for (let tries = 0; !abortSignal.aborted; tries += 1) {
      const arrived = this.tags.length;
      try {
        this.storedAs.set(await this.bring(abortSignal));
        return;
      } catch (failure) {
        const isOffline = !navigator.onLine;
        // Don't count tries while the device is offline: the upload continues by itself once it is online again.
        tries = isOffline || this.tags.length > arrived ? 0 : tries;
        // Errors of the storage are too technical for users. Show the general message instead.
        const told = failure instanceof HttpErrorResponse ? undefined : failure;
        const shown = shownFailure(
          (await this.isReadable()) ? told : new OwnFailure('UPLOADS.UNREADABLE'),
          this.translations,
        );
        if (tries === PAUSES.length || !shown.unanswered) {
          this.lastFailure.set(shown);
          return;
        }
        const pause = isOffline ? LONGEST_PAUSE : PAUSES[tries];
        await firstValueFrom(
          race(timer(pause), fromEvent(window, 'online'), fromEvent(abortSignal, 'abort')),
        );
      }
    }
  }

  /** Stops the upload for good, and deletes its parts from the storage. */
  cancel(): void {
    this.leaving.abort();
    if (this.key && this.id && !this.fileKey()) {
      this.storage.drop(this.key, this.id).catch(() => undefined);
    }
  }

  private async bring(abortSignal: AbortSignal): Promise<string> {
    const { file } = this;
    const type = file.type || 'application/octet-stream';
    const key = (this.key ??= await this.chooseKey(abortSignal));
    if (file.size > PART) {
      this.id ??= await this.storage.begin(key, { type, stop: abortSignal });
      await this.bringParts(key, this.id, abortSignal);
    } else {
      await this.storage.put(key, {
        body: file,
        type,
        stop: abortSignal,
        tell: (bytes) => this.bytes.set(bytes),
      });
    }
    return key;
  }

  /**
   * Whether the file can still be read. Browsers refuse to read a file that has changed since it was chosen, and report
   * that like a broken connection.
   */
  private async isReadable(): Promise<boolean> {
    return this.file
      .slice(0, 1)
      .arrayBuffer()
      .then(
        () => true,
        () => false,
      );
  }

  private async chooseKey(abortSignal: AbortSignal): Promise<string> {
    const folder = await this.storage.ownFolder();
    abortSignal.throwIfAborted();
    return this.name(this.file, folder);
  }

  private async bringParts(key: string, id: string, abortSignal: AbortSignal): Promise<void> {
    const { file, storage, tags } = this;
    try {
      for (let start = tags.length * PART; start < file.size; start += PART) {
        const query = `?partNumber=${tags.length + 1}&uploadId=${encodeURIComponent(id)}`;
        const body = file.slice(start, start + PART);
        const tell = (bytes: number) => this.bytes.set(start + bytes);
        tags.push(await storage.put(key, { query, body, stop: abortSignal, tell }));
      }
      await storage.complete(key, id, tags, abortSignal);
    } catch (failure) {
      // With status 404, the storage no longer knows the upload: the file is complete, or its parts have expired.
      const isForgotten = failure instanceof HttpErrorResponse && failure.status === 404;
      if (isForgotten && (await storage.has(key))) {
        return;
      }
      if (isForgotten) {
        this.id = undefined;
        this.tags = [];
      }
      throw failure;
    }
  }
}
