/*
 * Checks that nobody confirms data that changed after they last saw it. The basic course is to
 * open a page or dialog, change the same record through a signed-in `Caller`, and then confirm:
 * the first attempt must leave the service untouched and show the new values, and a second one
 * goes through. The first tests do this with jobs, changed by `correctJob` and counted by
 * `verified`, the later ones with training documents, mostly set up by `prepareDocument`. The page
 * must have loaded the old state before the change is made, or there is nothing unseen to detect.
 * The remaining cases cover records that were moved or deleted meanwhile, and changes that must
 * not get in the way.
 */
import type { Page } from '@playwright/test';

import type { MorvikJob } from '../src/contract/morvik';
import type { Certificate } from '../src/contract/training';
import { Caller, test } from './callers';
import { Category } from './category';
import { WORKSHOP, addJob, editJob, jobsOn } from './deeds/morvik';
import { verifyAll } from './deeds/morvik-stations';
import { chooseFromMenu, okButton, saveButton, yesButton } from './deeds/steps';
import { factoryDays } from './factory-days';
import { chooseFiles, dialog, enter, expect } from './fixtures';
import { row, rows } from './training';

const { today } = factoryDays;
/**
 * Part of the text that reports outdated values, whether it appears in the alert of a dialog or in
 * a toast.
 */
const changed = 'modificati poco fa';

/** Moves the end of the only job of today, as a colleague does in another browser. */
const correctHours = (anna: Caller) => correctJob(anna, { end_time: `${today} 14:00:00`, duration: 21_600 });

/**
 * Writes the job back with its own keys, the hours from 08:00 to 09:00 and `checked` 0. `changes`
 * is spread last and so overrides any of these. The duration is in seconds and isn't derived from
 * the times, so both must be passed: an end at 14:00 makes six hours, 6 * 3600 = 21600. Without
 * `job`, the first job of today is taken, so there has to be one.
 */
async function correctJob(anna: Caller, changes: object, job?: MorvikJob): Promise<void> {
  const corrected = job ?? (await jobsOn(anna, WORKSHOP, today))[0];
  const { id, order_key, station_id, user_id, operation_id } = corrected;
  const data = {
    start_time: `${today} 08:00:00`,
    end_time: `${today} 09:00:00`,
    order_key,
    station_id,
    user_id,
    operation_id,
    checked: 0,
    modified_by: anna.user.id,
    duration: 3600,
    ...changes,
  };
  // Stops the test if the correction was refused. Otherwise it would go on with unchanged data and
  // blame the page.
  expect(await anna.askMorvik(WORKSHOP, 'POST', `job/${id}`, { data, extra: [] })).not.toHaveProperty(
    'error',
  );
}

/**
 * Counts today's verified jobs at the service, independent of what the page shows. A reply without
 * `data` counts as 0.
 */
const verified = async (anna: Caller) => {
  const { data = [] } = await anna.askMorvik(WORKSHOP, 'GET', `list/verified/${today}`);
  return data.length;
};

test("nobody verifies a machine's day with hours that were corrected unseen", async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800421');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-machines`);
  await row(page, 'Pressa').getByRole('button', { name: 'Pressa' }).click();
  // Waits until the dialog shows the old hours, so that the correction surely comes after them.
  await expect(row(dialog(page), 'Reale: 1:00:00')).toBeVisible();
  await correctHours(anna);

  await verifyAll(page).click();
  await okButton(page).click();
  await expect(dialog(page).getByRole('alert')).toContainText(changed);
  await expect(row(dialog(page), 'Reale: 6:00:00')).toBeVisible();
  // The new hours are on the screen, but the confirmation that was based on one hour must not have
  // verified anything.
  expect(await verified(anna)).toBe(0);

  await verifyAll(page).click();
  await okButton(page).click();
  await expect(verifyAll(page)).toHaveCount(0);
  expect(await verified(anna)).toBe(1);
});

