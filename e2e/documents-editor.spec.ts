/*
 * Tests creating, editing and deleting documents in the dialogs of the certificate app, mostly by
 * keyboard and with answers that are late, refused or lost. The browser acts for the user, while a
 * `Caller` prepares documents and reads the stored result directly from the service.
 * `service.answer` sets up how coming requests fail and `hold` delays them until the function it
 * returns is called, so both have to come before the step that sends the request. January 1999
 * serves as an empty month, which lets the tests compare exact numbers of documents.
 */
import type { Page } from '@playwright/test';

import type { Certificate, DocCategory, DocType, Employee } from '../src/contract/training';
import { Caller, test } from './callers';
import { ALL_ROWS, trainingApp } from './category';
import { enter, expect, hold, press, reach } from './fixtures';

/**
 * Ids of the boxes "Corso antincendio", "Sicurezza sul lavoro" and "Vetrate", which keeps a registry of works of art.
 */
const [SCHOOL, JOINERY, WINDOWS] = [501, 103, 2602];
/** Filter for January 1999, a month without documents at first. */
const LONG_AGO = 'created_after=1999-01-01&created_before=1999-01-31';

const dialog = (page: Page) => page.getByRole('dialog');
/**
 * A button in the content of the dialog: the last one with this name, since the dialog's own close button may have the
 * same.
 */
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).last();
const people = (page: Page) => dialog(page).getByRole('combobox', { name: 'Seleziona persone' });
const types = (page: Page) => dialog(page).getByRole('combobox', { name: 'Scegli il tipo di documento' });
/**
 * The label depends on the box: documents about works of art have a creation date instead of a
 * date of issue.
 */
const day = (page: Page) => dialog(page).getByRole('textbox', { name: /^(Data di rilascio|Creazione)/ });
const saved = (page: Page) => dialog(page).getByText('Documento salvato.');
/**
 * Leaves out the header, so row 0 is the first document.
 */
const rows = (page: Page) => page.getByRole('table').locator('tbody tr');

async function add(page: Page): Promise<void> {
  await press(page.getByRole('button', { name: 'Crea', exact: true }));
  await press(page.getByRole('button', { name: 'Aggiungi Documento' }));
}

/** Chooses `count` options that match the text, one after the other, by keyboard. */
async function pick(field: ReturnType<typeof people>, text: string, count = 1): Promise<void> {
  await reach(field);
  for (let picked = 0; picked < count; picked += 1) {
    // The same text is typed each time, so options already chosen must no longer be suggested:
    // `mar` with a count of 10 has to give ten different people.
    await field.fill(text);
    await field.press('Enter');
    // The field empties once the option is taken. Typing again before that could overwrite the
    // text and lose a choice.
    await expect(field).toHaveValue('');
  }
}

async function choose(page: Page, row: number, entry: string): Promise<void> {
  await press(rows(page).nth(row).getByRole('button', { name: 'Opzioni' }));
  // `exact` tells "Elimina" from "Elimina file", which begins with the same word.
  await page.getByRole('menuitem', { name: entry, exact: true }).press('Enter');
}

/**
 * Category -1 stands for all categories. The dates cover the same month as `LONG_AGO`, under the
 * names this request uses.
 */
const list = async (caller: Caller, box: number): Promise<Certificate[]> =>
  (
    await caller.ask(
      'GET',
      `kmxdata/certificates?${trainingApp(box)}&doc_category_id=-1&${ALL_ROWS}&issued_from=1999-01-01&issued_to=1999-01-31`,
    )
  ).items;

/** Creates a document for each of these days of January 1999. */
async function prepare(caller: Caller, box: number, days: string[]): Promise<Certificate[]> {
  const categories: { items: DocCategory[] } = await caller.ask(
    'GET',
    `kmxdata/category/list?${trainingApp(box)}`,
  );
  // Document types and employees are taken from the first category, so the box needs at least one
  // category.
  const [{ id }] = categories.items;
  const docTypes: { items: DocType[] } = await caller.ask(
    'GET',
    `kmxdata/courses?${trainingApp(box)}&doc_category_id=${id}`,
  );
  const known: { items: Certificate[] } = await caller.ask(
    'GET',
    `kmxdata/certificates?${trainingApp(box)}&doc_category_id=${id}&${ALL_ROWS}`,
  );
  // Borrows the employee of an existing document. The category must already contain one, or this
  // line throws.
  const employees: Pick<Employee, 'id'>[] = [{ id: known.items[0].employee_id }];
  // Takes a type whose documents expire, so that one issued in 1999 is shown as "scaduto". `slice`
  // keeps the array form that the request needs.
  const courses = docTypes.items.filter(({ expires_in }) => expires_in > 0).slice(0, 1);
  // One employee and one course give one document per day. The requests run one after the other,
  // in the order of the days.
  for (const issued_on of days) {
    const fields = { context_id: box, app_uid: `app-23-${box}`, issued_on, employees, courses };
    await caller.ask('POST', `kmxdata/certificates?env=production&doc_cat_id=${id}`, fields);
  }
  // Returns what is stored in that month for the whole box, which equals the new documents as long
  // as the month was empty before.
  return list(caller, box);
}

