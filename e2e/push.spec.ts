import type { BrowserContext, Page } from '@playwright/test';

import { test } from './callers';
import { expect, signIn, signOut } from './fixtures';

/**
 * Id of the context "Cucina famiglia Rossi", which lies in "Commesse" in "Ferri Arredi". Anna and Bruno are members.
 */
const BOX = 110;

const loginPage = (page: Page) => page.getByRole('heading', { name: 'Accedi con il tuo Account' });

const registration = (page: Page) => page.evaluate(() => localStorage.getItem('phogeGapDeviceId'));

/** Waits until the simulated push provider is connected to this window. */
async function waitForPushConnection(page: Page): Promise<void> {
  const socket = await page.waitForEvent('websocket', (opened) => opened.url().endsWith('/live/app/push'));
  await socket.waitForEvent('framereceived', ({ payload }) => payload.includes('subscription_succeeded'));
}

/** Signs in and waits until the browser is registered for push notifications. */
async function signInForPushes(page: Page, name: string): Promise<void> {
  const isReached = waitForPushConnection(page);
  const isRegistered = page.waitForResponse(/\/firebase\?/);
  await signIn(page, name);
  await isReached;
  await isRegistered;
}

/** Opens a page of the same origin that isn't part of the client. */
async function openOutsideClient(context: BrowserContext, address = '/legal/terms'): Promise<Page> {
  const page = await context.newPage();
  await page.goto(address);
  return page;
}

/** Notifications that the browser shows outside its windows; `undefined` if it isn't registered any more. */
const shown = (page: Page) =>
  page.evaluate(async () => {
    const worker = await navigator.serviceWorker.getRegistration('/app/push/');
    return (await worker?.getNotifications())?.map(({ title, body }) => `${title}: ${body}`);
  });

/**
 * Makes the service worker believe that all windows are hidden, which a headless browser can't do.
 *
 * The returned function counts the notifications shown since then. It doesn't use `getNotifications`, because calling
 * that before the first notification is shown may lose it.
 */
async function hideWindows(context: BrowserContext): Promise<() => Promise<number>> {
  const worker = context.serviceWorkers().at(-1)!;
  await worker.evaluate(`
    Object.defineProperty(WindowClient.prototype, 'visibilityState', { value: 'hidden' });
    const show = registration.showNotification.bind(registration);
    globalThis.shownCount = 0;
    registration.showNotification = async (...words) => {
      await show(...words);
      shownCount += 1;
    };
  `);
  return () => worker.evaluate('shownCount');
}

test.use({
  permissions: ['notifications'],
  // The headless shell can't show notifications, so the full browser next to it is used.
  launchOptions: { executablePath: process.env['CHROME_BIN']?.replace(/-headless-shell$/, '') },
});

test('shows each message once and as plain text: in the window, while it is hidden, and when it is closed', async ({
  page,
  context,
  service,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await signInForPushes(page, 'anna');
  await bruno.write(BOX, 'Ante <b>12</b> & 13');
  await expect(page.getByRole('listitem').filter({ hasText: 'Cucina famiglia Rossi' })).toContainText(
    'Ante <b>12</b> & 13',
  );

  // A reload or a second window registers the browser again, but not as another one.
  const second = await context.newPage();
  const beside = await openOutsideClient(context);
  const areReached = Promise.all([page, second].map(waitForPushConnection));
  await page.reload();
  await second.goto('');
  await areReached;
  const notificationCount = await hideWindows(context);
  await bruno.write(BOX, 'Nascosto <i>sì</i>');
  const hidden = expect.stringMatching(/^Bruno .*: Nascosto <i>sì<\/i>$/);
  await expect.poll(notificationCount).toBe(1);
  expect(await shown(beside)).toEqual([hidden]);
  const sent = (await service.requests('firebase')).map(({ body }) => body['registration_id']);
  expect(sent).toEqual(Array(3).fill(await registration(second)));

  await page.close();
  await second.close();
  const browser = await context.newCDPSession(beside);
  const registrationId = new Promise<string>((resolve) =>
    browser.on('ServiceWorker.workerRegistrationUpdated', ({ registrations: [found] }) =>
      resolve(found.registrationId),
    ),
  );
  await browser.send('ServiceWorker.enable');
  for (const data of [
    // Pushes without a text show nothing.
    '',
    'no JSON',
    '{"data":{}}',
    '{"data":{"title":"Bruno","message":"Chiuso <u>sì</u>"}}',
    '{"notification":{"title":"Bruno","body":"In altro modo"}}',
  ]) {
    await browser.send('ServiceWorker.deliverPushMessage', {
      origin: service.address,
      registrationId: await registrationId,
      data,
    });
  }
  await expect.poll(notificationCount).toBe(3);
  // The last two notifications arrive at the same time, in any order.
  expect((await shown(beside))?.sort()).toEqual([hidden, 'Bruno: Chiuso <u>sì</u>', 'Bruno: In altro modo']);

  // Browsers let only a real click open a window, so the function that does so is replaced.
  const [worker] = context.serviceWorkers();
  const opened = worker.evaluate(`new Promise(async (resolve) => {
    clients.openWindow = resolve;
    const [notification] = await registration.getNotifications();
    dispatchEvent(Object.assign(new Event('notificationclick'), { notification, waitUntil: () => {} }));
  })`);
  expect(await opened).toBe(`${service.address}/app/`);
  await expect.poll(() => shown(beside)).toHaveLength(2);
});

for (const { event, leave } of [
  { event: 'signing out', leave: signOut },
  {
    event: 'signing out while the service is unreachable',
    leave: async (page: Page) => {
      await page.route('**/server/web/**', (route) => route.abort());
      await signOut(page);
      await expect(loginPage(page)).toBeVisible();
      await page.unrouteAll();
    },
  },
  {
    event: 'signing out while the page is still loading',
    leave: async (page: Page) => {
      await page.route('**/firebase-srv-*', (route) => route.abort());
      await page.reload();
      await signOut(page);
      await expect(loginPage(page)).toBeVisible();
      await page.unrouteAll();
    },
  },
  {
    event: 'the session has expired',
    leave: async (page: Page) => {
      await page.evaluate(() => localStorage.removeItem('cached_user'));
      await page.reload();
    },
  },
  {
    event: 'the window was closed before the end of the sign-out',
    leave: async (page: Page) => {
      await page.evaluate(() => localStorage.clear());
      await page.goto('public/login');
    },
  },
]) {
  test(`after ${event}, the next user gets no notifications of the previous one`, async ({
    page,
    context,
    service,
    signedIn,
  }) => {
    const bruno = await signedIn('bruno');
    await signInForPushes(page, 'anna');
    const annas = await registration(page);
    // An open window keeps its service worker from being removed, so this page is outside the client.
    const beside = await openOutsideClient(context, 'icon-192.png');
    // Browsers hardly render a window that is behind another one.
    await page.bringToFront();
    const notificationCount = await hideWindows(context);
    await bruno.write(BOX, 'Solo per Anna');
    await expect.poll(notificationCount).toBe(1);
    expect(await shown(beside)).toHaveLength(1);

    await leave(page);
    await expect(loginPage(page)).toBeVisible();
    await expect.poll(() => shown(beside)).toBeUndefined();

    await signInForPushes(page, 'carla');
    expect(await registration(page)).not.toBe(annas);
    expect(await shown(beside)).toEqual([]);
    const users = (await service.requests('firebase')).map(({ body }) => body['user_id']);
    expect(new Set(users).size).toBe(2);
  });
}
