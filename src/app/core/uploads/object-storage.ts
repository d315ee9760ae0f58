import { HttpClient, HttpErrorResponse, HttpEventType, HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { AwsClient } from 'aws4fetch';
import { filter, firstValueFrom, fromEvent, takeUntil, tap, timeout } from 'rxjs';

import { CognitoCredentials, UploadCredentials } from '../../session/upload-credentials';
import { ENVIRONMENT_GLOBALS, EnvironmentGlobals } from '../../startup/environment-globals';
import { Turns } from '../turns';

/** A connection that stands still for so long is broken, whatever the browser thinks. */
const PATIENCE = 60_000;

/** Of one request: what it sends, whom it tells how many bytes are on their way, and what ends it. */
interface Transfer {
  query?: string;
  body?: Blob | string;
  /** Of the object that begins with it. */
  type?: string;
  tell?: (bytes: number) => void;
  left?: AbortSignal;
}

/** The bucket in which files wait until the service takes them over. Rejects with whatever broke. */
@Injectable({ providedIn: 'root' })
export class ObjectStorage {
  private readonly http = inject(HttpClient);
  private readonly credentials = inject(UploadCredentials);
  private readonly region = inject(ENVIRONMENT_GLOBALS).TEMP_BUCKET_REGION;
  private readonly bucket = bucketOf(inject(ENVIRONMENT_GLOBALS));
  /** Browsers open few connections to one place, and others need some of them. */
  private readonly turns = new Turns(4);

  /** The name of the user's own folder. */
  async ownFolder(): Promise<string> {
    return (await this.credentials.getCognitoCredentials()).identityId;
  }

  /** Hands back the tag of what has arrived. */
  async put(key: string, transfer: Transfer): Promise<string> {
    const { headers } = await this.send('PUT', key, transfer);
    return headers.get('ETag') ?? '';
  }

  /** Begins an object that comes in parts. Hands back its id, until it is complete. */
  async begin(key: string, transfer: Transfer): Promise<string> {
    const { body } = await this.send('POST', key, { ...transfer, query: '?uploads=' });
    const [, id] = /<UploadId>(.+)<\/UploadId>/.exec(body ?? '') ?? [];
    if (!id) {
      throw new Error('The storage began no upload');
    }
    return id;
  }

  async complete(key: string, id: string, tags: readonly string[], left: AbortSignal): Promise<void> {
    const parts = tags.map(
      (tag, index) => `<Part><PartNumber>${index + 1}</PartNumber><ETag>${tag}</ETag></Part>`,
    );
    const body = `<CompleteMultipartUpload>${parts.join('')}</CompleteMultipartUpload>`;
    const reply = await this.send('POST', key, { query: `?uploadId=${encodeURIComponent(id)}`, body, left });
    // It begins its answer before it has put the parts together, and may fail after that.
    if (reply.body?.includes('<Error>')) {
      throw new Error(reply.body);
    }
  }

  async has(key: string): Promise<boolean> {
    return this.send('HEAD', key, {}).then(
      () => true,
      () => false,
    );
  }

  /** Forgets the parts that have arrived. */
  async drop(key: string, id: string): Promise<void> {
    await this.send('DELETE', key, { query: `?uploadId=${encodeURIComponent(id)}` });
  }

  /** An address that opens the file without credentials, for as long as the present ones hold. */
  async readAddress(key: string): Promise<string> {
    const signed = await this.clientOf(await this.credentials.getCognitoCredentials()).sign(
      `${this.addressOf(key)}?X-Amz-Expires=3600`,
      { aws: { signQuery: true } },
    );
    return signed.url;
  }

  private async send(
    method: string,
    key: string,
    { query = '', body, type, tell, left }: Transfer,
  ): Promise<HttpResponse<string>> {
    const done = await this.turns.take();
    try {
      const credentials = await this.credentials.getCognitoCredentials();
      left?.throwIfAborted();
      const signed = await this.clientOf(credentials).sign(this.addressOf(key) + query, {
        method,
        // Files are marked so there, although nothing is encoded.
        headers: type ? { 'Content-Type': type, 'Content-Encoding': 'base64' } : {},
      });
      left?.throwIfAborted();
      const events = this.http
        .request(method, signed.url, {
          body,
          headers: Object.fromEntries(signed.headers),
          observe: 'events',
          reportProgress: tell !== undefined,
          responseType: 'text',
        })
        .pipe(
          timeout({ each: PATIENCE }),
          tap((event) => event.type === HttpEventType.UploadProgress && tell?.(event.loaded)),
          filter((event) => event instanceof HttpResponse),
        );
      return await firstValueFrom(left ? events.pipe(takeUntil(fromEvent(left, 'abort'))) : events);
    } catch (failure) {
      if (failure instanceof HttpErrorResponse && [400, 403].includes(failure.status)) {
        // They may have run out before their time.
        this.credentials.clearCredentials();
      }
      throw failure;
    } finally {
      done();
    }
  }

  private clientOf({ accessKeyId, secretAccessKey, sessionToken }: CognitoCredentials): AwsClient {
    return new AwsClient({ accessKeyId, secretAccessKey, sessionToken, service: 's3', region: this.region });
  }

  private addressOf(key: string): string {
    return this.bucket + key.split('/').map(encodeURIComponent).join('/');
  }
}

function bucketOf({ STORAGE_URL, TEMP_BUCKET, TEMP_BUCKET_REGION }: EnvironmentGlobals): string {
  return `${STORAGE_URL || `https://s3.${TEMP_BUCKET_REGION}.amazonaws.com/`}${TEMP_BUCKET}/`;
}
