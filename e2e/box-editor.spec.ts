/*
 * Browser tests of the dialog that creates, changes and deletes boxes, and of the cards that have
 * to follow. Several tests first tell the service to refuse, delay or drop a request, then use the
 * dialog, and finally compare the cards or the recorded requests with what the user entered. Such
 * an instruction has to be given before the click that sends the request. The locator helpers are
 * evaluated at each use, so they follow the dialog from step to step.
 */
import { Page } from '@playwright/test';

import { chooseFiles, enter, expect, hold, test } from './fixtures';

const dialog = (page: Page) => page.getByRole('dialog');
const cards = (page: Page) => page.getByRole('main').locator('vn-box-card');

/**
 * Fills in the text fields without saving, so that callers can still check or change the form.
 */
async function describe(page: Page, name: string): Promise<void> {
  await dialog(page).getByLabel('Nome').fill(name);
  await dialog(page).getByLabel('Descrizione').fill('Chi viene, e quando.');
}

/** A picture whose left half is red and whose right half is blue. */
async function twoColours(page: Page): Promise<Buffer> {
  // The picture is drawn in the browser, which has a canvas, and comes back to the test as a
  // string, because `evaluate` can only return serializable values.
  const address = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 400, height: 200 });
    const context = canvas.getContext('2d')!;
    context.fillStyle = 'red';
    context.fillRect(0, 0, 200, 200);
    context.fillStyle = 'blue';
    context.fillRect(200, 0, 200, 200);
    return canvas.toDataURL();
  });
  // The file's content is the base64 text after the comma of the data URL.
  return Buffer.from(address.split(',')[1], 'base64');
}

/** Colours in the middle of the upper and of the lower half of a picture. */
function halves(picture: HTMLImageElement): number[][] {
  // This runs in the page through `evaluate`, so it can't use anything from the scope of this
  // module. The natural size makes it independent of how large the picture is displayed.
  const { naturalWidth: width, naturalHeight: height } = picture;
  const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
  context.drawImage(picture, 0, 0);
  // In a picture of 200 by 400, the pixels read are (50, 100) and (50, 300), well away from the
  // border between the colours. Each gives red, green, blue and alpha from 0 to 255.
  return [0.25, 0.75].map((part) => [...context.getImageData(width / 4, height * part, 1, 1).data]);
}

test('creates an Oxel once with its picture, after a failed upload and a refusal', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'places/new');
  await dialog(page).getByRole('button', { name: 'Procedi' }).click();
  await describe(page, 'Casa al mare');

  // Only the first upload is refused, so the second press of "Ritaglia" has to send the turned
  // picture again without the user choosing it anew.
  await service.answer({ path: 'user/upload', times: 1, refuse: { error: 'Archivio chiuso' } });
  const file = { name: 'casa.png', mimeType: 'image/png', buffer: await twoColours(page) };
  await chooseFiles(dialog(page).getByRole('button', { name: "Scegli un'immagine" }), file);
  const turn = dialog(page).getByRole('button', { name: 'Ruota' });
  // The position of the button is read once, without retries, so the picture has to be in place
  // before it is measured.
  await expect(dialog(page).locator('image-cropper img')).toHaveJSProperty('naturalWidth', 400);
  const place = await turn.boundingBox();
  await turn.click();
  // A quarter turn makes 400 by 200 into 200 by 400. The button must stay where it was despite the
  // new shape, so that it can be clicked repeatedly.
  await expect(dialog(page).locator('image-cropper img')).toHaveJSProperty('naturalWidth', 200);
  expect(await turn.boundingBox()).toEqual(place);
  await dialog(page).getByRole('button', { name: 'Ritaglia' }).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Archivio chiuso');
  await dialog(page).getByRole('button', { name: 'Ritaglia' }).click();
  const picture = dialog(page).locator('vn-image-uploader img');
  // Drawing an image that is still loading paints nothing, and `halves` would find no colours.
  await expect(picture).toHaveJSProperty('complete', true);
  // The clockwise turn has moved the red left half to the top and the blue right half to the
  // bottom.
  expect(await picture.evaluate(halves)).toEqual([
    [255, 0, 0, 255],
    [0, 0, 255, 255],
  ]);

  await service.answer({ path: 'place/create', times: 1, refuse: { error: 'Piano pieno', error_code: 600 } });
  await dialog(page).getByRole('button', { name: 'Salva' }).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Piano pieno');
  await expect(dialog(page).getByLabel('Nome')).toHaveValue('Casa al mare');
  await expect(dialog(page).getByLabel('Descrizione')).toHaveValue('Chi viene, e quando.');
  await expect(picture).toBeVisible();

  // The delay keeps the first request pending while the second click of the double click arrives,
  // which is when a form could be sent twice.
  await service.answer({ path: 'place/create', times: 1, delay: 300 });
  await dialog(page).getByRole('button', { name: 'Salva' }).dblclick();
  await expect(cards(page).first()).toContainText('Casa al mare');
  await expect(dialog(page)).toHaveCount(0);
  await expect(page).toHaveURL(/\/places$/);
  const sent = await service.requests('place/create');
  // One request was refused and one was delayed; a third would mean that the double click created
  // the box twice.
  expect(sent).toHaveLength(2);
  expect(sent[1].body).toMatchObject({ cluster_id: 1, image: expect.stringMatching(/\/uploaded\//) });

  await page.getByRole('button', { name: 'Opzioni: Casa al mare' }).click();
  // Only contexts can be moved.
  await expect(page.getByRole('menuitem')).toContainText(['Modifica', 'Altre opzioni']);
  // Given a list, `toContainText` tolerates further items, so only the count rules out a third
  // entry.
  await expect(page.getByRole('menuitem')).toHaveCount(2);
});

test('offers to load the templates of a new Oxel again, and it can be created without them', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'places');
  // Two failures cover the first load and the first retry; the second retry gets the list.
  await service.answer({ path: 'place/templates/vontrel', times: 2, drop: true });
  await page.getByRole('button', { name: 'Nuovo Oxel' }).click();
  await dialog(page).getByRole('button', { name: 'Procedi' }).click();
  const retry = dialog(page).getByRole('button', { name: 'Riprova' });
  await retry.click();
  await expect(retry).toBeVisible();
  await describe(page, 'Prova');
  // Saving must be possible while the list is still missing.
  await expect(dialog(page).getByRole('button', { name: 'Salva' })).toBeEnabled();
  await retry.click();
  await expect(dialog(page).getByRole('option')).toContainText([/vuoto/, 'Lavoro per un cliente']);

  // A refusal means that there is nothing to choose.
  await dialog(page).getByRole('button', { name: 'Modifica' }).click();
  await service.answer({ path: 'place/templates/kestrano', times: 1, refuse: { error: 'Non qui' } });
  await dialog(page).getByRole('radio', { name: 'Kestrano' }).check();
  await dialog(page).getByRole('button', { name: 'Procedi' }).click();
  // A count of zero is also true before the step is drawn, so the name field is awaited first.
  await expect(dialog(page).getByLabel('Nome')).toBeVisible();
  await expect(dialog(page).getByText('Seleziona un template')).toHaveCount(0);
});

