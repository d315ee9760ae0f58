/*
 * Checks the planner against sample events in March 2026, which the service is told to return,
 * with the browser's clock fixed on the 10th. The tests start from the month and go on to a single
 * day, the week or the day view, and into the composer for new events. The names of the day
 * buttons contain the date and, once loaded, the number of events, so they show both where the
 * focus is and what has arrived. Changing the sample events changes these names and affects
 * several tests at once.
 */
import { Page } from '@playwright/test';

import { composer, button as inComposer } from './composing';
import { Service, enter, expect, follow, hold, test } from './fixtures';

const main = (page: Page) => page.getByRole('main');
/**
 * A string matches any part of the name regardless of case, so "Aggiungi Evento" also finds the
 * free days, whose names end with it.
 */
const button = (page: Page, name: string | RegExp) => main(page).getByRole('button', { name });

/**
 * Takes day and time in March: "12 21:00" becomes "2026-03-12 21:00:00".
 */
const event = (id: number, title: string, start: string, end: string) => ({
  id,
  objid: 1,
  objname: 'Commesse',
  title,
  descr: 'Con il metro',
  start: `2026-03-${start}:00`,
  end: `2026-03-${end}:00`,
  edit: '1',
});

/**
 * The dinner ends at midnight and must not count for the 13th, which the tests use as a free day.
 * The fair covers the 17th to the 19th, so the 18th has one event although none starts on it.
 */
const march = [
  event(1, 'Cena dei soci', '12 21:00', '13 00:00'),
  event(2, 'Sopralluogo', '12 09:05', '12 10:30'),
  event(3, 'Fiera del mobile', '17 09:00', '19 18:00'),
  event(4, 'Ritorno dalla fiera', '14 23:00', '15 01:30'),
];

/** Opens the planner on Tuesday, 10 March 2026. */
async function openPlanner(page: Page, service: Service, body = march): Promise<void> {
  await enter(page, 'anna');
  // The clock and the answer must be in place before the planner loads, or it would open on the
  // real date and without the sample events.
  await page.clock.setFixedTime('2026-03-10T09:00:00');
  await service.answer({ path: 'planner/planUpdate', action: 'get', status: 200, body });
  await page.goto('context/1/planner');
}

test('opens a day and its event by keyboard, returns with Escape, and creates an event on a free day', async ({
  page,
  service,
}) => {
  await openPlanner(page, service);
  await button(page, 'martedì 10 marzo 2026, Aggiungi Evento').focus();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('ArrowRight');
  const day = button(page, 'giovedì 12 marzo 2026, Eventi: 2');
  await expect(day).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(day).toHaveAttribute('aria-expanded', 'true');

  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  const visit = button(page, '9:05 – 10:30 Sopralluogo');
  await expect(visit).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Sopralluogo' })).toContainText('Con il metro');
  // Escape closes one layer at a time, first the event and then the list of the day, and the focus
  // goes back to what opened it.
  await page.keyboard.press('Escape');
  await expect(visit).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(day).toBeFocused();
  await expect(visit).toBeHidden();

  await page.keyboard.press('ArrowRight');
  await expect(button(page, 'venerdì 13 marzo 2026, Aggiungi Evento')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog').getByRole('textbox', { name: /inizi/i }).first()).toHaveValue(
    /^13.marzo.2026$/,
  );
});

test('a day clicked while its events are loading shows them instead of creating a new event', async ({
  page,
  service,
}) => {
  // Set up before the planner opens, so that the click comes before the events. The day is then
  // looked up by its date alone, as the number of events isn't known yet.
  const release = await hold(page, '**/planner/planUpdate');
  await openPlanner(page, service);
  await button(page, 'giovedì 12 marzo 2026').click();
  await release();
  await expect(button(page, '9:05 – 10:30 Sopralluogo')).toBeVisible();
  // This passes at once while no composer is open, so it has to come after the wait for the
  // events.
  await expect(composer(page)).toHaveCount(0);
});

test('both "+" buttons propose the open day, which stays open after a reload and after Back', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await openPlanner(page, service);
  const fair = button(page, '17 mar, 9:00 – 19 mar, 18:00 Fiera del mobile');
  await button(page, 'mercoledì 18 marzo 2026, Eventi: 1').click();
  // The open day is kept in the URL, so it can be restored after a reload and after Back.
  await expect(page).toHaveURL(/day=2026-03-18&open=yes/);
  await page.reload();
  await expect(fair).toBeVisible();
  await follow(page, 'context/1/notes');
  await expect(fair).toHaveCount(0);
  await page.goBack();
  await expect(fair).toBeVisible();

  const add = [
    () => button(page, 'Aggiungi Evento').first().click(),
    async () => {
      await page.getByRole('button', { name: 'Crea', exact: true }).click();
      await page.getByRole('button', { name: 'Crea un Evento' }).click();
    },
  ];
  for (const open of add) {
    await open();
    await expect(composer(page).getByRole('textbox', { name: /inizi/i }).first()).toHaveValue(
      '18 marzo 2026',
    );
    await inComposer(page, 'Chiudi').first().click();
  }
});

