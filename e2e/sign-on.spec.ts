import { BrowserContext, Page } from '@playwright/test';

import { expect, openUserMenu, test as base } from './fixtures';

const loginTitle = 'Accedi con il tuo Account';
const confused = 'Scusa, ci siamo confusi';

const endpoint = '**/server/sso/api.php?*';
const command = (name: string) => new RegExp(`/server/sso/api\\.php\\?command=${name}&`);

/** A browser in which another product of the company signs people on and out. */
const test = base.extend<{ signOn: (name?: string) => Promise<void> }>({
  page: async ({ page }, use) => {
    await page.context().route('**/settings.js', (route) =>
      route.fulfill({
        contentType: 'text/javascript',
        body: 'window.vontrelSettings = { SSO_DISABLE: false }',
      }),
    );
    await use(page);
  },
  signOn: async ({ context, service }, use) => {
    await use(async (name) => {
      const reply = await context.request.post(
        `${service.address}/server/sso/api.php?command=${name ? 'login' : 'logout'}`,
        { data: { username: `${name}@vontrel.example`, password: 'demo' } },
      );
      expect(reply.ok()).toBe(true);
    });
  },
});

/** As a browser tells it of a tab that one comes back to. */
const comeBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));

const greeting = (page: Page, text: string) => page.getByRole('heading', { name: text });

async function fillIn(page: Page, name: string, password = 'demo'): Promise<void> {
  await page.getByLabel('La tua email').fill(`${name}@vontrel.example`);
  await page.getByLabel('La tua password').fill(password);
}

/** What was asked of the sign-on, in order. */
function commands(context: BrowserContext): string[] {
  const asked: string[] = [];
  context.on('request', (request) => {
    const name = new URL(request.url()).searchParams.get('command');
    if (name) {
      asked.push(name);
    }
  });
  return asked;
}

test('whoever is signed on is taken to where they were going, in several windows at once', async ({
  page,
  context,
  service,
  signOn,
}) => {
  await signOn('bruno');
  const addresses: string[] = [];
  context.on('request', (request) => addresses.push(request.url()));
  const other = await context.newPage();
  await Promise.all([page.goto('profile/anna-ferri'), other.goto('')]);
  await expect(greeting(page, 'Anna Ferri')).toBeVisible();
  await expect(greeting(other, 'Ciao, Bruno')).toBeVisible();
  await comeBack(page);
  await comeBack(other);
  await page.reload();
  await expect(greeting(page, 'Anna Ferri')).toBeVisible();

  // The token of the sign-on was good for one thing.
  const logins = await service.requests('login');
  const token = String(logins[0].body['myToken']);
  expect(token).toContain('.');
  expect(addresses.filter((address) => address.includes(token))).toEqual([]);
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))).not.toContain(
    token,
  );
});

test('the login form signs on too, refuses as ever, and the way out leads out of both', async ({
  page,
  context,
  service,
}) => {
  const asked = commands(context);
  await page.goto('context/35');
  await fillIn(page, 'anna', 'wrong');
  await page.keyboard.press('Enter');
  const dialog = page.getByRole('alertdialog', { name: 'Errore' });
  await expect(dialog).toBeVisible();
  await page.keyboard.press('Enter');
  await fillIn(page, 'anna');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/context\/35/);
  await openUserMenu(page);

  const told: string[] = [];
  context.on('response', (response) => /logout/.test(response.url()) && told.push(response.url()));
  await page.getByRole('menuitem', { name: 'Esci' }).click();
  await expect(greeting(page, loginTitle)).toBeVisible();
  await expect.poll(async () => (await service.requests('logout'))[0]?.status).toBe(200);
  expect(told[0]).toMatch(command('logout'));
  await page.reload();
  await expect.poll(() => asked.at(-1)).toBe('getUserinfo');
  await expect(greeting(page, loginTitle)).toBeVisible();
});

test('a sign-on that does not hear of the way out brings nobody back', async ({
  page,
  context,
  service,
  signOn,
}) => {
  await signOn('anna');
  await page.goto('');
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
  const other = await context.newPage();
  await other.goto('');
  await expect(greeting(other, 'Ciao, Anna')).toBeVisible();

  await context.route(command('logout'), (route) => route.fulfill({ status: 500 }));
  await (await openUserMenu(page)).getByRole('menuitem', { name: 'Esci' }).click();
  await expect(greeting(page, loginTitle)).toBeVisible();
  await expect.poll(async () => (await service.requests('logout'))[0]?.status).toBe(200);
  for (const window of [page, other]) {
    const known = window.waitForResponse(command('getUserinfo'));
    await window.goto('');
    await (await known).finished();
    await expect(greeting(window, loginTitle)).toBeVisible();
  }
  expect(await service.requests('login')).toHaveLength(1);

  await fillIn(page, 'anna');
  await page.keyboard.press('Enter');
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
});

