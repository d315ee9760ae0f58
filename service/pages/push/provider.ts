import { newRegistration, receivePushes } from './receiving';

/** Tokens whose pushes this page hands on already. */
const received = new Set<string>();

/** The same for all windows of a browser, until its worker is gone. */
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
 * Nothing else that a page can write ends with the worker. As long as preloading is off, and our worker never turns it
 * on, no request carries this value.
 */
async function tokenOf(worker: ServiceWorkerRegistration): Promise<string | undefined> {
  const { headerValue } = await worker.navigationPreload.getState();
  // What every worker begins with.
  return headerValue === 'true' ? undefined : headerValue;
}
