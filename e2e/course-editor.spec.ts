import type { Page } from '@playwright/test';

import { dialog, enter, expect, press, test } from './fixtures';

const SCHOOL = 'context/27';

const field = (page: Page, name: string) => dialog(page).getByRole('textbox', { name });
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true });
/** In the explorer. */
const place = (page: Page, name: string) =>
  dialog(page).getByRole('region').getByRole('listitem').getByRole('button', { name });

/** A firm in Germany, with nothing but what is tested here. All else can follow. */
async function becomeSeller(page: Page): Promise<void> {
  const next = page.getByRole('button', { name: 'Prossimo' });
  await page.getByRole('radio', { name: 'Organizzazione' }).check();
  await page.getByRole('checkbox', { name: /legale rappresentante/ }).check();
  await next.click();
  await page.getByLabel("Nome dell'organizzazione").fill('Holz & Söhne');
  await next.click();
  await page.getByLabel('Paese della partita IVA').selectOption('DE');
  await page.getByLabel('Partita IVA DE').fill('DE 123456789');
  const step = page.getByRole('heading', { level: 2 });
  for (const name of ['Indirizzo della sede', 'Dati del rappresentante', 'Coordinate bancarie']) {
    await next.click();
    await expect(step).toHaveText(name);
  }
  await page.getByRole('button', { name: 'Crea e continua comunque' }).click();
}

test('a new seller offers a course, which gets a context of its own and no word of an unticked language', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `${SCHOOL}/courses`);
  await page.getByRole('button', { name: 'Navigazione' }).click();
  await place(page, 'Accademia del legno').click();
  await expect(place(page, 'Dispense')).toBeVisible();
  await page.keyboard.press('Escape');

  await page.getByRole('main').getByRole('button', { name: 'Crea un Corso/Evento' }).click();
  await press(button(page, 'Procedi'));
  await expect(dialog(page).getByRole('alert')).toHaveText('Selezionane uno, oppure salta questo passo.');
  await button(page, 'SALTA').click();
  await field(page, 'Sintesi').fill('x'.repeat(250));
  await expect(dialog(page).getByRole('status')).toHaveText(/^0 rimanenti/);
  await button(page, 'Indietro').click();
  await dialog(page).getByRole('link', { name: 'Crea un Service Provider' }).click();
  await becomeSeller(page);
  // What was written before has waited.
  const seller = dialog(page).getByRole('radio', { name: 'Holz & Söhne (In attesa di approvazione)' });
  await expect(seller).toBeChecked();
  await press(button(page, 'Procedi'));
  await expect(field(page, 'Sintesi')).toHaveValue('x'.repeat(200));

  await dialog(page).getByLabel('Seleziona la categoria').selectOption('Corso');
  const english = dialog(page).getByRole('checkbox', { name: 'Inglese' });
  await english.check();
  await field(page, 'Titolo').fill('Chairs by hand');
  await press(button(page, 'Salva'));
  // What is missing stands on the other tab.
  await expect(field(page, 'Titolo')).toBeFocused();
  await expect(field(page, 'Titolo')).toHaveValue('');
  await page.keyboard.type('Sedie a mano');
  await english.uncheck();
  await english.check();
  await expect(field(page, 'Titolo')).toHaveValue('Chairs by hand');
  await english.uncheck();
  await press(button(page, 'Salva'));

  await expect(page.getByRole('heading', { name: 'Sedie a mano', level: 1 })).toBeVisible();
  await expect(page).toHaveURL(/\/context\/\d+\/courses$/);
  await expect(page.locator('li.card')).toContainText('Sedie a mano');
  const sellers = await service.requests('service-provider');
  const made = sellers.find(({ method }) => method === 'POST')!;
  expect(made.body['provider_data']).toMatchObject({ org_vat: 'DE123456789' });
  const [{ body }] = await service.requests('store/product/type/configurable');
  expect(body).toMatchObject({ acceptedRule: 'yes', product: { context_id: 27, category_id: 1 } });
  expect(body['product']).toMatchObject({ title: { it: 'Sedie a mano' }, provider_id: expect.any(Number) });
  expect(JSON.stringify(body)).not.toContain('"en"');

  await page.getByRole('button', { name: 'Navigazione' }).click();
  await button(page, 'Go UP').click();
  await expect(place(page, 'Sedie a mano')).toBeVisible();
  await button(page, 'Go UP').click();
  await expect(place(page, 'Dispense')).toBeVisible();
  await expect(place(page, 'Corsi')).toBeVisible();
});
