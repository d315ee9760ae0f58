/*
 * Tests how the client follows a single sign-on whose user can change without it, in another
 * window or another product. The tests change the sign-on directly through `signOn`, make the page
 * look again with `comeBack`, and compare the greeting on the page with the requests that the
 * service has recorded. Where something must not happen, `askAnew` first waits for the complete
 * answer of the sign-on, so that the check doesn't pass merely because the client hasn't reacted
 * yet.
 */
import { Page, Response } from '@playwright/test';

import { Service, expect, hold, openUserMenu, signOut, test as base } from './fixtures';

const loginTitle = 'Accedi con il tuo Account';
const otherAccount = "è stato effettuato l'accesso con un altro account";

/**
 * The closing `&` ends the name, so a longer command that begins with the same letters doesn't
 * match.
 */
const command = (name: string) => new RegExp(`/server/sso/api\\.php\\?command=${name}&`);

/**
 * Tests run in a company that shares its single sign-on with another product. `signOn` signs a user on without the
 * client, or signs off if called without a name.
 */
const test = base.extend<{ signOn: (name?: string) => Promise<void> }>({
  // The slash at the end is needed: `profile/anna-ferri` is resolved below `/company/`, but
  // without the slash it would replace `company`.
  baseURL: async ({ service }, use) => use(`${service.address}/company/`),
  signOn: async ({ context, service }, use) => {
    await use(async (name) => {
      // Requests of the context share their cookies with its windows, so this changes the session
      // that the pages use.
      const reply = await context.request.post(
        `${service.address}/server/sso/api.php?command=${name ? 'login' : 'logout'}`,
        { form: { username: `${name}@vontrel.example`, password: 'demo' } },
      );
      expect(reply.ok()).toBe(true);
    });
  },
});

/** Simulates that the user returns to the browser tab. */
const comeBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));

/**
 * Waits for the complete response to the next request of this command. Requests cancelled by leaving the page never
 * finish, and don't count.
 */
async function answerTo(name: string, page: Page): Promise<Response> {
  const asked = await page.waitForEvent('requestfinished', (request) => command(name).test(request.url()));
  return (await asked.response())!;
}

/** Performs an action that makes the page ask the sign-on for its user, and returns the response. */
async function askAnew(page: Page, act: () => Promise<unknown>): Promise<Response> {
  // Starts listening before the action, and is awaited only after it. The other way round, a quick
  // answer would be gone before anybody listens.
  const answer = answerTo('getUserinfo', page);
  await act();
  return answer;
}

const greeting = (page: Page, text: string) => page.getByRole('heading', { name: text });

async function fillIn(page: Page, name: string, password = 'demo'): Promise<void> {
  await page.getByLabel('La tua email').fill(`${name}@vontrel.example`);
  await page.getByLabel('La tua password').fill(password);
}

/** Commands sent to the sign-on, in order. */
async function commands(service: Service): Promise<string[]> {
  return (await service.requests('api.php')).map(({ query }) => query['command']);
}

test('opens the requested page after a login in another window', async ({ page, context }) => {
  await page.goto('profile/anna-ferri');
  await expect(page.getByLabel('La tua email')).toBeVisible();
  const other = await context.newPage();
  await other.goto('');
  await fillIn(other, 'bruno');
  await other.keyboard.press('Enter');
  await expect(greeting(other, 'Ciao, Bruno')).toBeVisible();
  // The first window has to notice the login of the second one by itself. Its heading is the name
  // on the requested profile, not that of Bruno, so it shows that the page was kept.
  await page.bringToFront();
  await expect(greeting(page, 'Anna Ferri')).toBeVisible();
});

test('keeps the query of the requested page, without the brand, until the login', async ({ page }) => {
  await page.goto('context/1/people?cluster=pallido&org=22&page=2');
  await expect(greeting(page, loginTitle)).toBeVisible();
  // The target is stored as named parts of the address. `cluster` and `org` are dropped, and
  // `page` stays.
  const target = await page.evaluate(() => JSON.parse(localStorage.getItem('targetState')!));
  expect(target.toParams).toEqual({ type: 'context', uid: '1', appname: 'people', page: '2' });
  // A reload clears the memory of the page, so after it the target can only come from the storage.
  await page.reload();
  await fillIn(page, 'anna');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/context\/1\/people\?page=2$/);
});