test('follows who is signed on: another user, then nobody', async ({ page, signOn }) => {
  await signOn('anna');
  await page.goto('profile/carla-conti');
  await expect(page.getByRole('banner').getByRole('button', { name: /^Anna/ })).toBeVisible();
  await signOn('bruno');
  await comeBack(page);
  const dialog = page.getByRole('alertdialog');
  await expect(dialog).toContainText(confused);
  await expect(page.getByText('Anna')).toHaveCount(0);
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('banner').getByRole('button', { name: /^Bruno/ })).toBeVisible();
  await expect(page).toHaveURL(/profile\/carla-conti/);

  await signOn();
  await comeBack(page);
  await expect(greeting(page, loginTitle)).toBeVisible();
  await expect(page.getByText('La sessione è terminata')).toBeVisible();
});

test('a person whom the service refuses is told once, and can sign in as another', async ({
  page,
  service,
  signOn,
}) => {
  await signOn('anna');
  await service.answer({ path: 'login', refuse: { error: 'Account sospeso' }, times: 1 });
  await page.goto('');
  const dialog = page.getByRole('alertdialog', { name: 'Errore' });
  await expect(dialog).toContainText('Account sospeso');
  await page.keyboard.press('Enter');
  const again = page.waitForResponse(command('getUserinfo'));
  await comeBack(page);
  await (await again).finished();
  await fillIn(page, 'bruno');
  await page.keyboard.press('Enter');
  await expect(greeting(page, 'Ciao, Bruno')).toBeVisible();
  expect(await service.requests('login')).toHaveLength(2);
});

test('a session that the service ends at once is not begun again and again', async ({
  page,
  service,
  signOn,
}) => {
  await signOn('anna');
  await service.answer({ path: 'summary/*', status: 401 });
  await service.answer({ path: '*', method: 'GET', status: 401 });
  await page.goto('');
  await expect(page.getByText('La sessione è terminata')).toBeVisible();
  const again = page.waitForResponse(command('getUserinfo'));
  await comeBack(page);
  await (await again).finished();
  await expect(greeting(page, loginTitle)).toBeVisible();
  expect(await service.requests('login')).toHaveLength(1);
});

test('leaves alone who has begun to type', async ({ page, signOn }) => {
  await signOn('anna');
  let release = () => undefined as void;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(command('getUserinfo'), async (route) => {
    await released;
    await route.continue();
  });
  await page.goto('');
  await page.getByLabel('La tua email').pressSequentially('bruno@');
  const answer = page.waitForResponse(command('getUserinfo'));
  release();
  await (await answer).finished();
  await page.keyboard.type('vontrel.example');
  await page.getByLabel('La tua password').fill('demo');
  await page.keyboard.press('Enter');
  await expect(greeting(page, 'Ciao, Bruno')).toBeVisible();
});

test('a sign-on that is down is asked less and less, and nobody waits for it', async ({
  page,
  context,
  signOn,
}) => {
  await signOn('anna');
  await page.goto('');
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();

  await page.clock.install();
  await context.route(endpoint, (route) => route.fulfill({ status: 503 }));
  const asked = commands(context);
  await page.reload();
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
  for (const [tries, pause] of [5, 20, 60, 300].entries()) {
    await expect.poll(() => asked.length).toBe(tries + 1);
    await comeBack(page);
    await page.clock.runFor((pause - 1) * 1000);
    expect(asked).toHaveLength(tries + 1);
    await page.clock.runFor(1000);
  }
  await expect.poll(() => asked.length).toBe(5);
  await page.clock.runFor(3_600_000);
  await comeBack(page);
  expect(asked).toEqual(Array(5).fill('attach'));
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
});

for (const { body, text } of [
  { body: '{"error": "Dominio <b>ignoto</b>"}', text: 'Dominio <b>ignoto</b>' },
  { body: 'alert(1)', text: 'Errore imprevisto' },
]) {
  test(`a sign-on that refuses the question says so once: ${text}`, async ({ page, context }) => {
    await context.route(endpoint, (route) => route.fulfill({ status: 400, body }));
    await page.goto('public/login');
    const dialog = page.getByRole('alertdialog', { name: 'Errore' });
    await expect(dialog).toContainText(text);
    await page.keyboard.press('Enter');
    await comeBack(page);
    await expect(dialog).toHaveCount(0);
  });
}
