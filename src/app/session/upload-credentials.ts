import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';

import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { strict } from './failure-styles';
import { HttpHandler } from './http-handler';
import { STORED_TOKEN } from './session-token';
import { SessionScope } from './session-scope';

/** What signs requests to the object storage, for a while. */
export interface CognitoCredentials {
  /** The names of the files that this user uploads begin with it. */
  identityId: string;
  accessKeyId: string;
  secretAccessKey: string;
  sessionToken: string;
  /** In seconds since 1970. */
  expiration: number;
}

interface PoolReply {
  Credentials: { AccessKeyId: string; SecretKey: string; SessionToken: string; Expiration: number };
}

/** Under this name the identity pool knows the service that vouches for its users. */
const DEVELOPER_PROVIDER = 'cognito-identity.amazonaws.com';

/** Seconds before their end at which credentials no longer count, so that none ends on the way. */
const RESERVE = 60;

/** The signed-in user's credentials for uploads. */
@Injectable({ providedIn: 'root' })
export class UploadCredentials {
  private readonly http = inject(HttpClient);
  private readonly httpHandler = inject(HttpHandler);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly translations = inject(Translations);

  private held?: CognitoCredentials;
  /** The session that they were lent to. */
  private session = localStorage.getItem(STORED_TOKEN);
  /** Shared by everybody who asks meanwhile. */
  private underWay?: Promise<CognitoCredentials>;

  constructor() {
    inject(SessionScope).join(() => this.clearCredentials());
  }

  /** Rejects with a `RequestFailure`. */
  async getCognitoCredentials(): Promise<CognitoCredentials> {
    const session = localStorage.getItem(STORED_TOKEN);
    if (this.session !== session) {
      // Another window has ended it. This one hears of that a little later.
      this.clearCredentials();
      this.session = session;
    }
    if (this.held && this.held.expiration - RESERVE > Date.now() / 1000) {
      return this.held;
    }
    const underWay = (this.underWay ??= this.request());
    try {
      const credentials = await underWay;
      // Cleared meanwhile: they are good for this upload, but no longer for the next.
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

  /** After an upload that the storage refused, the next one asks for new credentials. */
  clearCredentials(): void {
    this.held = undefined;
    this.underWay = undefined;
  }

  private async request(): Promise<CognitoCredentials> {
    const { id, token } = await this.httpHandler.get<{ id: string; token: string }>('cognito/token');
    const [region] = this.settings.COGNITO_POOL_ID.split(':');
    const pool = this.settings.COGNITO_URL || `https://cognito-identity.${region}.amazonaws.com/`;
    const headers = {
      'Content-Type': 'application/x-amz-json-1.1',
      'X-Amz-Target': 'AWSCognitoIdentityService.GetCredentialsForIdentity',
    };
    const body = { IdentityId: id, Logins: { [DEVELOPER_PROVIDER]: token } };
    const reply = this.http.post(pool, body, { headers });
    const { Credentials } = await strict<PoolReply>(reply, this.translations.get('NOTIFICATIONS.ON_ERROR'));
    return {
      identityId: id,
      accessKeyId: Credentials.AccessKeyId,
      secretAccessKey: Credentials.SecretKey,
      sessionToken: Credentials.SessionToken,
      expiration: Credentials.Expiration,
    };
  }
}
