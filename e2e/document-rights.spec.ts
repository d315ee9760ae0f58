/*
 * Drives the rights page of a box in the browser, where groups get the right to view or edit a
 * document category and an app for 3D models is chosen. Anna changes settings on `page`, and
 * `elsewhere` shows what Bruno gains or loses by them, while `service` lists requests or refuses
 * them. The locator helpers are evaluated anew at each use, so they stay valid after a reload or a
 * change of category. Within a test each step builds on the state left by the one before: the same
 * click grants or revokes a right depending on the clicks before it.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { Category } from './category';
import { enter, expect, hold, press, showTab } from './fixtures';

/**
 * Ids of the boxes "Sicurezza sul lavoro", where Bruno is an ordinary member, and "Vetrate", which has two apps for 3D
 * models.
 */
const [JOINERY, WINDOWS] = [103, 2602];
/**
 * Reads append the box and the category to this path, whereas the pattern that holds back saves
 * ends right here and so lets those reads through.
 */
const SETTING = 'kmxdata/kelto/setting/groups';
const app = (box: number) => `context/${box}/certificate-bi`;

const category = (page: Page) => page.getByLabel('Categoria di documenti');
const panel = (page: Page, name: string) => page.getByRole('group').filter({ hasText: name });
const viewers = (page: Page) => panel(page, 'Permesso di visualizzazione');
const editors = (page: Page) => panel(page, 'Permesso di modifica');
/**
 * Without `exact`, a group whose name merely contains this word would match too, and clicks would
 * fail on the ambiguous locator.
 */
const members = (of: ReturnType<typeof panel>) => of.getByRole('checkbox', { name: 'Membri', exact: true });

async function openRights(page: Page, title: string): Promise<void> {
  await category(page).selectOption(title);
  await press(page.getByText('Permesso di visualizzazione').locator('..'));
  await press(page.getByText('Permesso di modifica').locator('..'));
}

test('members can view or edit a category as soon as their group has the right, until it is taken back', async ({
  page,
  elsewhere,
  service,
}) => {
  await enter(page, 'anna', `${app(JOINERY)}/acl`);
  await openRights(page, 'Sorveglianza sanitaria');
  await enter(elsewhere, 'bruno', app(JOINERY));
  const offered = category(elsewhere).getByRole('option', { name: 'Sorveglianza sanitaria' });
  const tools = elsewhere.getByRole('row').getByRole('button', { name: 'Opzioni' });
  // Toggles the right, so a second call for the same panel takes it back. The wait for the
  // response is set up before the click, since a quick response could otherwise be missed, and it
  // skips GET because the panels read their groups from the same path. The reload comes after the
  // save, so Bruno's page can't show the old rights.
  const tick = async (of: ReturnType<typeof panel>) => {
    const saved = page.waitForResponse(
      (reply) => reply.url().includes(SETTING) && reply.request().method() !== 'GET',
    );
    await members(of).click();
    await saved;
    await elsewhere.reload();
    // A loaded table is awaited because the checks for a count of 0 would also pass on a page that
    // is still empty.
    await expect(elsewhere.getByRole('row').nth(1)).toBeVisible();
  };
  await expect(elsewhere.getByRole('row').nth(1)).toBeVisible();
  await expect(offered).toHaveCount(0);

  await tick(viewers(page));
  await category(elsewhere).selectOption('Sorveglianza sanitaria');
  // The option's value is the category id that the page puts into its URL.
  await expect(elsewhere).toHaveURL(new RegExp(`category=${await offered.getAttribute('value')}`));
  await expect(tools).toHaveCount(0);

  await tick(editors(page));
  await expect(tools.first()).toBeVisible();

  // Takes back the right to edit alone: the category must still be offered to Bruno until the
  // right to view goes too.
  await tick(editors(page));
  await expect(tools).toHaveCount(0);
  await expect(offered).toHaveCount(1);
  await tick(viewers(page));
  await expect(offered).toHaveCount(0);

  // From here no right is left, and editing is granted on its own: this must not tick the box for
  // viewing by itself.
  await tick(editors(page));
  await expect(members(viewers(page))).not.toBeChecked();
  await tick(editors(page));
  // A service that gives both rights together is asked again who can view.
  const view = `**/${SETTING}/${JOINERY}/*?*VIEW`;
  // Simulates such a service by answering the question who can view with the groups that can edit.
  // Once Membri can edit, the page has to show them as viewers too, although it sent no change for
  // that right.
  await page.route(view, async (route) =>
    route.fulfill({ response: await route.fetch({ url: route.request().url().replace('VIEW', 'MODIFY') }) }),
  );
  await members(editors(page)).check();
  await expect(members(viewers(page))).toBeChecked();
  // The real answers are needed again, since the next steps change the two rights separately and
  // end with Membri as viewers.
  await page.unroute(view);
  await members(editors(page)).uncheck();
  await members(viewers(page)).uncheck();
  await members(viewers(page)).check();

  // Bruno's open page is updated when he opens another tab.
  await showTab(elsewhere, 'Tipi di documento');
  await expect(offered).toHaveCount(1);
  await members(viewers(page)).uncheck();
  // `uncheck` returns before the change has necessarily been sent. Switching tabs earlier could
  // let Bruno's page read the right that is about to be removed.
  await expect.poll(async () => (await service.requests(SETTING)).at(-1)?.method).toBe('DELETE');
  await showTab(elsewhere, 'Documenti');
  await expect(offered).toHaveCount(0);
});

