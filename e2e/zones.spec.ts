/*
 * Checks that days and times come out right when the browser is in another time zone than the
 * factory or the service. Tests run in New York unless a group sets its own zone, and those that
 * depend on the present fix the page's clock at a moment when the two places disagree or a day is
 * nearly over. Results are then read from the service, from its recorded requests or from the
 * page, and compared with times worked out for the factory.
 */
import { test } from './callers';
import { WORKSHOP, addJob, editJob, fillTime, jobsOn } from './deeds/morvik';
import { saveButton } from './deeds/steps';
import { dayFromNow } from './factory-days';
import { dialog, enter, expect, follow, showTab, signIn } from './fixtures';
import { row } from './training';

test.use({ timezoneId: 'America/New_York' });

/** Id of the context "Cucina famiglia Rossi", which lies in "Commesse" in "Ferri Arredi". */
const BOX = 110;

test('renaming an event in another time zone keeps its times', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  // The last day on which it has been 16:30 UTC. The page's clock is set to that time, and in the future the session
  // might have expired.
  const day = new Date(Date.now() - 16.5 * 3_600_000).toISOString().slice(0, 10);
  const times = { start: `${day}T16:30:00.000Z`, end: `${day}T17:30:00.000Z` };
  await anna.write(BOX, 'Ecco', 'planner', { type: 'planner', title: 'Rilievo', descr: 'Noce', ...times });
  const timesOf = async (title: string) => {
    const events = await anna.ask('POST', 'planner/planUpdate', { action: 'get', objid: BOX });
    const found = events.find((event: { title: string }) => event.title === title);
    // Undefined as long as no event has this title, so polling for "Misure" goes on until the new
    // name is saved.
    return found && [found.start, found.end];
  };
  // Read back from the service, so that both sides of the final comparison have its own format.
  const before = await timesOf('Rilievo');

  await page.clock.setFixedTime(times.start);
  await enter(page, 'anna', `context/${BOX}/planner`);
  const event = page.locator('vn-day-entries').getByRole('button', { name: 'Rilievo' });
  const today = page.locator('[aria-current=date][aria-expanded]');
  // The day is clicked only if it is collapsed, since its entries must be open for the event to be
  // found.
  if ((await today.getAttribute('aria-expanded')) === 'false') {
    await today.click();
  }
  // In New York, 16:30 UTC is 11:30 in winter and 12:30 in summer, so the expected text is
  // computed.
  const hour = Intl.DateTimeFormat('it', { timeStyle: 'short', timeZone: 'America/New_York' });
  await expect(event).toContainText(hour.format(new Date(times.start)));
  await event.click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Modifica evento' }).click();
  // Only the title is edited. The times pass through the form unchanged, which is where a wrong
  // conversion would shift them.
  await dialog.getByLabel('Aggiungi titolo').fill('Misure');
  await dialog.getByRole('button', { name: 'Salva' }).click();
  await expect.poll(() => timesOf('Misure')).toEqual(before);
});

test("correcting a job's end in another time zone uses the factory's time, and updates the hours", async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const start_time = '2026-03-05 22:00:12';
  // From 22:00:12 to 09:00:00 is 10:59:48, or 39,588 seconds.
  await addJob(anna, WORKSHOP, '800417', { start_time, end_time: '2026-03-06 09:00:00', duration: 39_588 });
  await enter(page, 'anna', `context/${WORKSHOP}/users`);
  // Stored before the jobs are opened, so that they show the day on which this job began.
  await page.evaluate(() => (localStorage['morvikFilterDate'] = '2026-03-05'));
  await follow(page, `context/${WORKSHOP}/morvik-jobs`);
  await editJob(page, '800417');
  // 20:00 in New York on 5 March is 01:00 UTC on the 6th, and 02:00 in the factory. From 22:00:12
  // that leaves 3:59:48, or 14,388 seconds.
  await fillTime(page, 'Fine', '20:00', '2026-03-05');
  await saveButton(page).click();
  await expect(dialog(page)).toHaveCount(0);
  expect(await jobsOn(anna, WORKSHOP, '2026-03-05')).toMatchObject([
    { start_time, end_time: '2026-03-06 02:00:00', duration: 14_388 },
  ]);
  await showTab(page, 'Operatori');
  await expect(row(page, 'Youssef Amrani')).toContainText('3:59:48');
});

test("at the turn of the year, documents are due in the service's year, not the user's", async ({
  page,
  service,
}) => {
  // In New York it is still 22:00 on 31 December 2025, so the user's year would give a due date
  // one year too early.
  await page.clock.setFixedTime('2026-01-01T03:00:00Z');
  await signIn(page, 'anna');
  await page.goto('context/501/certificate-bi/courses');
  await page.getByRole('switch', { name: 'Mostra quanti documenti sono da fare' }).check();
  await expect(page.getByText('31 dic 2026')).toBeVisible();
  const saved = page.waitForEvent('download');
  await page
    .getByRole('button', { name: /^Report: / })
    .first()
    .click();
  await saved;
  const [{ query }] = await service.requests(/^report\/by-user/);
  expect(query['expiry_on']).toBe('2026-12-31');
});

for (const timezoneId of ['America/New_York', 'Europe/Rome']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test("machine data uses the factory's current day in every time zone", async ({ page, service }) => {
      // Shortly after midnight in Rome, but still the evening before in New York.
      await page.clock.setFixedTime(`${dayFromNow(-1)}T23:05:00Z`);
      await enter(page, 'anna', 'context/130/gorv-lenta');
      const day = page.getByRole('textbox', { name: 'Dati ricevuti il' });
      const today = await day.inputValue();
      // Tomorrow is refused, and the message must name the factory's current day as the latest
      // one.
      await day.fill(dayFromNow(1));
      await day.press('Enter');
      await day.blur();
      await expect(page.getByText(`Non dopo il ${today}`)).toBeVisible();
      await follow(page, 'context/102/rilvano');
      await expect(page.getByRole('tab', { name: 'Fermi' })).toBeVisible();
      // Simulates a user who has never chosen a day in the "Morvik" apps.
      await page.evaluate(() => localStorage.removeItem('morvikFilterDate'));
      await follow(page, `context/${WORKSHOP}/morvik-machines`);
      await expect(page.getByRole('textbox', { name: 'Inserisci la data' })).toHaveValue(today);

      for (const path of [/^morvik\/lenta1\/list/, /^morvik\/rilvano/, /^list\/machines\/hours/]) {
        // Without a first request the loop below would have nothing to check, and would pass.
        await expect.poll(async () => (await service.requests(path)).length).toBeGreaterThan(0);
        for (const asked of await service.requests(path)) {
          // Some requests carry the day at the end of their path and others in their query, so it
          // may be in either.
          expect([asked.path.split('/').at(-1), ...Object.values(asked.query)]).toContain(dayFromNow(0));
        }
      }
    });
  });
}