test("a job that was corrected and moved to another machine unseen is not verified with the machine's day", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800421');
  await addJob(anna, WORKSHOP, '800422');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-machines`);
  await row(page, 'Pressa').getByRole('button', { name: 'Pressa' }).click();
  const order = (barcode: string) => dialog(page).getByRole('heading', { name: barcode });
  await expect(order('800421')).toBeVisible();
  // Taken by position and recognised later by their own `order_key`, so it doesn't matter which of
  // the two is listed first.
  const [first, second] = await jobsOn(anna, WORKSHOP, today);
  const moved = { station_id: '16', end_time: `${today} 14:00:00`, duration: 21_600 };

  await verifyAll(page).click();
  // The job changes between the question and the answer, later than in the test above, so a check
  // made when the question opens would miss it.
  await correctJob(anna, moved, first);
  await okButton(page).click();
  await expect(dialog(page).getByRole('alert')).toContainText(changed);
  // The moved job leaves the dialog while the other one stays, so the list must show the present
  // state of this machine before the user can confirm again.
  await expect(order(first.order_key!)).toHaveCount(0);
  await expect(order(second.order_key!)).toBeVisible();

  await verifyAll(page).click();
  await correctJob(anna, moved, second);
  // The server may refuse to list a day without jobs.
  const empty = { base: 'morvik', path: 'list/machines/*/hours/*', refuse: { error: 'Nessuna attività' } };
  await service.answer(empty);
  await okButton(page).click();
  // The alert of the first attempt may still be there, hence `last`. The reason given by the
  // service is shown, and none of the moved jobs gets verified.
  await expect(dialog(page).getByRole('alert').last()).toHaveText('Nessuna attività');
  expect(await verified(anna)).toBe(0);
});

test('a job whose hours were corrected unseen shows them before it can be verified', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800421');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-jobs`);
  const job = row(page, '800421');
  await expect(job).toContainText('08:00 - 09:00');
  await correctHours(anna);

  await job.getByRole('switch').click();
  await expect(page.locator('vn-toasts')).toContainText(changed);
  await expect(job).toContainText('08:00 - 14:00');
  // The switch must not stay on after the refused attempt, since nothing was verified. The same
  // click is then repeated with the new hours in view.
  await expect(job.getByRole('switch')).not.toBeChecked();
  expect(await verified(anna)).toBe(0);
  await job.getByRole('switch').click();
  // Polls, because the click returns before the service has stored the verification.
  await expect.poll(() => verified(anna)).toBe(1);
});

test('a job that was given to somebody else unseen shows the name before it can be deleted', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800421');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-jobs`);
  await editJob(page, '800421');
  await dialog(page).getByRole('button', { name: 'Elimina' }).click();
  await expect(dialog(page)).toHaveAccessibleDescription(/, Youssef Amrani/);
  // The hours stay as they were, so the person is the only difference, and that alone must stop
  // the deletion.
  await correctJob(anna, { user_id: '126' });

  await yesButton(page).click();
  await expect(dialog(page).getByRole('alert')).toContainText(changed);
  await expect(dialog(page).locator('vn-changed-values')).toContainText('Gloria Pesenti');
  expect(await jobsOn(anna, WORKSHOP, today)).toHaveLength(1);
  await yesButton(page).click();
  await expect.poll(() => jobsOn(anna, WORKSHOP, today)).toEqual([]);
});

test('a job that was added unseen is not verified with all others', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800421');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-jobs`);
  await expect(row(page, '800421')).toBeVisible();
  await page.getByRole('checkbox', { name: 'Verifica tutte' }).click();
  // Added while the question is open, so the user has agreed to verify only the first job.
  await addJob(anna, WORKSHOP, '800422');

  const confirm = dialog(page).getByRole('button', { name: 'Sì' });
  await confirm.click();
  await expect(dialog(page).getByRole('alert')).toContainText(changed);
  await expect(page.getByText('800422')).toBeVisible();
  // The count is 0 and not 1: the confirmation is held back as a whole, even for the job that was
  // visible. The second click then verifies both.
  expect(await verified(anna)).toBe(0);
  await confirm.click();
  await expect.poll(() => verified(anna)).toBe(2);
});

/** Id of the box "Sicurezza sul lavoro". */
const SAFETY = 103;
/** Filter for a month without documents at first. */
const LONG_AGO = 'created_after=1999-01-01&created_before=1999-01-31';
const nameOf = (page: Page, file: string) => dialog(page).getByText(`http://a.example/${file}`);

