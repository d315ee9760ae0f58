/*
 * Runs the course pages of one context in a browser: searching, opening courses in the store, and
 * switching on or off which groups may offer courses. Most tests use two pages at once, `page` for
 * Anna and `elsewhere` for a second user, so that a change made by one can be seen by the other.
 * The `service` fixture shows the requests that have arrived and can be told to refuse some. Such
 * a refusal has to be set before the click that sends the request.
 */
import { test } from './callers';
import { clickInDialog } from './deeds/steps';
import { dialog, enter, expect, hold } from './fixtures';

/** Id of the box "Accademia del legno". Anna owns it; Bruno manages its courses, as do all "Maestri". */
const SCHOOL = 27;
const app = `context/${SCHOOL}/courses`;

test('searching from page 3 shows the first page of results', async ({ page, service }) => {
  await enter(page, 'anna', `${app}?page=3`);
  await expect(page.getByText('3/3')).toBeVisible();
  // The ampersand would split the query string if it weren't encoded. The recorded query below
  // must hold `R&D` in one piece, and page 1 although the address says 3.
  await page.getByPlaceholder('Cerca Corsi').fill('R&D');
  await page.keyboard.press('Enter');
  await expect(page.locator('vn-offer-card')).toHaveCount(1);
  await expect(page.locator('vn-offer-card')).toContainText('Laboratorio R&D');
  expect((await service.requests(`context/${SCHOOL}/store`)).at(-1)?.query).toEqual({
    page: '1',
    per_page: '10',
    search: 'R&D',
  });
});

test('opens a course in the store: its form for editors, its page for others', async ({
  page,
  elsewhere,
  signedIn,
}) => {
  // Waits for the popup before clicking, since a window that opens before anyone listens would be
  // missed. Closes it again, so that each call deals with its own window.
  const opened = async (of: typeof page, name: RegExp) => {
    const [store] = await Promise.all([of.waitForEvent('popup'), of.getByRole('button', { name }).click()]);
    const address = store.url();
    await store.close();
    return address;
  };
  const course = /^Falegnameria/;
  await enter(page, 'anna', `${app}?q=comincia`);
  expect(await opened(page, course)).toMatch(/product\/7003\/edit/);
  expect(await opened(page, /^Modifica corso: Falegnameria/)).toMatch(/product\/7003\/edit/);
  // The `&` straight after the id tells the course's page from its form, whose address goes on
  // with `/edit`.
  expect(await opened(page, /^Vedi corso: Falegnameria/)).toMatch(/product\/7003&/);
  // Changes made in the store appear when the user returns to the page.
  const anna = await signedIn('anna');
  await anna.ask('PUT', 'store/product/type/configurable/id/7003/unpublish');
  // The course was unpublished by a request from outside the page, so the event plays the user's
  // return to it.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.locator('vn-offer-card')).toContainText('Ancora da pubblicare');
  // Undoes the change above, because Carla needs a published course below.
  await anna.ask('PUT', 'store/product/type/configurable/id/7003/publish');

  await enter(elsewhere, 'carla', `${app}?q=comincia`);
  expect(await opened(elsewhere, course)).toMatch(/product\/7003&/);
  // The title of an unpublished course leads to the store, too. Guests see no hint about creating courses.
  await elsewhere.goto(`${app}?q=vapore`);
  await expect(elsewhere.locator('vn-offer-card')).toContainText('Not published yet');
  await expect(elsewhere.locator('vn-offer-card').getByRole('button')).toHaveCount(1);
  // Carla's page is in English. The Italian texts would be absent here in any case and prove
  // nothing.
  await expect(elsewhere.getByRole('main').getByText('You are a guest here')).toHaveCount(0);
  await expect(elsewhere.getByRole('button', { name: /^(Edit|Create) Course/ })).toHaveCount(0);
});

