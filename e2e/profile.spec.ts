/*
 * Covers the dialog that opens from a message's author, the titles and bios that users have in
 * each Oxel, the profile page, and the profile picture. Many tests hold back a response with a
 * function that releases it later, which makes the order of events certain: hold, act, act again,
 * release, and then check that the last action has won. Others refuse a request once, so that the
 * retry succeeds. A second signed-in user writes or reads through the service where the page alone
 * couldn't prove the result.
 */
import { Page } from '@playwright/test';

import { test } from './callers';
import { chooseFiles, enter, expect, hold, openUserMenu, press } from './fixtures';
import { shiftWhileLoading } from './layout-shift';

const popup = (page: Page) => page.locator('vn-profile-popup dialog');
const messages = (page: Page) => page.getByRole('complementary', { name: 'Messaggi' });
/**
 * An author may have written several messages, so the first button with the name is taken.
 */
const tapAuthor = (page: Page, name: string) => messages(page).getByRole('button', { name }).first().click();
const written = (page: Page) => popup(page).locator('vn-message-rows li');

test('clicking an author shows the Oxels in common and the messages written there', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/1');

  await service.answer({ path: 'user/common-places/*', refuse: { error: 'Non ora' }, times: 1 });
  await tapAuthor(page, 'Fabio Greco');
  await expect(popup(page)).toContainText('Nessun profilo attivo');
  await expect(popup(page).getByRole('link')).toHaveCount(0);
  // Even after the failure, the focus must be somewhere inside the dialog, or the keyboard would
  // act on the page behind it.
  await expect(popup(page).locator(':focus')).toHaveCount(1);
  await popup(page).getByRole('button', { name: 'Riprova' }).click();

  // The exact label keeps this from matching other labels that merely contain the word. For a
  // select box, ":checked" finds the option that is chosen.
  const oxel = popup(page).getByLabel('Oxel', { exact: true });
  await expect(oxel.locator(':checked')).toHaveText('Ferri Arredi');
  await expect(written(page).first()).toContainText('Fabio Greco');

  // Shows the Oxel chosen last, whatever order the responses arrive in.
  const late = await hold(page, '**/context/10/messages*');
  // The messages of this Oxel are the ones held back, so they arrive after those of the next
  // choice.
  await oxel.selectOption('Ciclisti del sabato');
  await oxel.selectOption('Otto, cane da officina');
  await expect(written(page).first()).toContainText('Ha scritto in');
  await late();
  // Reading all rows at once doesn't wait for them to appear, so this relies on the first row
  // having been awaited above. A row from the earlier choice would lack the title that is expected
  // here.
  for (const message of await written(page).all()) {
    await expect(message.getByTitle("Vai all'oxel Otto, cane da officina")).toBeVisible();
  }

  await page.keyboard.press('Escape');
  await messages(page).locator('vn-reply').getByRole('button', { name: 'Marta Rinaldi' }).first().click();
  await expect(popup(page).getByRole('heading', { name: 'Marta Rinaldi' })).toBeVisible();
  // Nothing is chosen in advance for this person, and so there is no list of messages yet.
  await expect(oxel.locator(':checked')).toHaveText('Scegli un Oxel');
  await expect(popup(page).locator('vn-message-stream')).toHaveCount(0);
  await popup(page).getByRole('link', { name: 'Marta Rinaldi' }).click();
  await expect(page.getByRole('heading', { name: 'Marta Rinaldi', level: 1 })).toBeVisible();
  await expect(popup(page)).toHaveCount(0);
  await page.getByRole('button', { name: 'Indietro' }).click();
  // The end of the pattern matters, as "context/1" would also match the addresses of contexts 10
  // or 152.
  await expect(page).toHaveURL(/context\/1$/);
});

