import type { Page } from '@playwright/test';

import type { Group } from '../src/contract/groups';
import { test } from './callers';
import { deletions } from './deeds/all';
import type { Deed } from './deeds/deed';
import { BOX, chooseFromMenu, clickInDialog, saveButton, yesButton } from './deeds/steps';
import { dialog, enter, expect } from './fixtures';

/** Name of the record, which the deeds expect in this form. */
const NAME = 'Prima: refused';

/** Opens a page without live events, as on a laptop that has just woken up. */
async function openTo(page: Page, { address, open }: Deed): Promise<void> {
  await page.routeWebSocket(/.*/, () => undefined);
  await page.setViewportSize({ width: 1100, height: 2000 });
  await enter(page, 'anna', address);
  await open(page, NAME);
}

const onPage = (page: Page) => page.locator('main, vn-message-panel').getByText(NAME);

for (const { deleting, changing } of deletions.filter(({ deleting }) => !deleting.name.includes('bio'))) {
  test(`the first refusal takes what somebody else has deleted off the page: ${deleting.name}`, async ({
    page,
    elsewhere,
    signedIn,
  }) => {
    await deleting.prepare?.(await signedIn('anna'), NAME, await signedIn('bruno'));
    const secondTab = await page.context().newPage();
    await openTo(page, changing);
    await changing.field!(page).fill('Troppo tardi');
    await openTo(secondTab, deleting);
    await openTo(elsewhere, deleting);
    await deleting.send(elsewhere, NAME).click();
    await expect(onPage(elsewhere)).toHaveCount(0);

    await changing.send(page, NAME).click();
    await expect(page.getByRole('alert').filter({ hasText: /elimina|esiste|non è più/ })).toBeVisible();
    await expect(onPage(page)).toHaveCount(0);
    await deleting.send(secondTab, NAME).click();
    await expect(secondTab.getByText('Non è più qui')).toBeVisible();
    await expect(onPage(secondTab)).toHaveCount(0);
  });
}

test("nobody is told that something is deleted which others still have, and a member's old rights disappear", async ({
  page,
  signedIn,
}) => {
  const [anna, marta] = [await signedIn('anna'), await signedIn('marta')];
  const { groups } = await anna.ask('GET', `context/${BOX}/groups`);
  const idOf = (name: string) => groups.find((group: Group) => group.name === name).id;
  const change = async (action: string, fields: object) =>
    expect(await anna.ask('POST', 'group/update', { action, objid: BOX, ...fields })).not.toHaveProperty(
      'error',
    );
  const documents = async () =>
    anna.ask('POST', 'doc/updateDoc', { action: 'get', objid: BOX, page_number: 1 });
  await anna.write(BOX, 'Ecco', 'files', {
    type: 'dropbox',
    filename: NAME,
    link: 'https://files.example/a',
  });

  await page.routeWebSocket(/.*/, () => undefined);
  await enter(page, 'marta', `context/${BOX}/docs`);
  await chooseFromMenu(page, 'li.card', NAME, 'Altre opzioni');
  await clickInDialog(page, 'Elimina questo contenuto');
  const [{ id: tgcontent }] = (await documents()).data;
  const restricted = { action: 'modify-rel-groups', tgcontent, newgroups: [idOf('Architette')] };
  expect(await anna.ask('POST', 'doc/updateDoc', restricted)).not.toHaveProperty('error');
  await yesButton(page).click();
  await expect(dialog(page)).toContainText('Non è più qui');
  await clickInDialog(page, 'Chiudi');
  await expect(onPage(page)).toHaveCount(0);
  expect((await documents()).data[0].filename).toBe(NAME);

  await page.getByRole('link', { name: 'Gruppi' }).click();
  await page.getByRole('button', { name: 'Nuovo Gruppo' }).click();
  await dialog(page).getByLabel('Nome').fill('Tetto');
  await change('modify-ug', { tguser: marta.user.id, newgroups: [idOf('Membri')] });
  await saveButton(page).click();
  await expect(dialog(page).getByRole('alert')).toContainText('Solo gli amministratori');
  await expect(page.getByRole('button', { name: 'Nuovo Gruppo' })).toHaveCount(0);
  await expect(dialog(page).getByLabel('Nome')).toHaveValue('Tetto');
  await clickInDialog(page, 'Annulla');

  await page.locator('vn-message').first().getByRole('button', { name: 'Rispondi' }).click();
  await page.locator('vn-message textarea').fill('Arrivo');
  await change('kickout-user', { tguser: marta.user.id });
  await page.locator('vn-message').getByRole('button', { name: 'Invia' }).click();
  await expect(page.getByText('Questo Oxel o contesto non esiste o non ne fai parte')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Cucina famiglia Rossi' })).toHaveCount(0);
  await page.screenshot({ path: '/tmp/shots/excluded.png' });
});
