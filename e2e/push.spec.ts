import type { BrowserContext, Page } from '@playwright/test';

import { test } from './callers';
import { expect, openUserMenu, signIn } from './fixtures';

/** "Ferri Arredi" > "Commesse" > "Cucina famiglia Rossi", which Anna and Bruno belong to. */
const BOX = 110;

const loginPage = (page: Page) => page.getByRole('heading', { name: 'Accedi con il tuo Account' });
const signOut = async (page: Page) =>
  (await openUserMenu(page)).getByRole('menuitem', { name: 'Esci' }).click();

const registration = (page: Page) => page.evaluate(() => localStorage.getItem('toldDevice'));

/** From then on the provider that the service plays has a way to this window. */
async function reached(page: Page): Promise<void> {
  const socket = await page.waitForEvent('websocket', (opened) => opened.url().endsWith('/live/app/push'));
  await socket.waitForEvent('framereceived', ({ payload }) => payload.includes('subscription_succeeded'));
}

/** Signs in, and waits until pushes come. */
async function takePushes(page: Page, name: string): Promise<void> {
  const isReached = reached(page);
  await signIn(page, name);
  await isReached;
  await expect.poll(() => registration(page)).not.toBeNull();
}

/** A page of the same origin that is none of the client's. */
async function lookOn(context: BrowserContext, address = '/legal/terms'): Promise<Page> {
  const page = await context.newPage();
  await page.goto(address);
  return page;
}

/** What the browser shows outside its windows. Nothing at all when it takes no pushes any more. */
const shown = (page: Page) =>
  page.evaluate(async () => {
    const worker = await navigator.serviceWorker.getRegistration('/app/push/');
    return (await worker?.getNotifications())?.map(({ title, body }) => `${title}: ${body}`);
  });

/**
 * No headless browser hides a window: its worker is told that they all are. Hands back how many notifications it has
 * shown since. To ask the browser itself before one stands there may lose it.
 */
async function hideWindows(context: BrowserContext): Promise<() => Promise<number>> {
  const worker = context.serviceWorkers().at(-1)!;
  await worker.evaluate(`
    Object.defineProperty(WindowClient.prototype, 'visibilityState', { value: 'hidden' });
    const show = registration.showNotification.bind(registration);
    globalThis.told = 0;
    registration.showNotification = async (...words) => {
      await show(...words);
      told += 1;
    };
  `);
  return () => worker.evaluate('told');
}

test.use({
  permissions: ['notifications'],
  // The small headless browser shows no notifications; the full one lies beside it.
  launchOptions: { executablePath: process.env['CHROME_BIN']?.replace(/-headless-shell$/, '') },
});

