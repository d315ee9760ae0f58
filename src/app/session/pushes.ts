/** The service's own name for where this browser or phone is sent what is written to its user. */
export const DEVICE_ID = 'phogeGapDeviceId';

/** The one that the service was told in this session. */
export const TOLD_DEVICE = 'toldDevice';

/** Whoever uses this browser has been offered pushes, and didn't want them. That is true of every session. */
export const PUSHES_OFFERED = 'pushesOffered';

/**
 * Below the client's own address, where no page is: a worker that serves a window outlives its removal, and the next
 * user would get it back with all that is sent to it.
 */
export const WORKER_SCOPE = 'push/';

/**
 * The browser forgets where it is sent messages, and takes away those it shows: both belong to whoever was signed in
 * before. The service has no part in it.
 */
export async function endPushes(): Promise<void> {
  try {
    const worker = await navigator.serviceWorker?.getRegistration(WORKER_SCOPE);
    // The site around the client may have a worker of its own.
    if (worker?.scope === document.baseURI + WORKER_SCOPE) {
      const shown = worker.getNotifications();
      await worker.unregister();
      (await shown).forEach((notification) => notification.close());
    }
  } catch {
    // A browser that allows no workers has none.
  }
}