test('saves two courses for 25 people as 50 documents, once each despite errors in between', async ({
  page,
  service,
  signedIn,
}) => {
  await enter(page, 'anna', `context/${SCHOOL}/certificate-bi?${LONG_AGO}`);
  await expect(page.getByText('Nessun risultato')).toBeVisible();
  await add(page);
  await pick(people(page), 'mar', 10);
  await pick(people(page), 'ini', 10);
  await pick(people(page), 'ett', 5);
  // Saves while the type and the date are missing: the message must appear and the focus go to the
  // first empty field.
  await press(button(page, 'Salva'));
  await expect(dialog(page).getByText('Compila tutti i campi obbligatori.')).toBeVisible();
  await expect(types(page)).toBeFocused();
  await pick(types(page), 'lavoratori', 2);
  await reach(day(page));
  await day(page).fill('5/1/1999');
  // Requests that load the list are allowed here, but nothing may have been created from the
  // incomplete form.
  expect(await service.requests('kmxdata/certificates')).toEqual(
    expect.not.arrayContaining([expect.objectContaining({ method: 'POST' })]),
  );

  const request = { method: 'POST', path: 'kmxdata/certificates', times: 1 };
  // The first attempt is refused, so nothing is stored and the form has to come back complete: 25
  // people and 2 types make 27 buttons for removal.
  await service.answer({ ...request, refuse: { error: 'Non ora' } });
  await day(page).press('Enter');
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  await press(button(page, 'Indietro'));
  await expect(people(page)).toBeFocused();
  await expect(dialog(page).getByRole('button', { name: /^Rimuovi/ })).toHaveCount(27);

  // This time the service stores the documents but its answer is lost. The dialog must find out
  // that they exist instead of creating them again.
  await service.answer({ ...request, drop: 'answer' });
  await press(button(page, 'Salva'));
  await expect(saved(page)).toBeVisible();
  await press(button(page, 'Chiudi'));
  await expect(dialog(page)).toHaveCount(0);
  // The table shows the first 20 of the 50 documents, so the full number is checked with the
  // service below.
  await expect(rows(page)).toHaveCount(20);
  const documents = await list(await signedIn('anna'), SCHOOL);
  expect(documents.map(({ issued_on }) => issued_on)).toEqual(Array(50).fill('1999-01-05'));
  // The length alone would miss a pair saved twice in place of another. 50 different pairs of
  // person and course rule that out.
  expect(new Set(documents.map(({ employee_id, course_id }) => `${employee_id} ${course_id}`)).size).toBe(50);
});

test('shows an edited document without reloading the list, and sends only the changed fields', async ({
  page,
  service,
  signedIn,
}) => {
  const [{ id }] = await prepare(await signedIn('anna'), JOINERY, ['1999-01-05']);
  await enter(page, 'anna', `context/${JOINERY}/certificate-bi?${LONG_AGO}`);
  await expect(rows(page).getByText('scaduto')).toBeVisible();
  await choose(page, 0, 'Modifica');
  // Nothing has been changed yet, so there is nothing to save.
  await expect(button(page, 'Salva')).toBeDisabled();

  const person = dialog(page).getByRole('combobox', { name: 'Persona' });
  await pick(person, 'elena conti');
  await reach(day(page));
  // Uses the browser's own date in the Italian form that the field accepts. A document issued
  // today has not expired, so the mark in the row must disappear.
  const today = await page.evaluate(() => new Date().toLocaleDateString('it'));
  await day(page).fill(today);
  // Requests with an `eid` are left out, so that fetching the one edited document doesn't count as
  // reloading the list.
  const countLists = async () =>
    (await service.requests('kmxdata/certificates')).filter(({ query }) => !query['eid']).length;
  // Counted just before saving, since loading the page has already requested the list.
  const lists = await countLists();
  await press(button(page, 'Salva'));
  await expect(saved(page)).toBeVisible();
  await page.keyboard.press('Escape');

  await expect(rows(page)).toContainText('Conti');
  await expect(rows(page).getByText('scaduto')).toHaveCount(0);
  // Closing the dialog returns the focus to the button it was opened from, even though the row has
  // changed.
  await expect(rows(page).getByRole('button', { name: 'Opzioni' })).toBeFocused();
  const [{ body }] = await service.requests(`kmxdata/certificates/${id}`);
  // The course was not touched and must be missing here. The date goes out in ISO form, whatever
  // was typed.
  expect(body).toEqual([
    { field: 'issued_on', value: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) },
    { field: 'employee_id', value: expect.any(Number) },
  ]);
  expect(await countLists()).toBe(lists);
});