test('switching the cluster drops the chosen template and ignores a late list of templates', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'places');
  await page.getByRole('button', { name: 'Nuovo Oxel' }).click();
  await dialog(page).getByRole('radio', { name: 'Kestrano' }).check();
  await dialog(page).getByRole('button', { name: 'Procedi' }).click();
  // This cluster comes with a chosen template, which must not survive the switch to another
  // cluster.
  await expect(dialog(page).getByLabel('Template')).toHaveValue('3');
  await dialog(page).getByRole('button', { name: 'Modifica' }).click();

  await service.answer({ path: 'place/templates/pallido', times: 1, delay: 500 });
  // The wait begins before the click that causes the request, so the response can't be missed. It
  // is awaited only after the cluster has changed twice more.
  const late = page.waitForResponse(/templates\/pallido/);
  await dialog(page).getByRole('radio', { name: 'Pallido' }).check();
  await expect(dialog(page).getByRole('button', { name: 'Procedi' })).toBeDisabled();
  await dialog(page).getByRole('radio', { name: 'Studio Moretti' }).check();
  await dialog(page).getByRole('radio', { name: 'Vontrel' }).check();
  await dialog(page).getByRole('button', { name: 'Procedi' }).click();
  // Only once the late list has arrived do the options show that it was ignored: they must still
  // be those of "Vontrel".
  await late;
  await expect(dialog(page).getByRole('option')).toContainText([
    /vuoto/,
    'Lavoro per un cliente',
    'Associazione',
  ]);
  await describe(page, 'Prova');
  await dialog(page).getByRole('button', { name: 'Salva' }).click();
  await expect(cards(page).first()).toContainText('Prova');
  const [{ body }] = await service.requests('place/create');
  expect(body).toMatchObject({ cluster_id: 1 });
  // Neither the template chosen earlier nor an organization may be left over from the clusters
  // selected on the way.
  expect(body).not.toHaveProperty('template_id');
  expect(body).not.toHaveProperty('organization_id');
});

