/*
 * Follows users from registration through creating an organization and choosing a plan to their
 * first Oxel, and checks what happens when responses are lost, late or refused. The address
 * carries the goal through these steps: `cluster` and `action=place` say what is to be created in
 * the end, and `org` names an existing organization, which skips its form. The tests operate the
 * page by labels and roles, then compare the requests recorded by `service`. Responses that are to
 * be changed or held must be set up before the button that sends the request is pressed.
 */
import type { Locator, Page } from '@playwright/test';

import { accessibilityErrors, coveredControls } from './barriers';
import { choosePlan, typeCard } from './buying';
import { dialog, enter, expect, follow, hold, signOut, submitLogin, test } from './fixtures';

const heading = (page: Page, name: string): Locator => page.getByRole('heading', { name });
/**
 * `exact` rules out longer button names that merely contain the given one.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

/**
 * Fills in the form without sending it, because some tests change the username or prepare a
 * response first. The page must have exactly one checkbox at this point, or the last step fails.
 */
async function nameOrganization(page: Page, title: string): Promise<void> {
  await page.getByLabel("Nome dell'organizzazione").fill(title);
  await page.getByLabel('Email di fatturazione').fill('conti@vela.example');
  await page.getByRole('checkbox').check();
}

for (const width of [390, 1440]) {
  test(`registers, creates an organization, buys a plan and creates an Oxel, at ${width} pixels`, async ({
    page,
    service,
  }) => {
    // The focused heading proves that the new step has replaced the former one, so the checks
    // don't run on the old step. Both lists are joined so that one failure shows the problems of
    // both kinds.
    const expectAccessible = async (name: string) => {
      await expect(heading(page, name)).toBeFocused();
      expect([...(await accessibilityErrors(page)), ...(await coveredControls(page))]).toEqual([]);
    };
    await page.setViewportSize({ width, height: 900 });
    await page.goto('create-organization?cluster=pallido&action=place');

    await expectAccessible('Crea un nuovo account');
    // Labels match in part and regardless of case, so a plain "Nome" would find "Cognome", too.
    await page.getByLabel('Nome *', { exact: true }).fill('Mara');
    await page.getByLabel('Cognome').fill('Sforza');
    await page.getByLabel('Indirizzo email').fill('mara@vela.example');
    await page.getByLabel('Password *', { exact: true }).fill('vento e vela');
    await page.getByLabel('Ripeti la password').fill('vento e vela');
    await page.getByRole('checkbox').check();
    await press(page, 'Registrati');

    await expectAccessible("Crea un'Organizzazione");
    await nameOrganization(page, 'Vento & Vela');
    await press(page, 'Crea Organizzazione');

    await expectAccessible('Seleziona un piano');
    await choosePlan(page, 'BENVENUTO20');

    // The card form comes in a frame of its own. The accessibility check waits for it, as it would
    // otherwise look at a half-loaded page.
    await expect(page.frameLocator('iframe').getByLabel('Numero di carta')).toBeVisible();
    await expectAccessible('Fatturazione e pagamento');
    await page.getByLabel('Scegli il Paese').selectOption('Italia');
    await typeCard(page);
    await expect(page.getByRole('status').filter({ hasText: 'Da pagare ora' })).toContainText('19,51 €');
    await press(page, 'Conferma');

    await expectAccessible('Pagamento riuscito.');
    await expect(page.getByRole('main')).toContainText('19,51 €');
    await expect(page).not.toHaveURL(/plan=/);

    // Nobody has clicked since the payment: `action=place` from the first address has outlasted
    // registration, organization and plan, and opens this dialog.
    await expect(dialog(page).getByRole('radio', { name: 'Vento & Vela' })).toBeChecked();
    await page.waitForLoadState('networkidle');
    await press(page, 'Procedi');
    await dialog(page).getByLabel('Nome').fill('Regata');
    await dialog(page).getByLabel('Descrizione').fill('Chi viene, e quando.');
    await press(page, 'Salva');
    await expect(dialog(page)).toHaveCount(0);

    const [{ body: oxel }] = await service.requests('place/create');
    const [{ body: order }, ...otherOrders] = await service.requests('store/order');
    // `cluster=pallido` has arrived as id 3, and the Oxel belongs to the same organization as the
    // order.
    expect(oxel).toMatchObject({ cluster_id: 3, organization_id: order['organization_id'] });
    expect(otherOrders).toEqual([]);
    expect(await service.requests('store/payment')).toHaveLength(1);
    const [{ body: intent }, ...otherIntents] = await service.requests('stripe/payment-intent');
    // Stripe counts in the smallest unit of the currency, so the 19,51 € shown above are 1951
    // here.
    expect(intent).toMatchObject({ amount: 1951 });
    expect(otherIntents).toEqual([]);
  });
}

