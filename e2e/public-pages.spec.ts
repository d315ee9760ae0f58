/*
 * Walks through the pages that visitors see without an account: login, password reset, sign-up
 * with or without an invitation, e-mail confirmation, contact form and policies. A recurring theme
 * is the unreliable connection. A request may be dropped before it takes effect, or it may succeed
 * while its answer gets lost, and the pages must treat the two differently without misleading the
 * visitor. Other tests hold responses back until the visitor has moved on. Most steps go through
 * the visible labels, so the texts also show which language and brand are in use.
 */
import type { Page } from '@playwright/test';

import { expect, hold, signIn, submitLogin, test } from './fixtures';

const loginTitle = 'Accedi con il tuo Account';

test('resets a forgotten password by e-mail and signs in with the new one', async ({ page }) => {
  await page.goto('public/login');
  await page.getByRole('link', { name: 'Hai dimenticato la password?' }).click();
  await expect(page.getByRole('button', { name: 'Reimposta la password' })).toBeVisible();
  await page.getByLabel('La tua email').fill('bruno@vontrel.example');
  await page.keyboard.press('Enter');
  const notice = page.getByRole('alertdialog');
  await expect(notice).toContainText("Abbiamo inviato un'email a bruno@vontrel.example. Apri");
  await notice.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();

  // Opens the address that changes the password directly, in place of the link in the e-mail.
  await page.goto('public/update-password/demo');
  // Labels match by any part and regardless of case, so without the exact match this could also
  // find the field for the confirmation.
  await page.getByLabel('Nuova password: *', { exact: true }).fill('nuova');
  await page.getByLabel('Conferma la nuova password:').fill('altra');
  await page.keyboard.press('Enter');
  // "nuova" and "altra" differ, so the form stays open and can be corrected.
  await expect(page.getByRole('alert')).toHaveText('Le password non coincidono.');
  await page.getByLabel('Conferma la nuova password:').fill('nuova');
  await page.keyboard.press('Enter');
  await notice.getByRole('button', { name: 'OK' }).click();
  // Signing in with the new password proves that it was really changed.
  await submitLogin(page, 'bruno', 'nuova');
  await expect(page.getByRole('heading', { name: 'Ciao, Bruno' })).toBeVisible();
});

test("doesn't report a failure if the response to a new password is lost", async ({ page, service }) => {
  // The password is changed, but the page never learns about it.
  await service.answer({ path: 'update-password', drop: 'answer', times: 1 });
  await page.goto('public/update-password/demo');
  await page.getByLabel('Nuova password: *', { exact: true }).fill('nuova');
  await page.getByLabel('Conferma la nuova password:').fill('nuova');
  const notice = page.getByRole('alertdialog');
  // The link can be used only once, so the second request is refused.
  for (const answer of ['lost', 'the link is used up']) {
    // In both rounds the page can't be sure whether the password has changed. It therefore
    // suggests trying the new one instead of claiming a failure.
    await test.step(answer, async () => {
      await page.getByRole('button', { name: 'Invia' }).click();
      await expect(notice).toContainText('prova ad accedere con quella nuova');
      await notice.getByRole('button', { name: 'OK' }).click();
    });
  }
});

test('shows a public page only once its texts have loaded, in either language', async ({ page }) => {
  await page.goto('public/login');
  const lost = page.getByRole('alertdialog', { name: 'Errore' });
  // Makes the texts of the next page impossible to load, so the click below has to end with an
  // error on the page that is still open.
  await page.route('**/visitors-*', (route) => route.abort());
  await page.getByRole('link', { name: 'Hai dimenticato la password?' }).click();
  await expect(lost).toBeVisible();
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
  await page.keyboard.press('Escape');
  // Without this, the second attempt would fail like the first one.
  await page.unroute('**/visitors-*');

  const italian = await hold(page, '**/visitors-it-*');
  await page.getByRole('link', { name: 'Hai dimenticato la password?' }).click();
  // While the texts are on their way, the login page stays, rather than a page with gaps.
  await expect(page.getByRole('heading', { name: loginTitle })).toBeVisible();
  await italian();
  const title = page.getByRole('heading', { level: 1 });
  await expect(title).toHaveText('Hai dimenticato la password?');

  const english = await hold(page, '**/visitors-en-*');
  await page.getByRole('banner').getByRole('button', { name: 'English' }).click();
  // Switching the language works likewise: the Italian title remains until the English texts have
  // arrived.
  await expect(title).toHaveText('Hai dimenticato la password?');
  await english();
  await expect(title).toHaveText('Forgot your password?');
});