test('asks before closing with unsaved changes, and saves the name exactly as typed', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/1');
  // Following a link, rather than entering the list directly, leaves a page of the app in the
  // history for `goBack` below.
  await page.getByRole('navigation', { name: 'App' }).getByRole('link', { name: 'Contesti' }).first().click();
  const before = cards(page).filter({ hasText: 'Bacheca' });
  await page.getByRole('button', { name: 'Opzioni: Bacheca' }).click();
  await page.getByRole('menuitem', { name: 'Modifica' }).click();
  // Characters with a meaning in HTML show whether the name is escaped or stripped anywhere
  // between the field, the request and the card.
  await dialog(page).getByLabel('Nome').fill('R&D <b>');

  // Escape has to ask both times: browsers close a dialog at the second Escape even if the page prevents it, and the
  // menu that opened the dialog may still be fading out at the first.
  for (let question = 0; question < 2; question++) {
    await page.keyboard.press('Escape');
    await expect(page.getByRole('alertdialog')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
  }
  // The corner of the window lies outside the dialog, so this is a click beside it.
  await page.mouse.click(5, 5);
  await page.getByRole('button', { name: 'Continua a modificare' }).click();
  await page.goBack();
  await page.getByRole('button', { name: 'Continua a modificare' }).click();
  // Staying also has to keep the address, although the browser had already begun to go back.
  await expect(page).toHaveURL(/context\/1\/list$/);
  const isAsked = page.waitForEvent('dialog');
  // The timer lets `evaluate` return before the reload starts; otherwise it could be caught
  // waiting behind the browser's own question. Dismissing that question keeps the page and the
  // typed text.
  await page.evaluate(() => setTimeout(() => location.reload()));
  await (await isAsked).dismiss();
  await expect(dialog(page).getByLabel('Nome')).toHaveValue('R&D <b>');

  // The first change is already in the request, so closing the dialog asks only about the text typed afterwards.
  const saved = await hold(page, '**/context/update/*');
  // Enter sends the first name, and the request stays held until `saved()` is called. The longer
  // name typed next is therefore in no request and is what gets discarded.
  await dialog(page).getByLabel('Nome').press('Enter');
  await dialog(page).getByLabel('Nome').fill('R&D <b> e altro');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Scarta le modifiche' }).click();
  await expect(page.locator('dialog')).toHaveCount(0);
  // The answer arrives after the dialog has gone, and the card must still take the saved name.
  await saved();
  await expect(cards(page).filter({ hasText: 'R&D <b>' })).toBeVisible();
  await expect(before).toHaveCount(0);
  // Requests with other methods may share this path, so only the change itself is picked out.
  const [{ body }] = (await service.requests('context/update/105')).filter(({ method }) => method === 'PUT');
  expect(body).toMatchObject({ name: 'R&D <b>', objid: 105 });
  // The picture wasn't touched, so the change must not mention it.
  expect(body).not.toHaveProperty('cell_image');
});

test('deletes a box after a confirmation, and lets the user retry after a refusal', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/1/list');
  const card = cards(page).filter({ hasText: 'Bacheca' });
  await page.getByRole('button', { name: 'Opzioni: Bacheca' }).click();
  await page.getByRole('menuitem', { name: 'Altre opzioni' }).click();
  await dialog(page).getByRole('button', { name: 'ELIMINA Bacheca' }).click();
  // The refusal is matched by method alone and applies once, so the second "Sì" in the same dialog
  // goes through.
  await service.answer({ method: 'DELETE', times: 1, refuse: { error: 'In uso' } });
  await dialog(page).getByRole('button', { name: 'Sì' }).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('In uso');
  await expect(card).toBeVisible();
  await dialog(page).getByRole('button', { name: 'Sì' }).click();
  await expect(card).toHaveCount(0);
});

test('who manages the courses of a box may change it and create contexts in it', async ({ page }) => {
  await enter(page, 'bruno', 'context/501/list');
  const card = cards(page).filter({ hasText: 'Materiale del corso' });
  await card.getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: 'Modifica' }).click();
  await dialog(page).getByLabel('Nome').fill('Dispense');
  await dialog(page).getByRole('button', { name: 'Salva' }).click();
  // `card` filters by the old name and no longer matches after the change, hence a new search.
  await expect(cards(page).filter({ hasText: 'Dispense' })).toBeVisible();

  await page.getByRole('main').getByRole('button', { name: 'Nuovo Contesto' }).click();
  await describe(page, 'Prove di evacuazione');
  await dialog(page).getByRole('button', { name: 'Salva' }).click();
  await expect(cards(page).filter({ hasText: 'Prove di evacuazione' })).toBeVisible();
});

test('a new context offers the apps of its brand', async ({ page }) => {
  await enter(page, 'anna', 'context/9/list');
  await page.getByRole('main').getByRole('button', { name: 'Nuovo Contesto' }).click();
  await describe(page, 'Miele');
  await dialog(page).getByRole('button', { name: 'Salva' }).click();
  // The page isn't reloaded after saving, so the new card must already know its apps.
  await page.getByRole('button', { name: 'App in questo Contesto: Miele' }).click();
  await expect(page.getByRole('menuitem', { name: 'Products' })).toBeVisible();
});
