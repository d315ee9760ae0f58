/*
 * Follows one correction through the views that depend on it. The test notes the progress of an
 * order, gives a job that ran too long its real end, validates a pair of records, confirms a day
 * in a monthly report and verifies a station's jobs, reading the displayed hours in between. The
 * steps share one page and one stored state, so they build on each other: the progress noted first
 * is the base of the final comparison.
 */
import type { Page } from '@playwright/test';

import { fillTime } from './deeds/morvik';
import { verifyAll } from './deeds/morvik-stations';
import { okButton, saveButton } from './deeds/steps';
import { factoryDays } from './factory-days';
import { dialog, enter, expect, showTab, test } from './fixtures';
import { row } from './training';

const DAY = factoryDays.lastWorked;
const [SARA, PIERO] = ['Sara Bonetti', 'Piero Zanchi'];

/** Minutes worked on an order and pieces produced for it on `DAY`, as shown in the list of orders. */
async function progressOf(page: Page, order: string): Promise<{ minutes: number; pieces: number }> {
  await showTab(page, 'Ordini');
  const text = (await row(page, order).innerText()).replaceAll(/\s+/g, ' ');
  // "Oggi: 12 … 3:30:00" gives 12 pieces and 3 * 60 + 30 = 210 minutes. The whole match becomes
  // NaN and is skipped; text without the pattern makes the helper throw.
  const [, pieces, hours, minutes] = /Oggi: (\d+).*? (\d+):(\d\d):00/.exec(text)!.map(Number);
  return { minutes: hours * 60 + minutes, pieces };
}

test('correcting a day updates the hours of operators, machines and orders', async ({ page, service }) => {
  await enter(page, 'anna', 'context/102/morvik-machines');
  const day = page.getByRole('textbox', { name: 'Inserisci la data' });
  await day.fill(DAY.split('-').reverse().join('/'));
  await day.press('Enter');
  const line = row(page, 'Linea di montaggio');
  await expect(line).toContainText('17:40:00');
  const before = await progressOf(page, 'BASE-LAV');
  await showTab(page, 'Operatori');
  await expect(row(page, SARA)).toContainText('17:30:00');
  await expect(row(page, PIERO)).toContainText('3:30:00');

  // Sara left at 14:20, but the record of it is missing.
  await showTab(page, 'Lavori');
  await page.getByRole('combobox', { name: /^Operazione/ }).selectOption('MONTAGGIO');
  const tooLong = row(page, 'Dura più di 12 ore');
  await tooLong.getByRole('button', { name: /^Modifica/ }).click();
  await fillTime(page, 'Fine', '14:20', DAY);
  await saveButton(page).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(tooLong).toHaveCount(0);

  await showTab(page, 'Ore operatori');
  const assembled = row(page, '06:10 - 10:10');
  const table = await page.getByRole('table').elementHandle();
  await assembled.getByRole('button', { name: /^Valida/ }).dblclick();
  await expect(assembled.getByText('Verificato', { exact: true })).toBeVisible();
  // A table rendered anew would look the same, but the element taken before the double click would
  // be disconnected.
  expect(await table!.evaluate((element) => element.isConnected)).toBe(true);
  // Two clicks on the button may lead to one creation at most.
  expect(await service.requests('alpha-job')).toHaveLength(1);

  await showTab(page, 'Operatori');
  await expect(row(page, SARA)).toContainText('8:00:00');
  await expect(row(page, PIERO)).toContainText('7:30:00');
  await page.getByRole('button', { name: `Report mensile: ${PIERO}` }).click();
  // A date without a time is parsed as midnight UTC, so formatting it in a zone further west would
  // give the day before.
  const date = new Date(DAY).toLocaleDateString('it', { weekday: 'short', day: 'numeric', timeZone: 'UTC' });
  const worked = dialog(page).getByRole('row', { name: `${date} ` });
  await worked.getByRole('button', { name: /^Conferma/ }).click();
  await expect(worked).toContainText('0:30:00');
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);

  await showTab(page, 'Stazioni');
  await expect(line).toContainText('8:30:00');
  await line.getByRole('button').click();
  await verifyAll(page).click();
  await okButton(page).click();
  await expect(verifyAll(page)).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(line.getByTitle('Verificato', { exact: true })).toBeVisible();

  // The order loses the 9.5 hours by which the first operator's total fell (17:30 to 8:00) and
  // gains the 4 hours of the pair from 06:10 to 10:10: 330 minutes less in all.
  const corrected = { minutes: before.minutes - 9.5 * 60 + 4 * 60, pieces: before.pieces + 22 };
  expect(await progressOf(page, 'BASE-LAV')).toEqual(corrected);

  // Both servers have the same address here, but each must get only its own authentication header.
  const authenticationHeaders = (await service.requests(/./)).map(({ headers }) =>
    ['authentication', 'authorization'].filter((name) => name in headers).join(),
  );
  // Requests with neither header give an empty string and are dropped. One with both would add
  // "authentication,authorization", which the expected set lacks.
  expect(new Set(authenticationHeaders.filter(Boolean))).toEqual(
    new Set(['authentication', 'authorization']),
  );
});