test('signs up with an invitation and the terms of its brand', async ({ page, service }) => {
  await page.goto('public/signup/demo/invito?cluster=pallido');
  await expect(page.getByText('ospite@vontrel.example')).toBeVisible();
  const register = page.getByRole('button', { name: 'Registrati ora!' });
  await page.getByLabel('Il tuo nome').fill('Marta');
  await page.getByLabel('Il tuo cognome').fill('Neri');
  await page.getByLabel('Scegli una password').fill('segreta');
  await page.getByLabel('Seleziona la lingua preferita').selectOption('English');
  // Every field is filled in, but the terms aren't accepted yet.
  await expect(register).toBeDisabled();
  await page.getByRole('checkbox').check();
  // Another user is signed in, whom Marta's new account replaces.
  await signIn(await page.context().newPage(), 'bruno');
  // The first attempt doesn't get through at all, so the visitor must see an error and be able to
  // send the form again.
  await service.answer({ path: 'signup-request', drop: true, times: 1 });
  await register.click();
  await page.getByRole('alertdialog', { name: 'Errore' }).getByRole('button', { name: 'OK' }).click();
  // The service creates the account, but its response gets lost.
  await service.answer({ path: 'signup-request', drop: 'answer', times: 1 });
  await register.click();
  // The greeting is in English because that was the language chosen in the form, although the form
  // itself was Italian. It also shows that the lost answer didn't keep the new user from being
  // signed in.
  await expect(page.getByRole('heading', { name: 'Hello, Marta' })).toBeVisible();

  const [{ body }] = await service.requests('signup-request');
  expect(body).toMatchObject({ cluster: 'pallido', language: 'en', name: 'Marta', surname: 'Neri' });
  // An invitation records six entries of consent, while the free sign-up below records four.
  expect(Object.keys(body['consent'] as object)).toHaveLength(6);
});

/**
 * Fills in the form completely and validly but doesn't send it, so that callers can change a field
 * or prepare the service first. "Nome *" has to match exactly, because it is also the end of
 * "Cognome *" when case is ignored.
 */
async function fillInFreeSignUp(page: Page): Promise<void> {
  await page.getByLabel('Nome *', { exact: true }).fill('Marta');
  await page.getByLabel('Cognome').fill('Neri');
  await page.getByLabel('Indirizzo email').fill('marta@example.it');
  await page.getByLabel('Password *', { exact: true }).fill('segreta');
  await page.getByLabel('Ripeti la password').fill('segreta');
  await page.getByRole('checkbox').check();
}

test('signs up for a brand despite lost responses, and opens the page requested before', async ({
  page,
  service,
}) => {
  // Has to be set up before the first page loads the script. The real script is kept, and a
  // statement that sets the legal pages is added to its end. Each brand gets its own address for
  // the terms, so the link reveals which brand was used.
  await page.route('**/settings.js', async (route) => {
    const response = await route.fetch();
    const pages = (brand: string) => ({ terms: `/legal/${brand}`, privacy: '', acceptableUse: '' });
    const legal = JSON.stringify({ vontrel: pages('vontrel'), kestrano: pages('kestrano') });
    const body = `${await response.text()} vontrelSettings.LEGAL_PAGES = ${legal}`;
    await route.fulfill({ response, body });
  });
  await page.goto('public/login?cluster=kestrano');
  // Prepares what earlier visits would have left in the browser: an e-mail address that expires in
  // a minute, and the page that was requested before signing in. The expiry is stored apart from
  // the value, as the key and a date joined by "^".
  await page.evaluate(() => {
    const end = new Date(Date.now() + 60_000);
    localStorage.setItem('reigister-with-email', 'marta@example.it');
    localStorage.setItem('localStorageExpirations', `reigister-with-email^${end}`);
    const target = { state: { name: 'vontrelUserProfile' }, toParams: { uid: 'anna-ferri' } };
    localStorage.setItem('targetState', JSON.stringify(target));
  });
  await page.getByRole('link', { name: 'Registrati' }).click();
  const main = page.getByRole('main');
  await expect(main.getByRole('link', { name: 'Termini di utilizzo' })).toHaveAttribute('href', /kestrano/);
  await expect(page.getByLabel('Indirizzo email')).toHaveValue('marta@example.it');

  await fillInFreeSignUp(page);
  const register = page.getByRole('button', { name: 'Registrati' });
  // One letter differs, "segreto" instead of "segreta". The field then loses the focus, after
  // which the message is expected.
  await page.getByLabel('Ripeti la password').fill('segreto');
  await page.getByLabel('Ripeti la password').blur();
  await expect(page.getByText('Le password non coincidono.')).toBeVisible();
  await expect(register).toBeDisabled();
  await page.getByLabel('Ripeti la password').fill('segreta');

  // The same two failures as with an invitation: first the request is lost and the visitor has to
  // try again, then just the answer.
  await service.answer({ path: 'signup', drop: true, times: 1 });
  await register.click();
  await page.getByRole('alertdialog', { name: 'Errore' }).getByRole('button', { name: 'OK' }).click();
  await service.answer({ path: 'signup', drop: 'answer', times: 1 });
  await register.click();
  // Marta has signed up, but the heading belongs to the profile that was stored as the requested
  // page.
  await expect(page.getByRole('heading', { name: 'Anna Ferri' })).toBeVisible();

  const [{ body }] = await service.requests('signup');
  // The brand comes from the address of the login page and has survived the move to the form.
  expect(body).toMatchObject({ cluster: 'kestrano', lang: 'it', language: 'it', email: 'marta@example.it' });
  expect(Object.keys(body['consent'] as object)).toHaveLength(4);
});

