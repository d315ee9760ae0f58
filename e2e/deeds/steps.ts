import type { Page } from '@playwright/test';

import type { Caller } from '../callers';
import { dialog, expect } from '../fixtures';

/** Id of the box "Cucina famiglia Rossi". */
export const BOX = 110;

export const name = (page: Page) => dialog(page).getByLabel('Nome');
export const save = (page: Page) => page.getByRole('button', { name: 'Salva' });
export const ok = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: 'OK' });
export const yes = (page: Page) => dialog(page).getByRole('button', { name: 'Sì' });
export const describe = (page: Page) => dialog(page).getByLabel('Descrizione').fill('Per prova');

export async function tap(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) {
    await dialog(page).getByRole('button', { name }).click();
  }
}

export async function choose(page: Page, card: string, before: string, entry: string): Promise<void> {
  const options = page.locator(card, { hasText: before }).getByRole('button', { name: 'Opzioni' });
  await options.first().click();
  await page.getByRole('menuitem', { name: entry, exact: true }).click();
}

/** Opens the editor of an attachment from its card in a list. */
export const edit = (page: Page, before: string) => choose(page, 'li.card', before, 'Modifica');

export async function askToDelete(page: Page, before: string): Promise<void> {
  await choose(page, 'li.card', before, 'Altre opzioni');
  await tap(page, 'Elimina questo');
}

export async function beginToWrite(page: Page, button: string, field: string): Promise<void> {
  const change = dialog(page).getByRole('button', { name: button, exact: true });
  // The client restores unsaved text after an error, and the fields are open already.
  await expect(change.or(dialog(page).getByLabel(field))).toBeVisible();
  if (await change.isVisible()) {
    await change.click();
  }
}

export const createGroup = (objid: number) => async (anna: Caller, name: string) => {
  const group = { action: 'create', objid, name, descr: 'Per prova', category: '1' };
  expect(await anna.ask('POST', 'group/update', group)).not.toHaveProperty('error');
};

/** Returns a function that loads the titles of all attachments of one kind in `BOX`. */
export const listed = (path: string) => async (anna: Caller) => {
  const rows = await anna.ask('POST', path, { action: 'get', objid: BOX });
  return rows.map(({ title }: { title: string }) => ({ name: title }));
};
