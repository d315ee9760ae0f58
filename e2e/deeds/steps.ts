import type { Page } from '@playwright/test';

import type { Caller } from '../callers';
import { dialog, expect } from '../fixtures';

/** Id of the box "Cucina famiglia Rossi". */
export const BOX = 110;

export const nameField = (page: Page) => dialog(page).getByLabel('Nome');
export const saveButton = (page: Page) => page.getByRole('button', { name: 'Salva' });
export const okButton = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: 'OK' });
export const yesButton = (page: Page) => dialog(page).getByRole('button', { name: 'Sì' });
export const fillDescription = (page: Page) => dialog(page).getByLabel('Descrizione').fill('Per prova');

/** Clicks buttons of the dialog one after the other. */
export async function clickInDialog(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) {
    await dialog(page).getByRole('button', { name }).click();
  }
}

/** Chooses an entry from the menu of the card that contains this text. */
export async function chooseFromMenu(page: Page, card: string, text: string, entry: string): Promise<void> {
  const options = page.locator(card, { hasText: text }).getByRole('button', { name: 'Opzioni' });
  await options.first().click();
  await page.getByRole('menuitem', { name: entry, exact: true }).click();
}

/** Opens the editor of an attachment from its card in a list. */
export const openEditor = (page: Page, oldName: string) =>
  chooseFromMenu(page, 'li.card', oldName, 'Modifica');

export async function askToDelete(page: Page, oldName: string): Promise<void> {
  await chooseFromMenu(page, 'li.card', oldName, 'Altre opzioni');
  await clickInDialog(page, 'Elimina questo');
}

export async function startEditing(page: Page, button: string, field: string): Promise<void> {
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
export const titlesFrom = (path: string) => async (anna: Caller) => {
  const rows = await anna.ask('POST', path, { action: 'get', objid: BOX });
  return rows.map(({ title }: { title: string }) => ({ name: title }));
};
