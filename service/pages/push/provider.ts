import { newRegistration, receivePushes } from './receiving';

/** Tokens whose pushes this page hands on already. */
const received = new Set<string>();

/** The same for all windows of a browser, until its worker is gone. */
export async function getToken(_project: unknown, worker: ServiceWorkerRegistration): Promise<string> {
  await isActive(worker);
  const token = await navigator.locks.request('push-token', async () => {
    const known = await tokenOf(worker);
    if (known) {
      return known;
    }
    const created = await newRegistration();
    await worker.navigationPreload.setHeaderValue(created);
    return created;
  });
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

function isActive({ active, waiting, installing }: ServiceWorkerRegistration): Promise<void> {
  const coming = installing ?? waiting;
  return new Promise((resolve, reject) => {
    if (active) {
      resolve();
      return;
    }
    coming?.addEventListener('statechange', () => {
      if (coming.state === 'activated') {
        resolve();
      } else if (coming.state === 'redundant') {
        reject(new Error('The worker did not start'));
      }
    });
  });
}
