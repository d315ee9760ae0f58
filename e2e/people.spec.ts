/*
 * Browser tests drive the groups and people pages of a box, mostly box 110, as an administrator
 * (anna) and as a member (bruno). A test opens a page with enter, acts through the locators and
 * choose below, and then checks what the page shows and often what the service recorded. To reach
 * states that pass too quickly otherwise, some tests hold a response back, refuse it or drop it.
 * Such a rule has to be set before the click that sends the request. Locators are evaluated anew
 * on each use, so one made before a change also works on the changed page.
 */
import { Locator, Page } from '@playwright/test';

import { test } from './callers';
import { dialog, enter, expect, follow, hold } from './fixtures';

const main = (page: Page) => page.getByRole('main');
const people = (page: Page) => main(page).locator('vn-person');
/**
 * The match is exact because names here contain each other: without it, "Cantiere" would also find
 * "Cantiere nuovo", and "Tetto" would find "Tetto nord".
 */
const group = (page: Page, name: string) => main(page).getByRole('group', { name, exact: true });
const active = (page: Page) => main(page).locator('vn-active-groups');

/**
 * The options button is looked up inside the card, since other cards have one too, but the entry
 * is looked up on the whole page, so only one menu may be open. The entry matches as a part of the
 * name, regardless of case.
 */
async function choose(page: Page, card: Locator, entry: string): Promise<void> {
  await card.getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: entry }).click();
}

test("a group's switch reacts at once, ends in the state chosen last, and goes back if refused", async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/110/group');
  const site = group(page, 'Cantiere').getByRole('switch');
  await expect(site).toBeChecked();
  await expect(active(page)).toContainText('Cantiere');

  // While this response is held, the switch goes off, on and off again. The first request already
  // asks for the state chosen last, so one request is enough, which the count after the release
  // confirms.
  const release = await hold(page, '**/group/update', 'unset-view');
  await site.click();
  await expect(site).not.toBeChecked();
  await site.click();
  await expect(site).toBeChecked();
  await site.click();
  await release();
  await expect(active(page)).not.toContainText('Cantiere');
  await expect(site).not.toBeChecked();
  expect(await service.requests('group/update')).toHaveLength(1);

  await service.answer({ path: 'group/update', refuse: { error: 'Non ora' }, times: 1 });
  await site.click();
  await expect(page.getByRole('alertdialog')).toContainText('Non ora');
  await page.keyboard.press('Escape');
  await expect(site).not.toBeChecked();

  // The service has switched the group, but both responses got lost. The page shows the new state all the same.
  await service.answer({ path: 'group/update', drop: 'answer', times: 2 });
  await site.click();
  await page.getByRole('alertdialog').waitFor();
  await page.keyboard.press('Escape');
  await expect(active(page)).toContainText('Cantiere');
  await expect(site).toBeChecked();
  // Switches the group off again, so that the unchecked switch after the rename below really shows
  // that saving didn't switch it on.
  await site.click();

  // Renaming a group must not switch it on, and text typed while saving must not be lost.
  await choose(page, group(page, 'Cantiere'), 'Modifica gruppo');
  const editor = page.getByRole('dialog');
  await editor.getByLabel('Nome').fill('Cantiere nuovo');
  // The first save carries only the new name. The description is typed while that response is
  // held, so it reaches the service with the second save, and the card then has to show both.
  const saved = await hold(page, '**/group/update', 'update');
  await editor.getByRole('button', { name: 'Salva' }).click();
  await editor.getByLabel('Descrizione').fill('Chi monta');
  await saved();
  await editor.getByRole('button', { name: 'Salva' }).click();
  await expect(group(page, 'Cantiere nuovo')).toContainText('Chi monta');
  await expect(group(page, 'Cantiere nuovo').getByRole('switch')).not.toBeChecked();
  // An array demands these items in this order and no others, so the absence of "Cantiere" is part
  // of the check. The pattern fixes only the start of its item's text.
  await expect(active(page).getByRole('listitem')).toHaveText([
    'Amministratori',
    'Membri',
    'Ospiti',
    'Progetto',
    /^Chi risponde/,
    'Architette',
  ]);
});