test('a message is told once, as text: in the window, while that is hidden, and without any', async ({
  page,
  context,
  service,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await takePushes(page, 'anna');
  await bruno.write(BOX, 'Ante <b>12</b> & 13');
  await expect(page.getByRole('listitem').filter({ hasText: 'Cucina famiglia Rossi' })).toContainText(
    'Ante <b>12</b> & 13',
  );

  // Neither a reload nor a second window is another browser.
  const second = await context.newPage();
  const beside = await lookOn(context);
  const areReached = Promise.all([page, second].map(reached));
  await page.reload();
  await second.goto('');
  await areReached;
  const told = await hideWindows(context);
  await bruno.write(BOX, 'Nascosto <i>sì</i>');
  const hidden = expect.stringMatching(/^Bruno .*: Nascosto <i>sì<\/i>$/);
  await expect.poll(told).toBe(1);
  expect(await shown(beside)).toEqual([hidden]);
  expect(await service.requests('firebase')).toHaveLength(1);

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
    // Without words there is nothing to tell.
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
  await expect.poll(told).toBe(3);
  expect(await shown(beside)).toEqual([hidden, 'Bruno: Chiuso <u>sì</u>', 'Bruno: In altro modo']);

  // Only the browser's own tap may open a window.
  const [worker] = context.serviceWorkers();
  const opened = worker.evaluate(`new Promise(async (resolve) => {
    clients.openWindow = resolve;
    const [notification] = await registration.getNotifications();
    dispatchEvent(Object.assign(new Event('notificationclick'), { notification, waitUntil: () => {} }));
  })`);
  expect(await opened).toBe(`${service.address}/app/`);
  await expect.poll(() => shown(beside)).toHaveLength(2);
});

for (const { road, leave } of [
  { road: 'signing out', leave: signOut },
  {
    road: 'signing out while the service is down',
    leave: async (page: Page) => {
      await page.route('**/server/web/**', (route) => route.abort());
      await signOut(page);
      await expect(loginPage(page)).toBeVisible();
      await page.unrouteAll();
    },
  },
  {
    road: 'signing out as soon as the page is there',
    leave: async (page: Page) => {
      await page.route('**/firebase-srv-*', (route) => route.abort());
      await page.reload();
      await signOut(page);
      await expect(loginPage(page)).toBeVisible();
      await page.unrouteAll();
    },
  },
  {
    road: 'a session that ran out',
    leave: async (page: Page) => {
      await page.evaluate(() => localStorage.removeItem('cached_user'));
      await page.reload();
    },
  },
  {
    road: 'a window that was closed too early',
    leave: async (page: Page) => {
      await page.evaluate(() => localStorage.clear());
      await page.goto('public/login');
    },
  },
]) {
  test(`after ${road} the next user sees no message of the one before`, async ({
    page,
    context,
    service,
    signedIn,
  }) => {
    const bruno = await signedIn('bruno');
    await takePushes(page, 'anna');
    const annas = await registration(page);
    // A worker that serves a window can't be removed as long as that is open.
    const beside = await lookOn(context, 'icon-192.png');
    const told = await hideWindows(context);
    await bruno.write(BOX, 'Solo per Anna');
    await expect.poll(told).toBe(1);
    expect(await shown(beside)).toHaveLength(1);

    await leave(page);
    await expect(loginPage(page)).toBeVisible();
    await expect.poll(() => shown(beside)).toBeUndefined();

    await takePushes(page, 'carla');
    expect(await registration(page)).not.toBe(annas);
    expect(await shown(beside)).toEqual([]);
    const users = (await service.requests('firebase')).map(({ body }) => body['user_id']);
    expect(new Set(users).size).toBe(2);
  });
}

test("the provider's own library registers the browser too", async ({ page, service }) => {
  const project = {
    apiKey: 'key',
    projectId: 'vontrel',
    appId: '1:2:web:3',
    messagingSenderId: '2',
    vapidKey: 'BPublicKey',
  };
  await page.route('**/settings.js', (route) =>
    route.fulfill({ body: `window.vontrelSettings = ${JSON.stringify({ PUSH_PROJECT: project })}` }),
  );
  // What it would ask of the browser's maker and of its own hosts.
  await page.addInitScript(() => {
    PushManager.prototype.subscribe = async () =>
      ({
        endpoint: 'https://push.example/1',
        getKey: () => new Uint8Array(16).buffer,
      }) as unknown as PushSubscription;
  });
  const answers = {
    'firebaseinstallations.googleapis.com': {
      fid: 'd1234567890123456789ab',
      refreshToken: 'refresh',
      authToken: { token: 'auth', expiresIn: '604800s' },
    },
    'fcmregistrations.googleapis.com': { token: 'from-the-library' },
  };
  for (const [host, json] of Object.entries(answers)) {
    await page.route(`https://${host}/**`, (route) => route.fulfill({ json }));
  }
  await signIn(page, 'anna');
  await expect.poll(() => registration(page)).toBe('from-the-library');
  expect((await service.requests('firebase'))[0].body).toEqual({
    user_id: '1',
    registration_id: 'from-the-library',
    device_type: 'BROWSER',
  });
});

/** What comes of each question that the browser is told to ask, and after how many milliseconds. */
type Answers = readonly (readonly [NotificationPermission, number])[];

/** A browser whose user answers like this. Hands back how often that was asked. */
async function answering(page: Page, answers: Answers): Promise<() => number> {
  let asked = 0;
  await page.exposeFunction('answerQuestion', () => answers[asked++]);
  await page.addInitScript(() => {
    // It lasts as long as the window, as an answer does.
    const permission = () => (window.name || 'default') as NotificationPermission;
    Object.defineProperty(Notification, 'permission', { get: permission });
    Notification.requestPermission = async () => {
      const { answerQuestion } = window as unknown as { answerQuestion(): Promise<Answers[number]> };
      const [answer, delay] = await answerQuestion();
      await new Promise((resolve) => setTimeout(resolve, delay));
      return (window.name = answer) as NotificationPermission;
    };
    navigator.permissions.query = async () => ({ state: permission() }) as unknown as PermissionStatus;
  });
  return () => asked;
}

const offer = (page: Page) => page.getByRole('alertdialog', { name: 'Nuovi messaggi' });

for (const { title, answers, isOffered } of [
  { title: 'says no', answers: [['denied', 400]], isOffered: false },
  { title: "closes the browser's question", answers: [['default', 400]], isOffered: false },
  { title: 'wants no tap for it', answers: [['default', 0]], isOffered: true },
] satisfies { title: string; answers: Answers; isOffered: boolean }[]) {
  test(`whoever ${title} is never asked again`, async ({ page, service }) => {
    const asked = await answering(page, answers);
    await signIn(page, 'anna');
    if (isOffered) {
      await offer(page).getByRole('button', { name: 'No, grazie' }).click();
    }
    await expect.poll(() => page.evaluate(() => window.name)).toBe(answers[0][0]);
    await signOut(page);
    await expect(loginPage(page)).toBeVisible();

    await page.clock.install();
    await signIn(page, 'bruno');
    await page.clock.runFor(5000);
    await expect(page.getByRole('alertdialog')).toBeHidden();
    expect(asked()).toBe(1);
    expect(await service.requests('firebase')).toHaveLength(0);
  });
}

test('a browser that asks only after a tap is offered one', async ({ page }) => {
  const asked = await answering(page, [
    ['default', 0],
    ['granted', 0],
  ]);
  await signIn(page, 'anna');
  await offer(page).getByRole('button', { name: 'Sì, grazie' }).click();
  await expect.poll(() => registration(page)).not.toBeNull();
  expect(asked()).toBe(2);
});