test('many all-day events leave the hours visible and can be scrolled', async ({ page, service }) => {
  const days = Array.from({ length: 30 }, (_, at) =>
    event(at + 1, `Fiera ${at + 1}`, '09 00:00', '14 00:00'),
  );
  await openPlanner(page, service, [...days, event(31, 'Sopralluogo', '12 09:05', '12 10:30')]);
  await button(page, 'Settimana').click();
  // A trial click does everything but click: it waits until the event is in view, still and not
  // covered by the all-day events.
  await button(page, /Sopralluogo/).click({ trial: true });
  const view = (await page.locator('vn-hours').boundingBox())!;
  const head = (await page.locator('vn-hours .head').boundingBox())!;
  // The all-day part may take up about a third: of a height of 600 pixels, less than 204.
  expect(head.height).toBeLessThan(view.height * 0.34);
  await button(page, /Fiera 30$/).click();
  await expect(page.getByRole('dialog', { name: 'Fiera 30' })).toBeVisible();
});

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 844 } });

  test('a day lists its events, and they stay visible if reloading fails', async ({ page, service }) => {
    await openPlanner(page, service);
    await button(page, 'mercoledì 18 marzo 2026, Eventi: 1').click();
    await expect(button(page, '17 mar, 9:00 – 19 mar, 18:00 Fiera del mobile')).toBeInViewport({ ratio: 1 });
    expect(await main(page).evaluate((element) => element.scrollWidth - element.clientWidth)).toBe(0);

    await button(page, 'Settimana').click();
    await expect(main(page).getByRole('heading', { name: '16 mar – 22 mar 2026' })).toBeVisible();
    await button(page, 'Aggiungi Evento').click();
    const composer = page.getByRole('dialog');
    // The week proposes the day opened in the month, the 18th, and not the current day, the 10th.
    await expect(composer.getByRole('textbox', { name: /inizi/i }).first()).toHaveValue('18 marzo 2026');
    await composer.getByRole('button', { name: 'Chiudi' }).first().click();
    await button(page, 'Settimana precedente').click();
    // Deleting works, but loading is refused three times: on opening the event, before the
    // deletion and after it. The first two refusals must not get in the way, and the third shows
    // the message. "Riprova" then makes the fourth request, which succeeds.
    await service.answer({ path: 'planner/planUpdate', action: 'delete-cal', status: 200, body: {} });
    // The events are also loaded when one is opened and before it is deleted, to find changes by others.
    await service.answer({
      path: 'planner/planUpdate',
      action: 'get',
      refuse: { error: 'Manutenzione' },
      times: 3,
    });
    // The week scrolls to the working hours, even if there are events at night.
    await expect(button(page, /Sopralluogo/)).toBeInViewport({ ratio: 1 });
    await button(page, /Sopralluogo/).click();
    await page
      .getByRole('dialog')
      .getByRole('button', { name: /elimina/i })
      .click();
    await page.getByRole('dialog').getByRole('button', { name: 'Sì', exact: true }).click();
    await expect(main(page).getByRole('alert')).toHaveText('Manutenzione');
    // The deleted event disappears although no new list has arrived, and the others stay.
    await expect(button(page, /Sopralluogo/)).toBeHidden();
    await expect(button(page, /Cena dei soci/)).toBeVisible();
    await button(page, 'Riprova').click();
    await expect(main(page).getByRole('alert')).toBeHidden();
  });
});

test('shows simultaneous events by name as far as they fit, and the others in a menu', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  const names = ['Rilievo', 'Preventivo', 'Medico', 'Riunione', 'Ritiro', 'Corso'];
  const atOnce = names.map((name, at) => event(at + 1, name, '12 09:00', '12 10:00'));
  // Of six events at once on Thursday, the week shows two by name and leaves four to the menu. The
  // seventh is on Monday, the first day of the week, next to the column of hours.
  await openPlanner(page, service, [...atOnce, event(7, 'Consegna', '09 09:00', '09 10:00')]);
  await button(page, 'Settimana').click();
  await expect(button(page, /9:00 Rilievo$/)).toBeInViewport({ ratio: 1 });
  await expect(button(page, /9:00 Preventivo$/)).toBeInViewport({ ratio: 1 });
  const others = button(page, '+4 Eventi, giovedì 12 marzo 2026');
  await others.press('Enter');
  // With a list, the number and the order must match too, so ArrowDown leads from Medico to
  // Riunione.
  await expect(page.getByRole('menuitem')).toHaveText([/Medico/, /Riunione/, /Ritiro/, /Corso/]);
  // The menu can be used by keyboard only once it has the focus.
  await expect(page.getByRole('menuitem').first()).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog', { name: 'Riunione' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(others).toBeFocused();

  // Focusing an event scrolls its day out from under the column of hours.
  await button(page, /9:00 Consegna$/).focus();
  await expect(button(page, /9:00 Consegna$/)).toBeInViewport({ ratio: 1 });

  // A day has room for three events side by side, each with its name.
  await page.setViewportSize({ width: 480, height: 844 });
  await button(page, 'Giorno').click();
  // The day view starts on the 10th, so two steps lead to the 12th.
  await button(page, 'Giorno successivo').click();
  await button(page, 'Giorno successivo').click();
  for (const name of names) {
    await expect(button(page, new RegExp(`9:00 ${name}$`))).toBeInViewport({ ratio: 1 });
  }
});

test('a free day fills in the date of a new event, and keeps the draft of a note', async ({
  page,
  service,
}) => {
  const close = () => inComposer(page, 'Chiudi').first().click();
  const choose = async (kind: string) => {
    // A free day opens the form of one kind directly, so another kind is chosen by going back
    // first.
    await inComposer(page, 'Indietro').click();
    await inComposer(page, kind).click();
  };
  await openPlanner(page, service);
  const free = button(page, 'venerdì 13 marzo 2026, Aggiungi Evento');
  await free.click();
  await choose('Nota');
  const title = composer(page).getByLabel('Aggiungi titolo');
  await title.fill('Cerniere');
  await close();

  await free.click();
  await expect(title).toHaveValue('Cerniere');
  await choose('Evento');
  await expect(composer(page).getByRole('textbox', { name: /inizi/i }).first()).toHaveValue(
    /^13.marzo.2026$/,
  );
  await close();
  await free.click();
  // Switching to the event form in between must not have replaced the draft.
  await expect(title).toHaveValue('Cerniere');
});
