/*
 * Checks which data the pages of machines request, in which order and with which parameters, as
 * the user picks days, tabs, pages, sorting and nodes. `noteRequests` fills a list from the moment
 * it is called, so it must come before `enter`. Each step then adds its own requests to `expected`
 * and compares both lists from the start, which also reveals requests that are repeated or too
 * many. The last test turns to what is shown when responses are late, refused or empty.
 */
import type { Page } from '@playwright/test';

import { dayFromNow, factoryDays } from './factory-days';
import { enter, expect, hold, test } from './fixtures';
import { rows } from './training';

/** The last four days without Sundays, on which no machine runs. */
const workdays = [-1, -2, -3, -4].map(dayFromNow).filter((each) => new Date(each).getUTCDay() !== 0);

const tab = (page: Page, name: string) => page.getByRole('tab', { name });
/**
 * The label of the field depends on the open tab, so the name matches either of two texts.
 */
const dayField = (page: Page) => page.getByRole('textbox', { name: /giorno|Dati ricevuti/ });

async function pickDay(page: Page, text: string): Promise<void> {
  await dayField(page).fill(text);
  await dayField(page).press('Enter');
  // People see the page react before they type another day.
  await page.evaluate(
    () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
  );
}

/** Collects the requests for machine data from now on, with their parameters in order but without the id of the app. */
function noteRequests(page: Page): string[] {
  // The caller gets this array at once and the listener goes on adding to it. Comparisons
  // therefore have to poll, as a request may come shortly after the click.
  const requests: string[] = [];
  page.on('request', (request) => {
    // For an address without `/morvik/`, the second part is undefined and the request is skipped.
    const [, asked] = request.url().split('/morvik/');
    if (asked) {
      // Turns `list?context_id=130&app_uid=x&` into `list?context_id=130&app_uid`, so that
      // expected texts need neither the id nor a trailing separator.
      requests.push(asked.replace(/app_uid=[^&]+/, 'app_uid').replace(/&$/, ''));
    }
  });
  return requests;
}

const ROBOT = 'context_id=130';

test("a robot's page requests its three lists first, and then only the data that the user opens", async ({
  page,
}) => {
  const today = dayFromNow(0);
  const asked = noteRequests(page);
  await enter(page, 'anna', 'context/130/gorv-lenta');
  await expect(rows(page).first()).toBeVisible();
  const onOff = (from: string) => `lenta1/list/on-off?${ROBOT}&per_page=200&app_uid&from_date=${from}`;
  const log = (from: string, page = 1, sort = 'id') =>
    `lenta1/list?${ROBOT}&sort=${sort}&order=asc&page=${page}&per_page=20&app_uid&from_date=${from}`;
  const params = `lenta/list/params?${ROBOT}&sort=id&order=asc&lenta_type=1&app_uid`;
  // The log is requested at the start although its tab isn't open. Later steps load it only when a
  // tab that needs it is shown.
  const expected = [onOff(today), log(today), params];
  expect(asked).toEqual(expected);

  const [before] = workdays;
  // Each entry is an action and just the requests that it adds. They show what is kept: sorting by
  // barcode returns to page 1 but outlasts a change of tab and day, while a new day drops page 2
  // of the first list. The parameters have no date in their request, yet are requested again with
  // that list.
  for (const [act, next] of [
    [() => pickDay(page, before), [onOff(before), params]],
    [() => page.getByRole('button', { name: 'Pagina successiva' }).click(), [`${onOff(before)}&page=2`]],
    [() => tab(page, 'Da Pimsel LOG').click(), [log(before)]],
    [() => page.getByRole('button', { name: 'Pagina successiva' }).click(), [log(before, 2)]],
    [() => page.getByRole('button', { name: 'Barcode' }).click(), [log(before, 1, 'barcode')]],
    [() => tab(page, 'Parametri').click(), [log(before, 1, 'barcode')]],
    [() => pickDay(page, today), [log(today, 1, 'barcode')]],
    [() => tab(page, 'Produzione').click(), [onOff(today), params]],
  ] as const) {
    await act();
    expected.push(...next);
    await expect.poll(() => asked).toEqual(expected);
  }

  // Future dates aren't accepted, and nothing is requested.
  await pickDay(page, factoryDays.future);
  await dayField(page).blur();
  await expect(page.getByText('Non dopo il')).toBeVisible();
  expect(asked).toEqual(expected);
});

test("a second robot's page sends the same requests with its own name and type", async ({ page }) => {
  const today = dayFromNow(0);
  const asked = noteRequests(page);
  await enter(page, 'anna', 'context/130/lenta2');
  await expect(rows(page).first()).toBeVisible();
  // The first two lists have the robot's own name in their path. The parameters share one path
  // between robots and are told apart by `lenta_type`.
  expect(asked).toEqual([
    `lenta2/list/on-off?${ROBOT}&per_page=200&app_uid&from_date=${today}`,
    `lenta2/list?${ROBOT}&sort=id&order=asc&page=1&per_page=20&app_uid&from_date=${today}`,
    `lenta/list/params?${ROBOT}&sort=id&order=asc&lenta_type=2&app_uid`,
  ]);
});

