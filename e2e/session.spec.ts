/*
 * Drives a browser through sign-in, sign-out and expired sessions, and checks what the page shows,
 * what stays in web storage and which requests reached the service. Sessions end here by the
 * logout link, by removing stored entries, by a single 401 answer or by moving the clock. Pages
 * opened from one browser context act as several windows of the same visitor: they share
 * localStorage, but each has its own sessionStorage. Answers are set on the service before the
 * action that sends the request, since they apply to requests still to come.
 */
import { Page } from '@playwright/test';

import { button, compose, messageText, startWriting } from './composing';
import {
  enter,
  expect,
  follow,
  holdBack,
  openUserMenu,
  signIn,
  signOut,
  submitLogin,
  test,
} from './fixtures';

/**
 * Seeing this heading is how the tests recognise a signed-out window. It is expected in Italian
 * even after the user has switched to English.
 */
const loginTitle = 'Accedi con il tuo Account';

/** Names of what the client stores, in local or session storage. */
const STORED_KEYS =
  `authToken cached_user localStorageExpirations writer sessionRanOut LANG_CODE loginUsername
  clusterInfo organizationInfo defaultCluster selectedApp messagesHidden userMetadata intercom_oxel_tour_code
  search_history app_search_history kmx_selected_doc_type morvikFilterDate reigister-with-email
  unfinishedPayments purchases purchase afterPurchase organizationUnderWay targetState newdraft places readingPlace
  backUrl backState serviceProviderId defaultClusterFromPublic leftReleases`.split(/\s+/);

/** Names of all items in the browser's storage. */
const stored = (page: Page) =>
  page.evaluate(() => [...Object.keys(localStorage), ...Object.keys(sessionStorage)]);

test('signs in by keyboard, changes the language, and signing out removes all stored data', async ({
  page,
  service,
}) => {
  await page.goto('');
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
  // Only the first field is focused by the test. Tab must then reach the password and Enter must
  // send the form, so anything focusable placed between the two fields breaks this.
  await page.getByLabel('La tua email').focus();
  await page.keyboard.type('anna@vontrel.example');
  await page.keyboard.press('Tab');
  await page.keyboard.type('demo');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();

  await (await openUserMenu(page)).getByRole('button', { name: 'English' }).click();
  await expect(page.getByRole('heading', { name: 'Hello, Anna' })).toBeVisible();
  // The reload drops what the page holds in memory, so the choice of language has to outlast it.
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Hello, Anna' })).toBeVisible();

  await (await openUserMenu(page)).getByRole('link', { name: 'Logout' }).click();
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
  // The comparison is exact: a new entry that survives signing out fails here, even if STORED_KEYS
  // doesn't name it. Sorting removes the storage order, and capitals sort before small letters,
  // hence LANG_CODE comes first.
  expect((await stored(page)).sort()).toEqual(['LANG_CODE', 'clusterInfo']);
  expect((await service.requests('logout'))[0].headers['authentication']).toContain('anna');

  // The previous history entry dates from Anna's session and must not bring her page back.
  await page.goBack();
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
  await signIn(page, 'bruno');
  await expect(page.getByRole('banner').getByText('Anna')).toHaveCount(0);
});

