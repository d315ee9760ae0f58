/*
 * Tests the lists of the app: searching, sorting, filtering, paging, their layout on a phone, and
 * moving between the levels of boxes. The helpers find controls only within the main part of the
 * page, so that the same labels elsewhere don't interfere. Many tests check both sides, what the
 * list shows and which parameters the service was last asked for. Where a passing state matters,
 * an answer is held back or refused before the action that requests it.
 */
import { Locator, Page } from '@playwright/test';

import { test } from './callers';
import { Ear } from './ear';
import { Service, enter, expect, follow, hold, press } from './fixtures';

const main = (page: Page) => page.getByRole('main');
const boxes = (page: Page) => main(page).locator('vn-box-card');
const search = (page: Page) => main(page).getByRole('combobox');

/** Parameters of the last request for a list of Oxels. */
async function lastListRequest(service: Service): Promise<Record<string, unknown>> {
  // Other actions use the same path, so the requests are told apart by their `action`. At least
  // one list must have been requested before.
  const requests = await service.requests('place/update');
  return requests.filter(({ body }) => body['action'] === 'list').at(-1)!.body;
}

test('a search keeps special characters and the order of the list, and can be cleared', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'places');
  await expect(boxes(page)).toHaveCount(12);
  await main(page).getByRole('button', { name: 'Preferiti' }).click();
  await page.getByRole('menuitemradio', { name: 'Titolo ZA' }).click();
  // In the address or body of a request, characters such as &, %, # and + have a meaning of their
  // own. They must reach the service exactly as typed.
  await search(page).fill('R&D 50% C# a+b');
  await search(page).press('Enter');
  await expect(page.getByText('Nessun risultato per “R&D 50% C# a+b”')).toBeVisible();
  expect(await lastListRequest(service)).toMatchObject({
    open_search: 'R&D 50% C# a+b',
    order_by: 'desc',
    page_number: 1,
  });

  await search(page).fill('ferri');
  await search(page).press('Enter');
  // In descending order of titles, "Ferri Legno" comes before "Ferri Arredi".
  await expect(boxes(page).first()).toContainText('Ferri Legno');
  await expect(boxes(page).last()).toContainText('Ferri Arredi');
  await main(page).getByRole('button', { name: 'Svuota' }).click();
  await expect(boxes(page)).toHaveCount(12);
  // Clearing the search resets the order too: the button is labelled with the current one.
  await expect(main(page).getByRole('button', { name: 'Preferiti' })).toBeVisible();

  await search(page).pressSequentially('fer');
  await expect(page.getByRole('option')).toHaveText(['ferri']);
  // Takes over the suggestion, so the field contains the whole word although only "fer" was typed.
  await search(page).press('ArrowDown');
  await search(page).press('Enter');
  await expect(search(page)).toHaveValue('ferri');
  await expect(boxes(page)).toHaveCount(2);
});

test('the same key opens page after page, and what a search or a filter has found is heard once', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1440, height: 600 });
  const ear = await Ear.at(page);
  await enter(page, 'anna', 'context/1/people');
  const button = (name: string) => main(page).getByRole('button', { name });
  const firstPerson = main(page).locator('vn-person').first();
  const field = main(page).getByPlaceholder('Cerca Persone');
  // Focusing by script isn't a use of the keyboard, so a real key is pressed first. Only then does
  // the pager have to stay in the window.
  await field.press('Shift+Tab');
  await button('Pagina successiva').focus();
  for (const opened of ['Pagina 2 di 3', 'Pagina 3 di 3']) {
    // The focus is never set again within the loop, so the button must keep it while the rows are
    // replaced.
    await page.keyboard.press('Enter');
    await ear.hears(opened);
    await expect(firstPerson).toBeInViewport();
    await expect(button('Pagina successiva')).toBeInViewport({ ratio: 1 });
  }
  // There is no page after the third. The key has no effect, but the button must not lose the
  // focus.
  await page.keyboard.press('Enter');
  await expect(button('Pagina successiva')).toBeFocused();
  await press(button('Prima pagina'), 'Shift+Tab');
  await ear.hears('Pagina 1 di 3');
  await expect(button('Prima pagina')).toBeFocused();

  // The pager stays in the window only for the keyboard: otherwise it would cover the rows.
  await button('Pagina successiva').click();
  await ear.hears('Pagina 2 di 3');
  await field.click();
  await expect(button('Pagina successiva')).not.toBeInViewport();
  await button('Pagina precedente').click();
  await ear.hears('Pagina 1 di 3');
  await expect(firstPerson).toBeInViewport();
  await expect(button('Pagina successiva')).not.toBeInViewport();

  await field.fill('sofia');
  await field.press('Enter');
  // The number must not be zero, as finding nothing has a message of its own, which is checked
  // next.
  await ear.hears(/^Risultati per “sofia”: [1-9]\d*$/);
  await field.fill('zabaione');
  await field.press('Enter');
  await ear.hears('Nessun risultato per “zabaione”');
  await button('Svuota la ricerca').click();
  await ear.hears('Elementi: 27');
  await main(page).getByRole('switch').press('Space');
  await ear.hears(/^Elementi: \d+$/);
  // Nothing may be left over after the expected announcements, such as a repeated one.
  expect(await ear.said()).toEqual([]);
});

