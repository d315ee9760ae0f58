// Shows push notifications while no window of the client is visible. This worker caches nothing and handles no request.
const client = new URL('./', location).href;

self.addEventListener('install', () => self.skipWaiting());

self.addEventListener('push', (event) => event.waitUntil(tell(read(event.data))));

// Pushes from the local service, which reach this worker as messages.
self.addEventListener('message', (event) => event.waitUntil(tell(event.data?.push)));

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(openClient());
});

function read(data) {
  try {
    return data.json();
  } catch {
    // Not JSON, so there is no text for the user.
    return undefined;
  }
}

/** Some senders put the text into `notification`, as the provider's library does. */
async function tell(push) {
  const title = push?.data?.title ?? push?.notification?.title ?? '';
  const message = push?.data?.message ?? push?.notification?.body ?? '';
  if (!title && !message) {
    return;
  }
  const inSight = (await windows()).filter(({ visibilityState }) => visibilityState === 'visible');
  inSight.forEach((window) => window.postMessage({ title, message }));
  if (inSight.length === 0) {
    await registration.showNotification(title, { body: message, icon: 'icon-192.png' });
  }
}

/** Focuses the window last used, or opens one. */
async function openClient() {
  const [latest] = await windows();
  await (latest ? latest.focus() : self.clients.openWindow(client));
}

async function windows() {
  const all = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  return all.filter(({ url }) => url.startsWith(client));
}
