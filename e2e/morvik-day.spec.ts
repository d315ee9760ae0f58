import type { Page } from '@playwright/test';

import type { MorvikMachinesHours, MorvikOrder } from '../src/contract/morvik';
import { test } from './callers';
import { chooseDay, fillTime } from './deeds/morvik';
import { validate } from './deeds/morvik-pairs';
import { verifyAll } from './deeds/morvik-stations';
import { ok, save } from './deeds/steps';
import { factoryDays } from './factory-days';
import { dialog, enter, expect, follow } from './fixtures';
import { row } from './training';

/** "Produzione". */
const HALL = 102;
const DAY = factoryDays.lastWorked;
const ORDER = '800440';

async function showTab(page: Page, name: string): Promise<void> {
  await page.getByRole('tab', { name, exact: true }).click();
  await expect(page.getByRole('tab', { name, exact: true, selected: true })).toBeVisible();
}

test('whoever closes a day of production finds each correction wherever it counts', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const orders: MorvikOrder[] = await anna.askMorvik(HALL, 'GET', `list/orders/${DAY}`);
  const order = orders.find(({ orderKey }) => orderKey === ORDER)!;
  const machines: MorvikMachinesHours = await anna.askMorvik(HALL, 'GET', `list/machines/hours/${DAY}`);
  const line = machines.data!.find(({ data }) => data[0].station_name === 'Linea di montaggio')!;

  await enter(page, 'anna', `context/${HALL}/users`);
  await chooseDay(page, DAY);
  await follow(page, `context/${HALL}/morvik-jobs`);
  await page.getByRole('combobox', { name: /^Operazione/ }).selectOption('MONTAGGIO');
  await row(page, '10:20 - 23:50')
    .getByRole('button', { name: /^Modifica: Sara Bonetti/ })
    .click();
  await fillTime(page, 'Ora di fine', '14:20', DAY);
  await save(page).click();
  await expect(row(page, '10:20 - 14:20')).toBeVisible();

  await showTab(page, 'ORE OPERATORI');
  await validate(page, '06:10 - 10:10').dblclick();
  await expect(row(page, '06:10 - 10:10').getByText('Verificato', { exact: true })).toBeVisible();

  await showTab(page, 'OPERATORI');
  await expect(row(page, 'Sara Bonetti')).toContainText('8:00:00');
  await expect(row(page, 'Piero Zanchi')).toContainText('7:30:00');
  await page.getByRole('button', { name: 'Report mensile: Elia Longhi' }).click();
  const date = new Date(`${DAY}T12:00`).toLocaleDateString('it-IT', { dateStyle: 'full' });
  const hours = page.getByLabel(`Ore, ${date}`);
  const day = dialog(page).getByRole('row').filter({ has: hours });
  await expect(day).toContainText('8:20:00');
  const weekday = await day.getByRole('rowheader').innerText();
  await hours.fill('9');
  await hours.press('Enter');
  await expect(dialog(page).getByRole('row', { name: weekday })).toContainText('0:40:00');
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  await expect(row(page, 'Elia Longhi')).toContainText('9:00');

  await showTab(page, 'Stazioni');
  const machine = row(page, 'Linea di montaggio');
  await expect(machine.getByTitle('Non verificato')).toBeVisible();
  await expect(machine).not.toContainText(line['total-duration']);
  await machine.getByRole('button').click();
  await verifyAll(page).click();
  await ok(page).click();
  await expect(verifyAll(page)).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(machine.getByTitle('Verificato', { exact: true })).toBeVisible();

  await showTab(page, 'ORDINI');
  await expect(row(page, ORDER)).toContainText(`Oggi:${order.today_count_pieces + 22}`);
  await expect(row(page, ORDER)).not.toContainText(order.total_duration);

  // Each server is told who asks in its own way, though both are at the same address here.
  const asked = await service.requests(/./);
  const told = (name: string) => asked.filter(({ headers }) => name in headers).length;
  expect([told('authorization'), told('authentication')].every((count) => count > 5)).toBe(true);
  expect(asked.filter(({ headers }) => 'authorization' in headers && 'authentication' in headers)).toEqual(
    [],
  );
});
