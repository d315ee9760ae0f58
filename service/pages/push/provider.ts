import { newRegistration, receivePushes } from './receiving';

/** Tokens whose pushes this window already receives. */
const received = new Set<string>();

/** Returns the push token, which all windows of a browser share until its service worker is removed. */
export async function getToken(_project: unknown, worker: ServiceWorkerRegistration): Promise<string> {
  const token = (await tokenOf(worker)) ?? (await newRegistration());
  await worker.navigationPreload.setHeaderValue(token);
  if (!received.has(token)) {
    received.add(token);
    receivePushes(token, async (payload) => {
      const present = await navigator.serviceWorker.getRegistration(worker.scope);
      const isHere = present !== undefined && (await tokenOf(present)) === token;
      if (isHere) {
        present.active?.postMessage({ push: payload });
      }
      return isHere;
    });
  }
  return token;
}

/**
 * The token is stored as the header value of navigation preload, the only writable state that disappears with the
 * worker. The client's worker never enables preloading, so no request contains the value.
 */
async function tokenOf(worker: ServiceWorkerRegistration): Promise<string | undefined> {
  const { headerValue } = await worker.navigationPreload.getState();
  // "true" is the browser's default value for this header, so no token has been stored yet.
  return headerValue === 'true' ? undefined : headerValue;
}