test('shows why a login failed, and the form can be sent again', async ({ page, service }) => {
  await page.goto('public/login');
  const login = page.getByRole('button', { name: 'Accedi' });
  await login.click();
  await expect(page.getByRole('alert')).toHaveText('Compila tutti i campi.');
  // An empty form is refused in the page itself, without a request.
  expect(await service.requests('login-mobile')).toHaveLength(0);

  await page.getByLabel('La tua email').fill('anna@vontrel.example');
  await expect(page.getByRole('alert')).toBeHidden();
  await page.getByLabel('La tua password').fill('demo');
  const dialog = page.getByRole('alertdialog', { name: 'Errore' });
  // Each answer serves one request, so the login after the loop gets the normal reply. In the
  // first case the tags are part of the expected text: if the page rendered the message as HTML,
  // they would be missing. A dropped connection and a 200 with an empty body both lead to the
  // general message, while a 500 shows the error it carries.
  for (const { answer, text } of [
    { answer: { refuse: { error: 'Il <b>server</b> dice no' } }, text: 'Il <b>server</b> dice no' },
    { answer: { drop: true }, text: 'Accesso non riuscito. Riprova' },
    { answer: { status: 200, body: {} }, text: 'Accesso non riuscito. Riprova' },
    { answer: { status: 500, body: { error: 'Manutenzione' } }, text: 'Manutenzione' },
  ]) {
    await service.answer({ path: 'login-mobile', times: 1, ...answer });
    await login.click();
    await expect(dialog).toContainText(text);
    await page.keyboard.press('Enter');
    await expect(dialog).toBeHidden();
    // Closing the dialog by keyboard has to return the focus to the button that led to it.
    await expect(login).toBeFocused();
  }
  await login.click();
  await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();
});

// The first four values are valid JSON of unexpected shapes, with null at several depths; the last
// one makes JSON.parse throw. The key "22" equals the org number in an address opened below.
for (const damaged of ['{}', '[null]', '"x"', '{"state":null,"history":[null],"22":null}', 'no JSON']) {
  test(`damaged stored data never keeps anybody from signing in and working: ${damaged}`, async ({
    page,
  }) => {
    // Writes the damaged value under every listed key except the spared ones, in both storages.
    // The inner function runs in the browser and can't see variables of the test, so value and
    // keys are passed as an argument; "as const" keeps them a typed pair.
    const damage = (spared: string[]) =>
      page.evaluate(
        ([value, keys]) => {
          for (const storage of [localStorage, sessionStorage]) {
            for (const key of keys) {
              storage.setItem(key, value);
            }
          }
        },
        [damaged, STORED_KEYS.filter((key) => !spared.includes(key))] as const,
      );
    // Storage belongs to an origin, so the site must be open before anything can be written. The
    // reload then starts the app on the damaged values.
    await page.goto('public/login');
    await damage([]);
    await page.reload();
    await signIn(page, 'anna');
    await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();
    // This time the user is already signed in, and these four entries stay intact because the
    // pages below are expected to open without a new login.
    await damage(['authToken', 'cached_user', 'localStorageExpirations', 'writer']);
    for (const [address, name] of [
      ['', 'Ciao, Anna'],
      ['context/110/group', 'Cucina famiglia Rossi'],
      ['create-organization?cluster=pallido&org=22', 'Seleziona un piano'],
      ['create-organization?cluster=pallido', "Crea un'Organizzazione"],
    ]) {
      await page.goto(address);
      // Several headings may match, and an assertion on one element fails in that case without
      // first().
      await expect(page.getByRole('heading', { name }).first()).toBeVisible();
    }
    await signOut(page);
    await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
  });
}

test('an expired session leads to the login page, a valid one opens any URL', async ({ page, service }) => {
  await signIn(page, 'anna');
  const other = await page.context().newPage();
  await other.goto('profile/anna-ferri');
  await expect(other.getByRole('heading', { name: 'Anna Ferri' })).toBeVisible();

  // The browser reports a storage change only to other windows, not to the one that made it. Both
  // are expected to end at the login page, so this window has to notice in another way.
  await page.evaluate(() => localStorage.removeItem('cached_user'));
  for (const window of [other, page]) {
    await expect(window.getByRole('heading', { name: loginTitle })).toBeVisible();
  }
  expect(await stored(other)).not.toContain('authToken');
  // The login page may appear before the logout request is recorded. Until then the list is empty
  // and the expression gives undefined, so the poll goes on.
  await expect.poll(async () => (await service.requests('logout'))[0]?.status).toBe(200);

  await signIn(page, 'anna');
  // Leave both pages first: the new clock can't cancel what they have scheduled before.
  await other.close();
  await page.goto('about:blank');
  // Thirteen hours pass at once, while the stored sign-in stays as it was. The next address is
  // loaded under the new time.
  await page.clock.setSystemTime(Date.now() + 13 * 60 * 60 * 1000);
  await page.goto('context/152');
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
});