test("giving or taking a group's right to offer courses takes effect on its members' open pages", async ({
  page,
  elsewhere,
}) => {
  const teachers = page.getByRole('switch', { name: 'Maestri' });
  const create = elsewhere.getByRole('main').getByRole('button', { name: 'Crea un Corso/Evento' });
  const change = async (isOn: boolean) => {
    await teachers.setChecked(isOn);
    // Waits until the change is saved. Otherwise Bruno's page might ask again too early and get
    // the old right.
    await expect(page.getByRole('progressbar')).toHaveCount(0);
    await elsewhere.evaluate(() => window.dispatchEvent(new Event('focus')));
    // Bruno's page and its "+" menu are updated when its window gets the focus again.
    await expect(create).toHaveCount(isOn ? 1 : 0);
    await elsewhere.getByRole('button', { name: 'Crea', exact: true }).click();
    await expect(
      elsewhere.locator('vn-speed-dial').getByRole('button', { name: 'Crea un Corso' }),
    ).toBeEnabled({
      enabled: isOn,
    });
    // Closes the menu, so that the next call can open it again.
    await elsewhere.keyboard.press('Escape');
  };
  await enter(page, 'anna', `${app}/setting`);
  await expect(page.getByRole('switch', { name: 'Amministratori' })).toBeDisabled();
  await enter(elsewhere, 'bruno', app);
  await expect(create).toBeVisible();
  await change(false);
  await change(true);
  await create.click();
  await clickInDialog(elsewhere, 'SALTA');
  await dialog(elsewhere).getByLabel('Seleziona la categoria').selectOption('Corso');
  await dialog(elsewhere).getByLabel('Titolo').fill('Affilatura');
  await dialog(elsewhere).getByLabel('Inserisci il corso in questo contesto').check();
  await clickInDialog(elsewhere, 'Salva');
  await expect(elsewhere.locator('vn-offer-card').first()).toContainText('Affilatura');
  // Repeated with a course in the list: the button must go all the same.
  await change(false);
});

test("a group's right to offer courses returns to its old state if refused, without affecting other groups", async ({
  page,
  elsewhere,
  service,
}) => {
  const teachers = page.getByRole('switch', { name: 'Maestri' });
  await enter(page, 'anna', `${app}/setting`);
  const refusal = { path: `courses/setting/context/${SCHOOL}`, method: 'PUT', refuse: { error: 'Non ora' } };
  await service.answer({ ...refusal, times: 1 });
  // `click` instead of `uncheck`, which fails if the switch is still on afterwards, as it is after
  // a refusal.
  await teachers.click();
  const row = page.getByRole('listitem').filter({ has: teachers });
  await expect(row.getByRole('alert')).toContainText('Non ora');
  await expect(teachers).toBeChecked();
  await expect(page.getByRole('progressbar')).toHaveCount(0);
  // Switching tabs during the request must not reset the switch.
  const answer = await hold(page, `**/courses/setting/context/${SCHOOL}`, undefined, 'PUT');
  await page.getByRole('switch', { name: 'Apprendisti' }).check();
  await page.getByText('Iscrizioni', { exact: true }).click();
  await expect(teachers).toHaveCount(0);
  await page.goBack();
  await expect(page.getByRole('switch', { name: 'Apprendisti' })).toBeChecked();
  await expect(page.getByRole('progressbar')).toHaveCount(1);
  await answer();
  await expect(page.getByRole('progressbar')).toHaveCount(0);
  // The success of "Apprendisti" must not clear the error of "Maestri". That goes when its own
  // switch is used again.
  await expect(row.getByRole('alert')).toBeVisible();
  await teachers.uncheck();
  await expect(row.getByRole('alert')).toHaveCount(0);

  // Anna has just taken Bruno's right to look after the courses.
  const trainees = elsewhere.getByRole('switch', { name: 'Apprendisti' });
  await enter(elsewhere, 'bruno', `${app}/setting`);
  await trainees.click();
  await expect(elsewhere.getByRole('alert')).toContainText('Solo gli amministratori');
  await expect(trainees).toBeChecked();
});
