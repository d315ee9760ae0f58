/*
 * Drives the dialogs that edit the groups of one person or the people of one group, and checks
 * through the service what was really saved. Each test opens a page with enter, opens a dialog
 * from an "Opzioni" menu with choose, and finds its parts by role and Italian label. A Caller from
 * signedIn works beside the page: it prepares boxes, plays a colleague who changes the same data
 * while a dialog is open, and reads the result back. Responses are refused or held on purpose, and
 * that has to be arranged before the click that triggers the request.
 */
import { Page } from '@playwright/test';

import { Caller, test } from './callers';
import { createGroup } from './deeds/steps';
import { Service, enter, expect, hold, press, reach } from './fixtures';

/**
 * Ids of the boxes "Cucina famiglia Rossi" and "Festa del Legno" (300 people), and of one group in each: `PROJECT` and
 * `KITCHEN`.
 */
const BOX = 110;
const FESTIVAL = 38;
const PROJECT = 401;
const KITCHEN = 3825;

const dialog = (page: Page) => page.getByRole('dialog');
/**
 * The name must match exactly, because Playwright otherwise accepts any button whose name contains
 * the text, and a click fails when two elements match.
 */
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true });
/**
 * Here a part of the name is enough, so a label may hold more than the name of the person or
 * group.
 */
const tick = (page: Page, name: string) => dialog(page).getByRole('checkbox', { name });
const search = (page: Page) => dialog(page).getByRole('combobox');
const save = (page: Page) => button(page, 'Salva e chiudi');

/**
 * Reading and changing groups share the path group/update, so only the action in the body tells a
 * save (modify-ug, modify-gu) from a mere read (get-ug).
 */
async function changes(service: Service, action: string): Promise<unknown[]> {
  const requests = await service.requests('group/update');
  return requests.filter(({ body }) => body['action'] === action);
}

/**
 * The service answers with a list, and its first entry carries the new id. A box made this way
 * already has people in it, such as Bruno Marchetti and Elena Conti, whom the tests below use
 * without adding them.
 */
async function createContext(anna: Caller, parentid: number, name: string): Promise<number> {
  const form = { parentid, name, descr: 'Per prova', image: '', sesscheck: anna.user.id };
  return (await anna.ask('POST', 'context/create', form))[0].id;
}

/** Names of the people in a box (`context/7/people`) or in a group (`group/7/members`). */
async function namesIn(anna: Caller, path: string): Promise<string[]> {
  const { members } = await anna.ask('GET', path);
  // Joins both names in the form that the dialogs show, so that results can be compared with
  // labels such as "Alice Nava".
  return members.map(({ name, surname }: { name: string; surname: string }) => `${name} ${surname}`);
}

/**
 * Works for people and groups alike. The menu entry is looked up in the whole page, and exists
 * only once the button has opened its menu.
 */
async function choose(page: Page, of: string, entry: string): Promise<void> {
  await page.getByRole('button', { name: `Opzioni: ${of}`, exact: true }).click();
  await page.getByRole('menuitem', { name: entry }).click();
}

