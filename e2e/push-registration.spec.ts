/*
 * Tests when the client asks for permission to notify and how a granted permission turns into a
 * registration. The browser's permission API is replaced by a scripted list of answers, and a
 * counter in the page says how many of them have been used. Tests script the answers before
 * signing in, wait for the counter, and then look at the menu, at the id in `localStorage` or at
 * the requests that reached the service.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, signOut, test } from './fixtures';

/**
 * Gives null until the client has stored an id, so callers poll it.
 */
const registration = (page: Page) => page.evaluate(() => localStorage.getItem('phogeGapDeviceId'));

/** The user's answer to each permission request of the browser, and its delay in milliseconds. */
type Answers = readonly (readonly [NotificationPermission, number])[];

/** Simulates a browser whose user gives these answers to permission requests. The returned function counts them. */
async function answerPermissionRequests(page: Page, answers: Answers): Promise<() => Promise<number>> {
  // Init scripts run on navigation, before the page's own scripts. So this must be called before
  // signing in, and a reload installs the same replacements again.
  await page.addInitScript((answers) => {
    // Counted in `window.name`, which survives a reload.
    const answered = () => Number(window.name);
    // The state is that of the last answer given. With the answers default, default, granted it's
    // 'default' up to the second answer and 'granted' after the third. Requests beyond the list
    // also end as 'default'.
    const permission = () => answers[answered() - 1]?.[0] ?? 'default';
    Object.defineProperty(Notification, 'permission', { get: permission });
    Notification.requestPermission = async () => {
      const delay = answers[answered()]?.[1];
      if (delay) {
        // The counter rises only after the delay, so a test that sees 1 knows that the question
        // has been answered and isn't just open.
        await new Promise((resolve) => setTimeout(resolve, delay));
      }
      window.name = String(answered() + 1);
      return permission();
    };
    // Must agree with `Notification.permission`, whichever of the two the client reads. It ignores
    // which permission is asked for.
    navigator.permissions.query = async () => ({ state: permission() }) as unknown as PermissionStatus;
  }, answers);
  return () => page.evaluate(() => Number(window.name));
}

test("registers the browser with the push provider's own library", async ({ page, service }) => {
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
  // Simulates the requests to the browser's push service and to the library's own servers.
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
  // Each host gives the same JSON for any path, so the library runs its own code and only its
  // network traffic is simulated.
  for (const [host, json] of Object.entries(answers)) {
    await page.route(`https://${host}/**`, (route) => route.fulfill({ json }));
  }
  await answerPermissionRequests(page, [['granted', 0]]);
  await signIn(page, 'anna');
  await expect.poll(() => registration(page)).toBe('from-the-library');
  const sent = { user_id: '1', registration_id: 'from-the-library', device_type: 'BROWSER' };
  // Compares the whole list, so two requests at that moment wouldn't match.
  await expect.poll(async () => (await service.requests('firebase')).map(({ body }) => body)).toEqual([sent]);
});

/** The question in the menu of the latest messages, for browsers that ask for permission only after a click. */
const offer = (page: Page) =>
  page.getByRole('group', { name: 'Vuoi ricevere una notifica per ogni nuovo messaggio?' });
const openMessages = (page: Page) =>
  page.getByRole('banner').getByRole('button', { name: 'Messaggi' }).click();

// The last two cases give the same answer and differ only in its delay: 'default' after 400 ms
// counts as the user's decision, while an immediate 'default' leads to the offer in the menu.
for (const { title, answers, isOffered } of [
  { title: 'refuses notifications', answers: [['denied', 400]], isOffered: false },
  { title: "closes the browser's question unanswered", answers: [['default', 400]], isOffered: false },
  { title: 'declines the offer to turn them on', answers: [['default', 0]], isOffered: true },
] satisfies { title: string; answers: Answers; isOffered: boolean }[]) {
  test(`a user who ${title} isn't asked again`, async ({ page, service }) => {
    const answered = await answerPermissionRequests(page, answers);
    // Installed before the page loads, so that the client's timers run on the clock that is moved
    // forward below.
    await page.clock.install();
    await signIn(page, 'anna');
    await expect.poll(answered).toBe(1);
    if (isOffered) {
      await openMessages(page);
      await offer(page).getByRole('button', { name: 'No, grazie' }).click();
    }
    await signOut(page);
    await expect(page.getByLabel(/password/i)).toBeVisible();

    await signIn(page, 'bruno');
    // Fires timers of the next five seconds at once. A late second request would otherwise come
    // after the checks and go unnoticed.
    await page.clock.runFor(5000);
    await openMessages(page);
    // Proves that the menu is open; the offer would count as hidden in a closed menu too.
    await expect(page.getByRole('link', { name: 'Vedi tutti i messaggi' })).toBeVisible();
    await expect(offer(page)).toBeHidden();
    expect(await answered()).toBe(1);
    expect(await service.requests('firebase')).toHaveLength(0);
  });
}

test('browsers that ask for permission only after a click get a button in a menu, until the user has answered', async ({
  page,
}) => {
  // Used up in this order: at sign-in, after the reload, and by the click on the button.
  const answered = await answerPermissionRequests(page, [
    ['default', 0],
    ['default', 0],
    ['granted', 0],
  ]);
  await signIn(page, 'anna');
  await expect.poll(answered).toBe(1);
  // Nothing covers the page, and looking at the menu is no answer.
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await openMessages(page);
  await expect(offer(page)).toBeVisible();
  // The counter outlives the reload, so the new page takes the second answer and not the first one
  // again.
  await page.reload();
  await expect.poll(answered).toBe(2);
  await openMessages(page);
  await offer(page).getByRole('button', { name: 'Attiva le notifiche' }).click();
  await expect.poll(() => registration(page)).not.toBeNull();
  expect(await answered()).toBe(3);
});
