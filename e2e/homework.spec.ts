/*
 * Drives a browser through the life of homework: students hand in files, a teacher checks them,
 * and uploads meet lost requests, closed viewers, old data and ended sessions. A test opens the
 * viewer first, because the rows, buttons and file input are looked up inside it. Faults and held
 * uploads must be set up before the file is chosen, since choosing it starts the upload. The
 * outcome is read from the page, and in places from the service's record of requests. Row counts
 * start from one answer by Bruno for TOOL and none for FILM, so a test must not see answers left
 * by another.
 */
import { writeFile } from 'node:fs/promises';

import type { Page } from '@playwright/test';

import type { Message } from '../src/contract/messages';
import type { Task, TaskAnswer } from '../src/contract/tasks';
import { test } from './callers';
import { dialog, enter, expect, signIn, signOut, submitLogin } from './fixtures';

/** Id of the context "Raccontare il lavoro" in "Ferri Arredi". */
const BOX = 106;

/** Homework by Anna, to which Bruno has handed in one answer. */
const TOOL = 'Il mio attrezzo';
/** Homework without any answers. */
const FILM = 'Un minuto di filmato';

const homework = (page: Page) => page.locator('vn-homework-answers');
/**
 * Counts only visible rows, so a row that is in the table but hidden doesn't change the numbers
 * that the tests expect.
 */
const rows = (page: Page) => homework(page).locator('tbody tr:visible');
/**
 * A name given as a string matches any part of the button's name, ignoring case. So '(2) Vedi'
 * also checks the number of answers, not just that there is a button.
 */
const button = (page: Page, name: string) => homework(page).getByRole('button', { name });
/**
 * Looks in open dialogs as well as in the list of toasts, so a test needn't know which of the two
 * shows the text.
 */
const toast = (page: Page, text: string) => page.locator('vn-toasts, dialog').getByText(text);

/**
 * Returns only once the heading of the viewer is visible. Callers can then count rows or choose a
 * file at once. The title has to be part of both the card's text and the button's name, where it
 * follows a colon.
 */
async function open(page: Page, title: string): Promise<void> {
  await page
    .locator('vn-attachment-task', { hasText: title })
    .getByRole('button', { name: `: ${title}` })
    .click();
  await expect(homework(page).getByRole('heading')).toBeVisible();
}

/** Chooses a file from the disk, because passing a large buffer to the browser takes long. */
async function handIn(page: Page, name: string, megabytes = 0): Promise<void> {
  // The output folder belongs to the running test, so tests that run side by side can use the same
  // file name.
  const file = test.info().outputPath(name);
  // The extra byte keeps the file from being empty: 0 megabytes give 1 byte, and 20 give
  // 20,971,521. Files made with the default therefore have the same size whatever their names,
  // which the test with the laptop and the phone relies on.
  await writeFile(file, Buffer.alloc(megabytes * 1024 ** 2 + 1));
  await homework(page).locator('input[type=file]').setInputFiles(file);
}

const close = (page: Page) => page.getByRole('button', { name: 'Chiudi', exact: true }).first().click();

/**
 * Holds back the second part of an upload until the returned function is called. Done in the page, because intercepting
 * large requests from the test is slow.
 */
async function holdUpload(page: Page): Promise<() => Promise<void>> {
  // The change lives in the document that is loaded now. It affects requests opened from now on,
  // so it must come before the file is chosen, and loading the page anew would discard it together
  // with the listener for the release.
  await page.evaluate(() => {
    const released = new Promise((resolve) => addEventListener('release', resolve));
    const { open } = XMLHttpRequest.prototype;
    XMLHttpRequest.prototype.open = function (this: XMLHttpRequest, method: string, address: string) {
      open.call(this, method, address, true);
      // Other requests keep the normal send. The file must be large enough to be sent in more than
      // one part, or nothing is held back; that is why the callers ask for 11 or 20 megabytes.
      if (address.includes('partNumber=2')) {
        // A send set on the request itself hides the one of the prototype, which is called with
        // the same body after the release. The promise stays resolved, so a second part sent after
        // the release goes out without waiting for another event.
        this.send = (body) => void released.then(() => XMLHttpRequest.prototype.send.call(this, body));
      }
    };
  });
  return () => page.evaluate(() => void dispatchEvent(new Event('release')));
}