test('closing the dialog while it saves shows a later failure and restores the input', async ({
  page,
  service,
  signedIn,
}) => {
  await enter(page, 'anna', `context/${JOINERY}/certificate-bi`);
  await expect(rows(page).first()).toBeVisible();
  await add(page);
  await pick(people(page), 'elena');
  await pick(types(page), 'a');
  await day(page).fill('5/1/1999');
  await service.answer({
    method: 'POST',
    path: 'kmxdata/certificates',
    refuse: { error: 'Non ora' },
    times: 1,
  });
  // Keeps the save pending, so that the dialog can be closed before the refusal arrives.
  const answer = await hold(page, '**/kmxdata/certificates?*doc_cat_id=*');
  await day(page).press('Enter');
  await expect(dialog(page).getByRole('status')).toHaveText('Salvataggio del documento...');
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  // The refusal comes when no dialog is left to show it, so it has to appear as a toast.
  await answer();
  await expect(page.locator('vn-toasts')).toContainText('Non ora');
  await add(page);
  // One person and one type are restored, and the date typed as `5/1/1999` is shown in its long
  // form.
  await expect(dialog(page).getByRole('button', { name: /^Rimuovi/ })).toHaveCount(2);
  await expect(day(page)).toHaveValue('05 gennaio 1999');
  // The service creates the document, but its response gets lost and checking for it fails.
  await service.answer({ method: 'POST', path: 'kmxdata/certificates', drop: 'answer', times: 1 });
  // Held again, so that Escape comes before the outcome and the failing check can be set up in
  // time.
  const releaseCheck = await hold(page, '**/kmxdata/certificates?*doc_cat_id=*');
  await press(button(page, 'Salva'));
  await expect(dialog(page).getByRole('status')).toHaveText('Salvataggio del documento...');
  await page.keyboard.press('Escape');
  // Not only once, because the list behind the dialog may be requested before the check.
  await service.answer({ method: 'GET', path: 'kmxdata/certificates', status: 500 });
  // Not awaited, because the toast shows that the request has ended.
  releaseCheck().catch(() => undefined);
  await expect(page.locator('vn-toasts')).toContainText('Operazione non andata a buon fine');
  // Ends the failure of GET requests, which the next save needs to find the existing document and
  // `list` needs to read it.
  await service.answer({ method: 'GET', path: 'kmxdata/certificates', delay: 0 });
  await add(page);
  await press(button(page, 'Salva'));
  await expect(saved(page)).toBeVisible();
  // Of three attempts the first was refused and the second stored the document unnoticed, so the
  // third must recognise it and add none.
  expect(await list(await signedIn('anna'), JOINERY)).toHaveLength(1);
});