test('asks signed-in users for an organization, except where they may skip it or the URL names one', async ({
  page,
}) => {
  const skip = page.getByRole('button', { name: 'SALTA' });
  // Signing in by way of the plain registration page leads home, without asking for an
  // organization.
  await page.goto('register');
  await press(page, 'Accedi');
  await submitLogin(page, 'anna');
  await expect(heading(page, 'Anna')).toBeVisible();

  await page.goto('create-organization');
  await expect(heading(page, "Crea un'Organizzazione")).toBeVisible();
  await expect(skip).toHaveCount(0);
  // Users who are already signed in do get the form here, but may skip it, unlike at
  // `create-organization`.
  await page.goto('register');
  await skip.click();
  await expect(heading(page, 'Anna')).toBeVisible();

  await page.goto('create-organization?cluster=pallido&org=22');
  await expect(heading(page, 'Seleziona un piano')).toBeVisible();
  // Both windows share their cookies, so signing out in one ends the session of the other, which
  // has to notice it.
  const otherWindow = await page.context().newPage();
  await otherWindow.goto('logout');
  await expect(heading(page, 'Accedi')).toBeVisible();
  // With a cluster in the address, signing in leads to the form instead of home, since an
  // organization is needed to go on.
  await page.goto('register?cluster=pallido');
  await press(page, 'Accedi');
  await submitLogin(page, 'anna');
  await expect(heading(page, "Crea un'Organizzazione")).toBeFocused();
});

test('creates the organization once if its response is lost, with the verified username', async ({
  page,
  service,
}) => {
  await enter(page, 'ugo', 'create-organization?cluster=pallido');
  await service.answer({ path: 'organization/suggest-username', refuse: { error: 'No' } });
  await nameOrganization(page, 'Vela');
  // Without a suggestion from the service, the form makes up a name from `pld_` and five
  // lower-case letters.
  await expect(page.getByText(/pld_[a-z]{5}/)).toBeVisible();

  await page.getByRole('button', { name: 'Modifica nome utente' }).click();
  const username = page.getByLabel('Scegli un nome utente');
  await expect(username).toHaveValue(/^pld_/);
  await username.fill('ferri-legno');
  await page.keyboard.press('Enter');
  await expect(username).toHaveAccessibleDescription('Questo nome utente è già in uso.');
  await username.fill('vela');
  // "vela" has been typed but not yet verified. Enter in another field must not send the form, but
  // leads back to the username, where the next Enter verifies it.
  await page.getByLabel('Email di fatturazione').press('Enter');
  await expect(username).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByText('vela', { exact: true })).toBeVisible();

  // The service carries out the request, but its response doesn't reach the page. The form must
  // still go on to the plans, and without sending a second request, which might create another
  // organization.
  await service.answer({ path: 'organization/create', drop: 'answer', times: 1 });
  await press(page, 'Crea Organizzazione');
  await expect(heading(page, 'Seleziona un piano')).toBeFocused();
  const [{ body }, ...others] = await service.requests('organization/create');
  expect(body['profile_data']).toContainEqual({ key: 'name', value: 'vela' });
  expect(others).toEqual([]);

  // The organization is kept after a reload.
  await page.reload();
  await choosePlan(page);
  await expect(heading(page, 'Fatturazione e pagamento')).toBeFocused();
  // Going back from the payment leads to the plans, not to the form, which could create a second
  // organization.
  await page.goBack();
  await expect(heading(page, 'Seleziona un piano')).toBeFocused();
});

