import { choosePlan, typeCard } from './buying';
import { enter, expect, test } from './fixtures';

test("retries the list of countries, and saves a company's invoice details with its VAT number", async ({
  page,
  service,
}) => {
  let arrives = false;
  let awaited = Promise.resolve();
  // The files with the names of the countries, in Italian and English.
  await page.route(/\/(it|en)-[^/]+\.js$/, async (route) => {
    await awaited;
    await (arrives ? route.continue() : route.abort());
  });
  await enter(page, 'anna', 'create-organization?cluster=pallido&org=21');
  await choosePlan(page);
  // Hides the card field while it is still loading. The field has to work when it is shown again below.
  await page.getByRole('radio', { name: 'prova gratuito' }).press('Space');
  const problem = page.getByRole('alert').filter({ hasText: 'Paesi' });
  const again = page.getByRole('button', { name: 'Riprova' });
  await expect(problem).toBeVisible();
  let lose: () => void = () => undefined;
  awaited = new Promise((resolve) => (lose = resolve));
  await again.click();
  await expect(problem).toBeHidden();
  lose();
  await expect(problem).toBeVisible();
  arrives = true;
  await again.press('Enter');
  await expect(problem).toBeHidden();

  // The retry button has disappeared, and the element in its place gets the focus.
  const country = page.getByLabel('Scegli il Paese');
  await expect(page.locator(':focus').filter({ has: country })).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(country).toBeFocused();
  await country.selectOption('Germania');
  await page.getByRole('radio', { name: 'Paga subito' }).press('Space');
  await page.getByLabel('Tipo di cliente').selectOption('Azienda');
  for (const [name, text] of Object.entries({
    Nome: 'Ada',
    Cognome: 'Muster',
    'Ragione sociale': 'Muster GmbH',
    'Identificativo IVA DE': 'de 123456789',
    Via: 'Ring 1',
    CAP: '10115',
    Città: 'Berlin',
  })) {
    await page.getByRole('textbox', { name, exact: true }).fill(text);
  }
  await typeCard(page);
  await page.getByRole('button', { name: 'Conferma', exact: true }).click();
  await expect.poll(() => service.requests('organization/update')).toHaveLength(1);
  const [{ body }] = await service.requests('organization/update');
  expect(body['profile_data']).toContainEqual({
    key: 'invoice_vat',
    value: 'DE123456789',
    visibility: 'PRIVATE',
  });
});
