/*
 * Takes the form for a seller through its steps in a browser and checks what happens to the scan
 * of the identity document and to the date of birth. The tests disturb the form on purpose, with a
 * broken connection, refused uploads, changing addresses or another time zone, and then compare
 * the result with the original bytes or with the record that the service returns. `goTo` walks to
 * a step, and `opened` fetches the document behind a button, so that its content can be compared.
 */
import { randomBytes } from 'node:crypto';
import { writeFile } from 'node:fs/promises';

import type { Page } from '@playwright/test';

import { test } from './callers';
import { chooseFiles, enter, expect } from './fixtures';

const next = (page: Page) => page.getByRole('button', { name: 'Prossimo' });
const heading = (page: Page, name: string) => page.getByRole('heading', { level: 2, name });

/** Goes on to this step. No step before it has required fields. */
async function goTo(page: Page, step: string): Promise<void> {
  // `isVisible` in the loop answers at once. The form must therefore be there first, or the loop
  // would start on a page without any step.
  await expect(next(page)).toBeVisible();
  while (!(await heading(page, step).isVisible())) {
    const before = await page.getByRole('heading', { level: 2 }).innerText();
    await next(page).click();
    // Waits until the old step has gone. Otherwise the loop could look too early, press the button
    // again and run past the wanted step.
    await expect(heading(page, before)).toBeHidden();
  }
}

/** Content of the file that a button opens in a new window. */
async function opened(page: Page, name: string): Promise<Buffer> {
  // Starts listening before the click, because the new window may send its request immediately.
  // The request is awaited on the context, since the new window is another page than `page`.
  const asked = page.context().waitForEvent('request', (request) => request.isNavigationRequest());
  await page.getByRole('button', { name }).click();
  // Fetches the address again to get the raw bytes, which a window showing the document doesn't
  // give.
  const reply = await page.request.get((await asked).url());
  return reply.body();
}

test('uploads a scan completely despite a broken connection, whatever step is open, and replaces it later', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await enter(page, 'anna', 'service-provider/new');
  await goTo(page, "Documento d'identità");
  const path = test.info().outputPath('passaporto.pdf');
  // Random bytes make a missing, repeated or swapped part visible in the comparison. At 20 MiB,
  // the file is sent in more than one part, which the next route needs.
  const scan = randomBytes(20 * 1024 ** 2);
  await writeFile(path, scan);
  // Breaks the connection for the second part once. The next attempt for this part gets through.
  await page.route(/partNumber=2/, (route) => route.abort('connectionreset'), { times: 1 });
  await chooseFiles(page.getByRole('button', { name: 'Carica il documento' }), path);
  // Leaves the step without waiting for the upload, and comes back to it afterwards.
  await page.getByRole('button', { name: 'Indietro' }).click();
  await expect(heading(page, 'Dati di nascita')).toBeVisible();
  await next(page).click();
  expect((await opened(page, 'Vedi documento')).equals(scan)).toBe(true);

  // Editing other fields afterwards must not remove the document.
  await page.getByLabel('Numero del documento').fill('YA1234567');
  await page.getByRole('button', { name: 'Crea' }).click();
  await expect(page.getByText('Profilo Service Provider creato')).toBeVisible();
  // Relies on the service listing the newest seller last.
  const { id } = (await anna.ask('GET', 'service-provider')).at(-1);
  let answers = 0;
  // Gives the document another address in each response: `?signed=1`, then `?signed=2`, and so on.
  // Status and headers stay those of the real response.
  await page.route(`**/service-provider/${id}`, async (route) => {
    const response = await route.fetch();
    const seller = await response.json();
    await route.fulfill({
      response,
      json: { ...seller, id_url: `${seller.id_url}?signed=${(answers += 1)}` },
    });
  });
  await page.goto(`service-provider/${id}/edit`);
  await goTo(page, "Documento d'identità");
  expect((await opened(page, 'Vedi documento')).equals(scan)).toBe(true);

  // The document can be replaced, although its URL differs in each response.
  const newScan = { name: 'carta.pdf', mimeType: 'application/pdf', buffer: randomBytes(1000) };
  await chooseFiles(page.getByRole('button', { name: 'Carica il documento' }), newScan);
  await page.getByRole('button', { name: 'Aggiorna' }).click();
  await expect(page.getByText('Profilo Service Provider aggiornato')).toBeVisible();
});

