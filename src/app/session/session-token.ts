/** In local storage: what tells the service who asks. */
export const STORED_TOKEN = 'authToken';

/** The service's own name for the session header; it is not the usual `Authorization`. */
export const SESSION_HEADER = 'Authentication';

/** The payload of a signed token. A text that is no such token has none. */
export function parseJwt(token: string): { exp?: number } | undefined {
  const payload = token.split('.')[1] ?? '';
  try {
    const bytes = atob(payload.replaceAll('-', '+').replaceAll('_', '/'));
    return JSON.parse(new TextDecoder().decode(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0))));
  } catch {
    return undefined;
  }
}

/** When the token ends, in seconds since 1970. */
export function getTokenExpireTime(token: string): number {
  return parseJwt(token)?.exp ?? 0;
}

export function checkIfTokenNotExpire(seconds: number): boolean {
  return seconds > Math.round(Date.now() / 1000);
}
