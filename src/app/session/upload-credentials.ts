import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';

import type { TextId } from '../../contract/basics';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { strict } from './failure-styles';
import { HttpHandler } from './http-handler';
import { REQUEST_TIMEOUT_MS } from './request-timeout';

/** Temporary credentials that sign requests to the object storage. */
export interface CognitoCredentials {
  /** Prefix of the storage keys of this user's files. */
  identityId: string;
  accessKeyId: string;
  secretAccessKey: string;
  sessionToken: string;
  /** Seconds since 1970. */
  expiration: number;
}

interface PoolReply {
  Credentials: { AccessKeyId: string; SecretKey: string; SessionToken: string; Expiration: number };
}

/** Name under which the identity pool, Amazon Cognito, expects the token that the service has sent. */
const DEVELOPER_PROVIDER = 'cognito-identity.amazonaws.com';

/** Seconds before their expiration at which credentials are renewed, so that they don't expire during a request. */
const RESERVE = 60;

/** Loads and caches the credentials that the signed-in user needs for uploads. */
@Injectable({ providedIn: 'root' })
export class UploadCredentials {
  private readonly http = inject(HttpClient);
  private readonly httpHandler = inject(HttpHandler);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly timeout = inject(REQUEST_TIMEOUT_MS);
  private readonly translations = inject(Translations);

  private held?: CognitoCredentials;
  /** Pending request for credentials, shared by parallel uploads. */
  private underWay?: Promise<CognitoCredentials>;

  /** Returns valid credentials, from the cache if possible. Rejects with a `RequestFailure`. */
  async getCognitoCredentials(): Promise<CognitoCredentials> {
    if (this.held && this.held.expiration - RESERVE > Date.now() / 1000) {
      return this.held;
    }
    const underWay = (this.underWay ??= this.request());
    try {
      const credentials = await underWay;
      // If the credentials were cleared during the request, they still serve this upload, but are not cached.
      if (underWay === this.underWay) {
        this.held = credentials;
      }
      return credentials;
    } finally {
      if (underWay === this.underWay) {
        this.underWay = undefined;
      }
    }
  }

  /** Called when the storage has refused an upload, so that the next one requests new credentials. */
  clearCredentials(): void {
    this.held = undefined;
    this.underWay = undefined;
  }

  private async request(): Promise<CognitoCredentials> {
    const { id, token } = await this.httpHandler.get<{ id: TextId; token: string }>('cognito/token');
    const [region] = this.settings.COGNITO_POOL_ID.split(':');
    const pool = this.settings.COGNITO_URL || `https://cognito-identity.${region}.amazonaws.com/`;
    const headers = {
      'Content-Type': 'application/x-amz-json-1.1',
      'X-Amz-Target': 'AWSCognitoIdentityService.GetCredentialsForIdentity',
    };
    const body = { IdentityId: id, Logins: { [DEVELOPER_PROVIDER]: token } };
    const reply = this.http.post(pool, body, { headers });
    const { Credentials } = await strict<PoolReply>(
      reply,
      this.translations.get('NOTIFICATIONS.ON_ERROR'),
      this.timeout,
    );
    return {
      identityId: id,
      accessKeyId: Credentials.AccessKeyId,
      secretAccessKey: Credentials.SecretKey,
      sessionToken: Credentials.SessionToken,
      expiration: Credentials.Expiration,
    };
  }
}
