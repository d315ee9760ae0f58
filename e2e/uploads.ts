/*
 * Sends signed requests to the object storage with a user's temporary credentials. `of` trades the
 * caller's token for these credentials and builds the signing client. `send` and `upload` then
 * sign the request itself, while `readAddress` puts the signature into a URL. All take plain keys,
 * which `addressOf` encodes.
 */
import { AwsClient } from 'aws4fetch';

import type { Caller } from './callers';

/** A user's requests to the object storage. */
export class Uploads {
  /**
   * Private because the credentials must be fetched first, which a constructor can't await.
   */
  private constructor(
    /** Prefix of the keys of all files that this user uploads. */
    readonly folder: string,
    private readonly bucket: string,
    private readonly client: AwsClient,
  ) {}

  static async of(caller: Caller, service: string): Promise<Uploads> {
    const { id, token } = await caller.ask('GET', 'cognito/token');
    const pool = await fetch(`${service}/storage/identity`, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/x-amz-json-1.1',
        'X-Amz-Target': 'AWSCognitoIdentityService.GetCredentialsForIdentity',
      },
      body: JSON.stringify({ IdentityId: id, Logins: { anybody: token } }),
    });
    const { Credentials } = await pool.json();
    // Without retries, a test sees the first response, even if it is an error.
    const client = new AwsClient({
      accessKeyId: Credentials.AccessKeyId,
      secretAccessKey: Credentials.SecretKey,
      sessionToken: Credentials.SessionToken,
      service: 's3',
      region: 'eu-west-1',
      retries: 0,
    });
    return new Uploads(`${id}/`, `${service}/storage/vontrel-temp/`, client);
  }

  /**
   * The query is appended as it is, so it needs its own question mark and encoding.
   */
  send(method: string, key: string, query = '', init: RequestInit = {}): Promise<Response> {
    return this.client.fetch(this.addressOf(key) + query, { method, ...init });
  }

  /** Uploads a file and returns the fields that refer to it in a new message. */
  async upload(filename: string, content: string, type: string) {
    const file_key = this.folder + filename;
    await this.send('PUT', file_key, '', { body: content, headers: { 'Content-Type': type } });
    return { id: 1, file_key, filename };
  }

  /**
   * The lifetime is added before signing, because the signature covers the query.
   */
  async readAddress(key: string, seconds = 60): Promise<string> {
    const address = `${this.addressOf(key)}?X-Amz-Expires=${seconds}`;
    return (await this.client.sign(address, { aws: { signQuery: true } })).url;
  }

  /**
   * Encodes each part but keeps the slashes: "a b/c.txt" becomes "a%20b/c.txt".
   */
  private addressOf(key: string): string {
    return this.bucket + key.split('/').map(encodeURIComponent).join('/');
  }
}
