/*
 * Checks that keys pressed right after opening a dialog are not lost while its code is still
 * loading. Most tests hold back or block a script, open the dialog, type, let the script through
 * and compare the field with what was typed. Others make sure that this catching of keys leaves
 * alone the dialogs and lists that need the keys themselves. `hold` has to be in place before the
 * action that requests the script, and the function it returns lets the request go on.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { composer, messageText } from './composing';
import { chooseFromMenu } from './deeds/steps';
import { dialog, enter, expect, hold } from './fixtures';

/** Id of the context "Cucina famiglia Rossi". */
const BOX = 110;

const TEXT = 'Ci vediamo alle 9, porta i guanti!';

const create = (page: Page, name: string) => page.getByRole('button', { name }).first().click();

for (const { app, name, field, file } of [
  { app: '', name: 'Scrivi un messaggio', field: 'Scrivi un messaggio in', file: 'vn-message-compose' },
  { app: 'notes', name: 'Aggiungi Nota', field: 'Aggiungi titolo', file: 'note' },
  { app: 'tasks', name: 'Aggiungi Task', field: 'Nome Attività', file: 'planned-task' },
  { app: 'planner', name: 'Aggiungi Evento', field: 'Aggiungi titolo', file: 'planned-event' },
]) {
  test(`"${name}" keeps all that is typed from the click on, while the dialog is loading`, async ({
    page,
  }) => {
    // The slash and the hyphen keep the match to one script: for `note`, a file starting with
    // `note-` is held, but one starting with `notes-` or `vn-note-` is not.
    const load = await hold(page, new RegExp(`/${file}-[^/]+[.]js$`));
    await enter(page, 'anna', `context/${BOX}/${app}`);
    await create(page, name);
    await page.keyboard.type(TEXT.slice(0, 12));
    // The script is still held, so the first 12 characters, "Ci vediamo a", must be visible in the
    // dialog before the real field exists.
    await expect(dialog(page)).toContainText(TEXT.slice(0, 12));
    // Not awaited, so that the remaining 22 characters, at 20 ms each, are still being typed while
    // the script arrives and the field takes over. A lost or swapped key at that moment would
    // change the final value.
    const typed = page.keyboard.type(TEXT.slice(12), { delay: 20 });
    await load();
    await typed;
    await expect(composer(page).getByLabel(field)).toHaveValue(TEXT);

    // The second time, the code is there, and the field takes the words at once.
    await composer(page).getByLabel(field).fill('');
    await composer(page).getByRole('button', { name: 'Chiudi' }).first().click();
    await create(page, name);
    await page.keyboard.type(TEXT);
    await expect(composer(page).getByLabel(field)).toHaveValue(TEXT);
  });
}

test('"Modifica" adds what is typed at once to the name that the field shows', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  // Creates the note "Ante" that the second round of the loop edits.
  await anna.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title: 'Ante', content: '<p>Noce</p>' });
  for (const { address, card, name, file } of [
    { address: 'places', card: 'vn-box-card', name: 'Casa sul lago', file: 'vn-box-editor' },
    { address: `context/${BOX}/notes`, card: 'li.card', name: 'Ante', file: 'vn-notes-edit' },
  ]) {
    const load = await hold(page, new RegExp(`/${file}-[^/]+[.]js$`));
    await enter(page, 'anna', address);
    // The first pass types before the editor's code is released, the second finds it already
    // loaded. Both must give the same value.
    for (const isLoaded of [false, true]) {
      await chooseFromMenu(page, card, name, 'Modifica');
      await page.keyboard.type(' da finire');
      if (!isLoaded) {
        await load();
      }
      const field = dialog(page).getByRole('textbox').first();
      // The words have to follow the existing name, as in "Casa sul lago da finire", and neither
      // replace it nor come before it.
      await expect(field).toHaveValue(`${name} da finire`);
      await expect(field).toBeFocused();
      // Cancelling keeps the stored name, so the second pass finds the same card and expects the
      // same value.
      await dialog(page).getByRole('button', { name: 'Annulla', exact: true }).click();
      await expect(dialog(page)).toHaveCount(0);
    }
  }
});

test('keys that belong to a dialog without a text field still reach it', async ({ page }) => {
  await enter(page, 'anna', 'context/1');
  await page.locator('vn-media-picture').first().click();
  const details = dialog(page).getByRole('button', { name: 'Dettagli' });
  await details.focus();
  // The letter must not move the focus away from the button, because the space after it has to
  // press the button and expand the details.
  await page.keyboard.type('x ');
  await expect(details).toHaveAttribute('aria-expanded', 'true');

  await page.goto(`context/${BOX}/group`);
  // The returned function is not used, so the list of members stays held while Space is pressed on
  // the close button.
  await hold(page, '**/group/*/members*');
  await chooseFromMenu(page, 'vn-group', 'Membri', 'Modifica le persone');
  await expect(dialog(page).getByRole('button', { name: 'Chiudi', exact: true })).toBeFocused();
  await page.keyboard.press('Space');
  await expect(dialog(page)).toHaveCount(0);
});

test('a composer that fails to load keeps the words until it is loaded or the user discards them', async ({
  page,
}) => {
  await page.route(/\/vn-message-compose-/, (route) => route.abort());
  await enter(page, 'anna', `context/${BOX}`);
  const discard = page.getByRole('button', { name: 'Scarta le modifiche' });
  // Discarding comes first on purpose: if the words survived it, the field would hold more than
  // one `TEXT` at the end of the second pass.
  for (const isDiscarded of [true, false]) {
    await create(page, 'Scrivi un messaggio');
    await page.keyboard.type(TEXT);
    const retry = dialog(page).getByRole('button', { name: 'Riprova' });
    await expect(retry).toBeVisible();
    if (isDiscarded) {
      await page.keyboard.press('Escape');
      await discard.click();
      await expect(dialog(page)).toHaveCount(0);
    } else {
      // The route has to go before the retry, which would otherwise be aborted like the first
      // attempt.
      await page.unrouteAll();
      await retry.click();
    }
  }
  await expect(messageText(page)).toHaveValue(TEXT);
  await expect(messageText(page)).toBeFocused();
});

test('a form without a message takes the words once it has loaded, and Enter closes nothing before', async ({
  page,
}) => {
  const load = await hold(page, /\/vn-group-editor-[^/]+[.]js$/);
  await enter(page, 'anna', `context/${BOX}/group`);
  await page.getByRole('button', { name: 'Crea', exact: true }).click();
  await page.getByRole('button', { name: 'Crea un Gruppo' }).click();
  await page.keyboard.type('Squadra');
  await page.keyboard.press('Enter');
  // The dialog is still open and loading, so Enter has neither submitted nor closed it.
  await expect(dialog(page).getByRole('progressbar')).toBeVisible();
  await page.keyboard.press('Tab');
  await page.keyboard.type('A');
  await load();
  // Enter and Tab were pressed between the two words, and together they leave a single space in
  // the name.
  await expect(dialog(page).getByLabel('Nome')).toHaveValue('Squadra A');
});

test('letters choose an option if the form begins with a list of options', async ({ page }) => {
  await enter(page, 'anna', 'context/27/courses');
  await create(page, 'Crea un Corso/Evento');
  await dialog(page).getByRole('button', { name: 'SALTA' }).click();
  await expect(dialog(page).getByLabel('Seleziona la categoria')).toBeFocused();
  // The focus is on a list, so the letter has to reach it as a key press, which selects the option
  // starting with "c", instead of being kept as text for a later field.
  await page.keyboard.type('c');
  await expect(dialog(page).getByLabel('Seleziona la categoria').locator(':checked')).toHaveText('Corso');
});