test("asks for the password if the new account couldn't be signed in, and opens what another application has asked for", async ({
  page,
  service,
}) => {
  await page.goto('public/login');
  // The session storage outlasts the change of page below, since both pages belong to the same
  // origin and tab.
  await page.evaluate(() => sessionStorage.setItem('backState', '{"name": "createServiceProvider"}'));
  await page.goto('public/signup-free?cluster=pallido');
  await fillInFreeSignUp(page);
  // The account is created, but the login that follows is refused. Sending the form again would be
  // pointless, so the visitor must be led to the login instead.
  await service.answer({ path: 'login-mobile', refuse: { error: 'Troppi accessi' }, times: 1 });
  await page.getByRole('button', { name: 'Registrati' }).click();
  const notice = page.getByRole('alertdialog', { name: 'Errore' });
  await expect(notice).toContainText('Troppi accessi');
  await notice.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('Il tuo account è stato creato.')).toBeVisible();
  // The login page offers no alternatives here, as the account already exists and only its
  // password is missing.
  await expect(page.getByText('Oppure')).toHaveCount(0);
  await expect(page.getByLabel('La tua email')).toHaveValue('marta@example.it');
  await page.getByLabel('La tua password').fill('segreta');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/service-provider\/new/);
  // The stored target is removed once used, so that a later login doesn't lead there again.
  expect(await page.evaluate(() => sessionStorage.getItem('backState'))).toBeNull();
});

