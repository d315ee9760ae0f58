import { readFile } from 'node:fs/promises';

import type { Locator, Page } from '@playwright/test';

import { dialog, expect, press, reach } from './fixtures';

export const rows = (within: Pick<Page, 'locator'>): Locator => within.locator('tbody').getByRole('row');
export const row = (within: Pick<Page, 'locator'>, text: string): Locator =>
  rows(within).filter({ hasText: text });

/** Opens the form for a new record from the menu "Crea". */
export async function add(page: Page, what: string): Promise<void> {
  await page.getByRole('button', { name: 'Crea', exact: true }).click();
  await press(page.getByRole('button', { name: what }));
}

/** Chooses an option of a combobox by keyboard. */
export async function pick(page: Page, field: string, text: string): Promise<void> {
  // The label of a required field ends with a star.
  const name = new RegExp(`^${field}( \\*)?$`);
  const control = dialog(page).getByRole('combobox', { name });
  await reach(control);
  await control.fill(text);
  await control.press('Enter');
  await expect(control).toHaveValue('');
}

export async function save(page: Page, confirmation: string): Promise<void> {
  await press(dialog(page).getByRole('button', { name: 'Salva' }));
  await expect(dialog(page).getByText(confirmation)).toBeVisible();
  await press(page.locator('vn-outcome').getByRole('button', { name: 'Chiudi' }));
  await expect(dialog(page)).toHaveCount(0);
}

/** Clicks a control that downloads a report, and returns the report's rows without the header. */
export async function savedReport(page: Page, control: Locator): Promise<string[]> {
  const saved = page.waitForEvent('download');
  await control.click();
  const report = await saved;
  expect(report.suggestedFilename()).toBe('kmxdata_report.csv');
  return (await readFile(await report.path(), 'utf8')).trim().split('\r\n').slice(1);
}