test('a link opens after the login, even if the visitor first had trouble with the password', async ({
  page,
}) => {
  await page.goto('context/1/people?page=2');
  await submitLogin(page, 'anna', 'wrong');
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await page.getByRole('link', { name: 'Hai dimenticato la password?' }).click();
  // Without "exact", the name would match any link whose text contains "Accedi".
  await page.getByRole('link', { name: 'Accedi', exact: true }).click();
  await submitLogin(page, 'anna');
  // The query must survive too: the pattern ends right after page=2.
  await expect(page).toHaveURL(/context\/1\/people\?page=2$/);
});

test('the user of an expired session returns to the page and its unsent text, anybody else begins at home', async ({
  page,
  service,
}) => {
  const address = /context\/110\/people\?q=Bruno$/;
  const text = 'Porto io il furgone';
  // Ends the session at the moment of sending, so the message is still unsent when the login is
  // asked for. The 401 is given once, which leaves later requests unaffected. The message form
  // must be open and filled.
  const expire = async () => {
    await service.answer({ path: 'message/messageUpdate', status: 401, times: 1 });
    await button(page, 'INVIA').click();
    await expect(page.getByText('La sessione è terminata')).toBeVisible();
  };
  await signIn(page, 'anna');
  await follow(page, 'context/110/people?q=Bruno');
  await page.getByRole('heading', { name: 'Cucina famiglia Rossi' }).waitFor();
  await compose(page, text, 'Membri');
  await expire();
  await submitLogin(page, 'anna');
  await expect(page).toHaveURL(address);
  // The login page is skipped.
  await page.goBack();
  await expect(page).toHaveURL(address);
  await page.getByRole('heading', { name: 'Cucina famiglia Rossi' }).waitFor();
  await startWriting(page);
  await expect(messageText(page)).toHaveValue(text);

  // The restored text is sent without typing it again. This time Bruno signs in, and he must land
  // on his own home page instead of Anna's address.
  await expire();
  await submitLogin(page, 'bruno');
  await expect(page.getByRole('heading', { name: 'Ciao, Bruno' })).toBeVisible();
});

for (const { form, name, address, path, fill, send, result } of [
  {
    form: 'a new organization',
    name: 'ugo',
    address: 'create-organization?cluster=pallido',
    path: 'organization/create',
    fill: async (page: Page) => {
      await page.getByLabel("Nome dell'organizzazione").fill('Vela');
      await page.getByLabel('Email di fatturazione').fill('conti@vela.example');
      await page.getByRole('checkbox').check();
    },
    send: 'Crea Organizzazione',
    result: 'Seleziona un piano',
  },
  {
    form: 'a new seller',
    name: 'anna',
    address: 'service-provider/new',
    path: 'service-provider',
    fill: async (page: Page) => {
      // The first click leads from step 1 to step=2, the fifth to step=6. Waiting for the URL
      // after each click keeps the next one from hitting the step that is just being left.
      for (let step = 2; step <= 6; step += 1) {
        await page.getByRole('button', { name: 'Prossimo' }).click();
        await expect(page).toHaveURL(new RegExp(`step=${step}`));
      }
    },
    send: 'Crea',
    result: 'Profilo Service Provider creato.',
  },
]) {
  test(`${form} that was being created when the session ended is created once, and leads on after the login`, async ({
    page,
    service,
  }) => {
    await enter(page, name, address);
    await fill(page);
    // The answer to the POST is kept waiting until answer() is called below, so the session ends
    // while the creation is still under way.
    const answer = await holdBack(page, { method: 'POST', path }, true);
    await page.getByRole('button', { name: send }).click();
    const other = await page.context().newPage();
    await other.goto('');
    await expect(other.getByRole('heading', { name: new RegExp(name, 'i') })).toBeVisible();
    // Set only after the second window has finished opening; otherwise one of its own first GET
    // requests could use up the single 401.
    await service.answer({ path: '*', method: 'GET', status: 401, times: 1 });
    await follow(other, 'profile/bruno-marchetti');
    await submitLogin(page, name);
    // After the login the first request is still pending, so the button must stay disabled, or a
    // second click could create a duplicate.
    await expect(page.getByRole('button', { name: send })).toHaveAttribute('aria-disabled');
    await answer();
    await expect(page.getByRole('heading', { name: result })).toBeVisible();
    const sent = await service.requests(path);
    // Other methods may use the same path, so only POST requests are counted.
    expect(sent.filter(({ method }) => method === 'POST')).toHaveLength(1);
  });
}

