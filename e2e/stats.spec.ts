/*
 * Checks in a browser that the statistics of a box follow their search filters, and that the
 * address of the page is enough to get the same result again. The tests set the filters by their
 * accessible names, then compare the rows, the CSV report and the requests for LISTED that the
 * service has recorded. A second page, elsewhere, opens the address of the first one and serves as
 * the reference. The last test lets requests fail and expects an explanation on the page.
 */
import type { Page, Route } from '@playwright/test';

import { enter, expect, press, showTab, test } from './fixtures';
import { rows, savedReport } from './training';

/** Path of the documents in the box "Corso antincendio". */
const SCHOOL = 'context/501/certificate-bi';
const STATS = `${SCHOOL}/stats`;
const LISTED = 'kmxdata/report/by-user';

/**
 * The name has to match exactly, because "Cerca" is also the beginning of "Cerca per nome", and
 * Playwright otherwise accepts parts of a name.
 */
const filter = (page: Page, name: string) => page.getByRole('combobox', { name, exact: true });
const category = (page: Page) => filter(page, 'Categoria di documenti');
const report = (page: Page) => page.getByRole('button', { name: 'CSV' });
/**
 * Reads the names at once, without waiting for the list. Callers have to wait for the loaded list
 * first, or poll.
 */
const names = (page: Page) => rows(page).getByRole('button').allInnerTexts();

test('the counter of a document type opens the people who need it, also after a reload and for others', async ({
  page,
  elsewhere,
  service,
}) => {
  await enter(page, 'anna', `${SCHOOL}/courses`);
  await page.getByRole('switch', { name: 'Mostra quanti documenti sono da fare' }).check();
  const count = rows(page)
    .getByRole('link', { name: /^Da fare: \d+, Aggiornamento lavoratori/ })
    .first();
  // The expected number and title come from the label of the link itself: "Da fare: 12,
  // Aggiornamento lavoratori" gives "12" and "Aggiornamento lavoratori". So the test doesn't
  // depend on a fixed number of people.
  const [, neededCount, title] = /(\d+), (.*)/.exec((await count.getAttribute('aria-label'))!)!;
  await press(count);

  // Compares a page with the clicked counter. The row count can only match while all the people
  // counted fit on one page of the list.
  const areSame = async (other: Page) => {
    await expect(filter(other, 'Cerca').locator(':checked')).toHaveText('Doc. type da fare');
    await expect(filter(other, 'Seleziona doc. type').locator(':checked')).toHaveText(title);
    await expect(rows(other)).toHaveCount(Number(neededCount));
  };
  await areSame(page);
  // Read only after areSame has waited for the rows, since allInnerTexts takes whatever is there
  // at the moment.
  const found = await rows(page).allInnerTexts();
  // The date is required, so clearing it restores the default.
  const lastDay = page.getByRole('textbox', { name: 'In scadenza entro' });
  await lastDay.fill('');
  await lastDay.press('Tab');
  await expect(lastDay).toHaveValue(/^31 dicembre/);
  await page.reload();
  await areSame(page);
  await enter(elsewhere, 'anna', page.url());
  await areSame(elsewhere);
  expect(await rows(elsewhere).allInnerTexts()).toEqual(found);
  for (const { query } of await service.requests(LISTED)) {
    expect(query).toMatchObject({ search_course_to_do: 'coursetodoupdate', expiry_on: /-12-31$/ });
  }

  // Opened by its tab instead of a counter's link, the page shows everybody again.
  await showTab(page, 'Documenti');
  await showTab(page, 'Statistiche');
  await expect(filter(page, 'Cerca').locator(':checked')).toHaveText('Persona');
  await expect(rows(page)).toHaveCount(50);
});

