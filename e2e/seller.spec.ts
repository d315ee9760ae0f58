/*
 * Registers and edits sellers through the whole form and checks that no input gets lost and no
 * record is created twice or overwritten unnoticed. The tests make the service refuse, drop an
 * answer or end the session at a chosen moment, then continue in the browser as a user would.
 * Afterwards they ask the service directly, as `anna`, what it has stored. `fill` and `typed` are
 * counterparts: one enters values by label, the other reads back what the form holds.
 */
import type { Locator, Page } from '@playwright/test';

import type { ListedProvider } from '../src/contract/store';
import { accessibilityErrors, coveredControls } from './barriers';
import { test } from './callers';
import { chooseFiles, dialog, enter, expect, follow, signInHere, submitLogin } from './fixtures';

const heading = (page: Page, name: string): Locator => page.getByRole('heading', { name, level: 2 });
/**
 * The name must match exactly, so that a button with a longer name containing the same words isn't
 * pressed.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function fill(page: Page, values: Record<string, string>): Promise<void> {
  // Fills the fields in the order in which the values are written. Keep a choice before the fields
  // that depend on it, such as the country before `Partita IVA DE`.
  for (const [label, text] of Object.entries(values)) {
    const field = page.getByLabel(label, { exact: true });
    const isChoice = await field.evaluate((element) => element.localName === 'select');
    await (isChoice ? field.selectOption(text) : field.fill(text));
  }
}

/**
 * Reads the values in the order of the document, as the form shows them and not as they were
 * entered. File inputs are left out, because scripts can't restore their value.
 */
const typed = (page: Page) =>
  page
    .locator('form :is(input:not([type=file]), select, textarea)')
    .evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value));

const picture = {
  name: 'insegna.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    '<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400"><rect width="400" height="400" fill="teal"/></svg>',
  ),
};

