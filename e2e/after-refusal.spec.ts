/*
 * Makes a page act on data that has changed on the server since it was loaded, and checks what the
 * user then sees and keeps. Live events are cut off first, then the page is loaded and a dialog or
 * field is left open, then another page or a signed-in caller changes the data, and last the stale
 * page sends its request. That order matters: a page loaded after the change would show the new
 * state, and nothing would be refused. The expectations then look for the reason, for typed text
 * that is still there, and for records that have to disappear.
 */
import type { Page } from '@playwright/test';

import type { Group } from '../src/contract/groups';
import { test } from './callers';
import { deletions } from './deeds/all';
import type { Deed } from './deeds/deed';
import { WORKSHOP, addJob, jobsOn } from './deeds/morvik';
import { SCHOOL } from './deeds/shop';
import {
  BOX,
  createGroup,
  chooseFromMenu,
  clickInDialog,
  fillDescription,
  saveButton,
  yesButton,
} from './deeds/steps';
import { factoryDays } from './factory-days';
import { dialog, enter, expect } from './fixtures';
import { rows } from './training';

const { today } = factoryDays;

/** Name of the record, which the deeds expect in this form. */
const NAME = 'Prima: refused';

/** Opens a page without live events, as on a laptop that has just woken up. */
async function openTo(page: Page, { address, open }: Deed): Promise<void> {
  // The handler neither answers nor connects to the server, so the page has a socket on which
  // nothing arrives. It has to be set before the page is entered, since it doesn't affect sockets
  // that are already open.
  await page.routeWebSocket(/.*/, () => undefined);
  await page.setViewportSize({ width: 1100, height: 2000 });
  await enter(page, 'anna', address);
  await open(page, NAME);
}

/**
 * Searches these two elements only, so a name quoted elsewhere, as in a toast, doesn't count as
 * the record still being there.
 */
const onPage = (page: Page) => page.locator('main, vn-message-panel').getByText(NAME);