test('an incomplete search sends no request, and a new one drops the filters of the old one', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', STATS);
  await page.getByRole('combobox', { name: 'Cerca per nome' }).fill('agazzi');
  await page.keyboard.press('Enter');
  await expect(rows(page).filter({ hasNotText: 'Agazzi' })).toHaveCount(0);
  // The tests take an enabled CSV button as the sign that the list has loaded. Without this wait,
  // the names and the number of requests kept below could belong to an earlier state.
  await expect(report(page)).not.toHaveAttribute('aria-disabled');
  const before = await names(page);
  const asked = await service.requests(LISTED);

  await filter(page, 'Cerca').selectOption('Doc. type da fare');
  await expect(page.getByText(/scegli un'opzione/)).toBeVisible();
  await filter(page, 'Da fare').selectOption('Primi Doc. type');
  await filter(page, 'Seleziona tipo di contratto').selectOption('Tutti');
  expect(await names(page)).toEqual(before);
  // Neither the new kind of search nor the contract filter may have sent anything while a required
  // choice was still open, so the number of requests is the same as before.
  expect(await service.requests(LISTED)).toHaveLength(asked.length);

  await filter(page, 'Seleziona primo doc. type').selectOption('Videoterminali e postura');
  await expect(page.getByText(/scegli un'opzione/)).toHaveCount(0);
  // Waiting for other names also makes sure that the new request has been recorded before the last
  // one is read below.
  await expect.poll(() => names(page)).not.toEqual(before);
  const { query } = (await service.requests(LISTED)).at(-1)!;
  // These two values are the text "undefined", not missing parameters. The contract type, left at
  // "Tutti", must be absent from the query altogether.
  expect(query).toMatchObject({ open_search: 'undefined', open_search_type_value: 'undefined' });
  expect(query).not.toHaveProperty('search_contact_type_value');
});

/** Pseudorandom numbers from 0 to 1, always the same for a seed. */
function numbersFrom(seed: number): () => number {
  // Each number is computed from the previous one. Seed 7 gives 7 * 16807 = 117649, divided about
  // 0.00005, and then 1977326743, divided about 0.92. The products stay far below 2^53, so they
  // are exact. A seed of 0 would give nothing but zeros.
  let last = seed;
  return () => (last = (last * 16_807) % 2_147_483_647) / 2_147_483_647;
}

for (const seed of [7, 42, 2026]) {
  test(`after ten quick changes with responses in any order, only the last one is shown (seed ${seed})`, async ({
    page,
    elsewhere,
  }) => {
    await enter(page, 'anna', STATS);
    await expect(rows(page)).toHaveCount(50);
    const random = numbersFrom(seed);
    // The random number stays below 1, so the index stays within the list: 0.92 with six entries
    // gives 5, the last one.
    const oneOf = <One>(all: readonly One[]) => all[Math.floor(random() * all.length)];
    const answerLate = async (route: Route) => {
      // The response is fetched right away but held back for up to 600 ms, so a later request can
      // be answered before an earlier one.
      const response = await route.fetch();
      await new Promise((done) => setTimeout(done, random() * 600));
      await route.fulfill({ response });
    };
    // The test may end before the responses to earlier changes have arrived.
    await page.route(`**/${LISTED}?*`, (route) => answerLate(route).catch(() => undefined));

    // Returns the change instead of making it, so that it can be drawn from the list below.
    // "Persona" is selected first because an earlier change may have left another kind of search
    // open.
    const search = (text: string) => async () => {
      await filter(page, 'Cerca').selectOption('Persona');
      await page.getByRole('combobox', { name: 'Cerca per nome' }).fill(text);
      await page.keyboard.press('Enter');
    };
    // Functions, so that a change drawn twice picks its options anew. The last one does nothing if
    // there is no button for a next page, because evaluateAll doesn't wait for one.
    const changes = [
      search('a'),
      search('ro'),
      async () => {
        await filter(page, 'Cerca').selectOption('Persona');
        await filter(page, 'Seleziona tipo di contratto').selectOption(oneOf(['0', '1', '2']));
      },
      async () => {
        await filter(page, 'Cerca').selectOption('Mansioni/Gruppi');
        // Picks one of the entries 1 to 5 and leaves out the first one, at index 0.
        await filter(page, 'Seleziona mansione/gruppo').selectOption({ index: 1 + Math.floor(random() * 5) });
      },
      () => category(page).selectOption({ index: Math.floor(random() * 4) }),
      // Clicked from within the page: before a click of Playwright, a response could remove or disable the button.
      () =>
        page
          .getByRole('button', { name: 'Pagina successiva' })
          .evaluateAll((buttons) => buttons.forEach((button) => (button as HTMLElement).click())),
    ];
    // Waits only until each change is made, not for its response, so several requests can be
    // pending together.
    for (let change = 0; change < 10; change += 1) {
      await oneOf(changes)();
    }

    await expect(report(page)).not.toHaveAttribute('aria-disabled');
    await enter(elsewhere, 'anna', page.url());
    const shown = (one: Page) => one.getByRole('tabpanel', { name: 'Statistiche' }).innerText();
    await expect(report(elsewhere)).not.toHaveAttribute('aria-disabled');
    // Both texts are read without waiting, so the whole comparison is repeated until they agree.
    // The responses to the second page aren't delayed, because the route is set on the first page
    // only.
    await expect(async () => expect(await shown(page)).toBe(await shown(elsewhere))).toPass();
    expect(await savedReport(page, report(page))).toEqual(await savedReport(elsewhere, report(elsewhere)));
  });
}

test('failed statistics show an error, and can be retried', async ({ page, service }) => {
  await enter(page, 'anna', STATS);
  await expect(rows(page)).toHaveCount(50);
  // Refuses a single request, so the one sent by "Riprova" gets the normal answer.
  await service.answer({ path: LISTED, refuse: { error: 'Non ora' }, times: 1 });
  await filter(page, 'Seleziona tipo di contratto').selectOption('Solo consulenti');
  await expect(page.getByRole('alert')).toContainText('Non ora');
  await expect(report(page)).toHaveAttribute('aria-disabled', 'true');
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByText('Non ora')).toHaveCount(0);

  await service.answer({ base: 'training', path: 'report/by-user/*', refuse: { error: 'Report chiuso' } });
  await report(page).click();
  await expect(page.getByText('Report chiuso')).toBeVisible();

  // The role was deleted after the link had been created.
  await page.goto(`${STATS}?search_type=mansione&role=1`);
  await expect(page.getByText(/La mansione o il gruppo scelto non esiste più/)).toBeVisible();

  await page.goto('context/103/certificate-bi/stats');
  await expect(page.getByText('Le statistiche non sono ancora attive in questo Oxel.')).toBeVisible();
});