const PROGRAM = '/Channel/ProgramInfo/selectedWorkPProg';
// Gives for each machine its box and path, the field by which the column with the time sorts, the
// node shown at first, another node with its name in the selection, and an additional parameter
// for the last list.
for (const [box, line, events, node, other, name, type] of [
  [102, 'belcaro', 'timestamp', 'PartToDo', 'MaxPartTime', 'Max Part Time', 'morvik_type=4&'],
  [102, 'quandel', 'timestamp', 'part_count', 'nc_start_aktiv', 'NCStartAktiv', 'morvik_type=5&'],
  [130, 'tavessa', 'iso_time', 'Plc_DB94_DBD35', 'Plc_DB21_DBX35_0', 'ns=2;s=/Random/Plc/DB21.DBX35.0', ''],
  [
    102,
    'qd',
    'iso_time',
    'Channel_State_actParts',
    'Channel_State_selectedWorkPProg',
    `ns=2;s=${PROGRAM}`,
    '',
  ],
] as const) {
  test(`the page of ${line} requests the log of one value at a time`, async ({ page }) => {
    const today = dayFromNow(0);
    const asked = noteRequests(page);
    await enter(page, 'anna', `context/${box}/${line}`);
    await expect(rows(page).first()).toBeVisible();
    const onOff = (by: string) =>
      `${line}/list/on-off?context_id=${box}&sort=${by}&order=asc&app_uid&from_date=${today}`;
    const log = (node: string) =>
      `${line}/node/${node}?context_id=${box}&sort=time&order=asc&page=1&per_page=100&app_uid&from_date=${today}`;
    // `type` brings its own separator. With `morvik_type=4&` the address has
    // `order=asc&morvik_type=4&app_uid`, and with an empty one `order=asc&app_uid`.
    const params = `${line}/list/params?context_id=${box}&sort=id&order=asc&${type}app_uid`;
    const expected = [onOff('id'), log(node), params];
    expect(asked).toEqual(expected);

    // If the parameters of a machine have no date, their tab has no field for the day, and opening it requests nothing.
    const isOfDay = type !== '';
    // The sorting by time and the chosen node both outlast changes of tab: the last step requests
    // the first list with `events` again, and the tab with the parameters, if it depends on the
    // day, requests the log of `other`.
    for (const [act, next] of [
      [() => page.getByRole('button', { name: 'Data/ora' }).click(), [onOff(events)]],
      [() => tab(page, 'Da Pimsel LOG').click(), [log(node)]],
      [() => page.getByRole('combobox', { name: 'Seleziona Nodo' }).selectOption(name), [log(other)]],
      [() => tab(page, 'Parametri').click(), isOfDay ? [log(other)] : []],
      [() => expect(dayField(page)).toHaveCount(isOfDay ? 1 : 0), []],
      [() => tab(page, 'Produzione').click(), [onOff(events), params]],
    ] as const) {
      await act();
      expected.push(...next);
      // After a step that should request nothing, this passes at once. A request that comes late
      // would still be found by the comparison of the next step.
      await expect.poll(() => asked).toEqual(expected);
    }
  });
}

test('shows only the data of the day chosen last, whatever order responses arrive in', async ({
  page,
  service,
}) => {
  const today = dayFromNow(0);
  await enter(page, 'anna', 'context/102/belcaro');
  await expect(rows(page).first()).toContainText(today);
  // Four days in a row include at most one Sunday, so at least three are left for these names.
  const [slow, quick, failed] = workdays;
  // Set only after today's data has loaded, so that the single refusal meets the request for the
  // next day picked.
  await service.answer({ path: 'morvik/belcaro/list/on-off', refuse: { error: 'Torna domani' }, times: 1 });
  await pickDay(page, failed);
  await expect(page.getByText('Torna domani')).toBeVisible();
  // The rows of the day before must go away with the error, or they would seem to belong to the
  // day in the field.
  await expect(rows(page)).toHaveCount(0);
  await pickDay(page, quick);
  await expect(rows(page).first()).toContainText(quick);
  await expect(page.getByText('Torna domani')).toHaveCount(0);

  // Holds only the request for this one day. The next day picked gets its response first, which
  // reverses the order.
  const release = await hold(page, `**/on-off?*from_date=${slow}*`);
  await pickDay(page, slow);
  await pickDay(page, quick);
  await expect(rows(page).first()).toContainText(quick);
  // The old request may be cancelled or still arrive late. The page must not change either way.
  void release().catch(() => undefined);
  await expect(rows(page).first()).toContainText(quick);

  // A day without data must show a message instead of an empty table or the rows of the previous
  // day.
  await pickDay(page, dayFromNow(-60));
  await expect(page.getByText(/^Nessun dato per \w+/)).toBeVisible();
});
