/*
 * Edits, creates and deletes parameters of machines, with the list on the page, the dialog above
 * it and the requests to the service checked together. Several tests let something happen between
 * opening the dialog and its result: a second session of Anna changes the data, the service
 * refuses a request, or the user moves on to another robot. The list must then show what is
 * stored, without losing what was typed and without needless loading. The tests use the seeded
 * parameters of one box, and Bruno's rights differ between its machines.
 */
import { test } from './callers';
import { ROBOT, params, paramsOf, showParams } from './deeds/machines';
import { dialog, enter, expect, follow, hold, press, reach } from './fixtures';
import { row, save } from './training';

/** Path of the box "Taglio", where Bruno is an ordinary member. */
const SAW = 'context/130';

test('a member can change the value of a named parameter, with the dialog staying open on errors', async ({
  page,
  service,
}) => {
  await enter(page, 'bruno', `${SAW}/tavessa`);
  await showParams(page);
  const speed = row(params(page), 'Velocità del mandrino');
  const value = dialog(page).getByLabel('Valore del parametro');
  const open = async () => {
    await press(speed.getByRole('button', { name: 'Modifica: Velocità del mandrino' }));
    // The focus matters for the steps that follow, as one of them sends the form by pressing
    // Enter.
    await expect(value).toBeFocused();
  };
  await open();
  await expect(dialog(page)).toContainText('Velocità del mandrino');
  await value.fill('');
  await page.keyboard.press('Enter');
  await expect(dialog(page)).toContainText('Manca il valore del parametro');

  // Forty times six characters less the last space make 239, to show that a long value is stored
  // and listed in full.
  const long = '18500 '.repeat(40).trim();
  await value.fill(long);
  const before = (await service.requests('morvik/tavessa/list/params')).length;
  await save(page, 'Parametro salvato.');
  await expect(speed).toContainText(long);
  // The request contains all fields of the parameter, even those that the client doesn't use.
  const [{ body, query }] = await service.requests(/^morvik\/tavessa\/param/);
  expect(query).toEqual({ env: 'production', context_id: '130', app_uid: 'app-29-130' });
  expect(body).toEqual({
    data: {
      id: 2901,
      label: 'Velocità del mandrino',
      key: 'R_u1_101',
      value: long,
      unit: 'giri/min',
      writable: 1,
    },
  });
  // The list is loaded only to find changes by others before saving, not again afterwards.
  expect(await service.requests('morvik/tavessa/list/params')).toHaveLength(before + 1);

  await open();
  await service.answer({ path: 'morvik/tavessa/param/*', refuse: { error: 'Macchina in moto' }, times: 1 });
  await value.fill('19000');
  await press(dialog(page).getByRole('button', { name: 'Salva' }));
  await expect(dialog(page).getByRole('alert')).toHaveText('Macchina in moto');
  // A refused value must not reach the list, so the row still shows the one saved before.
  await expect(speed).toContainText(long);

  // Some machines don't return the stored value.
  await page.route('**/morvik/tavessa/param/*', (route) => route.fulfill({ json: { id: 2901 } }));
  // Leads from the error back to the form, which still contains 19000. Nothing is typed again
  // before saving.
  await press(dialog(page).getByRole('button', { name: 'Indietro' }));
  await save(page, 'Parametro salvato.');
  await expect(speed).toContainText('19000');
});

test("users who may not edit the box can only read a robot's parameters", async ({ page }) => {
  await enter(page, 'bruno', `${SAW}/gorv-lenta`);
  await showParams(page);
  // Waits for a value first. Otherwise the two checks for missing buttons could pass merely
  // because the list hasn't loaded.
  await expect(row(params(page), 'lama_mm')).toContainText('4.4');
  await expect(row(params(page), 'lama_mm').getByRole('button')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Nuovo parametro' })).toHaveCount(0);
});

test('changing the key of a parameter keeps the value that somebody else has set meanwhile', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const speed = (await paramsOf(anna)).find(({ key }) => key === 'velocita_avanzamento')!;
  await enter(page, 'anna', `${SAW}/gorv-lenta`);
  await showParams(page);
  await press(page.getByRole('button', { name: `Modifica: ${speed.key}` }));
  await dialog(page).getByLabel('Chiave').fill('avanzamento');
  const where = new URLSearchParams({ env: 'production', ...ROBOT });
  // Runs while the dialog is open, so the form still holds the old value. Sending that along with
  // the new key would undo this change.
  await anna.ask('PUT', `morvik/lenta/param/${speed.id}?${where}`, { data: { ...speed, value: '12' } });
  await save(page, 'Parametro salvato.');
  await expect(row(params(page), 'avanzamento')).toContainText('12');
  // The stored parameter must combine both changes, the key from the dialog and the value from the
  // other session, with its other fields as they were at the start.
  expect(await paramsOf(anna)).toContainEqual({ ...speed, key: 'avanzamento', value: '12' });
});