test('asks for another username if the suggested one has been taken meanwhile', async ({ page, service }) => {
  await enter(page, 'ugo', 'create-organization?cluster=pallido');
  const username = 'ferri-legno';
  // Plays the race: the service suggests a name that is already in use by the time the form is
  // sent.
  await service.answer({ path: 'organization/suggest-username', status: 200, body: { username } });
  await nameOrganization(page, 'Ferri');
  await expect(page.getByText(username)).toBeVisible();
  await press(page, 'Crea Organizzazione');
  const field = page.getByLabel('Scegli un nome utente');
  await expect(field).toBeFocused();
  await expect(field).toHaveAccessibleDescription('Questo nome utente è già in uso.');
  // The message belongs to the field and must not appear a second time elsewhere on the page.
  await expect(page.getByText('già in uso')).toHaveCount(1);
  await field.fill('ferri-vela');
  await page.keyboard.press('Enter');
  // Enter in the field has only verified the name, so the form still has to be sent.
  await press(page, 'Crea Organizzazione');
  await expect(heading(page, 'Seleziona un piano')).toBeFocused();
});

// The organization "Vela" exists already when the page is reloaded. Entering the same title again
// must find it and send no second request, whereas "Remo" is a new one and makes two requests in
// all.
for (const { title, made } of [
  { title: 'Vela', made: ['Vela'] },
  { title: 'Remo', made: ['Vela', 'Remo'] },
]) {
  test(`after a reload during the request for "Vela", creating "${title}" leaves the user with: ${made}`, async ({
    page,
    service,
  }) => {
    await enter(page, 'ugo', 'create-organization?cluster=pallido');
    await nameOrganization(page, 'Vela');
    // Passes the request on to the service but never hands the response to the page, which
    // therefore still waits when it is reloaded. `times: 1` lets the later request through as
    // usual.
    const arrived = new Promise((resolve) =>
      page.route('**/organization/create', (route) => route.fetch().then(resolve), { times: 1 }),
    );
    await press(page, 'Crea Organizzazione');
    await arrived;
    // The page asks before it is left with a request under way. Accepting lets the reload go on.
    page.once('dialog', (dialog) => dialog.accept());
    await page.reload();
    await nameOrganization(page, title);
    await press(page, 'Crea Organizzazione');
    await expect(heading(page, 'Seleziona un piano')).toBeFocused();
    const sent = await service.requests('organization/create');
    // The second entry of `profile_data` holds the title.
    expect(sent.map(({ body }) => (body['profile_data'] as { value: string }[])[1].value)).toEqual(made);
  });
}

test('keeps the input for an organization until it is created or the user discards it', async ({
  page,
  service,
}) => {
  const title = page.getByLabel("Nome dell'organizzazione");
  await enter(page, 'ugo', 'create-organization?cluster=pallido&action=place');
  await nameOrganization(page, 'Vela');
  let question = '';
  page.once('dialog', (dialog) => {
    question = dialog.type();
    return dialog.dismiss();
  });
  // `page.reload()` would wait for a new page, which never comes because the question is
  // dismissed. The script merely starts the reload.
  await page.evaluate(() => location.reload());
  await expect.poll(() => question).toBe('beforeunload');

  // After the session has ended, signing in leads back to the form.
  await service.answer({ path: 'organization/create', status: 401, times: 1 });
  await press(page, 'Crea Organizzazione');
  await submitLogin(page, 'ugo');
  await expect(title).toHaveValue('Vela');
  await expect(page).toHaveURL(/action=place/);

  // The user leaves during the request, which is then refused.
  const answer = await hold(page, '**/organization/create');
  await service.answer({ path: 'organization/create', refuse: { error: 'Troppe richieste' }, times: 1 });
  await press(page, 'Crea Organizzazione');
  // The user moves on within the app while the request is held. Its outcome must be reported on
  // whichever page is open then, so the message names the organization.
  await follow(page, '');
  await expect(heading(page, 'Ugo')).toBeVisible();
  await answer();
  await expect(page.getByText('Vela: Troppe richieste')).toBeVisible();
  await follow(page, 'create-organization?cluster=pallido');
  // The refusal has kept the input. After the success below, the same form must be empty.
  await expect(title).toHaveValue('Vela');
  const isCreated = await hold(page, '**/organization/create');
  await press(page, 'Crea Organizzazione');
  await follow(page, '');
  await isCreated();
  await expect(page.getByText('Salvato: Vela')).toBeVisible();
  await follow(page, 'create-organization?cluster=pallido');
  await expect(title).toHaveValue('');
});