test('a failed page shows its error below the rows, and can be retried', async ({ page, service }) => {
  await enter(page, 'anna', 'places');
  await expect(boxes(page)).toHaveCount(12);
  // Arranged only after the first 12 boxes have arrived, so that the refusal hits the second page.
  await service.answer({ path: 'place/update', refuse: { error: 'Manutenzione' }, times: 1 });
  await main(page).getByRole('button', { name: 'Mostra altri' }).click();
  await expect(main(page).getByRole('alert')).toHaveText('Manutenzione');
  await expect(boxes(page)).toHaveCount(12);
  await main(page).getByRole('button', { name: 'Riprova' }).click();
  await expect(boxes(page)).toHaveCount(24);
  // The retry must ask for page 2 again, neither skipping it nor starting over. The 12 new boxes
  // are added to the 12 old ones.
  expect(await lastListRequest(service)).toMatchObject({ page_number: 2 });
});

test('on a phone, the pager that the keyboard has reached leaves a failure in sight', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 390, height: 600 });
  await enter(page, 'anna', 'context/1/people');
  await main(page).getByRole('button', { name: 'Pagina successiva' }).focus();
  await page.keyboard.press('Enter');
  await expect(main(page).getByText('Pagina 2/3')).toBeVisible();
  // Has to come after page 2 is visible, so that it is the step to page 3 that fails.
  await service.answer({ status: 500 });
  await page.keyboard.press('Enter');
  const failure = main(page).locator('vn-loading');
  await expect(failure).toBeVisible();
  const pager = (await main(page).locator('vn-pager').boundingBox())!;
  const { y, height } = (await failure.boundingBox())!;
  // The lower edge of the failure may touch the upper edge of the pager, but not lie beneath it.
  expect(y + height).toBeLessThanOrEqual(pager.y);
});

test('searches all levels below a box, and a phone keeps the filters when their panel is closed', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'context/1/list');
  await expect(boxes(page).filter({ hasText: 'Commesse' })).toBeVisible();
  await main(page).getByRole('button', { name: 'Filtri' }).click();
  const panel = page.getByRole('dialog');
  await panel.getByRole('combobox').fill('misure');
  await panel.getByRole('button', { name: 'Ripristina' }).click();
  await expect(panel.getByRole('combobox')).toHaveValue('');
  await panel.getByRole('combobox').fill('rilievi');
  // Resetting the filters has emptied the field, but the levels below are still included, as this
  // is the default.
  await expect(panel.getByRole('checkbox', { name: 'Sottolivelli' })).toBeChecked();
  await panel.getByText('Titolo AZ').click();
  // Closing the panel keeps the chosen filters, but doesn't start the search yet.
  await panel.getByRole('button', { name: 'Chiudi' }).click();
  await expect(main(page).getByRole('button', { name: 'Titolo AZ' })).toBeVisible();
  await expect(search(page)).toHaveValue('rilievi');
  await expect(boxes(page).filter({ hasText: 'Commesse' })).toBeVisible();
  await main(page).getByRole('button', { name: 'Filtri' }).click();
  await panel.getByRole('button', { name: 'Cerca' }).last().click();
  // Exactly one box may be found. It isn't in the list of this level, and its text also names the
  // box "Cucina famiglia Rossi".
  await expect(boxes(page)).toHaveText([/Rilievi e misure.*Cucina famiglia Rossi/]);
  // Reads the last request at the time of the call. Parameters of a query are text, hence the page
  // number '1' here, unlike the number 1 in the body of a request for Oxels.
  const asked = async () => (await service.requests('context')).at(-1)!.query;
  expect(await asked()).toMatchObject({ in_all_child: 'yes', order_by: 'asc', page_number: '1' });

  await search(page).fill('R&D 50% C# a+b');
  await search(page).press('Enter');
  await expect(page.getByText('Nessun risultato')).toBeVisible();
  // A new search in the field keeps the order chosen in the panel.
  expect(await asked()).toMatchObject({ open_search: 'R&D 50% C# a+b', order_by: 'asc' });

  await main(page).getByRole('button', { name: 'Svuota la ricerca' }).click();
  await expect(search(page)).toHaveValue('');
  await expect(boxes(page).filter({ hasText: 'Commesse' })).toBeVisible();
  // Without a search, the list is limited to its own level again.
  await expect(boxes(page).filter({ hasText: 'Rilievi' })).toHaveCount(0);
});

