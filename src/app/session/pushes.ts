/** Local storage key of the id under which this browser or phone receives push messages. */
export const DEVICE_ID = 'phogeGapDeviceId';

/**
 * Local storage key. Set once the user has closed the question about push messages without an answer, so that it isn't
 * repeated. Kept when the session ends.
 */
export const PUSHES_OFFERED = 'pushesOffered';

/**
 * Scope of the service worker that receives push messages. It contains no page: a worker that controls an open window
 * survives `unregister`, and the next user would receive the messages of the previous one.
 */
export const WORKER_SCOPE = 'push/';

/**
 * Unregisters this browser from push messages and closes visible notifications, which belong to the previous user.
 * Doesn't inform the service.
 */
export async function endPushes(): Promise<void> {
  try {
    const worker = await navigator.serviceWorker?.getRegistration(WORKER_SCOPE);
    // Don't unregister another service worker, which the website that contains the client may have.
    if (worker?.scope === document.baseURI + WORKER_SCOPE) {
      const visibleNotifications = worker.getNotifications();
      await worker.unregister();
      (await visibleNotifications).forEach((notification) => notification.close());
    }
  } catch {
    // Browsers that forbid service workers have none to remove.
  }
}
