/*
 * Drives the apps of one box with two users and checks that what one of them sends, changes or
 * deletes reaches the other. One table feeds media, files and notes through the same test, where
 * the sending helper opens the composer and leaves the app's own inputs to a callback. The planner
 * has two tests: in one, direct requests change an event that the page already shows; in the
 * other, the event is sent through that same helper. Pages are mostly opened before the change, so
 * they start out stale and have to catch up.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { button, composer, messageText } from './composing';
import { dayFromNow } from './factory-days';
import { enter, expect, hold } from './fixtures';

/** Id of the context "Cucina famiglia Rossi", which lies in "Commesse" in "Ferri Arredi". */
const BOX = 110;

const cards = (page: Page, name: string) => page.locator('main li.card', { hasText: name });
/**
 * The file exists only in memory, and its bytes are the same four letters whatever the type. Name
 * and MIME type alone tell a picture from a text.
 */
const file = (name: string, mimeType: string) => ({ name, mimeType, buffer: Buffer.from('Noce') });
const upload = (page: Page, name: string, mimeType: string) =>
  composer(page).locator('input[type=file]').first().setInputFiles(file(name, mimeType));

/**
 * Here "name" is the text that identifies the card after sending: the file's name or the note's
 * title. "field" is the label of the input that holds this name in the edit dialog.
 */
const kinds = [
  {
    app: 'media',
    add: 'Aggiungi Media',
    name: 'anta.png',
    fill: (page: Page) => upload(page, 'anta.png', 'image/png'),
    field: 'Titolo',
  },
  {
    app: 'docs',
    add: 'Aggiungi File',
    name: 'Misure.txt',
    fill: (page: Page) => upload(page, 'Misure.txt', 'text/plain'),
    field: 'Nome',
  },
  {
    app: 'notes',
    add: 'Aggiungi Nota',
    name: 'Cerniere a scatto',
    fill: async (page: Page) => {
      await composer(page).getByLabel('Aggiungi titolo').fill('Cerniere a scatto');
      await composer(page).locator('[contenteditable]').fill('Tre per lato.');
    },
    field: 'Aggiungi titolo',
  },
];

/** Sends an attachment from the page of its app to the group of all members. */
async function send(page: Page, add: string, fill: (page: Page) => Promise<void>): Promise<void> {
  await page.getByRole('button', { name: add }).first().click();
  // The callback looks for its inputs inside the composer, so it can run only after the click
  // above has opened it.
  await fill(page);
  await messageText(page).fill('Ecco');
  await composer(page).getByRole('button', { name: 'Ai gruppi' }).click();
  await button(page, 'Membri').click();
  await button(page, 'Fatto').click();
  await button(page, 'INVIA').click();
  // Callers look at the page behind the composer next, so sending counts as finished only when the
  // composer has gone.
  await expect(composer(page)).toBeHidden();
}

// The app's name in the title keeps the generated tests apart, as Playwright refuses duplicate
// titles in a file.
for (const { app, add, name, fill, field } of kinds) {
  test(`an item sent from "${app}" appears for its author and others, and can be renamed, shared and deleted`, async ({
    page: anna,
    elsewhere: bruno,
  }) => {
    // Both pages are open before anything is sent. Bruno's list therefore lacks the item until he
    // asks for new messages.
    await Promise.all([
      enter(anna, 'anna', `context/${BOX}/${app}`),
      enter(bruno, 'bruno', `context/${BOX}/${app}`),
    ]);
    await send(anna, add, fill);
    await expect(cards(anna, name)).toHaveCount(1);

    await bruno.getByRole('button', { name: 'Vedi nuovi messaggi' }).click();
    await expect(cards(bruno, name)).toHaveCount(1);

    // Finds the card by its new name, so it works only once the item has been renamed to
    // "Zoccolo".
    const choose = async (entry: string) => {
      await cards(anna, 'Zoccolo').getByRole('button', { name: 'Opzioni' }).click();
      await anna.getByRole('menuitem', { name: entry }).click();
    };
    const dialog = anna.getByRole('dialog');
    await cards(anna, name).getByRole('button', { name: 'Opzioni' }).click();
    await anna.getByRole('menuitem', { name: 'Modifica' }).click();
    await dialog.getByLabel(field).fill('Zoccolo');
    await dialog.getByRole('button', { name: 'Salva' }).click();

    await choose('Altre opzioni');
    await dialog.getByRole('button', { name: 'Modifica permessi' }).click();
    await dialog.getByLabel('Progetto').check();
    await dialog.getByRole('button', { name: 'Salva' }).click();
    // The same locator serves the next dialog, so this one must be gone before the menu is opened
    // again.
    await expect(dialog).toBeHidden();

    await choose('Altre opzioni');
    await dialog.getByRole('button', { name: 'Elimina questo' }).click();
    await dialog.getByRole('button', { name: 'Sì' }).click();
    await expect(cards(anna, 'Zoccolo')).toHaveCount(0);
    await expect(anna.locator('vn-message', { hasText: 'Ecco' })).not.toContainText('Zoccolo');
    await bruno.reload();
    // A count of zero would also hold while the list is still loading, so wait for some other card
    // first.
    await expect(bruno.locator('main li.card').first()).toBeVisible();
    await expect(cards(bruno, 'Zoccolo')).toHaveCount(0);
  });
}