test('everybody sees one button to add content, and only contexts require the right to edit', async ({
  page,
  signedIn,
}) => {
  // Covers the different labels of the button, so that a second one, for example within an empty
  // list, would be counted too.
  const add = main(page).getByRole('button', { name: /^(Aggiungi|Crea|Nuovo)/ });
  // Opens boxes as a member, with and without content, and then as a guest.
  for (const { address, buttons } of [
    { address: 'context/1/notes', buttons: 1 },
    { address: 'context/124/notes', buttons: 1 },
    { address: 'context/33/list', buttons: 1 },
    { address: 'context/15/tasks', buttons: 1 },
    { address: 'context/15/tasks/scheduler', buttons: 1 },
    { address: 'context/15/media', buttons: 1 },
    { address: 'context/15/list', buttons: 0 },
  ]) {
    await enter(page, 'anna', address);
    // Waits for a card or for the note that the list is empty. Otherwise the expected 0 buttons
    // for a guest would also be found on a page that is still loading.
    await expect(main(page).locator('.card, vn-empty').filter({ visible: true }).first()).toBeVisible();
    await expect(add).toHaveCount(buttons);
  }

  // The user becomes an administrator, by an act of somebody else.
  const administrator = await signedIn('andrea');
  const members = { action: 'modify-gu', objid: 15, group_id: 150, member_list: [administrator.user.id, 1] };
  await administrator.ask('POST', 'group/update', members);
  // Imitates the return to the tab, upon which the page has to notice the new right without being
  // loaded again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(add).toHaveCount(1);

  // The button appears only once the list has loaded, so that it can't disappear under the pointer.
  const answer = await hold(page, '**/context?*');
  await page.goto('context/33/list');
  // The page shows something before the held answer arrives, so the missing button below isn't
  // just due to an empty page.
  await expect(main(page).locator('.place').first()).toBeVisible();
  await expect(add).toHaveCount(0);
  await answer();
  await expect(add).toHaveText('Crea un Contesto');
});

test('the search of an empty list takes the whole line, and the focus from the controls that disappear', async ({
  page,
}) => {
  await enter(page, 'anna', 'context/124/notes');
  // The first visit has already loaded the list, so the request is held for the reload.
  const answer = await hold(page, '**/blog/updateBlog');
  await page.reload();
  const bar = main(page).locator('vn-generic-search');
  // Focuses a control that disappears when the list turns out to be empty. The focus must move to
  // the search field instead of getting lost.
  await bar.locator('.control').first().focus();
  await answer();
  await expect(main(page).locator('vn-empty')).toBeVisible();
  await expect(bar.locator('vn-search-field')).toBeFocused();
  const [line, field] = [await bar.boundingBox(), await bar.locator('vn-search-field').boundingBox()];
  expect(field!.width).toBe(line!.width);
});

test('shows which levels a search covers', async ({ page }) => {
  await enter(page, 'anna', 'context/1/docs');
  const files = main(page).getByPlaceholder('Cerca RidIrer');
  await expect(files).toHaveAccessibleDescription('In questo Oxel e nei sottocontesti');
  await main(page).getByRole('button', { name: 'Filtri' }).click();
  await page.getByRole('checkbox', { name: 'Sottolivelli' }).uncheck();
  // The filter belongs to the list of files alone: the search for messages still covers the levels
  // below, as checked next.
  await expect(files).toHaveAccessibleDescription('In questo Oxel');
  await page.keyboard.press('Escape');
  const messages = page.getByRole('complementary').getByPlaceholder('Cerca messaggi');
  await expect(messages).toHaveAccessibleDescription('In questo Oxel e nei sottocontesti');

  // Clicking the description opens the filters, which fill the screen of a phone.
  await page.setViewportSize({ width: 590, height: 844 });
  await main(page).getByText('In questo Oxel', { exact: true }).click();
  await expect(page.getByRole('dialog').getByRole('combobox')).toBeVisible();
});

test('on a phone, every list begins in the upper third of the screen', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  for (const app of [
    'list',
    'group',
    'people?filter=active',
    'media',
    'notes',
    'tasks',
    'tasks/scheduler',
    'docs',
  ]) {
    await enter(page, 'anna', `context/1/${app}`);
    const first = main(page).locator('.card').filter({ visible: true }).first();
    await expect(first).toBeVisible();
    // A third of the height of 844 is a little more than 281. The name of the app is passed along
    // so that a failure tells which list is too low.
    expect((await first.boundingBox())!.y, app).toBeLessThan(281);
  }
});

