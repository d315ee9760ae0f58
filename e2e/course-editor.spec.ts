import type { Page } from '@playwright/test';

import { dialog, enter, expect, press, test } from './fixtures';

const SCHOOL = 'context/27';
const CREATED = 'store/product/type/configurable';

const field = (page: Page, name: string) => dialog(page).getByRole('textbox', { name });
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true });
/** In the explorer. */
const place = (page: Page, name: string) =>
  dialog(page).getByRole('region').getByRole('listitem').getByRole('button', { name });
const tab = (page: Page, name: string) => dialog(page).getByRole('tab', { name });

async function openEditor(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Crea', exact: true }).click();
  await page.getByRole('button', { name: 'Crea un Corso/Evento' }).click();
}

test('a course gets a context of its own, and no word of a language that was unticked', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `${SCHOOL}/courses`);
  await page.getByRole('button', { name: 'Navigazione' }).click();
  await place(page, 'Accademia del legno').click();
  await expect(place(page, 'Dispense')).toBeVisible();
  await page.keyboard.press('Escape');
  await openEditor(page);
  await press(button(page, 'Procedi'));
  await expect(dialog(page).getByRole('alert')).toHaveText('Selezionane uno, oppure salta questo passo.');
  await dialog(page).getByRole('radio', { name: 'Accademia del legno' }).check();
  await press(button(page, 'Procedi'));

  await dialog(page).getByLabel('Seleziona la categoria').selectOption('Corso');
  const english = dialog(page).getByRole('checkbox', { name: 'Inglese' });
  await english.check();
  await field(page, 'Titolo').fill('Chairs by hand');
  await press(button(page, 'Salva'));
  // What is missing stood on the other tab.
  await expect(tab(page, 'Italiano')).toHaveAttribute('aria-selected', 'true');
  await expect(field(page, 'Titolo')).toBeFocused();
  await page.keyboard.type('Sedie a mano');
  await field(page, 'Sintesi').fill('x'.repeat(250));
  await expect(dialog(page).getByRole('status')).toHaveText(/^0 rimanenti/);
  await english.uncheck();
  await english.check();
  await expect(field(page, 'Titolo')).toHaveValue('Chairs by hand');
  await english.uncheck();
  await press(button(page, 'Salva'));

  await expect(page.getByRole('heading', { name: 'Sedie a mano', level: 1 })).toBeVisible();
  await expect(page).toHaveURL(/\/context\/\d+\/courses$/);
  const [{ body }] = await service.requests(CREATED);
  expect(body).toMatchObject({ acceptedRule: 'yes', product: { context_id: 27, category_id: 1 } });
  expect(body['product']).toMatchObject({ title: { it: 'Sedie a mano' }, summary: { it: 'x'.repeat(200) } });
  expect(JSON.stringify(body)).not.toContain('"en"');

  await page.getByRole('button', { name: 'Navigazione' }).click();
  await button(page, 'Go UP').click();
  await expect(place(page, 'Sedie a mano')).toBeVisible();
  await button(page, 'Go UP').click();
  await expect(place(page, 'Dispense')).toBeVisible();
  await expect(place(page, 'Corsi')).toBeVisible();
});