test('a late, failed or outdated response never removes a person from other groups', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // Base of the three planned failures below. It applies to a single request for the person's
  // groups, so the next attempt gets the real answer.
  const present = { path: 'group/update', action: 'get-ug', times: 1 };
  await enter(page, 'anna', `context/${BOX}/people`);
  const open = () => choose(page, 'Bruno Marchetti', 'Modifica gruppi');

  // Held before the dialog opens. Until the groups are known, saving has to be impossible, since a
  // list without "Cantiere" would take Bruno out of that group.
  const answer = await hold(page, '**/group/update', 'get-ug');
  await open();
  await expect(dialog(page).getByRole('progressbar')).toBeVisible();
  await expect(save(page)).toBeDisabled();
  await answer();
  await expect(tick(page, 'Cantiere')).toBeChecked();
  await button(page, 'Annulla').click();

  // One round has the service refuse with a message, the other gets no response at all. Both leave
  // the present groups unknown, so saving stays disabled until "Riprova" has loaded them.
  for (const effect of [{ refuse: { error: 'Non ora' } }, { drop: true }]) {
    await service.answer({ ...present, ...effect });
    await open();
    await expect(dialog(page).getByRole('alert')).toBeVisible();
    await expect(save(page)).toBeDisabled();
    await button(page, 'Riprova').click();
    await expect(tick(page, 'Cantiere')).toBeChecked();
    await button(page, 'Annulla').click();
  }

  await open();
  await tick(page, 'Architette').check();
  // Somebody else has added Bruno to another group since the dialog was opened.
  const bruno = (await signedIn('bruno')).user.id;
  const { members } = await anna.ask('GET', `group/${PROJECT}/members`);
  // The list is sent in full: the present members first, then Bruno. Members 4 and 9, for example,
  // become 4, 9 and Bruno's id.
  const member_list = [...members.map(({ idu }: { idu: number }) => idu), bruno];
  await anna.ask('POST', 'group/update', {
    action: 'modify-gu',
    objid: BOX,
    group_id: PROJECT,
    member_list,
  });
  // The dialog has loaded its groups by now, so this refusal meets the second reading, which
  // "Salva e chiudi" triggers before it sends any change.
  await service.answer({ ...present, refuse: { error: 'Non ora' } });
  await save(page).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  // The choice outlives the error, so the second save below needs no new tick.
  await expect(tick(page, 'Architette')).toBeChecked();
  const sent = () => changes(service, 'modify-ug');
  // Nothing may be sent when the present groups couldn't be read again.
  expect(await sent()).toEqual([]);

  await save(page).click();
  await expect(dialog(page)).toHaveCount(0);
  const groups = await anna.ask('POST', 'group/update', { action: 'get-ug', objid: BOX, tguser: bruno });
  // Only "Architette" was ticked in the dialog, while "Progetto" came from the colleague after it
  // was opened. Both must be there beside the older groups, so the save has to apply the user's
  // change to the present groups instead of sending the list it first loaded.
  expect(groups.map(({ name }: { name: string }) => name).sort()).toEqual([
    'Architette',
    'Cantiere',
    'Membri',
    'Progetto',
  ]);
  // Counts both clicks on save: the refused one sent no change, the second sent one.
  expect(await sent()).toHaveLength(1);
});

test('finds anybody among 300 people, and keeps the selection across searches', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // The later checks are relative to this list, so they don't depend on how many people the
  // kitchen has at first.
  const before = await namesIn(anna, `group/${KITCHEN}/members`);
  await enter(page, 'anna', `context/${FESTIVAL}/group`);
  await choose(page, 'Cucina', 'Modifica le persone');
  await tick(page, 'Alice Nava').check();
  await button(page, 'Mostra Altri').click();
  await tick(page, 'Arianna Merelli').check();

  const late = await hold(page, '**/people?*open_search=Ali*');
  // Starts waiting before the text is typed, as a request that leaves earlier would be missed.
  const asked = page.waitForRequest(/open_search=Ali/);
  await search(page).fill('Ali');
  // The response for "Ali" is still held, so this filtering can only come from people who are
  // already loaded.
  await expect(tick(page, 'Alice Nava')).toBeVisible();
  await expect(tick(page, 'Amir Nava')).toBeHidden();
  // The request must have left before the next text replaces "Ali", or there would be no outdated
  // response to test.
  await asked;
  await search(page).fill('Yuri Zanchi');
  await tick(page, 'Yuri Zanchi').check();
  await late();
  // The outdated response has now arrived. If it were used, Alice Nava would appear beside Yuri
  // Zanchi.
  await expect(dialog(page).getByRole('checkbox')).toHaveCount(1);

  await search(page).fill('');
  await expect(tick(page, 'Alice Nava')).toBeChecked();
  await expect(dialog(page).getByRole('checkbox')).toHaveCount(30);
  await button(page, 'Rimuovi Arianna Merelli').click();
  // Alice, Arianna and Yuri were ticked and Arianna was removed again: 3 - 1 = 2 more than before.
  await expect(dialog(page).getByRole('status')).toHaveText(`Selezione: ${before.length + 2}`);
  await save(page).click();
  await expect(dialog(page)).toHaveCount(0);

  const after = await namesIn(anna, `group/${KITCHEN}/members`);
  expect(after.filter((name) => !before.includes(name)).sort()).toEqual(['Alice Nava', 'Yuri Zanchi']);
  // Together with the two new names this proves that nobody was lost: a missing earlier member
  // would make the list shorter.
  expect(after).toHaveLength(before.length + 2);
});