test("on a phone, a card's menu is next to its name, and the link upwards describes the current level", async ({
  page,
}) => {
  const firstBox = async (all: Locator) => (await all.first().boundingBox())!;
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna');
  for (const { address, picture } of [
    { address: '', picture: 'vn-box-card vn-avatar' },
    { address: 'places', picture: 'vn-box-card vn-avatar' },
    { address: 'context/1/list', picture: 'vn-box-card vn-avatar' },
    { address: 'context/1/notes', picture: 'vn-postick-item vn-rich-text' },
    { address: 'context/1/media', picture: 'vn-media-item vn-media-picture' },
    { address: 'context/1/docs', picture: 'vn-ridirer-item .kind' },
  ]) {
    await follow(page, address);
    const menu = main(page).getByRole('button', { name: /^Opzioni: / });
    const below = async () => {
      const [above, button] = await Promise.all([main(page).locator(picture), menu].map(firstBox));
      // The distance from the lower edge of the picture to the middle of the button. If the
      // picture ends at 200 and a button 32 high starts at 202, it is 202 + 16 - 200 = 18, within
      // the limits of 8 and 24.
      return button.y + button.height / 2 - (above.y + above.height);
    };
    // Measuring doesn't wait for the layout to settle, so both limits are tried again until they
    // hold together.
    await expect(async () => {
      expect(await below(), address).toBeGreaterThan(8);
      expect(await below(), address).toBeLessThan(24);
    }).toPass();
  }
  const up = main(page).getByRole('link', { name: 'Go UP' });
  await expect(up).toHaveAccessibleName("Go UP Sei nel livello dell'Oxel in cima a tutti i contesti");
  // A difference would mean that the content of the link is wider than the link itself.
  expect(await up.evaluate((link) => link.scrollWidth - link.clientWidth)).toBe(0);
});

test('the menu of a box opens its apps without opening the box itself', async ({ page }) => {
  await enter(page, 'anna', 'context/1/list');
  const production = boxes(page).filter({ hasText: 'Produzione' });
  await production.getByRole('button', { name: 'App in questo Contesto' }).click();
  // The address must still be that of the list: the click on the button may not also follow the
  // link of the card.
  await expect(page).toHaveURL(/context\/1\/list$/);
  await page.getByRole('menuitem', { name: 'Gallery' }).click();
  await expect(page).toHaveURL(/context\/102\/media$/);
  await page.goBack();
  await production.getByRole('link').click();
  await expect(page).toHaveURL(/context\/102\/list$/);
  await main(page).getByRole('link', { name: 'Go UP' }).click();
  await expect(page).toHaveURL(/context\/1\/list$/);
});

test('opens an Oxel and its contexts, goes up again and creates a context, by keyboard', async ({ page }) => {
  await enter(page, 'anna');
  await press(main(page).getByRole('link', { name: 'Ferri Arredi', exact: true }));
  await expect(main(page).getByRole('heading', { level: 1 })).toBeFocused();
  const apps = page.getByRole('navigation', { name: 'App' });
  await press(apps.getByRole('link', { name: 'Contesti' }), 'Shift+Tab');
  for (const name of ['Commesse', 'Cucina famiglia Rossi', 'Materiali']) {
    await press(page.locator('vn-contexts').getByRole('link', { name }));
    // Waits for the new level before the next link is looked for, since each name is a child of
    // the one before.
    await expect(main(page).getByRole('heading', { level: 1 })).toHaveText(name);
  }
  await expect(page.getByText('Non ci sono contesti in')).toBeVisible();
  await press(main(page).getByRole('link', { name: 'Go UP' }));
  await expect(main(page).getByRole('heading', { level: 1 })).toHaveText('Cucina famiglia Rossi');

  await press(main(page).getByRole('button', { name: 'Nuovo Contesto' }));
  await expect(page.getByRole('textbox', { name: 'Nome' })).toBeFocused();
  // Typed without clicking into a field, so it depends on the focus that the dialog has set. Tab
  // then leads to the next field.
  await page.keyboard.type('Piano in pietra');
  await page.keyboard.press('Tab');
  await page.keyboard.type('Lastre da scegliere');
  await press(page.getByRole('dialog').getByRole('button', { name: 'Salva' }));
  await expect(boxes(page).first()).toContainText('Piano in pietra');
  // After saving, the focus has to return to the button that opened the dialog, so that the
  // keyboard can continue from there.
  await expect(main(page).getByRole('button', { name: 'Nuovo Contesto' })).toBeFocused();

  await search(page).focus();
  // Written in capitals, as the search must find "Piano in pietra" regardless of case.
  await page.keyboard.type('PIETRA');
  await page.keyboard.press('Enter');
  await expect(boxes(page)).toHaveCount(1);
  await press(boxes(page).getByRole('link', { name: 'Piano in pietra' }));
  await expect(main(page).getByRole('heading', { level: 1 })).toHaveText('Piano in pietra');
});
