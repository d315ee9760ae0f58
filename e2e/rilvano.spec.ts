/*
 * Checks the lists of a production line, which are shown in tabs and loaded separately. The clock
 * is fixed before the page is entered, because the day it asks for comes from the current time.
 * The first test follows the order, page and day of the requests; the second delays one list and
 * refuses another to see that the rest still work.
 */
import type { Page } from '@playwright/test';

import { factoryDays } from './factory-days';
import { enter, expect, hold, press, showTab, test } from './fixtures';
import { rows } from './training';

const LINE = 'context/102/rilvano';
/** In the evening, when the day's data is nearly complete. */
const evening = new Date(`${factoryDays.busy}T20:00`);
const heads = async (page: Page) => (await page.getByRole('columnheader').allInnerTexts()).join(' ');

test('each list of the production line keeps its own order and page, and all show the same day', async ({
  page,
  service,
}) => {
  await page.clock.setFixedTime(evening);
  await enter(page, 'anna', LINE);
  // Lists all requests made so far for one list in short form, such as "MACCHINA desc 2" for the
  // second page sorted downwards. It also checks on the way that each one asks for 20 rows of the
  // same day.
  const asked = async (list: string) =>
    (await service.requests(`morvik/rilvano/list/${list}`)).map(({ query }) => {
      const { sort, order, page, per_page, init_date } = query;
      expect([per_page, init_date]).toEqual(['20', factoryDays.busy]);
      return `${sort} ${order} ${page}`;
    });

  await expect(rows(page)).toHaveCount(20);
  expect(await heads(page)).toBe('NR_RECORD MACCHINA COD_ALLARME DESCRIZIONE DATA_INIZIO DATA_FINE');
  // The first press sorts upwards and the second reverses the order.
  await press(page.getByRole('button', { name: 'MACCHINA' }));
  await press(page.getByRole('button', { name: 'MACCHINA' }));
  await expect(page.getByRole('columnheader', { name: 'MACCHINA' })).toHaveAttribute(
    'aria-sort',
    'descending',
  );
  // The day must not change when midnight passes.
  await page.clock.setFixedTime(evening.getTime() + 24 * 60 * 60 * 1000);
  await press(page.getByRole('button', { name: 'Pagina successiva' }));
  await expect(page.getByText('Pagina 2/')).toBeVisible();

  await page.getByRole('tab', { name: 'Produzione' }).focus();
  // End jumps to the last tab and also opens it, as the rows below show.
  await page.keyboard.press('End');
  await expect(page.getByRole('tab', { name: 'Fermi' })).toBeFocused();
  await expect(rows(page).first()).toContainText(/^F\d\d/);
  expect(await heads(page)).toBe('COD_FERMO DATA_FINE DATA_INIZIO MACCHINA MATRICOLA NR_RECORD TEMPO_FER');
  await showTab(page, 'Produzione');
  await expect(page.getByText('Pagina 1/')).toBeVisible();

  expect(await asked('stop')).toEqual(['NR_RECORD asc 1']);
  // The last entry comes from returning to the tab: the chosen order is kept, but the list starts
  // at page 1 again. The stop list meanwhile was asked for once, in its own order.
  expect(await asked('production')).toEqual([
    'NR_RECORD asc 1',
    'MACCHINA asc 1',
    'MACCHINA desc 1',
    'MACCHINA desc 2',
    'MACCHINA desc 1',
  ]);
});

test("a late or failed list doesn't affect the others", async ({ page, service }) => {
  await page.clock.setFixedTime(evening);
  await service.answer({ path: 'morvik/rilvano/list/alarm', refuse: { error: 'Linea spenta' }, times: 1 });
  const answer = await hold(page, '**/morvik/rilvano/list/production?*');
  await enter(page, 'anna', LINE);
  await showTab(page, 'Fermi');
  await expect(rows(page).first()).toContainText(/^F\d\d/);
  // Lets the delayed production list arrive while another tab is open. The last check finds the
  // stops still in their place.
  await answer();
  await showTab(page, 'Allarmi');
  await expect(page.getByText('Linea spenta')).toBeVisible();
  await expect(rows(page)).toHaveCount(0);
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(rows(page).first()).toContainText(/A\d{3}/);
  await showTab(page, 'Fermi');
  await expect(rows(page).first()).toContainText(/^F\d\d/);
});