test('after signing out, the next login begins at home in every window', async ({ page }) => {
  // This window doesn't hear that the other one signs out, like one that the browser has frozen.
  await page.addInitScript(() =>
    addEventListener('storage', (event) => event.stopImmediatePropagation(), { capture: true }),
  );
  await signIn(page, 'anna');
  await follow(page, 'context/110/people');
  const link = page.getByRole('link', { name: 'Gruppi' }).first();
  await expect(link).toBeVisible();
  const other = await page.context().newPage();
  // Two addresses are visited while signed in, so that the history holds pages to go back to after
  // signing out.
  await other.goto('context/1/people');
  await expect(other.getByRole('heading', { name: 'Ferri Arredi' })).toBeVisible();
  await other.goto('context/110/people');
  await signOut(other);
  await expect(other.getByRole('heading', { name: loginTitle })).toBeVisible();
  // The browser has to load the second page again.
  for (let pages = 0; pages < 2; pages += 1) {
    await other.goBack();
    await expect(other).toHaveURL(/login/);
  }

  await page.bringToFront();
  // This window still shows Anna's page. The click must lead to the login, and Bruno must then
  // start at home, not at the link's target. The other window has to follow his sign-in by itself.
  await link.click();
  await submitLogin(page, 'bruno');
  for (const window of [page, other]) {
    await expect(window.getByRole('heading', { name: 'Ciao, Bruno' })).toBeVisible();
  }
});

test("another user's sign-in replaces everything shown in an open window", async ({ page }) => {
  await signIn(page, 'anna');
  const other = await page.context().newPage();
  await other.goto('');
  await signOut(other);
  for (const window of [other, page]) {
    await expect(window.getByRole('heading', { name: loginTitle })).toBeVisible();
  }
  await signIn(other, 'bruno');
  // Nothing was done in this window since Anna signed in: it has to pick up both the sign-out and
  // the new user from the other one.
  await expect(page.getByRole('heading', { name: 'Ciao, Bruno' })).toBeVisible();
});