test('shows and saves the groups of the selected category, even if responses arrive late', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // `Promise.all` keeps the order of the titles, so `gear` and `health` get the right categories
  // whichever is opened first.
  const [gear, health] = await Promise.all(
    ['Dispositivi di protezione', 'Sorveglianza sanitaria'].map((title) =>
      Category.open(title, anna, JOINERY),
    ),
  );
  await enter(page, 'anna', `${app(JOINERY)}/acl`);
  await openRights(page, 'Dispositivi di protezione');
  await expect(members(viewers(page))).toBeChecked();

  // Holds back the viewers of one category while its editors load normally, so one panel is filled
  // and the other still waits.
  const late = await hold(page, `**/${SETTING}/${JOINERY}/${health.id}?*VIEW`);
  await category(page).selectOption('Sorveglianza sanitaria');
  await expect(members(editors(page))).not.toBeChecked();
  // No checkbox may remain from the category chosen before, since a click on it would be meant for
  // the wrong one.
  await expect(members(viewers(page))).toHaveCount(0);
  // One refusal for each of the two panels, so the retry below already gets a real answer.
  await service.answer({ path: `${SETTING}/*/*`, times: 2, refuse: { error: 'Non ora' } });
  await category(page).selectOption('Formazione obbligatoria');
  await expect(viewers(page).getByText('Non ora')).toBeVisible();
  await expect(members(viewers(page))).toHaveCount(0);
  await viewers(page).getByRole('button', { name: 'Riprova' }).click();
  await expect(members(viewers(page))).toBeChecked();
  // The answer for the category left long ago arrives now and must not replace the groups of the
  // one shown.
  await late();
  await expect(members(viewers(page))).toBeChecked();

  // The second change still waits for the response to the first one when the user chooses another category.
  await category(page).selectOption('Sorveglianza sanitaria');
  const sent = await hold(page, `**/${SETTING}`);
  const guests = viewers(page).getByRole('checkbox', { name: 'Ospiti' });
  await members(viewers(page)).check();
  await guests.check();
  // Both changes are still unsaved here. They must not appear in this category, but must be there
  // again on returning to the other one.
  await category(page).selectOption('Dispositivi di protezione');
  await expect(guests).not.toBeChecked();
  await category(page).selectOption('Sorveglianza sanitaria');
  await expect(guests).toBeChecked();
  await category(page).selectOption('Dispositivi di protezione');
  // Another category is on display when the saves go out, so they have to use the category in
  // which the boxes were ticked.
  await sent();
  // Asks the service itself, because the checkboxes show a change before it is saved.
  const given = async ({ id }: Category) => {
    const query = `app_uid=app-23-${JOINERY}&acl_type=VIEW`;
    const groups = await anna.ask('GET', `${SETTING}/${JOINERY}/${id}?${query}`);
    return groups.map(({ name }: { name: string }) => name);
  };
  // Polled, since the second change is sent some time after the first is released. Once both have
  // arrived, a single look at the other category is enough.
  await expect.poll(() => given(health)).toEqual(['Membri', 'Ospiti']);
  expect(await given(gear)).toEqual(['Membri']);
});