test('an event opens as others have changed it, and disappears if they have deleted it', async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  const day = dayFromNow(0);
  // A time without a zone is read as local time and then converted to UTC. The hour needs two
  // digits: 12 gives "T12:00", but 9 would give "T9:00", which isn't the ISO form.
  const at = (hour: number) => new Date(`${day}T${hour}:00`).toISOString();
  const times = (hour: number) => ({ start: at(hour), end: at(hour + 1) });
  const values = { title: 'Sopralluogo', descr: 'Con il metro' };
  await bruno.write(BOX, 'Ecco', 'planner', { type: 'planner', ...values, ...times(12) });
  const events = await bruno.ask('POST', 'planner/planUpdate', { action: 'get', objid: BOX });
  const { id: msgid } = events.find(({ title }: { title: string }) => title === values.title);
  const change = (fields: object) => bruno.ask('POST', 'planner/planUpdate', { msgid, ...fields });

  await enter(page, 'anna', `context/${BOX}/planner`);
  await page.locator('[aria-current=date][aria-expanded]').click();
  const entry = page.locator('vn-day-entries').getByRole('button', { name: 'Sopralluogo' });
  await expect(entry).toContainText('12:00 – 13:00');
  await change({ action: 'update', ...values, ...times(15) });
  // Holding the answer keeps the old time on screen long enough to be checked. Otherwise 15:00
  // might replace 12:00 before the first expectation runs.
  const answer = await hold(page, '**/planner/planUpdate', 'get');
  await entry.click();
  const details = page.getByRole('dialog', { name: 'Sopralluogo' });
  await expect(details).toContainText('12:00');
  await answer();
  await expect(details).toContainText('15:00');
  await expect(details).not.toContainText('12:00');
  await page.keyboard.press('Escape');
  await expect(entry).toContainText('15:00 – 16:00');

  // The page isn't told of the deletion: the entry can still be clicked, and only opening it
  // reveals that the event is gone.
  await change({ action: 'delete-cal' });
  await entry.click();
  await expect(details.getByRole('alert')).toContainText('Non è più qui');
  await expect(details.getByRole('button', { name: 'Elimina evento' })).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(entry).toHaveCount(0);
});

test('an event sent from the Planner appears on its day, for its author and others', async ({
  page: anna,
  elsewhere: bruno,
}) => {
  const address = `context/${BOX}/planner`;
  await Promise.all([enter(anna, 'anna', address), enter(bruno, 'bruno', address)]);
  // No date is filled in. The event must get the current day by default, because that is the day
  // opened below.
  await send(anna, 'Aggiungi Evento', async (page) => {
    await composer(page).getByLabel('Aggiungi titolo').fill('Consegna del piano');
    await composer(page).getByLabel('Descrizione').fill('In due.');
  });
  const isThere = async (page: Page) => {
    await page.locator('[aria-current=date][aria-expanded]').click();
    await expect(page.locator('vn-day-entries li', { hasText: 'Consegna del piano' })).toHaveCount(1);
  };
  await isThere(anna);
  await bruno.getByRole('button', { name: 'Vedi nuovi messaggi' }).click();
  await expect(bruno.locator('vn-message', { hasText: 'Consegna del piano' })).toBeVisible();
  await isThere(bruno);
});
