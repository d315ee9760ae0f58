import type { Page } from '@playwright/test';

import { composer, messageText, startWriting } from './composing';
import { chooseFromMenu } from './deeds/steps';
import { dialog, enter, expect, signOut, test } from './fixtures';

const BOX = 'context/110';
const TEXT = 'Porto io il furgone';
const question = (page: Page) => page.getByRole('alertdialog', { name: 'Modifiche non salvate' });
const answer = (page: Page, name: string) => question(page).getByRole('button', { name }).click();
const cardField = (page: Page) => page.locator('vn-message textarea');

async function writeDraft(page: Page): Promise<void> {
  await startWriting(page);
  await messageText(page).fill(TEXT);
  await composer(page).getByRole('button', { name: 'Chiudi' }).first().click();
}

/** Unsent texts, with the way to write and to find them. */
const unsent = [
  {
    what: 'a reply',
    told: `Risposta: «${TEXT}»`,
    address: BOX,
    write: async (page: Page) => {
      await page.locator('vn-message').first().getByRole('button', { name: 'Rispondi' }).click();
      await cardField(page).fill(TEXT);
    },
    find: async (page: Page) => expect(cardField(page)).toHaveValue(TEXT),
  },
  {
    what: 'an edited message',
    told: `Messaggio modificato: «${TEXT}»`,
    address: BOX,
    write: async (page: Page) => {
      await chooseFromMenu(page, 'vn-message', 'Anna Ferri', 'Modifica');
      await cardField(page).fill(TEXT);
    },
    find: async (page: Page) => expect(cardField(page)).toHaveValue(TEXT),
  },
  {
    what: 'a draft',
    told: `Messaggio: «${TEXT}»`,
    address: BOX,
    write: writeDraft,
    find: async (page: Page) => {
      await startWriting(page);
      await expect(messageText(page)).toHaveValue(TEXT);
      await composer(page).getByRole('button', { name: 'Chiudi' }).first().click();
    },
  },
  {
    what: 'an open form',
    told: 'Modifiche non salvate: «Anna Ferri»',
    address: 'service-provider/new',
    write: async (page: Page) => {
      await page.getByRole('button', { name: 'Prossimo' }).click();
      await page.getByLabel('Sito web').fill(TEXT);
    },
    find: async (page: Page) => expect(page.getByLabel('Sito web')).toHaveValue(TEXT),
  },
];

for (const { what, told, address, write, find } of unsent) {
  test(`asks before signing out deletes ${what}`, async ({ page }) => {
    await enter(page, 'anna', address);
    await write(page);
    await signOut(page);
    await expect(question(page)).toContainText(told);
    await answer(page, 'Continua a modificare');
    await find(page);

    await signOut(page);
    await answer(page, 'Esci');
    await expect(page.getByLabel(/password/i)).toBeVisible();
    await expect(question(page)).toHaveCount(0);
    const stored = await page.evaluate(() => JSON.stringify([{ ...sessionStorage }, { ...localStorage }]));
    expect(stored).not.toContain(TEXT);
  });
}

test('one question names all unsent texts, also those of another window', async ({ page, context }) => {
  await enter(page, 'anna', BOX);
  await writeDraft(page);
  await unsent[0].write(page);
  const other = await context.newPage();
  await other.goto(BOX);
  // Browsers tell a page that the user has gone to another window, but not in tests.
  await page.evaluate(() => window.dispatchEvent(new Event('blur')));
  await unsent[1].write(other);
  await signOut(other);
  for (const line of [
    unsent[1].told,
    "Risposta (in un'altra finestra)",
    "Messaggio (in un'altra finestra)",
  ]) {
    await expect(question(other)).toContainText(line);
  }
  await answer(other, 'Esci');
  await expect(other.getByLabel(/password/i)).toBeVisible();
  await expect(question(other)).toHaveCount(0);
});

test('a duplicated tab no longer offers a draft that was sent from the first one', async ({
  page,
  context,
}) => {
  await enter(page, 'anna', BOX);
  await writeDraft(page);
  const draft = await page.evaluate(() => sessionStorage['newdraft']);
  const [copy, late] = [await context.newPage(), await context.newPage()];
  for (const tab of [copy, late]) {
    // The browser copies the session storage when a user duplicates a tab.
    await tab.goto(BOX);
    await tab.evaluate((text) => (sessionStorage['newdraft'] = text), draft);
  }
  await startWriting(late);
  await expect(messageText(late)).toHaveValue(TEXT);
  await startWriting(page);
  for (const tab of [page, late]) {
    await composer(tab).getByRole('button', { name: 'Ai gruppi' }).click();
    for (const name of ['Membri', 'Fatto']) {
      await composer(tab).getByRole('dialog').getByRole('button', { name, exact: true }).click();
    }
  }
  await composer(page).getByRole('button', { name: 'INVIA' }).click();
  await expect(dialog(page)).toHaveCount(0);

  await startWriting(copy);
  await expect(messageText(copy)).toHaveValue('');
  await composer(late).getByRole('button', { name: 'INVIA' }).click();
  await expect(composer(late).getByRole('alert')).toContainText("già stato inviato da un'altra finestra");
  await expect(page.locator('vn-message').filter({ hasText: TEXT })).toHaveCount(1);
});