test('the link in an e-mail confirms an address in its language, and leads to the onboarding', async ({
  page,
  service,
}) => {
  await service.answer({ path: 'verify-email/*/*', drop: 'answer', times: 1 });
  await page.goto('verify-email/nicola@vontrel.example/demo?lang=en');
  await expect(page.getByRole('link', { name: 'Login' })).toBeVisible();
  // The first request has confirmed the address, but its response got lost.
  await page.getByRole('button', { name: 'Try again' }).click();
  // The retry finds the address already confirmed and says so, instead of reporting an invalid
  // link.
  await expect(page.getByText('This email has been already verified')).toBeVisible();

  // No language is given in this address, so the text is Italian again.
  await page.goto('verify-email/nobody/demo');
  await expect(page.getByText('Questo link non è valido.')).toBeVisible();

  // Undoes the confirmation from above. Otherwise the page would again say that the address is
  // already verified.
  await service.reset();
  await page.goto('verify-email/nicola@vontrel.example/demo');
  await expect(page.getByText('Grazie per aver verificato')).toBeVisible();
  await expect(page.getByLabel('La tua email')).toHaveValue('nicola@vontrel.example');
  await page.getByLabel('La tua password').fill('demo');
  await page.keyboard.press('Enter');
  // The new user comes to the onboarding, not to the usual start page.
  await expect(page).toHaveURL(/signup\/#\/create-organization$/);

  // Signed-in users keep their own language.
  await page.goto('verify-email/nicola@vontrel.example/demo?lang=en');
  // The address asks for English, but the link is Italian, like the greeting after it.
  await page.getByRole('link', { name: 'Vai a Vontrel' }).click();
  await expect(page.getByRole('heading', { name: 'Ciao, Nicola' })).toBeVisible();
});

test("late responses don't disturb a page opened meanwhile", async ({ page, service }) => {
  const loginLink = page.getByRole('link', { name: 'Accedi', exact: true });
  await page.goto('public/signup/demo/invito');
  await page.getByLabel('Il tuo nome').fill('Marta');
  await page.getByLabel('Il tuo cognome').fill('Neri');
  await page.getByLabel('Scegli una password').fill('segreta');
  await page.getByRole('checkbox').check();
  // This answer is held back until almost the end of the test, when somebody else is already
  // signed in.
  const signUp = await hold(page, '**/signup-request');
  await page.getByRole('button', { name: 'Registrati ora!' }).click();
  await page.getByRole('link', { name: /altro account/ }).click();

  await page.getByRole('link', { name: 'Hai dimenticato la password?' }).click();
  await expect(page.getByRole('button', { name: 'Reimposta la password' })).toBeVisible();
  await page.getByLabel('La tua email').fill('bruno@vontrel.example');
  // A second response is held back, and the visitor leaves for the contact page before it arrives.
  const reset = await hold(page, '**/reset-password');
  await page.getByRole('button', { name: 'Reimposta la password' }).click();
  await page.getByRole('link', { name: 'Contatti' }).first().click();
  const letter = page.getByLabel('Commenti');
  await letter.fill('Cara redazione,');
  // The answer arrives while a letter is being written. It must neither open its notice here nor
  // lead away from the page, which would lose the text.
  await reset();
  await letter.press('End');
  await expect(letter).toHaveValue('Cara redazione,');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);

  await page.goBack();
  await loginLink.click();
  await page.getByLabel('La tua password').fill('demo');
  await page.getByLabel('La tua email').fill('bruno@vontrel.example');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Ciao, Bruno' })).toBeVisible();
  // Now the sign-up from the start succeeds. Its new account must not take the place of the user
  // who has signed in meanwhile.
  await signUp();
  await page.getByRole('banner').getByRole('button', { name: 'Bruno M.' }).click();
  // The one login is Bruno's own. If the late sign-up had gone on to sign in its new user, there
  // would be two.
  expect(await service.requests('login-mobile')).toHaveLength(1);
});

test('shows whether an invitation is invalid or only failed to load and can be retried', async ({
  page,
  service,
}) => {
  // The service gives a definite answer here, so there is nothing to retry.
  await page.goto('public/signup/a/b');
  await expect(page.getByRole('heading', { name: 'Invito non valido' })).toBeVisible();
  await expect(page.getByRole('alert')).toHaveText('Questo invito non è più valido.');

  // This time no answer arrives, so the page can't know whether the invitation is valid. It shows
  // a general error, and the retry then brings the definite answer.
  await service.answer({ path: 'get-invitation/*', drop: true, times: 1 });
  await page.reload();
  await expect(page.getByRole('alert')).toHaveText('Operazione non andata a buon fine');
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByRole('heading', { name: 'Invito non valido' })).toBeVisible();
});

