import type { Page } from '@playwright/test';

import { enter, expect, hold, press, test } from './fixtures';
import { rows } from './training';

const LINE = 'context/102/rilvano';
const DAY = 24 * 60 * 60 * 1000;

/** Yesterday, or the day before a Sunday: all of a day when people worked. */
const workDay = () => {
  const yesterday = new Date(Date.now() - DAY);
  return yesterday.getDay() === 0 ? new Date(yesterday.getTime() - DAY) : yesterday;
};
const heads = async (page: Page) => (await page.getByRole('columnheader').allInnerTexts()).join(' ');

test('each list of the line keeps its order and begins on its first page, all for one day', async ({
  page,
  service,
}) => {
  const day = workDay();
  await page.clock.setFixedTime(day);
  await enter(page, 'anna', LINE);
  const asked = async (list: string) =>
    (await service.requests(`morvik/rilvano/list/${list}`)).map(({ query }) => {
      const { sort, order, page, per_page, init_date } = query;
      expect([per_page, init_date]).toEqual(['20', day.toLocaleDateString('sv')]);
      return `${sort} ${order} ${page}`;
    });

  await expect(rows(page)).toHaveCount(20);
  expect(await heads(page)).toBe('NR_RECORD MACCHINA COD_ALLARME DESCRIZIONE DATA_INIZIO DATA_FINE');
  await press(page.getByRole('button', { name: 'MACCHINA' }));
  await press(page.getByRole('button', { name: 'MACCHINA' }));
  await expect(page.getByRole('columnheader', { name: 'MACCHINA' })).toHaveAttribute(
    'aria-sort',
    'descending',
  );
  // Midnight has passed.
  await page.clock.setFixedTime(day.getTime() + DAY);
  await press(page.getByRole('button', { name: 'Pagina successiva' }));
  await expect(page.getByText('Pagina 2/')).toBeVisible();

  await page.getByRole('tab', { name: 'Produzione' }).focus();
  await page.keyboard.press('End');
  await expect(page.getByRole('tab', { name: 'Fermi' })).toBeFocused();
  await expect(rows(page).first()).toContainText(/^F\d\d/);
  expect(await heads(page)).toBe('COD_FERMO DATA_FINE DATA_INIZIO MACCHINA MATRICOLA NR_RECORD TEMPO_FER');
  await page.getByRole('tab', { name: 'Produzione' }).click();
  await expect(page.getByText('Pagina 1/')).toBeVisible();

  expect(await asked('stop')).toEqual(['NR_RECORD asc 1']);
  expect(await asked('production')).toEqual([
    'NR_RECORD asc 1',
    'MACCHINA asc 1',
    'MACCHINA desc 1',
    'MACCHINA desc 2',
    'MACCHINA desc 1',
  ]);
});

test('what comes late or not at all belongs to its own list', async ({ page, service }) => {
  await page.clock.setFixedTime(workDay());
  await service.answer({ path: 'morvik/rilvano/list/alarm', refuse: { error: 'Linea spenta' }, times: 1 });
  const answer = await hold(page, '**/morvik/rilvano/list/production?*');
  await enter(page, 'anna', LINE);
  await page.getByRole('tab', { name: 'Fermi' }).click();
  await expect(rows(page).first()).toContainText(/^F\d\d/);
  await answer();
  await page.getByRole('tab', { name: 'Allarmi' }).click();
  await expect(page.getByText('Linea spenta')).toBeVisible();
  await expect(rows(page)).toHaveCount(0);
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(rows(page).first()).toContainText(/A\d{3}/);
  await page.getByRole('tab', { name: 'Fermi' }).click();
  await expect(rows(page).first()).toContainText(/^F\d\d/);
});