/** Creates a document, and returns a function that attaches a link to it, as a colleague does in another browser. */
async function prepareDocument(anna: Caller) {
  const category = await Category.open('Dispositivi di protezione', anna, SAFETY);
  // Course and person come from an existing document, so they are known to the service. The date
  // lies within `LONG_AGO`, which makes the new document the only one under that filter. `other`
  // supplies a different owner for the tests that move it.
  const [known, other] = await category.list<Certificate>('certificates');
  const { id } = await category.give({ id: known.course_id }, { id: known.employee_id }, '1999-01-05');
  const attach = (file: string) => {
    const link = {
      file_path: `http://a.example/${file}`,
      file_name: 'N/A',
      type: 'single',
      is_url_attachment: true,
    };
    return category.ask('POST', `certificates/${id}/file`, link);
  };
  // Lists the documents anew at each call, so it returns the present state. The `!` holds only
  // while the document exists.
  const find = async () => (await category.list<Certificate>('certificates')).find((one) => one.id === id)!;
  const change = (fields: object[]) => category.ask('PATCH', `certificates/${id}`, fields as never);
  return { attach, change, find, other };
}

test("nobody deletes or replaces a colleague's new file of a training document", async ({
  page,
  signedIn,
}) => {
  const { attach, find } = await prepareDocument(await signedIn('anna'));
  await attach('primo.pdf');
  await enter(page, 'anna', `context/${SAFETY}/certificate-bi?${LONG_AGO}`);
  await expect(rows(page).getByRole('link')).toHaveCount(1);

  await chooseFromMenu(page, 'tbody tr', '1999', 'Elimina file');
  // Attached while the question about 'primo.pdf' is open. Confirming must not delete a file that
  // the user has never seen.
  await attach('secondo.pdf');
  const remove = dialog(page).getByRole('button', { name: 'Elimina', exact: true });
  await remove.click();
  await expect(dialog(page).getByRole('alert')).toContainText(changed);
  await expect(nameOf(page, 'secondo.pdf')).toBeVisible();
  expect((await find()).url).toContain('secondo.pdf');
  await dialog(page).getByRole('button', { name: 'Annulla' }).click();

  await chooseFromMenu(page, 'tbody tr', '1999', 'Carica documento');
  await attach('terzo.pdf');
  await dialog(page).getByRole('button', { name: 'Allega un link' }).click();
  await dialog(page).getByRole('textbox', { name: 'Link' }).fill('http://a.example/quarto.pdf');
  await saveButton(page).click();
  await expect(dialog(page).getByRole('alert')).toContainText(changed);
  await expect(nameOf(page, 'terzo.pdf')).toBeVisible();
  expect((await find()).url).toContain('terzo.pdf');
  // 'terzo.pdf' has now been shown by name, so trying again may replace it with 'quarto.pdf'.
  await dialog(page).getByRole('button', { name: 'Riprova' }).click();
  await expect.poll(async () => (await find()).url).toContain('quarto.pdf');
});

test('a file for several documents names those that a colleague has deleted, and goes to the others', async ({
  page,
  signedIn,
}) => {
  const category = await Category.open('Dispositivi di protezione', await signedIn('anna'), SAFETY);
  const known = await category.list<Certificate>('certificates');
  // The map keeps one title per course, and the first four become pairs of id and title. All
  // documents go to the same person, so the title is what tells them apart in the error.
  const types = [...new Map(known.map((one) => [one.course_id, one.course_title]))].slice(0, 4);
  const [{ employee_id }] = known;
  const other = known.find((one) => one.employee_id !== employee_id)!;
  const given = await Promise.all(
    types.map(([id]) => category.give({ id }, { id: employee_id }, '1999-01-05')),
  );
  const remove = ({ id }: Certificate) => category.ask('DELETE', `certificates/${id}`);
  const withFile = async () => {
    const all = await category.list<Certificate>('certificates');
    // Keeps only the documents made by this test, since others in the category may have files of
    // their own.
    return all.filter(({ id, url }) => url && given.some((one) => one.id === id)).map(({ id }) => id);
  };
  // The first will be deleted and the second moved to another person, while the last two stay
  // unchanged.
  const [deleted, moved, ...rest] = given;
  await enter(page, 'anna', `context/${SAFETY}/certificate-bi?${LONG_AGO}`);
  await expect(rows(page)).toHaveCount(4);
  const choose = async () => {
    await page.getByRole('checkbox', { name: 'Seleziona tutto' }).check();
    await page.getByRole('button', { name: 'Carica un file per le righe selezionate' }).click();
  };
  const pick = () =>
    chooseFiles(dialog(page).getByRole('button', { name: 'Seleziona un file' }), {
      name: 'scan.pdf',
      mimeType: 'application/pdf',
      buffer: Buffer.from('%PDF'),
    });
  const error = dialog(page).getByRole('alert');
  const retry = dialog(page).getByRole('button', { name: 'Riprova' });

  await choose();
  await remove(deleted);
  await category.ask('PATCH', `certificates/${moved.id}`, [
    { field: 'employee_id', value: other.employee_id },
  ]);
  await pick();
  await expect(error).toContainText(`non esiste più: ${deleted.employee_last_name}`);
  await expect(error).toContainText(types[0][1]);
  // Moving a document to another person is no reason to leave it out, so only the deleted one may
  // be named.
  await expect(error).not.toContainText(types[1][1]);
  await expect(dialog(page)).toContainText('Documenti: 3');
  await expect(rows(page)).toHaveCount(3);
  // Nothing is uploaded yet, not even to the three that still exist. The user first sees the
  // shorter list and then decides with 'Riprova'.
  expect(await withFile()).toEqual([]);
  await retry.click();
  await expect(dialog(page)).toContainText('Caricamento completato');
  expect((await withFile()).sort()).toEqual([moved, ...rest].map(({ id }) => id).sort());
  await dialog(page).getByRole('button', { name: 'Chiudi' }).last().click();

  await choose();
  // Now all remaining documents disappear while the dialog is open. There is nothing left to
  // upload to, so 'Riprova' must not be offered.
  await Promise.all([moved, ...rest].map(remove));
  await pick();
  await expect(error).toContainText('Questi documenti non esistono più');
  await expect(retry).toHaveCount(0);
  await dialog(page).getByRole('button', { name: 'Chiudi' }).last().click();
  await expect(page.locator('dialog')).toHaveCount(0);
  await expect(rows(page)).toHaveCount(0);
});

