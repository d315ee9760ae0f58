import { HttpClient, HttpErrorResponse, HttpEventType, HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { AwsClient } from 'aws4fetch';
import { filter, firstValueFrom, fromEvent, takeUntil, tap, timeout } from 'rxjs';

import { CognitoCredentials, UploadCredentials } from '../../session/upload-credentials';
import { ENVIRONMENT_GLOBALS, EnvironmentGlobals } from '../../startup/environment-globals';
import { Turns } from '../turns';

/** Milliseconds without progress after which a connection counts as broken, even if the browser reports no error. */
const PATIENCE = 60_000;

/** Options of a request. `tell` is called with the number of bytes sent so far; aborting `stop` cancels the request. */
interface Transfer {
  query?: string;
  body?: Blob | string;
  /** Content type of the object that this request creates. */
  type?: string;
  tell?: (bytes: number) => void;
  stop?: AbortSignal;
}

/**
 * The bucket in which uploaded files wait until the service takes them over. Errors of the storage are passed on
 * unchanged.
 */
@Injectable({ providedIn: 'root' })
export class ObjectStorage {
  private readonly http = inject(HttpClient);
  private readonly credentials = inject(UploadCredentials);
  private readonly region = inject(ENVIRONMENT_GLOBALS).TEMP_BUCKET_REGION;
  private readonly bucket = bucketOf(inject(ENVIRONMENT_GLOBALS));
  /** Browsers open only a few connections to a host. Leave some of them to other requests. */
  private readonly turns = new Turns(4);

  /** Name of the user's own folder in the bucket. */
  async ownFolder(): Promise<string> {
    return (await this.credentials.getCognitoCredentials()).identityId;
  }

  /** Uploads an object or a part of it. Returns its ETag. */
  async put(key: string, transfer: Transfer): Promise<string> {
    const { headers } = await this.send('PUT', key, transfer);
    return headers.get('ETag') ?? '';
  }

  /** Starts an object that is uploaded in parts. Returns the upload id, which all further requests for it need. */
  async begin(key: string, transfer: Transfer): Promise<string> {
    const { body } = await this.send('POST', key, { ...transfer, query: '?uploads=' });
    const [, id] = /<UploadId>(.+)<\/UploadId>/.exec(body ?? '') ?? [];
    if (!id) {
      throw new Error('The storage began no upload');
    }
    return id;
  }

  async complete(key: string, id: string, tags: readonly string[], abortSignal: AbortSignal): Promise<void> {
    const parts = tags.map(
      (tag, index) => `<Part><PartNumber>${index + 1}</PartNumber><ETag>${tag}</ETag></Part>`,
    );
    const body = `<CompleteMultipartUpload>${parts.join('')}</CompleteMultipartUpload>`;
    const reply = await this.send('POST', key, {
      query: `?uploadId=${encodeURIComponent(id)}`,
      body,
      stop: abortSignal,
    });
    // The storage sends its status before it has joined the parts, so a success may still contain an error.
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

  /** Deletes the parts that were uploaded so far. */
  async drop(key: string, id: string): Promise<void> {
    await this.send('DELETE', key, { query: `?uploadId=${encodeURIComponent(id)}` });
  }

  /**
   * URL that opens the file without credentials. It is valid for an hour, but not longer than the credentials that
   * signed it.
   */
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
    { query = '', body, type, tell, stop: abortSignal }: Transfer,
  ): Promise<HttpResponse<string>> {
    const done = await this.turns.take();
    try {
      const credentials = await this.credentials.getCognitoCredentials();
      abortSignal?.throwIfAborted();
      const signed = await this.clientOf(credentials).sign(this.addressOf(key) + query, {
        method,
        // By convention, files in this bucket are marked as base64, although they aren't encoded.
        headers: type ? { 'Content-Type': type, 'Content-Encoding': 'base64' } : {},
      });
      abortSignal?.throwIfAborted();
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
      return await firstValueFrom(
        abortSignal ? events.pipe(takeUntil(fromEvent(abortSignal, 'abort'))) : events,
      );
    } catch (failure) {
      if (failure instanceof HttpErrorResponse && [400, 403].includes(failure.status)) {
        // The credentials may have expired early. The next request gets new ones.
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