test('registers a German company as a seller once, and keeps the input after a refusal', async ({
  page,
  service,
  signedIn,
}) => {
  // A narrow screen, on which controls are more likely to cover each other. `coveredControls`
  // looks for that in each step below.
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'service-provider/new?cluster=kestrano');
  await page.getByRole('radio', { name: 'Organizzazione' }).check();
  await press(page, 'Prossimo');
  const authority = page.getByRole('checkbox', { name: /autorizzazione/ });
  await expect(authority).toBeFocused();
  await page.getByRole('checkbox', { name: /legale rappresentante/ }).check();
  await press(page, 'Prossimo');

  const steps: { name: string; values: Record<string, string> }[] = [
    {
      name: 'Profilo',
      // The field for the website stays empty, because it is optional.
      values: { "Nome dell'organizzazione *": 'Holz & Söhne' },
    },
    {
      name: "Dati dell'organizzazione",
      values: {
        'Tipo di organizzazione *': 'COMPANY',
        'Email *': 'post@holz.example',
        'Numero di telefono *': '+49 89 0100200',
        'Paese della partita IVA *': 'DE',
        'Partita IVA DE': 'DE 123456789',
      },
    },
    {
      name: 'Indirizzo della sede',
      values: {
        'Via *': 'Lindenstraße',
        'Numero civico *': '4',
        'CAP *': '80331',
        'Provincia *': 'BY',
        'Paese *': 'DE',
      },
    },
    {
      name: 'Dati del rappresentante',
      values: {
        'Nazionalità *': 'IT',
        'Data di nascita *': '29/3/1981',
        'Città di nascita *': 'Bergamo',
        'Provincia *': 'BG',
        'Paese di nascita *': 'IT',
      },
    },
    { name: 'Coordinate bancarie', values: { 'IBAN *': 'DE89370400440532013000' } },
  ];
  // Holds what each step contained when it was left, at the same index as in `steps`.
  const filled: string[][] = [];
  for (const { name, values } of steps) {
    await expect(heading(page, name)).toBeFocused();
    // Joins both lists, so that a failure shows the problems of both kinds together.
    expect([...(await accessibilityErrors(page)), ...(await coveredControls(page))]).toEqual([]);
    if (name === 'Profilo') {
      // Only the name is required for the next step; other required fields can be filled in later.
      await press(page, 'Prossimo');
      await expect(page.getByLabel("Nome dell'organizzazione")).toBeFocused();
    }
    await fill(page, values);
    filled.push(await typed(page));
    // The last step has no next one. The test stays there and goes on with the button for the
    // incomplete step.
    if (name !== 'Coordinate bancarie') {
      await press(page, 'Prossimo');
    }
  }

  // The button names the incomplete step and opens it.
  await press(page, 'Profilo');
  await expect(heading(page, 'Profilo')).toBeFocused();
  await chooseFiles(page.getByRole('button', { name: "Scegli un'immagine" }), picture);
  await press(page, 'Ritaglia');
  await expect(page.locator('vn-image-uploader img')).toBeVisible();
  await page.getByLabel(/breve descrizione/).fill('Tornitura');
  // Replaces the first entry, since the description was added after the step had been recorded.
  filled[0] = await typed(page);
  // Walks on to the last step again, because the seller is created from there.
  for (const { name } of steps.slice(1)) {
    await press(page, 'Prossimo');
    await expect(heading(page, name)).toBeFocused();
  }

  await service.answer({ method: 'POST', path: 'service-provider', refuse: { error: 'Non ora' }, times: 1 });
  await press(page, 'Crea');
  await expect(page.getByRole('alert')).toHaveText('Non ora');
  // Goes through the steps from the last to the first, as the browser's back button does. Although
  // the test jumped back to `Profilo` in between, the history holds each step once: five steps
  // back lead to the choice between person and organisation.
  for (const [index, { name }] of [...steps.entries()].reverse()) {
    await expect(heading(page, name)).toBeVisible();
    // Polls, because the heading can be visible before the fields have their values again.
    await expect.poll(() => typed(page)).toEqual(filled[index]);
    await page.goBack();
  }
  await expect(page.getByRole('radio', { name: 'Organizzazione' })).toBeChecked();
  for (const { name } of steps) {
    await page.goForward();
    await expect(heading(page, name)).toBeVisible();
  }

  // The service creates the seller, but its response gets lost. The client must not create another one.
  await service.answer({ method: 'POST', path: 'service-provider', drop: 'answer', times: 1 });
  await press(page, 'Crea');
  await expect(heading(page, 'Profilo Service Provider creato')).toBeFocused();
  await expect(page.getByText("Per pubblicare corsi, richiedi l'approvazione a Kestrano")).toBeVisible();
  await expect(page.locator('[aria-current=step]')).toHaveCount(0);
  const anna = await signedIn('anna');
  const sellers: ListedProvider[] = await anna.ask('GET', 'service-provider');
  // Takes the first seller with this name and collects any further ones. `others` has to be empty,
  // which proves that pressing `Crea` after the lost answer didn't lead to a second record.
  const [{ id }, ...others] = sellers.filter(({ title }) => title === 'Holz & Söhne');
  expect(others).toEqual([]);
  // The stored record differs from the input: "DE 123456789" loses its space, the country DE
  // becomes "Germany", and 29/3/1981 becomes "1981-03-29". `org_invoice_sdi` and `org_invoice_pec`
  // have values although the test entered none.
  expect(await anna.ask('GET', `service-provider/${id}`)).toMatchObject({
    org_vat: 'DE123456789',
    org_country: 'Germany',
    org_invoice_sdi: '0000000',
    org_invoice_pec: 'NA',
    rep_firstname: 'Anna',
    rep_birth_date: '1981-03-29',
  });

  // Going back from the last page edits the new seller instead of creating a second one.
  await page.goBack();
  await page.getByLabel('IBAN').fill('DE02120300000000202051');
  await page.goForward();
  await press(page, 'Aggiorna');
  await expect(heading(page, 'Profilo Service Provider aggiornato')).toBeFocused();
  // The same `id` now has the new IBAN, and the VAT number shows that the other values survived
  // the update.
  expect(await anna.ask('GET', `service-provider/${id}`)).toMatchObject({
    org_iban: 'DE02120300000000202051',
    org_vat: 'DE123456789',
  });
});