test('deletes a document or only its file, with one request even if the response is lost', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const [first, second] = await prepare(anna, JOINERY, ['1999-01-05', '1999-01-06']);
  // Fits both documents, because `prepare` gives them the same person and course. The question can
  // therefore be checked whichever of them is in row 0.
  const about = `${first.employee_last_name} ${first.employee_first_name}, ${first.course_title}`;
  for (const { id } of [first, second]) {
    // Both documents get a file, so that deleting one file leaves a second one to count.
    const link = { file_path: 'https://a.example/a.pdf', file_name: 'a.pdf', is_url_attachment: true };
    await anna.ask('POST', `kmxdata/certificates/${id}/file?${trainingApp(JOINERY)}&doc_cat_id=-1`, link);
  }
  await enter(page, 'anna', `context/${JOINERY}/certificate-bi?${LONG_AGO}`);
  await expect(rows(page).getByRole('link')).toHaveCount(2);
  // The rounds depend on each other: the first removes the file in row 0 and keeps its row, the
  // second removes that same row. This is why one file remains in both.
  for (const { entry, title, action, done, remaining, path } of [
    {
      entry: 'Elimina file',
      title: 'Eliminare il file caricato?',
      action: 'Elimina',
      done: 'File eliminato.',
      remaining: { rows: 2, files: 1 },
      path: 'kmxdata/certificates/*/file',
    },
    {
      entry: 'Elimina',
      title: 'Eliminare questo documento?',
      action: 'Elimina documento',
      done: 'Documento eliminato.',
      remaining: { rows: 1, files: 1 },
      path: 'kmxdata/certificates/*',
    },
  ]) {
    await service.answer({ method: 'DELETE', path, refuse: { error: 'Non ora' }, times: 1 });
    await choose(page, 0, entry);
    const question = page.getByRole('dialog', { name: title });
    await expect(question).toContainText(about);
    await press(button(page, action));
    await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
    // The deletion is carried out but its answer is lost. Pressing the button once more must still
    // end in the message of success, not in an error about something already gone.
    await service.answer({ method: 'DELETE', path, drop: 'answer', times: 1 });
    await press(button(page, action));
    await expect(dialog(page).getByText(done)).toBeVisible();
    await press(button(page, 'Chiudi'));
    await expect(rows(page)).toHaveCount(remaining.rows);
    await expect(rows(page).getByRole('link')).toHaveCount(remaining.files);
    // The element that had the focus before may have been deleted with its row. Focus on the body
    // would make keyboard users start again from the top.
    await expect(page.locator('body')).not.toBeFocused();
  }
});

test('waits for categories and document types that load late, and retries them after a failure', async ({
  page,
  service,
}) => {
  await service.answer({ path: 'kmxdata/courses', refuse: { error: 'Non ora' }, times: 1 });
  // Set up before the page opens, as the dialog requests the categories while loading.
  const categories = await hold(page, '**/kmxdata/category/list*');
  await enter(page, 'giulia', `context/${WINDOWS}/certificate-bi/new`);
  await expect(page.locator('vn-certificate-dialog').getByRole('progressbar')).toBeVisible();
  await categories();
  // The kind of box decides the fields: this one asks for works instead of people.
  await expect(dialog(page).getByRole('combobox', { name: 'Seleziona le opere' })).toBeVisible();
  await expect(day(page)).toHaveAccessibleName('Creazione');
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  // Holds the repeated request, so that the user can type before there are options.
  const docTypes = await hold(page, '**/kmxdata/courses*');
  await press(button(page, 'Riprova'));
  await types(page).fill('a');
  // Enter is pressed while no type is available. The choice must be remembered and made once the
  // types arrive, which gives one button for removal.
  await page.keyboard.press('Enter');
  await docTypes();
  await expect(dialog(page).getByRole('button', { name: /^Rimuovi/ })).toHaveCount(1);
});

// Defines one test for each entry. `find` picks the category for the URL from those the signed-in
// user gets.
for (const { name, where, find } of [
  {
    name: 'bruno',
    where: 'in a category that the user may only read',
    // Needs a category that this user can't edit. Without one, reading `id` throws and the test
    // fails early.
    find: (categories: DocCategory[]) => categories.find(({ can_edit }) => !can_edit)!.id,
  },
  { name: 'anna', where: 'in all categories at once', find: () => -1 },
]) {
  test(`refuses to create a document ${where}`, async ({ page, signedIn }) => {
    const caller = await signedIn(name);
    const { items } = await caller.ask('GET', `kmxdata/category/list?${trainingApp(JOINERY)}`);
    await enter(page, name, `context/${JOINERY}/certificate-bi/new?category=${find(items)}`);
    await expect(dialog(page).getByText('Non puoi modificare questa categoria di documenti')).toBeVisible();
    // The form must be missing altogether, not just fail on saving, while Escape still closes the
    // dialog.
    await expect(dialog(page).getByRole('combobox')).toHaveCount(0);
    await page.keyboard.press('Escape');
    await expect(dialog(page)).toHaveCount(0);
  });
}