test('a student hands in, the teacher checks it, and the student reads the comment', async ({
  page: anna,
  elsewhere: bruno,
}) => {
  await Promise.all([enter(anna, 'anna', `context/${BOX}`), enter(bruno, 'bruno', `context/${BOX}`)]);
  await open(bruno, TOOL);
  await expect(rows(bruno)).toHaveCount(1);
  await handIn(bruno, 'Sgorbia.pdf');
  await expect(rows(bruno)).toHaveCount(2);
  await close(bruno);

  await open(anna, TOOL);
  // The number 2 shows that Anna's page counts the answer that Bruno has just added to his earlier
  // one.
  await rows(anna).filter({ hasText: 'Bruno' }).getByRole('button', { name: '(2) Vedi' }).click();
  await button(anna, 'Controlla').first().click();
  // Hides the imported dialog within this test, and finds the form by the name of the student.
  const dialog = anna.getByRole('dialog', { name: 'Bruno Marchetti' });
  await dialog.getByLabel('Stato').selectOption('Controllato');
  await dialog.getByLabel('Lascia un breve commento').fill('Si sente il profumo del legno.');
  // Checked before saving: the table must not show a comment that is still being typed.
  await expect(rows(anna).first()).not.toContainText('profumo');
  await dialog.getByRole('button', { name: 'Salva' }).click();
  await expect(rows(anna).first()).toContainText('Si sente il profumo del legno.');
  await button(anna, 'Torna a tutti gli invii').click();
  await expect(rows(anna).filter({ hasText: 'Bruno' })).toContainText('Controllato');
  await expect(button(anna, '(2) Vedi')).toBeFocused();
  await expect(anna.getByRole('heading', { name: 'Risposte inviate da' })).toContainText('Controllato: 2');

  await open(bruno, TOOL);
  await expect(rows(bruno).first()).toContainText('Controllato');
  await expect(rows(bruno).first()).toContainText('Si sente il profumo del legno.');
});

test('students who have handed in read the state for everybody, and can no longer change it by mistake', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const tasks: Task[] = await anna.ask('POST', 'task/taskUpdate', { action: 'get', objid: BOX });
  const idOf = (name: string) => tasks.find(({ title }) => title === name)!.id;
  // Marks the homework as done for everybody. Bruno's own state stays "Inviato", so the views
  // below have to show two different states together.
  await anna.ask('POST', 'task/taskUpdate', { action: 'update', msgid: idOf(TOOL), done: '1' });

  // Each pair holds an address and the element that shows the task there. The same two checks run
  // for all three views, so that none of them still offers a checkbox.
  for (const [address, view] of [
    ['home', 'vn-latest-task'],
    ['tasks', 'vn-task-details'],
    [`tasks/${idOf(TOOL)}/view`, 'dialog'],
  ]) {
    await enter(page, 'bruno', `context/${BOX}/${address}`);
    const task = page.locator(view, { hasText: TOOL });
    await expect(task).toContainText(/Inviato\s+Per tutti: fatto/);
    await expect(task.getByRole('checkbox')).toHaveCount(0);
  }

  await page.goto(`context/${BOX}/tasks`);
  const card = page.locator('vn-task-details', { hasText: FILM });
  await expect(card.getByRole('checkbox')).toContainText(/In attesa\s+per tutti/);
  await card.getByRole('button', { name: FILM }).click();
  const film = page.locator('vn-event-task-edit');
  // Makes sure that the checkbox is there before the file is handed in. Its absence afterwards
  // then proves a change.
  await expect(film.getByRole('checkbox')).toBeVisible();
  await handIn(page, 'Filmato.pdf');
  await expect(film).toContainText(/Inviato\s+Per tutti: in attesa/);
  await expect(film.getByRole('checkbox')).toHaveCount(0);
  await close(page);
  await expect(card).toContainText(/1\s+Risposta inviata/);
  // The card covers its status, and opens the task. Playwright would wait until nothing covers what it clicks.
  await card.getByText('Inviato').click({ force: true });
  await expect(film).toBeVisible();
});

