import { createHmac, randomUUID, timingSafeEqual } from 'node:crypto';

/** Fixed, so that users stay signed in when the service restarts. It protects nothing but invented data. */
const KEY = 'vontrel-local-service';

/** A token that was issued for one purpose is invalid for all others. */
export type Purpose = 'session' | 'sign-on' | 'identity' | 'storage' | 'report' | 'recording' | 'framed';

const encode = (part: object): string => Buffer.from(JSON.stringify(part)).toString('base64url');

export const seal = (text: string): string => createHmac('sha256', KEY).update(text).digest('base64url');

export const secondsFromNow = (seconds: number): number => Math.floor(Date.now() / 1000) + seconds;

/** Returns a unique JSON Web Token. `exp` is its expiry in seconds since 1970. */
export function issueToken(aud: Purpose, sub: string, exp: number): string {
  const content = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode({ aud, sub, exp, jti: randomUUID() })}`;
  return `${content}.${seal(content)}`;
}

/** Returns the subject of a token, or `undefined` if it is forged, expired or was issued for another purpose. */
export function subjectOf(purpose: Purpose, token: string): string | undefined {
  const [header, payload, given = ''] = token.split('.');
  if (!sameText(given, seal(`${header}.${payload}`))) {
    return undefined;
  }
  const { aud, sub, exp } = JSON.parse(Buffer.from(payload, 'base64url').toString());
  return aud === purpose && exp > secondsFromNow(0) ? sub : undefined;
}

export function sameText(one: string, other: string): boolean {
  const [first, second] = [Buffer.from(one), Buffer.from(other)];
  return first.length === second.length && timingSafeEqual(first, second);
}