test('shows the author clicked last, and attachments open above the dialog', async ({ page }) => {
  await enter(page, 'anna', 'context/110');
  // The dialog's script is loaded on demand. Holding it back lets both clicks happen before the
  // dialog can open.
  const code = await hold(page, '**/vn-profile-popup*.js');
  const author = (name: string) => messages(page).getByRole('button', { name }).first();
  // A locator can't be passed into the browser, but a handle to the element can.
  const later = await author('Fabio Greco').elementHandle();
  // Both clicks run in one call inside the browser, so nothing on the page can react between them.
  await author('Anna Ferri').evaluate((first: HTMLElement, second) => {
    first.click();
    (second as HTMLElement).click();
  }, later);
  await code();
  await expect(popup(page).getByRole('heading')).toContainText('Fabio Greco');

  const dates = written(page).filter({ hasText: 'Montaggio Le Betulle' });
  await dates.getByRole('button', { name: 'Montaggio Le Betulle' }).first().click();
  // The dialog of the attachment is added to the first one. Escape closes just the upper of the
  // two.
  await expect(page.getByRole('dialog')).toHaveCount(2);
  await page.keyboard.press('Escape');
  await expect(popup(page)).toBeVisible();

  // The link leads to the box that is already open.
  await written(page).first().getByTitle('Vai al contesto Montaggio').click();
  await expect(popup(page)).toHaveCount(0);
  await expect(page).toHaveURL(/context\/152$/);
});

test('users have their own title in each Oxel, and can change or delete it', async ({ page, signedIn }) => {
  // Written before the page opens, so that it is already there to click on. The last step of this
  // test edits the same message.
  await (await signedIn('bruno')).write(1, 'Domani apro io.');
  await enter(page, 'bruno', 'context/1');
  await tapAuthor(page, 'Anna Ferri');
  await expect(popup(page)).toContainText('Titolare');
  // Only one's own entry offers this button, as the same dialog shows for Bruno below.
  await expect(popup(page).getByRole('button', { name: "Modifica bio nell'Oxel" })).toHaveCount(0);
  await page.keyboard.press('Escape');

  await tapAuthor(page, 'Bruno Marchetti');
  const shown = popup(page).locator('.title');
  const edit = popup(page).getByRole('button', { name: "Modifica bio nell'Oxel" });
  await press(edit);
  const editor = page.locator('vn-edit-bio dialog');
  const title = editor.getByLabel('Titolo');
  await expect(title).toHaveValue('Capo officina');
  // A space alone counts as no title.
  await title.fill(' ');
  await editor.getByLabel('Bio').fill('x'.repeat(2001));
  // The field accepts more than the limit, and the counter shows by how much: 2001 characters of
  // 2000.
  await expect(editor).toContainText('2001/2000');
  await page.keyboard.press('Tab');
  await editor.getByRole('button', { name: 'Aggiorna bio' }).click();
  await expect(editor).toContainText('Manca il tuo titolo in questo Oxel');
  await title.fill('Capo di tutto');
  await page.keyboard.press('Enter');
  await expect(editor).toHaveCount(0);
  await expect(shown).toContainText('Capo di tutto');
  // Closing the editor returns the focus to the button that opened it.
  await expect(edit).toBeFocused();

  await edit.click();
  await editor.getByRole('button', { name: 'Elimina bio' }).click();
  // Deleting takes effect after this second confirmation.
  await editor.getByRole('button', { name: 'Sì' }).click();
  await expect(editor).toHaveCount(0);
  await expect(shown).not.toContainText('Capo di tutto');

  await written(page).first().getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: 'Modifica' }).click();
  // The message can be edited right inside the dialog, with its old text filled in.
  await expect(popup(page).getByRole('textbox', { name: 'Modifica' })).toHaveValue('Domani apro io.');
});

test('keeps text typed while a bio is being saved, and what somebody else has changed', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const address = 'oxel/bio/1/bruno-marchetti';
  await enter(page, 'bruno', 'context/1/people');
  await page.getByRole('button', { name: 'Modifica la tua bio' }).click();
  const bio = page.getByLabel('Bio', { exact: true });
  const save = page.getByRole('button', { name: 'Aggiorna bio' });
  await bio.fill('Prima frase.');
  // Keeps the first save unfinished while more text is typed. When the answer with the shorter
  // text arrives, it must not replace the longer one.
  const answer = await hold(page, `**/${address}`);
  await save.click();
  await bio.fill('Prima frase. Seconda frase.');
  await answer();
  await expect(page.locator('vn-toasts, dialog').getByText('Capo officina')).toBeVisible();

  // Changes just the title, since the bio is the one that Bruno has already saved. His page still
  // knows the old title at this point.
  await anna.ask('PUT', address, { user_oxel_title: 'Capo di tutto', bio: 'Prima frase.' });
  await save.click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The result combines both changes: the title comes from Anna, and the second sentence from
  // Bruno. A save that sent back everything his page knew would have restored the old title.
  const saved = { user_oxel_title: 'Capo di tutto', bio: 'Prima frase. Seconda frase.' };
  // Asks the service itself, so the check doesn't depend on what Bruno's page displays.
  expect(await anna.ask('GET', address)).toEqual({ data: saved });
});