test('opens the requested page for a user who is signed on, in several windows at once', async ({
  page,
  context,
  service,
  signOn,
}) => {
  await signOn('bruno');
  const addresses: string[] = [];
  // Listens to the whole context, so it also hears the window that is opened next.
  context.on('request', (request) => addresses.push(request.url()));
  const other = await context.newPage();
  // Both windows load at the same time, so they compete for the same sign-on.
  await Promise.all([page.goto('profile/anna-ferri'), other.goto('')]);
  await expect(greeting(page, 'Anna Ferri')).toBeVisible();
  await expect(greeting(other, 'Ciao, Bruno')).toBeVisible();
  await comeBack(page);
  await comeBack(other);
  await page.reload();
  await expect(greeting(page, 'Anna Ferri')).toBeVisible();

  // The token of the sign-on can be used only once, and must not be stored or appear in a URL.
  const logins = await service.requests('login');
  // A missing token would become the text "undefined", and the checks that it appears nowhere
  // would pass. The expected dot rules that out.
  const token = String(logins[0].body['myToken']);
  expect(token).toContain('.');
  expect(addresses.filter((address) => address.includes(token))).toEqual([]);
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))).not.toContain(
    token,
  );
});

test('the login form signs on as well, and signing out ends both sessions', async ({ page, service }) => {
  await page.goto('context/35');
  await fillIn(page, 'anna', 'wrong');
  await page.keyboard.press('Enter');
  const dialog = page.getByRole('alertdialog', { name: 'Errore' });
  await expect(dialog).toBeVisible();
  // Closes the error, after which the same form must accept the right password.
  await page.keyboard.press('Enter');
  await fillIn(page, 'anna');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/context\/35/);
  await openUserMenu(page);

  await page.getByRole('link', { name: 'Esci' }).click();
  await expect(greeting(page, loginTitle)).toBeVisible();
  // The form can appear before the service has recorded the logout. Until then there is no first
  // entry, and the poll goes on.
  await expect.poll(async () => (await service.requests('logout'))[0]?.status).toBe(200);
  // The pattern puts requests to the sign-on and to the service into one list in the order they
  // were made, and the filter drops other commands. The sign-on has to be left first, then the
  // service.
  const wayOut = (await service.requests(/^(api\.php|logout)$/)).filter(
    ({ path, query }) => path === 'logout' || query['command'] === 'logout',
  );
  expect(wayOut.map(({ path }) => path)).toEqual(['api.php', 'logout']);
  await expect(async () => {
    // May still be the answer to the page before, which is gone.
    const known = await askAnew(page, () => page.reload());
    // An empty answer means that the sign-on knows no user any more.
    expect(await known.text()).toBe('');
  }).toPass();
  await expect(greeting(page, loginTitle)).toBeVisible();
});

test("a user who signs out isn't signed in again even if the sign-on failed to end", async ({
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

  // With its logout failing, the sign-on keeps its session after the service has ended its own, so
  // the client could be told about Anna again.
  await service.answer({ base: 'sign-on', path: 'api.php', action: 'logout', status: 500 });
  await signOut(page);
  await expect(greeting(page, loginTitle)).toBeVisible();
  await expect.poll(async () => (await service.requests('logout'))[0]?.status).toBe(200);
  // The second window hasn't signed out itself, so it must learn from the first one that Anna
  // wants to stay out.
  for (const window of [page, other]) {
    await askAnew(window, () => window.goto(''));
    await expect(greeting(window, loginTitle)).toBeVisible();
  }
  // The only login is the one from the start. Neither opening the second window nor loading both
  // again may add another.
  expect(await service.requests('login')).toHaveLength(1);

  // Only the automatic login is held back. Filling in the form works as usual.
  await fillIn(page, 'anna');
  await page.keyboard.press('Enter');
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
});

test('follows the user of the sign-on when another one signs on or off', async ({ page, signOn }) => {
  await signOn('anna');
  // The profile belongs to a third person, so that "Anna" on the page can only mean the user.
  await page.goto('profile/carla-conti');
  await expect(page.getByRole('banner').getByRole('button', { name: /^Anna/ })).toBeVisible();
  await signOn('bruno');
  await comeBack(page);
  const dialog = page.getByRole('alertdialog');
  await expect(dialog).toContainText(otherAccount);
  // Checked before OK is pressed: while the message is still open, nothing of the former user may
  // be visible.
  await expect(page.getByText('Anna')).toHaveCount(0);
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('banner').getByRole('button', { name: /^Bruno/ })).toBeVisible();
  // The page that Anna has left is none of Bruno's business.
  await expect(greeting(page, 'Ciao, Bruno')).toBeVisible();

  await signOn();
  await comeBack(page);
  await expect(greeting(page, loginTitle)).toBeVisible();
  await expect(page.getByText('La sessione è terminata')).toBeVisible();
});

