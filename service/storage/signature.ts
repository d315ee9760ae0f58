/*
 * Verifies AWS Signature Version 4 on requests, whether the signature sits in the query of a
 * presigned URL or in the headers. Both forms are first read into one `Signed` shape, in which a
 * missing part becomes an empty string, so the later steps are the same for both. The session
 * token yields the identity, then the validity is checked, and last the signature is computed anew
 * and compared.
 */
import { createHash, createHmac } from 'node:crypto';

import { sameText, seal, subjectOf } from '../requests/tokens';

const MINUTE = 60_000;
const ALLOWED_CLOCK_DIFFERENCE = 15 * MINUTE;

/** Derives the secret key from the id of the access key, so that no secrets have to be stored. */
export const secretKeyFor = (accessKeyId: string): string => seal(`secret of ${accessKeyId}`);

type SignedRequest = Pick<Request, 'method' | 'url' | 'headers'>;

/** Checks the signature of a request. Returns the identity that signed it, or the error code of the storage. */
export function signerOf(request: SignedRequest): { identity: string } | { fault: string } {
  const url = new URL(request.url);
  const signed = url.searchParams.has('X-Amz-Signature') ? inQuery(url) : inHeaders(request.headers);
  const [accessKeyId, day, region, service] = signed.credential.split('/');
  // The subject of the token holds the access key id and the identity with a space between them.
  // This ties the token to one access key: with the id of another key, or without a second part,
  // the request is refused.
  const [holder, identity] = subjectOf('storage', signed.sessionToken)?.split(' ') ?? [];
  if (identity === undefined || holder !== accessKeyId) {
    return { fault: 'ExpiredToken' };
  }
  // Negated on purpose: an unreadable date makes `validUntil` NaN, and every comparison with NaN
  // is false. Written as `>=`, the check would let such requests pass.
  if (!(Date.now() < signed.validUntil)) {
    return { fault: 'AccessDenied' };
  }

  const scope = `${day}/${region}/${service}/aws4_request`;
  const canonical = canonicalRequest(request, url, signed);
  const text = ['AWS4-HMAC-SHA256', signed.date, scope, sha256(canonical)].join('\n');
  // Each HMAC becomes the key of the next one, so the order of the four parts matters.
  const key = [day, region, service, 'aws4_request'].reduce<string | Buffer>(
    hmac,
    `AWS4${secretKeyFor(accessKeyId)}`,
  );
  return sameText(signed.signature, hmac(key, text).toString('hex'))
    ? { identity }
    : { fault: 'SignatureDoesNotMatch' };
}

interface Signed {
  credential: string;
  signedHeaders: string;
  signature: string;
  sessionToken: string;
  /** Date and time such as "20260131T235959Z". */
  date: string;
  /**
   * In milliseconds since 1970, or NaN if the date can't be read.
   */
  validUntil: number;
  payload: string;
}

function inQuery({ searchParams }: URL): Signed {
  const get = (name: string) => searchParams.get(`X-Amz-${name}`) ?? '';
  return {
    credential: get('Credential'),
    signedHeaders: get('SignedHeaders'),
    signature: get('Signature'),
    sessionToken: get('Security-Token'),
    date: get('Date'),
    validUntil: instant(get('Date')) + Number(get('Expires')) * 1000,
    payload: 'UNSIGNED-PAYLOAD',
  };
}

function inHeaders(headers: Headers): Signed {
  const authorization = headers.get('Authorization') ?? '';
  const get = (name: string) => new RegExp(`${name}=([^, ]+)`).exec(authorization)?.[1] ?? '';
  const date = headers.get('X-Amz-Date') ?? '';
  return {
    credential: get('Credential'),
    signedHeaders: get('SignedHeaders'),
    signature: get('Signature'),
    sessionToken: headers.get('X-Amz-Security-Token') ?? '',
    date,
    validUntil: instant(date) + ALLOWED_CLOCK_DIFFERENCE,
    payload: headers.get('X-Amz-Content-Sha256') ?? '',
  };
}

function canonicalRequest({ method, headers }: SignedRequest, url: URL, signed: Signed): string {
  // The signature can't be part of what it signs. Pairs are sorted after encoding, as the signer
  // does.
  const query = [...url.searchParams]
    .filter(([name]) => name !== 'X-Amz-Signature')
    .map((pair) => pair.map(encoded).join('='))
    .sort();
  // Each line brings its own line break, so the final join leaves an empty line after the headers,
  // which the format demands.
  const signedLines = signed.signedHeaders
    .split(';')
    .map((name) => `${name}:${(headers.get(name) ?? '').trim().replace(/ +/g, ' ')}\n`);
  return [
    method,
    decodedPath(url).split('/').map(encoded).join('/'),
    query.join('&'),
    signedLines.join(''),
    signed.signedHeaders,
    signed.payload,
  ].join('\n');
}

/** In paths of the storage a "+" is a space, as in queries. */
export const decodedPath = ({ pathname }: URL): string => decodeURIComponent(pathname.replaceAll('+', ' '));

/**
 * Turns "20260131T235959Z" into "2026-01-31T23:59:59Z", which `Date.parse` can read. An empty date
 * gives NaN.
 */
const instant = (date: string): number =>
  Date.parse(date.replace(/^(\d{4})(\d\d)(\d\dT\d\d)(\d\d)(\d\dZ)$/, '$1-$2-$3:$4:$5'));

/**
 * `encodeURIComponent` leaves these five signs as they are, but the signature needs them escaped
 * with upper-case digits: "(" becomes "%28" and "*" becomes "%2A".
 */
const encoded = (text: string): string =>
  encodeURIComponent(text).replace(/[!'()*]/g, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`);

const hmac = (key: string | Buffer, text: string): Buffer => createHmac('sha256', key).update(text).digest();

const sha256 = (text: string): string => createHash('sha256').update(text).digest('hex');