test("the administrators can't be switched off, and members read which groups are active", async ({
  page,
  elsewhere,
}) => {
  await enter(page, 'anna', 'context/110/group');
  const administrators = group(page, 'Amministratori');
  await expect(administrators).toContainText('Attivo qui');
  await expect(administrators.getByRole('switch')).toHaveCount(0);
  await administrators.getByRole('button', { name: 'Opzioni' }).click();
  // The list is complete, so it also proves that the menu has no entry for deleting this group,
  // while the menu of "Cantiere" offers "Elimina gruppo".
  await expect(page.getByRole('menuitem')).toHaveText(['Modifica le persone', 'Modifica gruppo']);

  await enter(elsewhere, 'bruno', 'context/110/group');
  // Waiting for a group first matters, because the counts of zero below would also hold on a page
  // that has not loaded its groups yet.
  await expect(group(elsewhere, 'Demolizione')).toContainText('Non attivo qui');
  await expect(main(elsewhere).getByRole('button', { name: /Opzioni|Nuovo Gruppo/ })).toHaveCount(0);
  await expect(main(elsewhere).getByRole('switch')).toHaveCount(0);
  await group(elsewhere, 'Membri').getByRole('button', { name: 'Persone in questo gruppo' }).click();
  await expect(elsewhere.getByRole('dialog').getByRole('link', { name: 'Omar Haddad' })).toBeVisible();
});

test('a new group stays at the top when it gets people, and when another group is deleted', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  for (let number = 1; number <= 10; number += 1) {
    const form = {
      action: 'create',
      objid: 110,
      name: `Squadra ${number}`,
      descr: 'Per prova',
      category: '1',
    };
    await anna.ask('POST', 'group/update', form);
  }
  await enter(page, 'anna', 'context/110/group');
  await page.getByRole('button', { name: 'Nuovo Gruppo' }).click();
  await dialog(page).getByLabel('Nome').fill('Tetto');
  await dialog(page).getByLabel('Descrizione').fill('Chi lo costruisce');
  await dialog(page).getByRole('button', { name: 'Salva' }).click();
  await choose(page, group(page, 'Tetto'), 'Modifica le persone');
  await dialog(page).getByRole('checkbox', { name: 'Bruno Marchetti' }).check();
  await dialog(page).getByRole('button', { name: 'Salva e chiudi' }).click();
  await expect(group(page, 'Tetto').getByRole('button', { name: 'Persone' })).toHaveAccessibleName(/: 1$/);

  await choose(page, group(page, 'Cantiere'), 'Elimina gruppo');
  await dialog(page).getByRole('button', { name: 'Sì' }).click();
  // The deleted card has to be gone before the order is checked, or the next line could pass on
  // the list as it was before the deletion.
  await expect(group(page, 'Cantiere')).toHaveCount(0);
  await expect(main(page).locator('vn-group').first()).toContainText('Tetto');
});

test('members see only people of active groups, and administrators can show all people', async ({
  page,
  elsewhere,
  service,
}) => {
  const asked = async () =>
    (await service.requests('context/110/people')).map(({ query }) => query['active']);
  await enter(elsewhere, 'bruno', 'context/110/people');
  await expect(people(elsewhere)).toHaveCount(10);
  const only = (of: Page) => of.getByRole('switch', { name: 'Mostra solo le persone dei gruppi attivi' });
  await expect(only(elsewhere)).toBeChecked();
  await expect(only(elsewhere)).toBeDisabled();
  expect(await asked()).toEqual(['true']);

  await enter(page, 'anna', 'context/110/group');
  await page.getByRole('link', { name: 'Vedi le persone attive' }).click();
  await expect(only(page)).toBeChecked();
  await expect(main(page).locator('vn-group-names')).toContainText('Cantiere');
  await only(page).click();
  await expect(main(page).locator('vn-group-names')).toHaveCount(0);
  // The first entry is Bruno's request. Anna's switch doesn't send false but leaves the parameter
  // out, hence undefined at the end. Polling is needed because that request may arrive after the
  // click has returned.
  await expect.poll(asked).toEqual(['true', 'true', 'true', undefined]);
});