test('checking an answer in a window with old data keeps the comment written in another window', async ({
  page,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  const other = await page.context().newPage();
  await other.goto(`context/${BOX}`);
  // Both windows have to show the answer before either of them saves. If the second were opened
  // later, it would load the new comment and no longer stand for a window with old data.
  for (const window of [page, other]) {
    await open(window, TOOL);
    await rows(window).filter({ hasText: 'Bruno' }).getByRole('button').click();
    await expect(button(window, 'Controlla')).toBeVisible();
  }
  await button(page, 'Controlla').click();
  await page.getByLabel('Lascia un breve commento').fill('Bel lavoro.');
  await page.getByRole('button', { name: 'Salva' }).click();
  await expect(rows(page)).toContainText('Bel lavoro.');

  await button(other, 'Controlla').click();
  // Only the state is changed here. The comment field is left as it is, so saving must not
  // overwrite "Bel lavoro." with what this window knew before.
  await other.getByLabel('Stato').selectOption('Controllato');
  await other.getByRole('button', { name: 'Salva' }).click();
  await expect(rows(other)).toContainText(/Controllato.*Bel lavoro\./);
});

test('closing the viewer during a large upload still hands in the file, once', async ({ page }) => {
  await enter(page, 'bruno', `context/${BOX}`);
  await open(page, FILM);
  await expect(homework(page)).toContainText('non è stata ricevuta alcuna risposta');
  const releaseUpload = await holdUpload(page);
  await handIn(page, 'Filmato.pdf', 20);
  // With the second part held back, the upload has visibly begun but can't finish, so the viewer
  // is surely closed in the middle of it.
  await expect(homework(page)).toContainText('49 %');
  await close(page);
  await expect(homework(page)).toHaveCount(0);
  // The upload is still running, and visible again in the homework.
  await open(page, FILM);
  await expect(homework(page)).toContainText('Filmato.pdf');
  await close(page);
  await releaseUpload();
  await expect(toast(page, 'Inviato: Filmato.pdf')).toBeVisible();
  await open(page, FILM);
  await expect(rows(page)).toHaveCount(1);
  await expect(homework(page)).not.toContainText('Filmato.pdf');
});

test('hands in each answer exactly once, whichever way the request fails', async ({ page, service }) => {
  await enter(page, 'bruno', `context/${BOX}`);
  await open(page, FILM);
  // Each entry pairs a fault with the message it should cause. The one without a message, where
  // the answer is dropped, must recover without an alert and without a click on "Riprova".
  const faults = [
    { effect: { refuse: { error: 'Non ora' } }, error: 'Non ora' },
    { effect: { drop: true }, error: 'Operazione non andata a buon fine' },
    { effect: { drop: 'answer' } },
    { effect: { status: 500 }, error: 'Operazione non andata a buon fine' },
  ];
  for (const [index, { effect, error }] of faults.entries()) {
    // The fault hits one request only, so the retry reaches the service normally. The asterisk
    // stands for the id of the homework.
    await service.answer({ method: 'POST', path: 'tasks/homework/*/answer', ...effect, times: 1 });
    await handIn(page, `${index}.pdf`);
    if (error) {
      await expect(homework(page).getByRole('alert')).toContainText(error);
      await button(page, 'Riprova').click();
    }
    // Each round adds exactly one answer: after the first fault there is 1 row, after the fourth
    // there are 4. A retry that handed in the file twice would show up as one row too many.
    await expect(rows(page)).toHaveCount(index + 1);
    await expect(homework(page)).not.toContainText('.pdf');
  }

  // The upload fails after the user has closed the homework.
  const refusal = { refuse: { error: 'Non ora' }, times: 1 };
  await service.answer({ method: 'POST', path: 'tasks/homework/*/answer', ...refusal });
  const releaseUpload = await holdUpload(page);
  await handIn(page, 'Ultima.pdf', 11);
  await close(page);
  await expect(homework(page)).toHaveCount(0);
  // The refused request follows the upload, so holding the second part makes the refusal arrive
  // after the viewer has closed. The error then needs a dialog of its own.
  await releaseUpload();
  const notice = page.getByRole('alertdialog', { name: 'Compito non inviato' });
  await expect(notice).toContainText('Ultima.pdf: Non ora');
  await notice.getByRole('button', { name: 'Riprova' }).click();
  await expect(toast(page, 'Inviato: Ultima.pdf')).toBeVisible();
});

test('a file that never arrived is not called handed in because the student has sent another one by phone', async ({
  page: laptop,
  elsewhere: phone,
  service,
}) => {
  await Promise.all([enter(laptop, 'bruno', `context/${BOX}`), enter(phone, 'bruno', `context/${BOX}`)]);
  await Promise.all([open(laptop, FILM), open(phone, FILM)]);
  await service.answer({ method: 'POST', path: 'tasks/homework/*/answer', drop: true, times: 1 });
  await handIn(laptop, 'Relazione.pdf');
  // The phone must wait for this alert. The dropped request is the first one from either device,
  // so a phone that was quicker would use up the fault.
  await expect(homework(laptop).getByRole('alert')).toBeVisible();
  await handIn(phone, 'Foto.jpg');
  await expect(rows(phone)).toHaveCount(1);

  await button(laptop, 'Riprova').click();
  // Both files have the same size, so that only the student can tell whether they are the same.
  await expect(homework(laptop).getByRole('alert')).toContainText('Forse il file è già stato inviato');
  // The first retry stops with a question, because another answer has appeared since the failed
  // attempt. Trying again is the student's confirmation, and only that sends the second file.
  await button(laptop, 'Riprova').click();
  await expect(rows(laptop)).toHaveCount(2);
  await expect(homework(laptop)).not.toContainText('Relazione.pdf');
});

test('a student hands in once more after the teacher has checked the homework', async ({
  page,
  signedIn,
}) => {
  // Without a connection to the server behind it, the socket brings no live messages, so the page
  // doesn't learn from them what Anna does. This has to be set before the page opens its socket.
  await page.routeWebSocket(/.*/, () => undefined);
  await enter(page, 'bruno', `context/${BOX}`);
  await open(page, TOOL);
  const anna = await signedIn('anna');
  const tasks: Task[] = await anna.ask('POST', 'task/taskUpdate', { action: 'get', objid: BOX });
  const { id } = tasks.find(({ title }) => title === TOOL)!;
  const { items } = await anna.ask('GET', `tasks/homework/${id}/answer?context_id=${BOX}`);
  const own: TaskAnswer = items.find(({ submitted_by }: TaskAnswer) => submitted_by.startsWith('Bruno'));
  await anna.ask('PUT', `tasks/homework/answer/${own.id}`, { status: 'CHECKED', comment: 'Ben fatto' });

  await handIn(page, 'Tardi.pdf');
  // A list of texts demands exactly as many rows in this order: the new answer first, then the
  // checked one with its comment.
  await expect(rows(page)).toContainText(['Inviato', 'Ben fatto']);
  await close(page);
  await expect(page.locator('vn-attachment-task', { hasText: TOOL })).toContainText('Inviato');
});

test('a student sees that homework was deleted meanwhile, and which file was not handed in', async ({
  page,
  signedIn,
}) => {
  await page.routeWebSocket(/.*/, () => undefined);
  await enter(page, 'bruno', `context/${BOX}`);
  await open(page, FILM);
  const anna = await signedIn('anna');
  const messages: Message[] = await anna.ask('GET', `context/${BOX}/messages`);
  const { id: msgid } = messages.find(({ attachments }) => JSON.stringify(attachments).includes(FILM))!;
  expect(await anna.update('delete-msg', { msgid })).toEqual({});

  await handIn(page, 'Tardi.pdf');
  await expect(dialog(page).getByText('Non è più qui')).toBeVisible();
  // The list with one text also demands that there is just one alert.
  await expect(homework(page).getByRole('alert')).toContainText(['Tardi.pdf: Compito non inviato']);
  await button(page, 'Rimuovi Tardi.pdf').click();
  await expect(dialog(page)).toHaveCount(0);
});

test('asks before signing out during an upload, also in another window', async ({ page }) => {
  await enter(page, 'bruno', `context/${BOX}`);
  const other = await page.context().newPage();
  await other.goto(`context/${BOX}`);
  await open(page, FILM);
  const releaseUpload = await holdUpload(page);
  await handIn(page, 'Uscita.pdf', 11);
  await close(page);
  // The upload runs in the first window, yet the question must name the file in both. Staying must
  // not stop the upload, which is released only after the loop.
  for (const tab of [page, other]) {
    await signOut(tab);
    const question = tab.getByRole('alertdialog');
    await expect(question).toContainText('Compito non inviato: «Uscita.pdf»');
    await question.getByRole('button', { name: 'Resta qui' }).click();
    // Browsers tell a page that the user has gone to another window, but not in tests.
    await page.evaluate(() => window.dispatchEvent(new Event('blur')));
  }
  await releaseUpload();
  await expect(toast(page, 'Inviato: Uscita.pdf')).toBeVisible();
  // Once the file is handed in, signing out leads straight to the password field, with no question
  // to answer first.
  await signOut(other);
  await expect(other.getByLabel(/password/i)).toBeVisible();
});

test('finishes handing in after the student signs in again if the session ended', async ({
  page,
  service,
}) => {
  await signIn(page, 'bruno');
  await page.goto(`context/${BOX}`);
  await open(page, FILM);
  await service.answer({ method: 'POST', path: 'tasks/homework/*/answer', status: 401, times: 1 });
  await handIn(page, 'Ritorno.pdf');
  await submitLogin(page, 'bruno');
  await expect(toast(page, 'Inviato: Ritorno.pdf')).toBeVisible();
  const answered = await service.requests(/tasks\/homework\/\d+\/answer$/);
  // The request that got 401 is in the record too, so only successful ones are counted. Exactly
  // one means that the file was neither lost nor handed in twice.
  expect(answered.filter(({ method, status }) => method === 'POST' && status === 200)).toHaveLength(1);
});
