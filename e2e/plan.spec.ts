/*
 * Drives the message composer from end to end for its two dated attachments, an event and a task.
 * The locators are evaluated anew on each use, so they go on working when the composer closes and
 * opens again. The keyboard tests fill in a form, send it, and then compare both the card shown in
 * the context and the data the service received. The phone test sends nothing: it closes the
 * composer midway and checks what comes back.
 */
import { Locator, Page } from '@playwright/test';

import { button, compose, composer, sentMessages, startWriting, messageText } from './composing';
import { enter, expect, press, reach, test } from './fixtures';

/** Id of the context "Cucina famiglia Rossi", which lies in "Commesse" in "Ferri Arredi". */
const BOX = 110;
/**
 * Next year keeps the dates ahead of today on whatever day the tests run.
 */
const YEAR = new Date().getFullYear() + 1;

const card = (page: Page, content: string) => page.getByRole('listitem').filter({ hasText: content });
/**
 * Start and end have fields with the same names, such as "Ora", so a field is looked up within its
 * group.
 */
const time = (page: Page, name: string) => composer(page).getByRole('group', { name, exact: true });

/** Replaces the text of a field. Reaching it by keyboard selects its content. */
async function write(control: Locator, text: string): Promise<void> {
  await reach(control);
  await control.page().keyboard.type(text);
}