test('removing a person updates the list, the total and the groups', async ({ page, service }) => {
  await enter(page, 'anna', 'context/110/people');
  const bruno = people(page).filter({ hasText: 'Bruno Marchetti' });
  // Reads the number after "Elementi:", so "Elementi: 12" gives 12. It doesn't wait for a new
  // value, so the call after the removal has to come behind the checks that wait for the list to
  // change.
  const total = async () =>
    Number(/Elementi: (\d+)/.exec(await main(page).locator('vn-pager').innerText())![1]);
  const before = await total();
  await bruno.getByRole('button', { name: 'Vedi gruppi' }).click();
  await expect(page.getByRole('dialog').getByRole('listitem')).toHaveText(['Membri', 'Cantiere']);
  await page.keyboard.press('Escape');

  // Escape works at once, even while the menu is still fading out.
  await choose(page, bruno, 'Rimuovi da qui');
  await expect(page.getByText('Vuoi rimuovere Bruno Marchetti da qui?', { exact: true })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // A refusal is shown even if the dialog was closed before the response.
  await service.answer({ action: 'kickout-user', refuse: { error: 'Non ora' }, times: 1 });
  // Order matters: the response is held, the dialog is closed and seen to be gone, and only then
  // is the refusal let through. With no dialog left, the message has to name the person.
  const answer = await hold(page, '**/group/update', 'kickout-user');
  await choose(page, bruno, 'Rimuovi da qui');
  await page.getByRole('button', { name: 'Sì' }).click();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await answer();
  await expect(page.getByText('Bruno Marchetti: Non ora')).toBeVisible();

  await choose(page, bruno, 'Rimuovi da qui');
  await page.getByRole('button', { name: 'Sì' }).click();
  await expect(bruno).toHaveCount(0);
  // Ten people are listed even after the removal, so the length of the list can't show the loss,
  // and the total is compared as well.
  await expect(people(page)).toHaveCount(10);
  expect(await total()).toBe(before - 1);
  await page.getByRole('link', { name: 'Gruppi' }).click();
  await expect(group(page, 'Cantiere').getByRole('button', { name: 'Persone' })).toHaveAccessibleName(/: 3$/);
});

test('deleting a group leaves its people in the box, even those without another group', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const bruno = await signedIn('bruno');
  const update = (action: string, objid: number, fields: object) =>
    anna.ask('POST', 'group/update', { action, objid, ...fields });
  const [{ id }] = await update('create', 110, { name: 'Collaudo', descr: 'Per prova', category: '1' });
  // The new group becomes the only one in Bruno's list of groups, so deleting it leaves him
  // without any.
  await update('modify-ug', 110, { tguser: bruno.user.id, newgroups: [id] });

  await enter(page, 'anna', 'context/110/group');
  await service.answer({ action: 'delete', refuse: { error: 'Non ora' }, times: 1 });
  await choose(page, group(page, 'Collaudo'), 'Elimina gruppo');
  // Within this test the name hides the imported helper: it is a locator here, not a function to
  // call.
  const dialog = page.getByRole('dialog');
  const yes = dialog.getByRole('button', { name: 'Sì' });
  await yes.click();
  await expect(dialog.getByText('Non ora')).toBeVisible();
  await expect(group(page, 'Collaudo')).toHaveCount(1);
  await yes.click();
  await expect(dialog).toHaveCount(0);
  await expect(group(page, 'Collaudo')).toHaveCount(0);
  const actions = (await service.requests('group/update')).map(({ body }) => body['action']);
  expect(actions).not.toContain('kickout-user');

  await page.getByRole('link', { name: 'Persone', exact: true }).click();
  await page.getByRole('combobox', { name: 'Cerca Persone' }).fill('Bruno');
  await page.keyboard.press('Enter');
  await expect(people(page)).toHaveText([/Bruno Marchetti\s*Nessun gruppo attivo/]);
  // Bruno's own session asks for the box, which shows that he still gets it, not just that Anna
  // still sees him listed.
  expect(await bruno.ask('POST', 'place/update', { action: 'get-this', objid: 110 })).toMatchObject({
    id: 110,
  });
});

