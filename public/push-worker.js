// Tells what is written to the user while no window of the client is in sight. It keeps nothing and answers no request.
self.addEventListener('install', () => self.skipWaiting());

self.addEventListener('push', (event) => event.waitUntil(tell(event.data.json())));

// The same from a provider that has no way to the browser itself.
self.addEventListener('message', (event) => event.waitUntil(tell(event.data.push)));

self.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(openClient());
});

async function tell({ data }) {
  const inSight = (await windows()).filter(({ visibilityState }) => visibilityState === 'visible');
  inSight.forEach((client) => client.postMessage(data));
  if (inSight.length === 0) {
    await registration.showNotification(data.title, { body: data.message, icon: 'icon-192.png' });
  }
}

/** The one that was used last, if there is any. */
async function openClient() {
  const [latest] = await windows();
  await (latest ? latest.focus() : self.clients.openWindow(registration.scope));
}

async function windows() {
  const all = await self.clients.matchAll({ type: 'window', includeUncontrolled: true });
  return all.filter(({ url }) => url.startsWith(registration.scope));
}