test('creates an event by keyboard, and others see it at the intended time', async ({
  page,
  elsewhere: bruno,
  service,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  await compose(page, 'Ci vediamo?', 'Membri');
  await press(button(page, 'Allega'));
  await press(button(page, 'Evento'));
  await write(composer(page).getByLabel('Aggiungi titolo'), 'Pranzo');
  await write(composer(page).getByLabel('Descrizione'), 'Da Gino');

  const start = time(page, 'Inizio');
  await write(start.getByLabel('Inizio *'), `31 marzo ${YEAR}`);
  await press(start.getByRole('button', { name: 'Apri il calendario' }));
  const calendar = composer(page).getByRole('dialog', { name: 'Inizio' });
  await expect(calendar.getByRole('button', { name: `31 marzo ${YEAR}` })).toBeFocused();
  await expect(calendar.getByRole('columnheader').first().locator('[aria-hidden]')).toHaveText('lun');
  // April has no 31st, so a month after 31 marzo is 30 aprile, and one day back is 29 aprile.
  await page.keyboard.press('PageDown');
  await page.keyboard.press('ArrowLeft');
  await expect(calendar.getByRole('button', { name: `29 aprile ${YEAR}` })).toBeFocused();
  // Escape drops the day moved to and gives the focus back to the button, so that the Enter below
  // opens the calendar again at 31 marzo.
  await page.keyboard.press('Escape');
  await expect(start.getByLabel('Inizio *')).toHaveValue(`31 marzo ${YEAR}`);
  await page.keyboard.press('Enter');
  await expect(calendar.getByRole('button', { name: `31 marzo ${YEAR}` })).toBeFocused();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Enter');
  await expect(start.getByLabel('Inizio *')).toHaveValue(`01 aprile ${YEAR}`);
  // A bare "9" is taken as 09:00, and the end follows an hour later without being touched.
  await write(start.getByRole('textbox', { name: 'Ora' }), '9');
  await expect(time(page, 'Fine').getByRole('textbox', { name: 'Ora' })).toHaveValue('10:00');
  await press(button(page, 'INVIA'));

  await expect(composer(page)).toBeHidden();
  await enter(bruno, 'bruno', `context/${BOX}`);
  await expect(card(bruno, 'Ci vediamo?')).toContainText(`01 apr ${YEAR}, 09:00`);
  // 09:00 on 1 April is 07:00 UTC in Italian summer time, which starts in late March. toEqual also
  // fails on extra properties.
  expect((await sentMessages(service)).at(-1)?.['extradata']).toEqual({
    type: 'planner',
    content: 'planner',
    title: 'Pranzo',
    descr: 'Da Gino',
    start: `${YEAR}-04-01T07:00:00.000Z`,
    end: `${YEAR}-04-01T08:00:00.000Z`,
  });
});

test('creates a task and assigns it to people by keyboard, in English', async ({ page, service }) => {
  await enter(page, 'anna', `context/${BOX}`);
  // The language is read at the start, so the page has to be reloaded.
  await expect(page.getByRole('button', { name: 'Scrivi un messaggio' })).toBeVisible();
  // Local storage outlives the reload, but belongs to the site, so a page of the app must be open
  // first.
  await page.evaluate(() => localStorage.setItem('LANG_CODE', 'en'));
  await page.reload();
  await startWriting(page, 'Write a message');
  await write(messageText(page), 'Who does it?');
  await press(button(page, 'Attach'));
  await press(button(page, 'Task'));
  await write(composer(page).getByLabel('Task name'), 'Measure');
  await write(composer(page).getByLabel('Description'), 'Twice');
  await write(time(page, 'End').getByLabel('End *'), `July 5, ${YEAR}`);
  // Typed without a colon, this must be read as 14:30.
  await write(time(page, 'End').getByRole('textbox', { name: 'Time' }), '230 pm');

  const reason = composer(page).locator('.bar').getByText('To be completed');
  await expect(reason).toHaveText('To be completed: Responsible');
  // A task can be assigned only after groups have been chosen. The dialog returns here afterwards.
  await press(button(page, 'Choose'));
  await press(button(page, 'Membri'));
  await press(button(page, 'Done'));
  const type = composer(page).getByLabel('Task type');
  await expect(type).toBeFocused();
  // What was typed before the groups were chosen must still be there. The \s also matches the
  // narrow no-break space that Intl may put before PM.
  await expect(time(page, 'End').getByRole('textbox', { name: 'Time' })).toHaveValue(/2:30\sPM/);
  // With this type the task goes to a group, with the one picked by "D" below to a person.
  await write(type, 'H');
  await write(composer(page).getByLabel('Responsible'), 'Bruno');
  await expect(button(page, 'SEND')).toBeDisabled();
  await expect(reason).toHaveText('To be completed: Assigned To');
  await write(composer(page).getByLabel('Assigned To'), 'Membri');
  await expect(button(page, 'SEND')).toBeEnabled();
  await expect(reason).toHaveCount(0);
  await reach(type, 'Shift+Tab');
  await page.keyboard.type('D');
  await write(composer(page).getByLabel('Assigned To'), 'Andrea');
  await press(button(page, 'SEND'));

  await expect(composer(page)).toBeHidden();
  await expect(card(page, 'Who does it?')).toContainText(/Assigned To:\s*Andrea Colombo/);
  await expect(card(page, 'Who does it?')).toContainText(/Responsible:\s*Bruno Marchetti/);
  // The group entered before the type changed must not be sent, so assigned_to_group is empty.
  // 2:30 PM in July is 12:30 UTC in Italian summer time.
  expect((await sentMessages(service)).at(-1)?.['extradata']).toMatchObject({
    type: 'tasks',
    assigned_to: expect.any(Number),
    assigned_to_group: '',
    responsible: expect.any(Number),
    end: `${YEAR}-07-05T12:30:00.000Z`,
  });
});

test('on a phone, date and time can be chosen by taps, and an unfinished event is kept as a draft', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 700 });
  await enter(page, 'anna', `context/${BOX}?message=true`);
  const begin = () => page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  await begin();
  await button(page, 'Allega').click();
  await button(page, 'Evento').click();
  await composer(page).getByLabel('Aggiungi titolo').fill('Pranzo');

  const end = time(page, 'Fine');
  // Read as day and month, 5 July. The calendar of the end therefore opens in July with the 4th
  // disabled, and the next month is August.
  await time(page, 'Inizio').getByLabel('Inizio *').fill(`5/7/${YEAR}`);
  await end.getByRole('button', { name: 'Apri il calendario' }).click();
  const calendar = composer(page).getByRole('dialog', { name: 'Fine' });
  await expect(calendar).toBeInViewport({ ratio: 1 });
  // Without exact, "4" would also match 14 and 24.
  await expect(calendar.getByText('4', { exact: true })).toBeDisabled();
  await calendar.getByRole('button', { name: 'Mese successivo' }).click();
  await calendar.getByText('17', { exact: true }).click();
  await end.getByRole('combobox').selectOption('12:30');
  await expect(end.getByLabel('Fine *')).toHaveValue(`17 agosto ${YEAR}`);

  // Moves the start to 18 August, past the end on 17 August. The draft must be kept even with this
  // contradiction.
  await time(page, 'Inizio').getByLabel('Inizio *').fill(`18/8/${YEAR}`);
  await expect(end.getByRole('alert')).toHaveText('La data di fine è precedente a quella di inizio');
  await button(page, 'Chiudi').first().click();
  await begin();
  await expect(time(page, 'Inizio').getByLabel('Inizio *')).toHaveValue(`18 agosto ${YEAR}`);
  await expect(end.getByRole('textbox', { name: 'Ora' })).toHaveValue('12:30');
  await end.getByLabel('Fine *').fill(`18/8/${YEAR}`);
  // A dot is accepted as separator. With both on the same day, only the time puts the end after
  // the start.
  await end.getByRole('textbox', { name: 'Ora' }).fill('23.45');
  await expect(end.getByRole('alert')).toBeHidden();
});