test('a user whose session has ended elsewhere returns to the page of each window', async ({
  page,
  context,
  signOn,
}) => {
  await signOn('anna');
  const other = await context.newPage();
  for (const [window, address] of [
    [page, 'profile/bruno-marchetti'],
    [other, 'context/110'],
  ] as const) {
    await window.goto(address);
    await expect(window.getByRole('banner').getByRole('button', { name: /^Anna/ })).toBeVisible();
  }
  await signOn();
  for (const window of [page, other]) {
    await comeBack(window);
    await expect(greeting(window, loginTitle)).toBeVisible();
  }
  // Only this window gets the login, and the other one isn't woken with `comeBack`. Each must
  // return to its own address, so one target shared by both windows would fail.
  await fillIn(page, 'anna');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/profile\/bruno-marchetti/);
  await expect(other).toHaveURL(/context\/110/);
});

test('reloads only once if the sign-on and the service use different ids for a user', async ({
  page,
  signOn,
}) => {
  await signOn('anna');
  // The client sees ids that the service doesn't know. The second route puts a known one into the
  // login, so the login works although the ids differ for good.
  await page.route(command('getUserinfo'), async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), id: 'X1', uid: 'x1' } });
  });
  await page.route('**/server/web/login', (route) =>
    route.continue({ postData: { ...route.request().postDataJSON(), uid: 'anna-ferri' } }),
  );
  await page.goto('');
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
  // The difference looks like a change of user, so the first return brings the message and a
  // reload.
  await comeBack(page);
  await expect(page.getByRole('alertdialog')).toContainText(otherAccount);
  await page.keyboard.press('Enter');
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
  // The second return gets the same foreign id, but must have no effect. Waiting for the answer
  // gives the client the chance to react before the menu is opened.
  await askAnew(page, () => comeBack(page));
  await openUserMenu(page);
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
});

test('shows once that the service refuses a user, who can sign in as another one', async ({
  page,
  service,
  signOn,
}) => {
  await signOn('anna');
  // Only the first login is refused, so that Bruno can get in later.
  await service.answer({ path: 'login', refuse: { error: 'Account sospeso' }, times: 1 });
  await page.goto('');
  const dialog = page.getByRole('alertdialog', { name: 'Errore' });
  await expect(dialog).toContainText('Account sospeso');
  await page.keyboard.press('Enter');
  // The sign-on still names Anna here. Asking it again must not lead to another attempt for her.
  await askAnew(page, () => comeBack(page));
  await fillIn(page, 'bruno');
  await page.keyboard.press('Enter');
  await expect(greeting(page, 'Ciao, Bruno')).toBeVisible();
  // One login for Anna, which was refused, and one for Bruno. A repeated attempt or a second
  // message would make it three.
  expect(await service.requests('login')).toHaveLength(2);
});

test("doesn't sign in again and again if the service ends the session at once", async ({
  page,
  service,
  signOn,
}) => {
  await signOn('anna');
  // Only GET requests are answered with 401. The login itself succeeds, and the session seems to
  // end with the first data that the page asks for.
  await service.answer({ path: '*', method: 'GET', status: 401 });
  await page.goto('');
  await expect(page.getByText('La sessione è terminata')).toBeVisible();
  await askAnew(page, () => comeBack(page));
  await expect(greeting(page, loginTitle)).toBeVisible();
  // The sign-on would offer Anna each time, so a client that simply followed it would go on
  // signing in without end.
  expect(await service.requests('login')).toHaveLength(1);
});