// Saving a bio that others have deleted creates it again, so nothing is refused.
for (const { deleting, changing } of deletions.filter(({ deleting }) => !deleting.name.includes('bio'))) {
  test(`the first refusal takes what somebody else has deleted off the page: ${deleting.name}`, async ({
    page,
    elsewhere,
    signedIn,
  }) => {
    // The record has to exist before the three pages below are opened, since each of them finds it
    // by its name.
    await deleting.prepare?.(await signedIn('anna'), NAME, await signedIn('bruno'));
    const secondTab = await page.context().newPage();
    await openTo(page, changing);
    // The form holds unsaved text when the refusal arrives. Each changing deed in the list needs a
    // field for this.
    await changing.field!(page).fill('Troppo tardi');
    // Both deletions are opened while the record is still there. The one in the second tab stays
    // unconfirmed until the end, so it is refused as well.
    await openTo(secondTab, deleting);
    await openTo(elsewhere, deleting);
    await deleting.send(elsewhere, NAME).click();
    // Waits until the deletion has taken effect. Otherwise the change below could reach the server
    // first and be accepted.
    await expect(onPage(elsewhere)).toHaveCount(0);

    await changing.send(page, NAME).click();
    await expect(page.getByRole('alert').filter({ hasText: /elimina|esiste|non è più/ })).toBeVisible();
    await expect(onPage(page)).toHaveCount(0);
    // The record's element is gone, yet the focus has to be inside a dialog or message rather than
    // lost to the body of the page.
    await expect(page.locator('dialog:focus-within, vn-message:focus-within')).toHaveCount(1);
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
  // Checks each answer at once, so that a refused preparation fails here and not in a later
  // expectation about the page.
  const change = async (action: string, fields: object) =>
    expect(await anna.ask('POST', 'group/update', { action, objid: BOX, ...fields })).not.toHaveProperty(
      'error',
    );
  // Reads the list as Anna. What Marta can no longer see is still in it, which the check after her
  // attempt relies on.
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
  // The document written above is taken from the head of the list.
  const [{ id: tgcontent }] = (await documents()).data;
  const restricted = { action: 'modify-rel-groups', tgcontent, newgroups: [idOf('Architette')] };
  // The groups of the document change between the opening of Marta's dialog and her confirmation.
  // Her page still offers a deletion that the server no longer grants her.
  expect(await anna.ask('POST', 'doc/updateDoc', restricted)).not.toHaveProperty('error');
  await yesButton(page).click();
  await expect(dialog(page)).toContainText('Non è più qui');
  // The focus is on the only button that is left.
  await page.keyboard.press('Enter');
  await expect(dialog(page)).toHaveCount(0);
  await expect(onPage(page)).toHaveCount(0);
  // For Marta the document has disappeared, but Anna still gets it: it was withdrawn from one
  // person and not deleted.
  expect((await documents()).data[0].filename).toBe(NAME);

  await page.getByRole('link', { name: 'Gruppi' }).click();
  await page.getByRole('button', { name: 'Nuovo Gruppo' }).click();
  await dialog(page).getByLabel('Nome').fill('Tetto');
  await fillDescription(page);
  // Marta's groups are replaced while her form is open. Saving is then refused, the button for new
  // groups goes away, and the name she typed stays in the dialog until she cancels.
  await change('modify-ug', { tguser: marta.user.id, newgroups: [idOf('Membri')] });
  await saveButton(page).click();
  await expect(dialog(page).getByRole('alert')).toContainText('Solo gli amministratori');
  await expect(page.getByRole('button', { name: 'Nuovo Gruppo' })).toHaveCount(0);
  await expect(dialog(page).getByLabel('Nome')).toHaveValue('Tetto');
  await clickInDialog(page, 'Annulla');

  await page.locator('vn-message').first().getByRole('button', { name: 'Rispondi' }).click();
  await page.locator('vn-message textarea').fill('Arrivo');
  // Marta is removed from the box with a reply half written. The text has to outlast the refusal,
  // so the box is expected to disappear only after she has cancelled.
  await change('kickout-user', { tguser: marta.user.id });
  await page.locator('vn-message').getByRole('button', { name: 'Invia' }).click();
  await expect(page.locator('vn-message').getByRole('alert')).toBeVisible();
  await expect(page.locator('vn-message textarea')).toHaveValue('Arrivo');
  await page.locator('vn-message').getByRole('button', { name: 'Annulla' }).click();
  await expect(page.getByRole('heading', { name: 'Cucina famiglia Rossi' })).toHaveCount(0);
  await expect(page.getByText('Questo Oxel o contesto non esiste o non ne fai parte')).toBeVisible();
});

test('what was finished or deleted meanwhile shows its new state, and the reason stays', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await page.routeWebSocket(/.*/, () => undefined);
  await addJob(anna, WORKSHOP, '800421');
  await addJob(anna, WORKSHOP, '800440', { start_time: `${today} 10:00:00`, end_time: `${today} 11:00:00` });
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-jobs`);
  const switches = rows(page).getByRole('switch');
  const all = page.getByRole('checkbox', { name: /tutte le attività/i });
  // After the last tick, only the server knows whether the jobs on other pages are verified as well.
  await expect(all).not.toBeChecked();
  await switches.nth(0).click();
  await switches.nth(1).click();
  await expect(all).toBeChecked();
  // The switches show what the page believes. This asks the server until it has stored the jobs as
  // checked, which it writes as the string '1'.
  await expect
    .poll(async () => (await jobsOn(anna, WORKSHOP, today)).every(({ checked }) => checked === '1'))
    .toBe(true);
  // A colleague verifies and synchronises a third job, which this page still shows as open.
  await addJob(anna, WORKSHOP, '800417', { start_time: `${today} 12:00:00`, end_time: `${today} 13:00:00` });
  // Without live events, the page learns of the third job only by loading again.
  await page.reload();
  const open = rows(page).filter({ hasText: '800417' }).getByRole('switch');
  await expect(open).not.toBeChecked();
  const day = `${today}/${anna.user.id}`;
  // The three requests are awaited in turn before the click, so the job is already synchronised
  // while its switch is still off.
  expect(await anna.askMorvik(WORKSHOP, 'POST', `update/all/1/${anna.user.id}/${today}`)).toMatchObject({
    allChecked: 1,
  });
  expect(await anna.askMorvik(WORKSHOP, 'POST', `gamma/all-allow-user-hour-synch/${day}`, {})).toEqual({});
  expect(await anna.askMorvik(WORKSHOP, 'POST', 'manual-synch/synch-view', {})).toEqual({});
  await open.click();
  await expect(page.getByText('già stata sincronizzata')).toBeVisible();
  // The click is refused, but the switch ends up on: it shows the state on the server, and not the
  // one before the click.
  await expect(open).toBeChecked();
  await expect(all).toBeChecked();
  await expect(switches.nth(0)).toBeChecked();

  await createGroup(SCHOOL)(anna, NAME);
  await enter(page, 'anna', `context/${SCHOOL}/courses/setting`);
  const group = page.getByRole('switch', { name: NAME });
  await expect(group).not.toBeChecked();
  const { groups } = await anna.ask('GET', `context/${SCHOOL}/groups`);
  const { id: groupid } = groups.find(({ name }: Group) => name === NAME);
  // The group is deleted after its switch has appeared. The click therefore names a group that the
  // server no longer knows, and the switch has to go while the alert stays.
  await anna.ask('POST', 'group/update', { action: 'delete', objid: SCHOOL, groupid });
  await group.click();
  await expect(group).toHaveCount(0);
  await expect(page.getByRole('alert')).toContainText(`${NAME}. Questo gruppo non esiste`);
});

test('the viewer of a deleted note keeps a reply that was refused, and closes after it', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await anna.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title: NAME, content: '<p>Noce</p>' });
  await page.routeWebSocket(/.*/, () => undefined);
  await enter(page, 'bruno', `context/${BOX}`);
  const message = page.locator('vn-message-panel vn-message').first();
  await message.locator('vn-attachment-blog').getByRole('button', { name: NAME }).click();
  await dialog(page).getByRole('button', { name: 'Rispondi' }).click();
  await dialog(page).getByRole('textbox').fill('Bella');
  const [{ id: msgid }] = await anna.ask('GET', `context/${BOX}/messages`);
  // The message is deleted while Bruno is writing his reply in the viewer of its note. An empty
  // answer means that this was accepted.
  expect(await anna.update('delete-msg', { msgid })).toEqual({});

  await dialog(page).getByRole('button', { name: 'Invia' }).click();
  await expect(dialog(page).getByRole('alert')).toContainText('eliminato');
  // The reply is still there to be copied. The viewer closes when it is cancelled, and the message
  // has then left the panel too.
  await expect(dialog(page).getByRole('textbox')).toHaveValue('Bella');
  await dialog(page).getByRole('button', { name: 'Annulla' }).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.locator('vn-message-panel').getByText('Ecco')).toHaveCount(0);
});
