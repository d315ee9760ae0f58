import { test } from './callers';
import { enter, expect } from './fixtures';

test.use({ timezoneId: 'America/New_York' });

/** "Ferri Arredi" > "Commesse" > "Cucina famiglia Rossi". */
const BOX = 110;

test('an event that is renamed in New York stays where it was', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  const today = new Date().toISOString().slice(0, 10);
  const times = { start: `${today}T16:30:00.000Z`, end: `${today}T17:30:00.000Z` };
  await anna.write(BOX, 'Ecco', 'planner', { type: 'planner', title: 'Rilievo', descr: 'Noce', ...times });
  const timesOf = async (title: string) => {
    const events = await anna.ask('POST', 'planner/planUpdate', { action: 'get', objid: BOX });
    const found = events.find((event: { title: string }) => event.title === title);
    return found && [found.start, found.end];
  };
  const before = await timesOf('Rilievo');

  await page.clock.setFixedTime(times.start);
  await enter(page, 'anna', `context/${BOX}/planner`);
  const event = page.locator('vn-day-entries').getByRole('button', { name: 'Rilievo' });
  const day = page.locator('[aria-current=date][aria-expanded]');
  if ((await day.getAttribute('aria-expanded')) === 'false') {
    await day.click();
  }
  const hour = Intl.DateTimeFormat('it', { timeStyle: 'short', timeZone: 'America/New_York' });
  await expect(event).toContainText(hour.format(new Date(times.start)));
  await event.click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Modifica evento' }).click();
  await dialog.getByLabel('Aggiungi titolo').fill('Misure');
  await dialog.getByRole('button', { name: 'Salva' }).click();
  await expect.poll(() => timesOf('Misure')).toEqual(before);
});
