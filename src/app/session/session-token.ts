/** Local storage key of the token that authenticates requests to the service. */
export const STORED_TOKEN = 'authToken';

/** The service reads the token from this header instead of the usual `Authorization`. */
export const SESSION_HEADER = 'Authentication';

/** Query parameter that authenticates a request without headers. Some requests need it in addition to the header. */
export const sessionParam = (): { [SESSION_HEADER]: string } => ({
  [SESSION_HEADER]: localStorage.getItem(STORED_TOKEN) ?? '',
});

/** Returns the payload of a signed token, or undefined if `token` is not a valid one. */
export function parseJwt(token: string): { exp?: number } | undefined {
  const payload = token.split('.')[1] ?? '';
  try {
    const bytes = atob(payload.replaceAll('-', '+').replaceAll('_', '/'));
    return JSON.parse(new TextDecoder().decode(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0))));
  } catch {
    return undefined;
  }
}

/** Returns the expiry time of the token in seconds since 1970. */
export function getTokenExpireTime(token: string): number {
  return parseJwt(token)?.exp ?? 0;
}

export function checkIfTokenNotExpire(seconds: number): boolean {
  return seconds > Math.round(Date.now() / 1000);
}