test('files whose URL is signed anew for each response can be replaced and deleted, however short the pages are', async ({
  page,
  signedIn,
}) => {
  const { find, other, change } = await prepareDocument(await signedIn('anna'));
  // A service that sends three documents at most, whatever the client asks for.
  await page.route('**/kmxdata/certificates?*per_page=200*', (route) =>
    route.continue({ url: route.request().url().replace('per_page=200', 'per_page=3') }),
  );
  await enter(page, 'anna', `context/${SAFETY}/certificate-bi?${LONG_AGO}`);
  const attach = async (name: string) => {
    await chooseFromMenu(page, 'tbody tr', '1999', 'Carica documento');
    const button = dialog(page).getByRole('button', { name: 'Seleziona un file' });
    await chooseFiles(button, { name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF') });
    await expect(dialog(page)).toContainText('Caricamento completato');
    await dialog(page).getByRole('button', { name: 'Chiudi' }).last().click();
  };
  await attach('primo.pdf');
  await page.reload();
  // The document is the oldest, and so on the last page of its new owner.
  await change([{ field: 'employee_id', value: other.employee_id }]);
  // The owner has changed since the page was loaded, but the file hasn't. `attach` waits for the
  // completed upload and never confirms a second time, so a false report of a change would fail
  // here.
  await attach('secondo.pdf');
  expect((await find()).url).toContain('secondo.pdf');
  await page.reload();
  await chooseFromMenu(page, 'tbody tr', '1999', 'Elimina file');
  await dialog(page).getByRole('button', { name: 'Elimina', exact: true }).click();
  // Accepts a missing, null or empty URL, and polls because the deletion may still be under way
  // after the click.
  await expect.poll(async () => (await find()).url).toBeFalsy();
});

test('a training document is found even after a colleague has moved it to another person', async ({
  page,
  signedIn,
}) => {
  const { change, find, other } = await prepareDocument(await signedIn('anna'));
  await enter(page, 'anna', `context/${SAFETY}/certificate-bi?${LONG_AGO}`);
  await chooseFromMenu(page, 'tbody tr', '1999', 'Modifica');
  const note = dialog(page).getByLabel('Nota');
  await note.fill('Scade presto');
  // Changes the owner and the note together: the document must be found under its new person, and
  // its note conflicts with the one being typed.
  await change([
    { field: 'employee_id', value: other.employee_id },
    { field: 'note', value: 'Rinnovato' },
  ]);
  await saveButton(page).click();
  await expect(dialog(page).locator('vn-changed-values')).toContainText('Rinnovato');
  await saveButton(page).click();
  await expect(dialog(page).getByText('Documento salvato.')).toBeVisible();
  // After the second save the typed note wins, since 'Rinnovato' had been shown. The new owner
  // must survive, as the user never touched that field.
  expect(await find()).toMatchObject({ note: 'Scade presto', employee_id: other.employee_id });
});
