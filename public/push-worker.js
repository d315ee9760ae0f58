// Tells what is written to the user while no window of the client is in sight. It keeps nothing and answers no request.
const client = new URL('./', location).href;

self.addEventListener('install', () => self.skipWaiting());

self.addEventListener('push', (event) => event.waitUntil(tell(read(event.data))));

// The same from a provider that has no way to the browser itself.
self.addEventListener('message', (event) => event.waitUntil(tell(event.data?.push)));

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(openClient());
});

function read(data) {
  try {
    return data.json();
  } catch {
    // Whatever it is, it has no words for the user.
    return undefined;
  }
}

/** Some senders put the words where the provider's own worker would look for them. */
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

/** The one that was used last, if there is any. */
async function openClient() {
  const [latest] = await windows();
  await (latest ? latest.focus() : self.clients.openWindow(client));
}

async function windows() {
  const all = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  return all.filter(({ url }) => url.startsWith(client));
}