test('keeps the form if uploading the scan fails while saving, and lets the user retry', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const before = await anna.ask('GET', 'service-provider');
  // The clock has to be installed before the page loads, so that the timers of the page run on it
  // and can be fast-forwarded below.
  await page.clock.install();
  await enter(page, 'anna', 'service-provider/new');
  await goTo(page, "Documento d'identità");
  // Refuses five uploads. After that the storage answers normally again, which the retry at the
  // end needs.
  await service.answer({ base: 'storage', method: 'PUT', status: 403, times: 5 });
  const scan = { name: 'carta.pdf', mimeType: 'application/pdf', buffer: randomBytes(1000) };
  await chooseFiles(page.getByRole('button', { name: 'Carica il documento' }), scan);
  await page.getByRole('button', { name: 'Crea' }).click();
  await expect(page.getByText('Salvataggio in corso')).toBeVisible();
  // Tries to leave while saving is in progress. The page asks first, and the user stays.
  await page.getByRole('banner').getByRole('link').first().click();
  await page.getByRole('button', { name: 'Continua a modificare' }).click();

  const failure = page
    .getByRole('alert')
    .filter({ hasText: 'Non è stato possibile caricare il file. Riprova' });
  // Moves the clock on by 8 seconds per attempt until the failure is shown. The short timeout
  // keeps an attempt from waiting in real time for something that needs the page's clock.
  await expect(async () => {
    await page.clock.fastForward(8000);
    await expect(failure).toBeVisible({ timeout: 200 });
  }).toPass();
  // The upload failed before a seller was created, so the list is the same as at the start.
  expect(await anna.ask('GET', 'service-provider')).toEqual(before);
  await page.getByRole('button', { name: 'Riprova' }).click();
  expect((await opened(page, 'Vedi documento')).equals(scan.buffer)).toBe(true);
  await page.getByRole('button', { name: 'Crea' }).click();
  await expect(page.getByText('Profilo Service Provider creato')).toBeVisible();
});

test('a date of birth stays the same in another time zone', async ({ page, browser, baseURL, signedIn }) => {
  const anna = await signedIn('anna');
  await enter(page, 'anna', 'service-provider/new');
  await goTo(page, 'Dati di nascita');
  // On 22 May 1966, summer time began in Italy at midnight, so that the day started at 1:00.
  await page.getByRole('button', { name: 'Apri il calendario' }).click();
  // The calendar is narrowed down in this order: back to earlier years, then year, month and day.
  for (const name of ['Anni precedenti', '1966', /^mag/i, /^domenica 22 maggio 1966/i]) {
    await page.getByRole('dialog').getByRole('button', { name }).click();
  }
  const birthday = (on: Page) => on.getByRole('textbox', { name: 'Data di nascita' });
  await expect(birthday(page)).toHaveValue('22 maggio 1966');
  await goTo(page, "Documento d'identità");
  await page.getByRole('button', { name: 'Crea' }).click();
  await expect(page.getByText('Profilo Service Provider creato')).toBeVisible();

  const { id } = (await anna.ask('GET', 'service-provider')).at(-1);
  // Opens a separate browser context, which the test has to close itself. If the date were kept as
  // a moment, 1:00 on 22 May in Italy would be 19:00 on 21 May in New York, and the field would
  // show the wrong day.
  const abroad = await browser.newPage({ baseURL, locale: 'it-IT', timezoneId: 'America/New_York' });
  await enter(abroad, 'anna', `service-provider/${id}/edit`);
  await goTo(abroad, 'Dati di nascita');
  await expect(birthday(abroad)).toHaveValue('22 maggio 1966');
  await abroad.getByLabel('Città di nascita').fill('Lecco');
  // An invalid date is ignored when the user goes back.
  await birthday(abroad).fill('31/2/1966');
  await abroad.getByRole('button', { name: 'Indietro' }).click();
  await expect(heading(abroad, 'Il tuo indirizzo')).toBeVisible();
  await goTo(abroad, "Documento d'identità");
  await abroad.getByRole('button', { name: 'Aggiorna' }).click();
  await expect(abroad.getByText('Profilo Service Provider aggiornato')).toBeVisible();
  await abroad.close();
  const { birth_date, birth_city } = await anna.ask('GET', `service-provider/${id}`);
  // The date has no time of day, and neither the other time zone nor the invalid text has altered
  // it. The new city shows that the form was really saved.
  expect([birth_date, birth_city]).toEqual(['1966-05-22', 'Lecco']);
});