test('the list of all known people is read-only', async ({ page }) => {
  await enter(page, 'anna', 'people');
  await expect(people(page)).toHaveCount(10);
  await expect(people(page).getByRole('button')).toHaveCount(0);
  await expect(main(page).getByRole('switch')).toHaveCount(0);
  await expect(main(page).getByRole('button', { name: /Invita|bio/ })).toHaveCount(0);
  await expect(main(page).getByRole('link', { name: 'Go UP' })).toHaveCount(0);
  await people(page).getByRole('link', { name: 'Bruno Marchetti' }).click();
  await expect(page).toHaveURL(/profile\/bruno-marchetti$/);
});

test('an administrator sees everybody even if the right to edit comes only with the details of the box', async ({
  page,
}) => {
  // The route is set before the page opens, so it catches the first request too. It passes other
  // actions on and changes only get-this: an undefined edit is left out when the response is
  // turned into JSON, so the page can't learn the right from there.
  await page.route('**/place/update', async (route) => {
    if (route.request().postDataJSON().action !== 'get-this') {
      return route.fallback();
    }
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), edit: undefined } });
  });
  await enter(page, 'anna', 'context/110/people');
  const onlyActive = page.getByRole('switch', { name: 'Mostra solo le persone' });
  await expect(onlyActive).toBeEnabled();
  await expect(onlyActive).not.toBeChecked();
});

test("a group saved after switching to another box doesn't appear there", async ({ page }) => {
  await enter(page, 'anna', 'context/110/group');
  await page.getByRole('button', { name: 'Nuovo Gruppo' }).click();
  const editor = page.getByRole('dialog');
  await editor.getByLabel('Nome').fill('Tetto');
  await editor.getByLabel('Descrizione').fill('Chi lo costruisce');
  const answer = await hold(page, '**/group/update', 'create');
  await editor.getByRole('button', { name: 'Salva' }).click();
  await expect(editor.getByRole('status')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(editor).toHaveCount(0);
  await follow(page, 'context/2/group');
  await expect(main(page).getByRole('heading', { name: 'Tutti i gruppi in Casa sul lago' })).toBeVisible();
  await expect(group(page, 'Membri')).toBeVisible();
  await answer();
  // This message shows that the client has handled the late response, so the count of zero after
  // it isn't taken too early.
  await expect(page.getByText('Salvato: Tetto')).toBeVisible();
  await expect(group(page, 'Tetto')).toHaveCount(0);
});

test("a group that could not be created doesn't take over a colleague's group of the same name", async ({
  page,
  service,
  signedIn,
}) => {
  const colleague = await signedIn('anna');
  await enter(page, 'anna', 'context/110/group');
  await page.getByRole('button', { name: 'Nuovo Gruppo' }).click();
  const editor = page.getByRole('dialog');
  await editor.getByLabel('Nome').fill('Tetto');
  await editor.getByLabel('Descrizione').fill('Chi lo costruisce');
  // Only one request is dropped. The alert confirms the failure before a second session creates a
  // group with the same name.
  await service.answer({ path: 'group/update', drop: true, times: 1 });
  await editor.getByRole('button', { name: 'Salva' }).click();
  await expect(editor.getByRole('alert')).toBeVisible();

  const theirs = { action: 'create', objid: 110, name: 'Tetto', descr: 'Chi lo ripara', category: '1' };
  await colleague.ask('POST', 'group/update', theirs);
  await editor.getByLabel('Nome').fill('Tetto nord');
  await editor.getByRole('button', { name: 'Salva' }).click();
  await expect(editor).toHaveCount(0);
  await expect(group(page, 'Tetto nord')).toBeVisible();
  // The service is asked, not the page. If the second save had renamed the colleague's group,
  // "Tetto" would be missing here. Other groups and the order don't matter.
  const { groups } = await colleague.ask('GET', 'context/110/groups');
  expect(groups.map(({ name }: { name: string }) => name)).toEqual(
    expect.arrayContaining(['Tetto', 'Tetto nord']),
  );
});