test('reloads the list if a new parameter is refused, and removes a deleted one even if reloading fails', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const data = { ...ROBOT, key: 'giri', value: '1' };
  await enter(page, 'anna', `${SAW}/gorv-lenta`);
  await showParams(page);
  await expect(row(params(page), 'lama_mm')).toBeVisible();
  // Added after the page has loaded its list, so the page doesn't know about this parameter yet
  // when the user enters the same key.
  await anna.ask('POST', 'morvik/lenta/param?env=production', { data });
  await page.getByRole('button', { name: 'Nuovo parametro' }).click();
  await dialog(page).getByLabel('Chiave').fill('giri');
  await dialog(page).getByLabel('Valore').fill('2');
  await service.answer({ path: 'morvik/lenta/param', refuse: { error: 'Chiave già usata' }, times: 1 });
  await page.keyboard.press('Enter');
  await expect(dialog(page).getByRole('alert')).toHaveText('Chiave già usata');
  // The row can only appear by loading the list again after the refusal. It shows the user which
  // parameter has the key.
  await expect(row(params(page), 'giri')).toBeVisible();
  await page.locator('vn-outcome').getByRole('button', { name: 'Chiudi' }).click();
  await page.getByRole('button', { name: 'Scarta le modifiche' }).click();
  await expect(dialog(page)).toHaveCount(0);

  await page.getByRole('button', { name: 'Elimina: giri' }).click();
  // The list is also loaded before the deletion, to find changes by others.
  await service.answer({ path: 'morvik/lenta/list/params', refuse: { error: 'Non ora' }, times: 2 });
  await dialog(page).getByRole('button', { name: 'Elimina' }).click();
  await expect(dialog(page)).toContainText('Parametro eliminato.');
  await expect(page.getByText('Non ora')).toBeVisible();
  await expect(row(params(page), 'giri')).toHaveCount(0);
});

test('a new parameter appears only in the list of its machine, even if the user has opened another one', async ({
  page,
  service,
}) => {
  // Counts how often the list of one robot was loaded. Both robots use the same path and differ
  // only in `lenta_type`.
  const asked = async (type: string) =>
    (await service.requests('morvik/lenta/list/params')).filter(({ query }) => query['lenta_type'] === type)
      .length;
  const create = async (value: string) => {
    await showParams(page);
    await press(page.getByRole('button', { name: 'Nuovo parametro' }));
    await reach(dialog(page).getByLabel('Chiave'));
    // Inserts 200 characters into whatever has the focus, hence the step before. The list later
    // shows 150 of them, which are 37 times "giri" and "gi".
    await page.keyboard.insertText('giri'.repeat(50));
    await dialog(page).getByLabel('Valore').fill(value);
  };
  // Matches by the first 148 characters. Both parameters created here have the same key, so this
  // finds one row after the first and two after the second.
  const newParameter = row(params(page), 'giri'.repeat(37));
  await enter(page, 'anna', `${SAW}/gorv-lenta`);
  await create('first');
  await save(page, 'Parametro salvato.');
  await expect(newParameter).toHaveText(/(giri){37}gi\s*first/);
  // Requested by the page, by the dialog to recognise the new parameter, and by the page again.
  expect(await asked('1')).toBe(3);

  // The response arrives when another robot with the same kind of parameters is open.
  await create('second');
  const answer = await hold(page, '**/morvik/lenta/param?*');
  await press(dialog(page).getByRole('button', { name: 'Salva' }));
  await expect(dialog(page).getByRole('status')).toBeVisible();
  // Closes the dialog while its request is still held, so that the response arrives without a
  // dialog and on the page of another robot.
  await page.keyboard.press('Escape');
  await follow(page, `${SAW}/lenta2`);
  // The page of the first robot stays until the other one has loaded.
  await expect(page.getByRole('tablist', { name: 'Gorv Lenta2' })).toBeVisible();
  await showParams(page);
  await expect(row(params(page), 'FIANCO_720')).toBeVisible();
  // Taken once the other robot's list is shown. The count must be the same at the end, which
  // proves that the late response didn't make that list load again.
  const ofOther = await asked('2');
  await answer();
  await page.goBack();
  await expect(page.getByRole('tablist', { name: 'Gorv Lenta', exact: true })).toBeVisible();
  await showParams(page);
  // After going back, the first robot's list must contain the parameter whose response arrived
  // while its page was closed.
  await expect(newParameter).toHaveCount(2);
  expect(await asked('2')).toBe(ofOther);
});