test('signing out is not forgotten while an organization is being created', async ({ page }) => {
  await enter(page, 'ugo', 'create-organization?cluster=pallido');
  await nameOrganization(page, 'Vela');
  const isCreated = await hold(page, '**/organization/create');
  await press(page, 'Crea Organizzazione');
  await signOut(page);
  // The response arrives after the user has signed out. It must not lead on to the plans or bring
  // the session back.
  await isCreated();
  await expect(heading(page, 'Accedi')).toBeVisible();
});

test("activates a free plan at once, and doesn't redirect users who have left the page", async ({
  page,
  service,
}) => {
  // The clock has to be replaced before the page loads, so that the page's timers run on it.
  await page.clock.install();
  await enter(page, 'ugo', 'create-organization?cluster=pallido&action=place');
  await nameOrganization(page, 'Vela');
  await press(page, 'Crea Organizzazione');
  await page.getByRole('radio', { name: 'Base' }).check();
  await press(page, 'Procedi');
  await expect(heading(page, 'Hai attivato il piano')).toBeFocused();
  await expect(page.getByRole('main')).toContainText('Gratis');
  // A free plan is activated without an order, and so without a payment step.
  expect(await service.requests('store/order')).toEqual([]);

  await page.getByRole('link', { name: 'Contatti' }).click();
  await expect(page.getByRole('form')).toBeVisible();
  // Lets five seconds pass at once. A redirect still waiting on a timer would fire now and take
  // the user away from the contact page.
  await page.clock.fastForward(5000);
  await expect(page).toHaveURL(/contact/);
});

test('the form for a new Oxel leads to creating the first organization, even if the service refuses to list any', async ({
  page,
  service,
}) => {
  // Only GET requests are refused, so the organization can still be created below.
  await service.answer({ method: 'GET', path: 'organization/*', refuse: { error: 'Non ne hai' } });
  await enter(page, 'ugo', 'places/new');
  await dialog(page).getByRole('radio', { name: 'Pallido' }).check();
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ne hai');
  await dialog(page).getByRole('link', { name: "Crea un'Organizzazione" }).click();
  await expect(heading(page, "Crea un'Organizzazione")).toBeVisible();
  // The `$` makes sure that the address carries the chosen cluster and the goal, and nothing after
  // them.
  await expect(page).toHaveURL(/\?cluster=pallido&action=place$/);
  await nameOrganization(page, 'Vela');
  await press(page, 'Crea Organizzazione');
  await page.waitForLoadState('networkidle');
  await expect(heading(page, 'Seleziona un piano')).toBeFocused();

  // The URL names an organization of other people, for which no plan can be bought.
  await page.goto('create-organization?cluster=pallido&org=22');
  // Anna gets the plans at this same address. Ugo is sent back to the form.
  await expect(heading(page, "Crea un'Organizzazione")).toBeFocused();
});

test('preselects the organization of the URL in the form for a new Oxel, even if it loads late', async ({
  page,
  service,
}) => {
  // The dialog is there well before the organization, whose radio button must be checked once it
  // arrives.
  await service.answer({ path: 'organization/22', delay: 500 });
  await enter(page, 'anna', 'places/new?cluster=pallido&org=22');
  await expect(dialog(page).getByRole('radio', { name: 'Studio Moretti' })).toBeChecked();
  await page.waitForLoadState('networkidle');
  // The late response must not close the dialog, either.
  await expect(dialog(page)).toBeVisible();
});
