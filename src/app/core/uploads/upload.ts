import { HttpErrorResponse } from '@angular/common/http';
import { computed, signal } from '@angular/core';
import { firstValueFrom, fromEvent, race, timer } from 'rxjs';

import { RequestFailure, shownFailure } from '../../session/failure-styles';
import type { Naming } from './object-names';
import type { ObjectStorage } from './object-storage';

/** Larger files go up in parts of this size: what has arrived need not come again. */
const PART = 10_485_760;

/** Milliseconds until the next try, after each one that brought nothing further. */
const LONGEST_PAUSE = 8000;
const PAUSES = [1000, 2000, 4000, LONGEST_PAUSE];

/** One file on its way to the storage. */
export class Upload {
  private readonly leaving = new AbortController();
  private readonly bytes = signal(0);
  private readonly storedAs = signal<string | undefined>(undefined);
  private readonly lastFailure = signal<RequestFailure | undefined>(undefined);
  private key?: string;
  /** While it comes in parts: its id until all are there, and the tags of those that are. */
  private id?: string;
  private tags: string[] = [];

  /** The name under which the service finds it, once it has arrived. */
  readonly fileKey = this.storedAs.asReadonly();
  /** It goes on only when it is told to. */
  readonly failure = this.lastFailure.asReadonly();
  readonly isRunning = computed(() => !this.fileKey() && !this.failure());
  /** In whole hundredths. */
  readonly progress = computed(() => Math.floor((this.bytes() / this.file.size || 0) * 100));

  /** `words` tell of failures that have none of their own. `forget` is called when it has arrived or is given up. */
  constructor(
    readonly file: File,
    private readonly name: Naming,
    private readonly storage: ObjectStorage,
    private readonly words: { failed: string; unreadable: string },
    private readonly forget: () => void,
  ) {}

  /** Goes on after the last part that arrived, by itself at first. */
  async run(): Promise<void> {
    const { signal: left } = this.leaving;
    this.lastFailure.set(undefined);
    for (let tries = 0; !left.aborted; tries += 1) {
      const arrived = this.tags.length;
      try {
        this.storedAs.set(await this.bring(left));
        this.forget();
        return;
      } catch (failure) {
        const isOffline = !navigator.onLine;
        // Without any connection no try counts: it goes on by itself as soon as there is one.
        tries = isOffline || this.tags.length > arrived ? 0 : tries;
        // What the storage says is for programs.
        const told = (await this.isReadable())
          ? shownFailure(failure instanceof HttpErrorResponse ? undefined : failure, this.words.failed)
          : { error: this.words.unreadable };
        if (tries === PAUSES.length || !told.unanswered) {
          this.lastFailure.set(told);
          return;
        }
        const pause = isOffline ? LONGEST_PAUSE : PAUSES[tries];
        await firstValueFrom(race(timer(pause), fromEvent(window, 'online'), fromEvent(left, 'abort')));
      }
    }
  }

  /** Nobody wants it any more. */
  cancel(): void {
    this.end();
    if (this.key && this.id && !this.fileKey()) {
      this.storage.drop(this.key, this.id).catch(() => undefined);
    }
  }

  /** Nothing more goes up, not even a word that it is over. */
  end(): void {
    this.leaving.abort();
    this.forget();
  }

  private async bring(left: AbortSignal): Promise<string> {
    const { file } = this;
    const type = file.type || 'application/octet-stream';
    const key = (this.key ??= await this.chooseKey(left));
    if (file.size > PART) {
      this.id ??= await this.storage.begin(key, { type, left });
      await this.bringParts(key, this.id, left);
    } else {
      await this.storage.put(key, { body: file, type, left, tell: (bytes) => this.bytes.set(bytes) });
    }
    return key;
  }

  /** Browsers read no file that has changed since it was chosen, and tell it like a broken connection. */
  private async isReadable(): Promise<boolean> {
    return this.file
      .slice(0, 1)
      .arrayBuffer()
      .then(
        () => true,
        () => false,
      );
  }

  private async chooseKey(left: AbortSignal): Promise<string> {
    const folder = await this.storage.ownFolder();
    // The next user of the page has names of their own.
    left.throwIfAborted();
    return this.name(this.file, folder);
  }

  private async bringParts(key: string, id: string, left: AbortSignal): Promise<void> {
    const { file, storage, tags } = this;
    try {
      for (let start = tags.length * PART; start < file.size; start += PART) {
        const query = `?partNumber=${tags.length + 1}&uploadId=${encodeURIComponent(id)}`;
        const body = file.slice(start, start + PART);
        const tell = (bytes: number) => this.bytes.set(start + bytes);
        tags.push(await storage.put(key, { query, body, left, tell }));
      }
      await storage.complete(key, id, tags, left);
    } catch (failure) {
      // The storage knows nothing of it any more: all is there, or the parts were too old.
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