test('editing a seller keeps what others have changed meanwhile', async ({ page, service, signedIn }) => {
  const anna = await signedIn('anna');
  const sellers: ListedProvider[] = await anna.ask('GET', 'service-provider');
  const { id } = sellers.find(({ title }) => title === 'Anna Ferri')!;
  const path = `service-provider/${id}`;
  // Copies the complete record and alters one value. The other PUT requests in this test send a
  // complete record too, so a value missing from the copy would be missing from the request.
  const turkish = { ...(await anna.ask('GET', path)), nationality: 'Turkey' };
  await anna.ask('PUT', path, { provider_data: turkish });
  // Refuses the first request for this seller, which is the one that loads the form. `Riprova`
  // then loads it successfully.
  await service.answer({ path, refuse: { error: 'Archivio chiuso' }, times: 1 });
  await enter(page, 'anna', `${path}/edit`);
  await expect(page.getByRole('alert')).toHaveText('Archivio chiuso');
  await press(page, 'Riprova');
  await expect(heading(page, 'Profilo')).toBeVisible();
  await press(page, 'Prossimo');
  await expect(heading(page, "Dati dell'utente")).toBeFocused();
  // The service has another name for this country than the client's list.
  await expect(page.getByLabel('Nazionalità')).toHaveValue('Turkey');
  await press(page, 'Prossimo');
  await expect(heading(page, 'Il tuo indirizzo')).toBeFocused();
  await page.getByLabel('Via').fill('Via Tasso');

  // Another person changes the description after the form has loaded. The user doesn't touch this
  // field, so the new text has to survive saving and cause no question.
  const provider_data = { ...(await anna.ask('GET', path)), description: 'Di qualcun altro' };
  await anna.ask('PUT', path, { provider_data });
  // The user clicks a link by mistake, and the page asks before leaving.
  await page.getByRole('banner').getByRole('link').first().click();
  await press(page, 'Continua a modificare');
  await expect(dialog(page)).toHaveCount(0);
  for (const name of ['Dati di nascita', "Documento d'identità"]) {
    await press(page, 'Prossimo');
    await expect(heading(page, name)).toBeFocused();
  }
  // Somebody else corrects the same field, which is in an earlier step of the form.
  await anna.ask('PUT', path, { provider_data: { ...provider_data, street: 'Via Dante' } });
  await press(page, 'Aggiorna');
  // Only the street is in conflict, and not the description. The pattern also fixes the order:
  // label, the other person's value, the user's own value.
  await expect(page.locator('vn-changed-values')).toHaveText(/^Via.*Via Dante.*Via Tasso$/);
  // Pressing again after seeing both values saves the user's own.
  await press(page, 'Aggiorna');
  await expect(heading(page, 'Profilo Service Provider aggiornato')).toBeFocused();
  // Compares the whole record: the description from the other person, the street from this user,
  // and the rest unchanged.
  expect(await anna.ask('GET', path)).toEqual({ ...provider_data, street: 'Via Tasso' });
});

test('keeps the input when the session ends, for the same user only', async ({ page, service }) => {
  await enter(page, 'anna', 'service-provider/new');
  await press(page, 'Prossimo');
  await page.getByLabel('Chi sono').fill('Disegno mobili');
  await page.getByRole('button', { name: 'Prossimo' }).click();
  // Steps 3, 4 and 5 are passed without input. Waiting for the number in the URL keeps a press
  // from hitting the step before.
  for (let step = 3; step < 6; step += 1) {
    await expect(page).toHaveURL(new RegExp(`step=${step}`));
    await press(page, 'Prossimo');
  }
  await page.getByLabel('IBAN').fill('IT60X0542811101000000123456');
  // Answers the attempt to save as if the session had expired, which leads to the login page.
  await service.answer({ method: 'POST', path: 'service-provider', status: 401, times: 1 });
  await page.getByRole('button', { name: 'Crea' }).click();
  await expect(page).toHaveURL(/login/);
  // While nobody is signed in, the bank details must not lie in the browser's storage, where the
  // next user of the computer could read them. The test searches for the beginning of the IBAN.
  const stored = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage]));
  expect(stored).not.toContain('IT60X');
  await submitLogin(page, 'anna');
  // After signing in again, the form starts at its first step, and the text is in the second.
  await press(page, 'Prossimo');
  await expect(page.getByLabel('Chi sono')).toHaveValue('Disegno mobili');

  // Simulates that the user has signed out in another window.
  await page.evaluate(() => localStorage.clear());
  await press(page, 'Prossimo');
  // With the storage cleared, going on asks for a login. Another user signs in this time, and the
  // form must not show what `anna` wrote.
  await signInHere(page, 'bruno');
  // `follow` instead of `goto`: a reload would drop the text that the client keeps in memory.
  await follow(page, 'service-provider/new');
  await press(page, 'Prossimo');
  await expect(page.getByLabel('Chi sono')).toHaveValue('');
});