test("the group of administrators can't be saved without people, by keyboard", async ({ page, service }) => {
  await enter(page, 'anna', `context/${BOX}/group`);
  await choose(page, 'Amministratori', 'Modifica le persone');
  await press(button(page, 'Rimuovi Anna Ferri'));
  // The button that had the focus disappears with its person. The focus has to move to the next
  // one, because the Enter below goes to whatever has it, and so removes Marta too.
  await expect(button(page, 'Rimuovi Marta Rinaldi')).toBeFocused();
  await page.keyboard.press('Enter');
  await reach(search(page));
  await page.keyboard.type('Nessuno');
  await press(button(page, 'Svuota la ricerca'));
  // The clear button has done its work, and the following text is typed without any click, so the
  // focus must be back in the field.
  await expect(search(page)).toBeFocused();
  await page.keyboard.type('Anna');
  await expect(dialog(page).getByRole('checkbox')).toHaveCount(1);
  // The save button can be used with nobody selected. The dialog then explains the problem itself
  // and sends no modify-gu.
  await press(save(page));
  await expect(dialog(page).getByRole('alert')).toContainText('Scegli almeno una persona');
  expect(await changes(service, 'modify-gu')).toEqual([]);

  await reach(tick(page, 'Anna Ferri'), 'Shift+Tab');
  await page.keyboard.press('Space');
  // Escape with unsaved changes asks first, and going on with editing must keep the tick that was
  // just set.
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Continua a modificare' }).click();
  await expect(tick(page, 'Anna Ferri')).toBeChecked();
  await press(save(page));
  await expect(dialog(page)).toHaveCount(0);
});

test('administrators who resign lose the edit buttons at once, and leave the page if the box no longer opens', async ({
  page,
  service,
}) => {
  // Doesn't wait for the dialog to close, so that each use can state what it expects afterwards.
  const resign = async () => {
    await choose(page, 'Amministratori', 'Modifica le persone');
    await button(page, 'Rimuovi Marta Rinaldi').click();
    await save(page).click();
  };
  await enter(page, 'marta', `context/${BOX}/group`);
  await resign();
  await expect(dialog(page)).toHaveCount(0);
  // There is no reload in between: the page itself has to notice that Marta lost her rights, and
  // stay at the same address.
  await expect(page.getByRole('button', { name: 'Nuovo Gruppo' })).toHaveCount(0);
  await expect(page).toHaveURL(/group$/);

  await page.goto(`context/${FESTIVAL}/group`);
  await expect(page.getByRole('button', { name: 'Nuovo Gruppo' })).toBeVisible();
  // Set only after the page has shown its buttons, so that the refusal meets the reading of the
  // box after the save and not the one that opens the page.
  await service.answer({ action: 'get-this', refuse: { error: 'Non ne fai parte' } });
  await resign();
  await expect(dialog(page)).toHaveCount(0);
  await expect(page).toHaveURL(/app\/$/);
});

test('people without any group stay in the box, and can be given one again', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  const house = await createContext(anna, BOX, 'Casa');
  // A function rather than a value, because each check needs the list as it is at that moment.
  const here = () => namesIn(anna, `context/${house}/people`);
  const bruno = page.locator('vn-person', { hasText: 'Bruno Marchetti' });

  await enter(page, 'anna', `context/${house}/people`);
  await choose(page, 'Bruno Marchetti', 'Modifica gruppi');
  // "Membri" is Bruno's only group here, so this save leaves him with none.
  await button(page, 'Rimuovi Membri').click();
  await save(page).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(bruno).toContainText('Nessun gruppo attivo');
  await bruno.getByRole('button', { name: 'Vedi gruppi' }).click();
  await expect(dialog(page)).toContainText('Questa persona non è in nessun gruppo.');
  await page.keyboard.press('Escape');

  await choose(page, 'Bruno Marchetti', 'Modifica gruppi');
  await tick(page, 'Ospiti').check();
  await save(page).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(bruno).not.toContainText('Nessun gruppo attivo');

  await page.goto(`context/${house}/group`);
  // The same from the side of the group. Bruno has just been put into "Ospiti", so removing him
  // there leaves him without a group a second time. Both people must still be listed in the box.
  for (const { group, name } of [
    { group: 'Membri', name: 'Elena Conti' },
    { group: 'Ospiti', name: 'Bruno Marchetti' },
  ]) {
    await choose(page, group, 'Modifica le persone');
    await button(page, `Rimuovi ${name}`).click();
    await save(page).click();
    await expect(dialog(page)).toHaveCount(0);
    expect(await here()).toContain(name);
  }
  await choose(page, 'Ospiti', 'Modifica le persone');
  // Elena has no group any more, yet the dialog must still offer her.
  await tick(page, 'Elena Conti').check();
  await save(page).click();
  await expect(dialog(page)).toHaveCount(0);
  expect(await here()).toContain('Elena Conti');
});