test('each part of a profile loads and can be retried independently', async ({ page, service }) => {
  await service.answer({ path: 'user/common-people/*', refuse: { error: 'Non ora' }, times: 1 });
  await enter(page, 'anna', 'profile/bruno-marchetti');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Bruno Marchetti');
  // Finds a section by the heading inside it, so that alerts and buttons of other sections don't
  // interfere.
  const part = (name: string) => page.locator('section', { has: page.getByRole('heading', { name }) });
  await expect(part('Persone in comune').getByRole('alert')).toHaveText('Non ora');
  await part('Persone in comune').getByRole('button', { name: 'Riprova' }).click();

  const bio = page.locator('.bio', { hasText: 'Condominio via Verdi 12' });
  const address = bio.getByRole('link', { name: 'condominio.example' });
  await expect(bio).toContainText('Era il 2016');
  // The link is in the part of the bio that is cut off, and exists only after the text is
  // expanded.
  await expect(address).toHaveCount(0);
  await bio.getByRole('button', { name: 'Mostra di più' }).click();
  await expect(address).toHaveAttribute('rel', /noopener/);
  await page.getByRole('button', { name: 'Mostra Altri' }).first().click();
  await expect(page.locator('.bio')).toHaveCount(4);

  // Shows the person chosen last, whatever order the responses arrive in.
  const late = await hold(page, '**/user/jacopo-leone');
  // The request for this person is still held back while his link, and then the next one, is
  // clicked.
  await part('Persone in comune').getByRole('button', { name: 'Mostra Altri' }).click();
  await part('Persone in comune').getByRole('link', { name: 'Jacopo Leone' }).click();
  // The tags appear as plain text, which shows that a bio isn't interpreted as HTML. The list with
  // one entry also requires that the previous person's bios are gone.
  await expect(page.locator('.bio')).toHaveText([/<b>Torno agli incastri.<\/b>/]);
  await part('Persone in comune').getByRole('link', { name: 'Carla Bennett' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Carla Bennett');
  await late();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Carla Bennett');
});

test("on a phone, a profile doesn't shift while it loads", async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'profile/anna-ferri');
  // The function passed in defines when loading is over: a bio is visible, and no progress bar is
  // left.
  const shift = await shiftWhileLoading(page, async () => {
    await expect(page.locator('.bio').first()).toBeVisible();
    await expect(page.getByRole('progressbar')).toHaveCount(0);
  });
  expect(shift).toBeLessThan(0.02);
});

test('a new profile picture appears everywhere, but only once it is saved', async ({ page, service }) => {
  await enter(page, 'bruno', 'profile/bruno-marchetti');
  const own = page.getByRole('banner').locator('vn-user-menu img');
  // Waits for an address that isn't empty, because reading the attribute below takes whatever is
  // there at that moment.
  await expect(own).toHaveAttribute('src', /./);
  const before = (await own.getAttribute('src'))!;

  await (await openUserMenu(page)).getByRole('button', { name: 'Cambia immagine del profilo' }).click();
  const dialog = page.getByRole('dialog');
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 60, height: 60 } });
  // The exact name is needed, as the button clicked before has a name that begins with the same
  // words.
  await chooseFiles(dialog.getByRole('button', { name: 'Cambia immagine', exact: true }), {
    name: 'io.png',
    mimeType: 'image/png',
    buffer,
  });
  await dialog.getByRole('button', { name: 'Ritaglia' }).click();
  const save = dialog.getByRole('button', { name: 'Salva' });
  await expect(save).toBeEnabled();
  await service.answer({ method: 'POST', path: 'user/*', refuse: { error: 'Non ora' }, times: 1 });
  await save.click();
  await expect(dialog.getByRole('alert')).toHaveText('Non ora');
  // The refused picture must not show up outside the dialog.
  await expect(own).toHaveAttribute('src', before);

  await save.click();
  await expect(dialog).toHaveCount(0);
  await expect(own).not.toHaveAttribute('src', before);
  const after = (await own.getAttribute('src'))!;
  await expect(page.locator('vn-user-profile header img')).toHaveAttribute('src', after);
  // After reloading, the address can no longer come from the state of the page, so the picture
  // must really be saved.
  await page.reload();
  await expect(own).toHaveAttribute('src', after);
});