test('validates the contact form and sends all of its fields', async ({ page, service }) => {
  await page.goto('public/contact');
  const send = page.getByRole('button', { name: 'Invia' });
  // Sending the empty form moves the focus to the first field that needs attention. The steps
  // below repeat this for the telephone number and the consent.
  await send.click();
  await expect(page.getByLabel('Nome *', { exact: true })).toBeFocused();
  await expect(page.getByText('Obbligatorio').first()).toBeVisible();

  await page.getByLabel('Nome *', { exact: true }).fill('Marta');
  await page.getByLabel('Cognome').fill('Neri');
  await page.getByLabel('Indirizzo email').fill('marta@example.it');
  // Two digits are too short for a telephone number, while the longer one below is accepted with
  // its spaces.
  await page.getByLabel('Numero di telefono').fill('12');
  await page.getByLabel('Oggetto').selectOption('Assistenza tecnica');
  await page.getByLabel('Commenti').fill('Buongiorno');
  await send.click();
  await expect(page.getByLabel('Numero di telefono')).toBeFocused();
  await page.getByLabel('Numero di telefono').fill('+39 012 345 6789');
  await send.click();
  const consent = page.getByRole('checkbox', { name: 'Ho letto e accetto' });
  await expect(consent).toBeFocused();
  // The error is part of the checkbox's name, so a screen reader announces it together with the
  // focus.
  await expect(consent).toHaveAccessibleName(/Obbligatorio/);
  await consent.check();
  await send.click();
  await expect(page.getByRole('alertdialog')).toContainText('Messaggio ricevuto');
  // The first request recorded is already the complete one, so the rejected attempts sent nothing.
  // The number loses its spaces, "+39 012 345 6789" becoming "+390123456789", and the subject is
  // sent as a fixed English code instead of the label shown. Fields that weren't expected would
  // fail the comparison too.
  expect((await service.requests('vn-contactus'))[0].body).toEqual({
    fname: 'Marta',
    lname: 'Neri',
    email: 'marta@example.it',
    phone: '+390123456789',
    subject: 'Technical-Support',
    comment: 'Buongiorno',
    newsletterCheck: false,
    consentCheck: true,
    cluster_id: 1,
  });
});

test('shows the cookie policy in the chosen language', async ({ page }) => {
  // Gives the browser's history an entry to return to at the end.
  await page.goto('public/login');
  await page.goto('public/cookies-policy');
  // The framed page shows the address it was requested with, which reveals the language that was
  // passed on.
  const policy = page.frameLocator('iframe').getByRole('code');
  await expect(policy).toHaveText('/legal/cookies?lang=it');
  await page.getByRole('button', { name: 'English' }).first().click();
  await expect(policy).toHaveText('/legal/cookies?lang=en');
  await expect(page.getByRole('main').getByRole('link', { name: 'Privacy Policy' })).toHaveAttribute(
    'href',
    /cookies\?lang=en$/,
  );
  // Changing the language has loaded another address into the frame. A single step back must still
  // leave the policy, so that change may not add an entry to the history.
  await page.goBack();
  await expect(page).toHaveURL(/public\/login/);
});

// Both forms have one text field and behave alike, so one test is created for each. The path
// serves as the test's name and as the request to break.
for (const { address, path, title } of [
  { address: 'public/reset-password', path: 'reset-password', title: 'Hai dimenticato la password?' },
  { address: 'public/get-invite', path: 'invitation-request', title: 'Richiedi un invito' },
]) {
  test(`${path}: shows an error when the connection breaks, and the form can be sent again`, async ({
    page,
    service,
  }) => {
    await service.answer({ path, drop: true, times: 1 });
    await page.goto(address);
    await page.getByRole('textbox').fill('anna@vontrel.example');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('alertdialog', { name: 'Errore' })).toContainText(
      'Operazione non andata a buon fine',
    );
    await page.keyboard.press('Escape');
    // The address is still there, so pressing Enter once more is enough to send it.
    await expect(page.getByRole('textbox')).toHaveValue('anna@vontrel.example');
    await page.getByRole('textbox').press('Enter');
    // The notice with the page's own title, rather than the one for errors, shows that the second
    // attempt has succeeded.
    await expect(page.getByRole('alertdialog', { name: title })).toBeVisible();
  });
}

test("starts in the browser's language, and keeps the one that a visitor has chosen", async ({
  browser,
  baseURL,
}) => {
  // The language of the browser is fixed when a context is created, so this test needs its own and
  // closes it at the end.
  const context = await browser.newContext({ locale: 'en-GB', baseURL });
  const page = await context.newPage();
  await page.goto('public/login');
  await expect(page.getByRole('heading', { name: 'Log in to your account' })).toBeVisible();
  await page.getByRole('banner').getByRole('button', { name: 'Italiano' }).click();
  await page.getByRole('link', { name: 'Hai dimenticato la password?' }).click();
  // The choice made on the login page also holds on the next one, against the English of the
  // browser.
  await expect(page.getByRole('heading', { name: 'Hai dimenticato la password?' })).toBeVisible();
  await context.close();
});

test('signed-in users are redirected from the login page', async ({ page }) => {
  await signIn(page, 'anna');
  await page.goto('public/login?cluster=kestrano');
  await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();
  // The redirect keeps the brand given in the address.
  await expect(page.getByRole('banner').getByText('Kestrano')).toBeVisible();
});
