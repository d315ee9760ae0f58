import { Locator, Page } from '@playwright/test';

import { test } from './callers';
import { enter, expect, hold } from './fixtures';

const main = (page: Page) => page.getByRole('main');
const people = (page: Page) => main(page).locator('vn-person');
const group = (page: Page, name: string) => main(page).getByRole('group', { name, exact: true });
const active = (page: Page) => main(page).locator('vn-active-groups');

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
  await site.click();

  // Renaming a group must not switch it on, and text typed while saving must not be lost.
  await choose(page, group(page, 'Cantiere'), 'Modifica gruppo');
  const editor = page.getByRole('dialog');
  await editor.getByLabel('Nome').fill('Cantiere nuovo');
  const saved = await hold(page, '**/group/update', 'update');
  await editor.getByRole('button', { name: 'Salva' }).click();
  await editor.getByLabel('Descrizione').fill('Chi monta');
  await saved();
  await editor.getByRole('button', { name: 'Salva' }).click();
  await expect(group(page, 'Cantiere nuovo')).toContainText('Chi monta');
  await expect(group(page, 'Cantiere nuovo').getByRole('switch')).not.toBeChecked();
  await expect(active(page).getByRole('listitem')).toHaveText([
    'Amministratori',
    'Membri',
    'Ospiti',
    'Progetto',
    /^Chi risponde/,
    'Architette',
  ]);
});

test("the administrators can't be switched off, and members read which groups can write", async ({
  page,
  elsewhere,
}) => {
  await enter(page, 'anna', 'context/110/group');
  const administrators = group(page, 'Amministratori');
  await expect(administrators).toContainText('Può leggere e scrivere qui');
  await expect(group(page, 'Ospiti')).toContainText('Può leggere e rispondere qui');
  await expect(administrators.getByRole('switch')).toHaveCount(0);
  await administrators.getByRole('button', { name: 'Opzioni' }).click();
  await expect(page.getByRole('menuitem')).toHaveText(['Modifica le persone', 'Modifica gruppo']);

  await enter(elsewhere, 'bruno', 'context/110/group');
  await expect(group(elsewhere, 'Demolizione')).toContainText('Non può leggere né scrivere qui');
  await expect(main(elsewhere).getByRole('button', { name: /Opzioni|Nuovo Gruppo/ })).toHaveCount(0);
  await expect(main(elsewhere).getByRole('switch')).toHaveCount(0);
  await group(elsewhere, 'Membri').getByRole('button', { name: 'Persone in questo gruppo' }).click();
  await expect(elsewhere.getByRole('dialog').getByRole('link', { name: 'Omar Haddad' })).toBeVisible();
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
  await expect.poll(asked).toEqual(['true', 'true', 'true', undefined]);
});

test('removing a person updates the list, the total and the groups', async ({ page, service }) => {
  await enter(page, 'anna', 'context/110/people');
  const bruno = people(page).filter({ hasText: 'Bruno Marchetti' });
  const total = async () =>
    Number(/Elementi: (\d+)/.exec(await main(page).locator('vn-pager').innerText())![1]);
  const before = await total();
  await bruno.getByRole('button', { name: 'Vedi gruppi' }).click();
  await expect(page.getByRole('dialog').getByRole('listitem')).toHaveText(['Membri', 'Cantiere']);
  await page.keyboard.press('Escape');

  // Escape works at once, even while the menu is still fading out.
  await choose(page, bruno, 'Rimuovi da qui');
  await expect(page.getByRole('button', { name: 'Sì' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // A refusal is shown even if the dialog was closed before the response.
  await service.answer({ action: 'kickout-user', refuse: { error: 'Non ora' }, times: 1 });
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
  await expect(people(page)).toHaveCount(10);
  expect(await total()).toBe(before - 1);
  await page.getByRole('link', { name: 'Gruppi' }).click();
  await expect(group(page, 'Cantiere').getByRole('button', { name: 'Persone' })).toHaveAccessibleName(/: 3$/);
});

test('deleting a group removes members without another group from the box and its contexts', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const bruno = (await signedIn('bruno')).user.id;
  const update = (action: string, objid: number, fields: object) =>
    anna.ask('POST', 'group/update', { action, objid, ...fields });
  const [{ id }] = await update('create', 110, { name: 'Collaudo', descr: 'Per prova', category: '1' });
  await update('modify-ug', 110, { tguser: bruno, newgroups: [id] });
  const groupsOfBruno = async () => {
    const found = [110, 150].map((objid) => update('get-ug', objid, { tguser: bruno }));
    return (await Promise.all(found)).map((groups) => groups.map(({ name }: { name: string }) => name));
  };
  const [, below] = await groupsOfBruno();
  expect(below).not.toEqual([]);

  await enter(page, 'anna', 'context/110/group');
  await service.answer({ action: 'delete', refuse: { error: 'Non ora' }, times: 1 });
  await choose(page, group(page, 'Collaudo'), 'Elimina gruppo');
  const dialog = page.getByRole('dialog');
  const yes = dialog.getByRole('button', { name: 'Sì' });
  await expect(dialog).toContainText('Bruno Marchetti');
  await yes.click();
  await expect(dialog.getByText('Non ora')).toBeVisible();
  await expect(group(page, 'Collaudo')).toHaveCount(1);
  expect(await groupsOfBruno()).toEqual([['Collaudo'], below]);

  await service.answer({ action: 'kickout-user', refuse: { error: 'Più tardi' }, times: 1 });
  await yes.click();
  await expect(dialog.getByText('Più tardi')).toBeVisible();
  await expect(group(page, 'Collaudo')).toHaveCount(0);
  expect(await groupsOfBruno()).toEqual([[], below]);
  await yes.click();
  await expect(dialog).toHaveCount(0);
  expect(await groupsOfBruno()).toEqual([[], []]);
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