test('choosing another app for 3D models converts the models again only if confirmed, and Escape cancels', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `${app(WINDOWS)}/acl`);
  const select = page.getByLabel('Forge AutoDesk Viewer App');
  const shown = select.locator('option:checked');
  // Gives one text for each save, in order, such as `2 NO` for app 2 without converting the models
  // again. The list covers the whole test, so it grows from check to check.
  const resets = async () =>
    (await service.requests('message/my/pbi-apps'))
      .filter(({ method }) => method === 'PUT')
      .map(({ query }) => `${query['user_connector_app_id']} ${query['reset_all']}`);

  // The focus is placed here first so that its return after Escape can be checked.
  await select.focus();
  await select.selectOption('Studio Moretti 3D');
  await expect(page.getByRole('alertdialog')).toContainText('Vuoi elaborarli di nuovo');
  await page.keyboard.press('Escape');
  await expect(shown).toHaveText('Vontrel 3D');
  await expect(select).toBeFocused();

  await select.selectOption('Studio Moretti 3D');
  await page.getByRole('button', { name: 'No, salva soltanto' }).click();
  await expect(page.getByText('App: Studio Moretti 3D')).toBeVisible();
  // The single entry also proves that the choice cancelled with Escape sent nothing.
  expect(await resets()).toEqual(['2 NO']);

  // While the first request is running, the user chooses yet another app, and then another category, which must not
  // affect the app.
  const sent = await hold(page, '**/message/my/pbi-apps?*reset_all*');
  // Both choices are confirmed while the first save is held, and must reach the service in this
  // order: `1 YES`, then `2 YES`.
  for (const title of ['Vontrel 3D', 'Studio Moretti 3D']) {
    await select.selectOption(title);
    await page.getByRole('button', { name: 'OK' }).click();
  }
  await category(page).selectOption({ index: 1 });
  await expect(shown).toHaveText('Studio Moretti 3D');
  await sent();
  await expect(page.getByText('App: Studio Moretti 3D')).toBeVisible();
  expect(await resets()).toEqual(['2 NO', '1 YES', '2 YES']);

  await service.answer({
    path: 'message/my/pbi-apps',
    method: 'PUT',
    times: 1,
    refuse: { error: 'Non ora' },
  });
  await select.selectOption('Vontrel 3D');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByText('Non ora')).toBeVisible();
  // After a refused save the select falls back to the app last saved, and the retry sends the
  // refused choice without asking again.
  await expect(shown).toHaveText('Studio Moretti 3D');
  await press(page.getByRole('button', { name: 'Riprova' }));
  await expect(page.getByText('App: Vontrel 3D')).toBeVisible();
  await expect(select).toBeFocused();
});

test('users who may not edit the box see no rights, and nothing is requested', async ({ page, service }) => {
  await enter(page, 'bruno', `${app(JOINERY)}/acl`);
  // Awaited first, so that the missing panels and the empty list of requests are judged after the
  // page has decided on access.
  await expect(page.locator('vn-no-access')).toBeVisible();
  await expect(editors(page)).toHaveCount(0);
  expect(await service.requests(/kelto\/setting|pbi-apps/)).toEqual([]);
});