test('a first sign-in leads to the onboarding, also on the page that waits for somebody else', async ({
  page,
  service,
}) => {
  await signIn(page, 'anna');
  // Anna's session ends on the way to this page, so the login page holds an address meant for her.
  // Elena must get neither that address nor the usual home page.
  await service.answer({ path: 'context/101/groups', status: 401, times: 1 });
  await follow(page, 'context/101/group');
  await submitLogin(page, 'elena');
  await expect(page).toHaveURL(/signup\/#\/create-organization$/);
});

test('going back to the login page recognises a sign-in made in another window', async ({ page }) => {
  await signIn(page, 'anna');
  await signOut(page);
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
  await signIn(await page.context().newPage(), 'bruno');
  // The window was left on the login page while Bruno signed in elsewhere, so it must look up the
  // current user anew.
  await page.goBack();
  await expect(page.getByRole('heading', { name: 'Ciao, Bruno' })).toBeVisible();
});

test('notices within 30 seconds that another window has signed out', async ({ page }) => {
  // The clock has to be replaced before the app loads, so that its timers run on the fake one and
  // runFor can fire them without real waiting.
  await page.clock.install();
  await signIn(page, 'anna');
  // Clearing the storage from within the page fires no storage event there, so the page has to
  // find out without being told.
  await page.evaluate(() => localStorage.clear());
  await page.clock.runFor(30_000);
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
});

test('signing out works even if the service is unreachable', async ({ page, service }) => {
  await signIn(page, 'anna');
  // Unlike elsewhere, no number of times is given, because the logout request and whatever follows
  // it should fail as well.
  await service.answer({ path: '*', drop: true });
  await signOut(page);
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
});

test('signing out works without a connection', async ({ page, context, expectError }) => {
  expectError(/ERR_INTERNET_DISCONNECTED/);
  await signIn(page, 'anna');
  await context.setOffline(true);
  await signOut(page);
  // Offline, the login page may not be loadable, so only the disappearance of the signed-in banner
  // is checked. A new page then shows, once connected, that the sign-in is really gone.
  await expect(page.getByRole('banner')).toBeHidden();
  await context.setOffline(false);
  const next = await context.newPage();
  await next.goto('');
  await expect(next.getByRole('heading', { name: loginTitle })).toBeVisible();
});

test('shows the brand of the URL', async ({ page }) => {
  const theme = () => page.locator('html').getAttribute('data-theme');
  await page.goto('?cluster=pallido');
  await expect(page.getByRole('banner').getByText('Pallido')).toBeVisible();
  expect(await theme()).toBe('pld');
  // An unknown name must lead to this brand and not keep the one shown before. The theme is
  // polled, as it may change later than the banner.
  await page.goto('public/login?cluster=nobody');
  await expect(page.getByRole('banner').getByText('Vontrel')).toBeVisible();
  await expect.poll(theme).toBe('vontrel');
});

test('keeps the current language if the texts of another one fail to load', async ({ page }) => {
  await signIn(page, 'anna');
  // Blocked only after the sign-in, so that the Italian texts are already there and just the
  // switch fails.
  await page.route('**/locale-en-*', (route) => route.abort());
  await (await openUserMenu(page)).getByRole('button', { name: 'English' }).click();
  const notice = page.getByText('Operazione non andata a buon fine');
  await expect(notice).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(notice).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();
});

test("signs in only once the texts have loaded, in the user's own language", async ({ page }) => {
  // Blocked before the first load: the login form must work without these texts, but signing in
  // has to stop with a message. Once they can load, pressing the button again is enough, as the
  // fields keep their content.
  await page.route('**/texts-*', (route) => route.abort());
  await page.goto('public/login');
  await submitLogin(page, 'anna');
  await expect(page.getByRole('alertdialog')).toContainText('Operazione non andata a buon fine');
  await page.unroute('**/texts-*');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Accedi' }).click();
  await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();

  await signOut(page);
  // Carla's language is English.
  await submitLogin(page, 'carla');
  await expect(page.getByRole('heading', { name: 'Hello, Carla' })).toBeVisible();
});

test('asks only once to read the changed privacy policy', async ({ page }) => {
  await page.clock.install();
  await signIn(page, 'fabio');
  const dialog = page.getByRole('dialog', { name: 'Aggiornamento privacy' });
  // Moves past the delay before the dialog appears.
  await page.clock.runFor(2000);
  await dialog.getByRole('button', { name: 'Continua' }).click();
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Ciao, Fabio' })).toBeVisible();
  // Well beyond the 2000 ms that sufficed the first time. A missing dialog counts as hidden at
  // once, so without this wait the check would prove nothing.
  await page.clock.runFor(5000);
  await expect(dialog).toBeHidden();
});