for (const { late, address } of [
  { late: 'the sign-on', address: '**/api.php?command=getUserinfo&*' },
  { late: 'the service', address: '**/server/web/login' },
]) {
  test(`keeps text typed into the login form before ${late} answers`, async ({ page, signOn }) => {
    await signOn('anna');
    const answer = await hold(page, address);
    // Registered before the navigation, so that the request can't slip by. Once it has been sent,
    // the form is used while its answer is held back.
    const asked = page.waitForRequest(address);
    await page.goto('');
    await asked;
    await page.getByLabel('La tua email').pressSequentially('bruno@');
    await answer();
    // Types through the keyboard instead of the field, so the second half of the address arrives
    // only if the late answer has left both the text and the focus in place. A form drawn anew
    // would lose one or the other.
    await page.keyboard.type('vontrel.example');
    await page.getByLabel('La tua password').fill('demo');
    await page.keyboard.press('Enter');
    await expect(greeting(page, 'Ciao, Bruno')).toBeVisible();
  });
}

test('asks an unreachable sign-on less and less often, without blocking the page', async ({
  page,
  service,
  signOn,
}) => {
  await signOn('anna');
  // The page has to load with the replaced clock, or its timers would run in real time.
  await page.clock.install();
  await page.goto('');
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();

  await service.answer({ base: 'sign-on', path: 'api.php', status: 503 });
  // Commands up to here belong to the normal start. `asked` skips them and returns only what was
  // sent to the failing sign-on.
  const before = (await commands(service)).length;
  const asked = async () => (await commands(service)).slice(before);
  // The first answer is held back until the clock stands still, because the first pause begins
  // with it. That the greeting appears meanwhile shows that the page doesn't wait for the sign-on.
  const firstAnswer = await hold(page, '**/api.php?command=attach&*');
  let answer = answerTo('attach', page);
  await page.reload();
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
  // From here on, time passes only through `runFor`, however slow the machine is.
  await page.clock.pauseAt(Date.now() + 1000);
  await firstAnswer();
  for (const [tries, pause] of [5, 20, 60, 300].entries()) {
    // The client waits `pause` seconds after each response before it tries again.
    await answer;
    // Listens for the next attempt before the clock moves, since the last second of the pause sets
    // it off.
    answer = answerTo('attach', page);
    await comeBack(page);
    // One second before the end, nothing new may have been sent, not even because of `comeBack`.
    // With a pause of 20, the count is still 2 after 19 seconds, and the twentieth brings the
    // third attempt.
    await page.clock.runFor((pause - 1) * 1000);
    expect(await asked()).toHaveLength(tries + 1);
    await page.clock.runFor(1000);
  }
  await answer;
  await page.clock.runFor(3_600_000);
  await comeBack(page);
  // The first attempt and one after each of the four pauses make five. After that, neither an hour
  // nor another return adds one.
  expect(await asked()).toEqual(Array(5).fill('attach'));
  await expect(greeting(page, 'Ciao, Anna')).toBeVisible();
});

// The first text must appear with its tags, since the visible text is compared: markup from the
// sign-on isn't interpreted. An answer without an `error` gets a general text instead.
for (const { body, text } of [
  { body: { error: 'Dominio <b>ignoto</b>' }, text: 'Dominio <b>ignoto</b>' },
  { body: 'Bad request', text: 'Errore imprevisto. Riprova' },
]) {
  test(`shows an error of the sign-on only once: ${text}`, async ({ page, service }) => {
    await service.answer({ base: 'sign-on', path: 'api.php', status: 400, body });
    await page.goto('public/login');
    const dialog = page.getByRole('alertdialog', { name: 'Errore' });
    await expect(dialog).toContainText(text);
    await page.keyboard.press('Enter');
    await comeBack(page);
    await expect(dialog).toHaveCount(0);
  });
}

test('an invited person who signs up is signed on, and gets to the dashboard', async ({ page, service }) => {
  // Leaves a requested page behind, which must not be opened after the sign-up: the new user has
  // to get to the dashboard.
  await page.goto('context/35');
  await expect(greeting(page, loginTitle)).toBeVisible();
  await page.goto('public/signup/demo/invito');
  await page.getByLabel('Il tuo nome').fill('Marta');
  await page.getByLabel('Il tuo cognome').fill('Neri');
  await page.getByLabel('Scegli una password').fill('segreta');
  await page.getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Registrati ora!' }).click();
  await expect(greeting(page, 'Ciao, Marta')).toBeVisible();
  expect(await service.requests('login-mobile')).toEqual([]);
});
