/*
 * Tests the options of notes and documents in one box: which groups may see them, and deleting
 * them. The callers write the content first, then the page opens the list, and `openOptions` leads
 * from a card to the dialog in which the tests continue. Failures are arranged for single actions
 * and happen once, so that the next attempt succeeds.
 */
import { Locator, Page } from '@playwright/test';

import { test } from './callers';
import { enter, expect, press } from './fixtures';

const BOX = 110;

const dialog = (page: Page) => page.getByRole('dialog');
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name });
const group = (page: Page, name: string) => dialog(page).getByRole('checkbox', { name });

/**
 * Opens the menu and picks its second entry by keyboard. The arrow key is pressed only when the
 * first entry has the focus, as it could otherwise get lost and Enter would choose "Modifica".
 */
async function openOptions(card: Locator): Promise<void> {
  await press(card.getByRole('button', { name: 'Opzioni' }));
  await expect(card.page().getByRole('menuitem', { name: 'Modifica' })).toBeFocused();
  await card.page().keyboard.press('ArrowDown');
  await card.page().keyboard.press('Enter');
}

test('sharing a note with other groups requires at least one, and keeps the choice after an error', async ({
  page,
  signedIn,
  service,
}) => {
  const anna = await signedIn('anna');
  await anna.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title: 'Legni', content: '<p>Noce</p>' });
  await enter(page, 'anna', `context/${BOX}/notes`);
  const note = page.locator('li.card', { hasText: 'Legni' });
  const showGroups = () => note.getByRole('button', { name: 'Mostra Gruppi' }).click();
  await showGroups();
  await expect(page.getByRole('dialog', { name: 'Mostra Gruppi' })).toContainText('Ospiti');
  await page.keyboard.press('Escape');

  await openOptions(note);
  // Fails the first loading of the note's groups, so that the dialog has to offer "Riprova".
  await service.answer({ path: 'blog/updateBlog', action: 'get-rel-groups', status: 500, times: 1 });
  await press(button(page, 'Modifica permessi'));
  await press(button(page, 'Riprova'));
  await expect(group(page, 'Amministratori')).toBeChecked();
  // The groups are still as they were loaded, so there is nothing to save.
  await expect(button(page, 'Salva')).toBeDisabled();

  // `all` doesn't wait for elements. The checkboxes must be there already, which the check of
  // "Amministratori" above ensures.
  for (const ticked of await dialog(page).getByRole('checkbox').all()) {
    await ticked.uncheck();
  }
  await expect(dialog(page).getByRole('status')).toHaveText('Scegli almeno un gruppo');
  await expect(button(page, 'Salva')).toBeDisabled();
  await group(page, 'Amministratori').check();
  await service.answer({
    path: 'blog/updateBlog',
    action: 'modify-rel-groups',
    refuse: { error: 'Non ora' },
    times: 1,
  });
  await button(page, 'Salva').click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  await expect(group(page, 'Amministratori')).toBeChecked();
  await expect(group(page, 'Ospiti')).not.toBeChecked();
  await button(page, 'Salva').click();
  await expect(dialog(page)).toHaveCount(0);

  await showGroups();
  await expect(page.getByRole('dialog', { name: 'Mostra Gruppi' }).getByRole('listitem')).toHaveText([
    'Amministratori',
  ]);
});

test("a document's groups can be saved again after a lost response, though the user no longer sees the document", async ({
  page,
  signedIn,
  service,
}) => {
  const bruno = await signedIn('bruno');
  await bruno.write(BOX, 'Ecco', 'files', {
    type: 'dropbox',
    filename: 'Uno',
    link: 'https://files.example/a',
  });
  await enter(page, 'anna', `context/${BOX}/docs`);
  await openOptions(page.locator('li.card', { hasText: 'Uno' }));
  await press(button(page, 'Modifica permessi'));
  // Waits for the groups to load, as the loop would otherwise find no checkboxes and leave the old
  // groups ticked.
  await group(page, 'Ospiti').waitFor();
  for (const ticked of await dialog(page).getByRole('checkbox').all()) {
    await ticked.uncheck();
  }
  await group(page, 'Ospiti').check();
  const documents = { path: 'doc/updateDoc', times: 1 };
  // The answer to the change gets lost, and so does one request for the document. The user sees an
  // error and saves again, although after the change to "Ospiti" the document is no longer visible
  // to her.
  await service.answer({ ...documents, action: 'modify-rel-groups', drop: 'answer' });
  await service.answer({ ...documents, action: 'get', drop: true });
  await button(page, 'Salva').click();
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  await button(page, 'Salva').click();
  await expect(dialog(page)).toHaveCount(0);
  // The card is gone from the list, so the toast is what confirms the saving by name.
  await expect(page.locator('vn-toasts')).toContainText('Uno');
  await expect(page.locator('li.card', { hasText: 'Uno' })).toHaveCount(0);
});

test('moves the focus to the next card when one is deleted by keyboard', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  for (const filename of ['Uno', 'Due']) {
    await anna.write(BOX, 'Ecco', 'files', { type: 'dropbox', filename, link: 'https://files.example/a' });
  }
  await enter(page, 'anna', `context/${BOX}/docs`);
  await openOptions(page.locator('li.card', { hasText: 'Due' }));
  await press(button(page, 'Elimina'));
  // The harmless answer has the focus first, so pressing Enter once too often deletes nothing.
  await expect(button(page, 'No')).toBeFocused();
  await press(button(page, 'Sì'));
  await expect(page.locator('li.card').getByRole('button', { name: 'Uno', exact: true })).toBeFocused();
  await expect(page.locator('li.card', { hasText: 'Due' })).toHaveCount(0);
});