test('nobody gets back into a box by a dialog that still shows them', async ({ page, service, signedIn }) => {
  const anna = await signedIn('anna');
  const house = await createContext(anna, BOX, 'Casa');
  const here = () => namesIn(anna, `context/${house}/people`);
  /** Removes somebody from the box, as another administrator does in another browser. */
  const exclude = async (name: string) => {
    const { members } = await anna.ask('GET', `context/${house}/people`);
    // The service keeps name and surname apart, so callers pass the first name only. For a name
    // that isn't in the box, find returns undefined and this line throws.
    const { idu } = members.find((member: { name: string }) => member.name === name);
    await anna.ask('POST', 'group/update', { action: 'kickout-user', objid: house, tguser: idu });
  };
  const error = dialog(page).getByRole('alert');

  await enter(page, 'anna', `context/${house}/people`);
  await choose(page, 'Elena Conti', 'Modifica gruppi');
  await tick(page, 'Ospiti').check();
  // Happens between the tick and the save, so the dialog still shows somebody who has left.
  await exclude('Elena');
  await save(page).click();
  await expect(error).toHaveText('Questa persona non è più qui: Elena Conti.');
  await dialog(page).getByText('Chiudi').click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.locator('vn-person', { hasText: 'Elena Conti' })).toHaveCount(0);
  // The dialog noticed that Elena was gone before it sent anything. A modify-ug could have brought
  // her back.
  expect(await changes(service, 'modify-ug')).toEqual([]);

  // The box has Bruno, Fabio and Hamid as members, but not as guests.
  await page.goto(`context/${house}/group`);
  await choose(page, 'Ospiti', 'Modifica le persone');
  await tick(page, 'Bruno Marchetti').check();
  await tick(page, 'Hamid Karimi').check();
  await exclude('Hamid');
  await save(page).click();
  await expect(error).toContainText('Hamid Karimi');
  // The failed save takes Hamid out of the dialog but keeps Bruno's tick, so a second click saves
  // the rest of the choice.
  await expect(tick(page, 'Hamid Karimi')).toHaveCount(0);
  await expect(tick(page, 'Bruno Marchetti')).toBeChecked();
  expect(await changes(service, 'modify-gu')).toEqual([]);
  await save(page).click();
  await expect(dialog(page)).toHaveCount(0);
  expect(await here()).toContain('Bruno Marchetti');
  // Joins all names into one text, so a single pattern rules out both people.
  expect((await here()).join()).not.toMatch(/Elena|Hamid/);
});

test('nobody reads that a person was added to a group which a colleague has just deleted', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const house = await createContext(anna, BOX, 'Casa');
  await createGroup(house)(anna, 'Idraulici');
  const { groups } = await anna.ask('GET', `context/${house}/groups`);
  // The service deletes by id, so the new group is looked up by its name first.
  const { id } = groups.find(({ name }: { name: string }) => name === 'Idraulici');
  await enter(page, 'anna', `context/${house}/people`);
  await choose(page, 'Elena Conti', 'Modifica gruppi');
  await tick(page, 'Idraulici').check();
  await anna.ask('POST', 'group/update', { action: 'delete', objid: house, groupid: id });
  await save(page).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Questo gruppo è stato eliminato: Idraulici.');
  // The alert must replace the save, not follow it: no change was sent for a group that is gone.
  expect(await changes(service, 'modify-ug')).toEqual([]);
});
