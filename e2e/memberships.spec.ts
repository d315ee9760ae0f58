/*
 * Checks the tabs below a context's courses address: courses, enrolments, members and orders. The
 * tests search and sort the tables, open details in a dialog, and compare what is shown with the
 * queries that the service received. Failures, empty lists and slow responses are planned with
 * service.answer, hold or page.route before the step that sends the request. A loop near the end
 * runs one scenario for four tabs.
 */
import { dialog, enter, expect, follow, hold, press, test } from './fixtures';
import { row, rows } from './training';

const [TRAINING, KINDERGARTEN, ACADEMY] = [5, 6, 27];
/**
 * These signs have a meaning of their own in a URL: unencoded, "R&D" would be cut after the R, and
 * "a+b" would be read as "a b".
 */
const SIGNED = ['R&D', '50%', 'a+b'];

test('searching from page 3 shows the first page of results, and special characters are sent unchanged', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${TRAINING}/courses/membership?page=3`);
  await expect(page.getByText('Pagina 3/80')).toBeVisible();
  const search = page.getByRole('combobox', { name: 'Cerca membri' });
  for (const words of SIGNED) {
    // Each round starts from page 3 again, or the return to page 1 would prove nothing. The exact
    // name keeps "3" from matching buttons such as "13".
    await page.getByRole('button', { name: '3', exact: true }).click();
    // Without the total, since from the second round on it counts the pages of the previous
    // search.
    await expect(page.getByText('Pagina 3/')).toBeVisible();
    await search.fill(words);
    await search.press('Enter');
    await expect(page.getByText('Pagina 1/')).toBeVisible();
    // No row may lack the words. An empty table would pass this too, so the next line also asks
    // for a full page of 25.
    await expect(rows(page).filter({ hasNotText: words })).toHaveCount(0);
    await expect(rows(page)).toHaveCount(25);
    // Takes the last request, as earlier rounds have left theirs in the list. Query values are
    // texts, hence page '1'.
    const { query } = (await service.requests(`courses/subscription/context/${TRAINING}`)).at(-1)!;
    expect(query).toMatchObject({ search: words, page: '1', sort: 'order_id', order: 'desc' });
  }

  // Search, order and page size are part of the URL.
  await page.getByRole('button', { name: 'Cognome' }).click();
  await page.getByLabel('Elementi per pagina').selectOption('150');
  await expect(rows(page)).toHaveCount(150);
  await page.reload();
  await expect(rows(page)).toHaveCount(150);
  // The last of the three searches. It would come back as "a b" if the plus sign weren't encoded
  // in the URL.
  await expect(search).toHaveValue('a+b');
  await expect(page.getByRole('columnheader', { name: 'Cognome' })).toHaveAttribute('aria-sort', 'ascending');
});

test('enrolments are searched by the service, sorted by the client, and list each participant', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${ACADEMY}/courses/subscription`);
  const team = row(page, 'Emanuele Serra (A-5110-1)');
  // The inner text keeps one line per participant, and the pattern asks for exactly five entries
  // such as "Emanuele Serra (A-5110-1)". The line break is optional because the last entry has
  // none.
  await expect(team.getByText('Emanuele Serra')).toHaveText(/^(.+ \(A-5110-\d\)\n?){5}$/, {
    useInnerText: true,
  });
  await page.getByRole('button', { name: 'Corsi/eventi/tesseramenti' }).click();
  // The titles are read at once, without waiting for the new order, so the whole block is repeated
  // until it passes.
  await expect(async () => {
    const courses = await page.locator('tbody .title').allInnerTexts();
    // Sorts a copy, because sort changes its own array and the comparison would then be with
    // itself. The Italian collator puts "è" beside "e" instead of after "z".
    expect(courses).toEqual([...courses].sort(new Intl.Collator('it').compare));
  }).toPass();

  // A context shows the enrolments of its Oxel.
  await enter(page, 'anna', 'context/2702/courses/subscription');
  const search = page.getByRole('combobox', { name: 'Cerca', exact: true });
  for (const words of SIGNED) {
    await search.fill(words);
    await search.press('Enter');
    // Polls because the request leaves some time after Enter. The query must hold the search and
    // nothing else: unlike the members' tab, this one sends no page or order.
    await expect
      .poll(async () => (await service.requests(`courses/subscription/context/${ACADEMY}`)).at(-1)!.query)
      .toEqual({ search: words });
  }
  await search.fill('nessuno così');
  await search.press('Enter');
  await page.getByRole('button', { name: 'Svuota la ricerca' }).click();
  // The clear button belongs to the search that it has just ended, so the focus has to go to the
  // field.
  await expect(search).toBeFocused();
  await expect(rows(page)).toHaveCount(10);
});

test('the details of a member and of an order show all their memberships', async ({ page, service }) => {
  await enter(page, 'anna', `context/${ACADEMY}/courses/membership`);
  // Only the first request fails, so "Riprova" in the dialog gets the real memberships.
  await service.answer({ path: `memberships-type/*/*/context/${ACADEMY}`, status: 500, times: 1 });
  await press(page.getByRole('button', { name: 'Tommaso Orlandi' }));
  await press(dialog(page).getByRole('button', { name: 'Riprova' }));
  await expect(dialog(page).getByText('tommaso@vontrel.example')).toBeVisible();
  await expect(dialog(page).locator('tbody').getByRole('row')).toHaveCount(2);
  await page.keyboard.press('Escape');

  await press(row(page, 'Ilaria').getByRole('button').last());
  await expect(dialog(page).locator('tbody').getByRole('row')).toHaveCount(4);
  await page.keyboard.press('Escape');

  // This member has no external id. A wide page shows an empty cell for it, a phone nothing at all.
  const laura = page.locator('tbody tr', { hasText: 'Laura' });
  // Finds a cell by its column's name, in the wide table as well as in the narrow layout.
  const cell = (name: string) => laura.locator(`[data-name="${name}"]`);
  await expect(cell('ID membro esterno')).toBeVisible();
  await page.setViewportSize({ width: 390, height: 844 });
  await expect(cell('ID ordine')).toBeHidden();
  // On a phone the row hides its cells until this button expands it.
  await laura.getByRole('button', { expanded: false }).click();
  await expect(cell('ID ordine')).toBeVisible();
  await expect(cell('ID membro esterno')).toBeHidden();
  await page.setViewportSize({ width: 1280, height: 720 });

  // A click anywhere in the row opens the member.
  await page.route('**/memberships-type/**', (route) => route.fulfill({ json: [] }));
  await rows(page).first().getByRole('cell').first().click();
  await expect(dialog(page).getByRole('heading', { name: "Qui non c'è ancora niente" })).toBeVisible();
  await expect(dialog(page).getByText('Email')).toHaveCount(0);
});

// The path is the request that fills the tab, and the last text is what the tab says when it has
// nothing to show.
for (const { tab, path, none } of [
  { tab: '', path: 'context/*/store', none: 'Non ci sono ancora corsi in questo contesto.' },
  { tab: 'subscription', path: 'courses/subscription/context/*', none: "Qui non c'è ancora niente" },
  { tab: 'membership', path: 'courses/subscription/context/*', none: "Qui non c'è ancora niente" },
  { tab: 'order', path: 'summary/sp-order-count/*', none: 'Non puoi gestire gli ordini.' },
]) {
  test(`${tab || 'courses'}: says that the list is empty only if it is, and never shows another box's data`, async ({
    page,
    service,
  }) => {
    const shown = page.getByRole('tabpanel');
    const goTo = (box: number) => follow(page, `context/${box}/courses/${tab}`);
    await service.answer({ path, refuse: { error: 'Torna domani' }, times: 1 });
    await enter(page, 'anna', `context/${ACADEMY}/courses/${tab}`);
    await expect(shown.getByText('Torna domani')).toBeVisible();
    // A failed request must not look like an empty list.
    await expect(shown.getByText(none)).toHaveCount(0);
    await shown.getByRole('button', { name: 'Riprova' }).click();
    await expect(shown.getByText('Torna domani')).toHaveCount(0);
    await expect(shown.getByRole('button').last()).toBeVisible();

    if (tab === 'order') {
      // For the orders an empty answer has to be planned for this box. The other tabs get theirs
      // from the service itself.
      await service.answer({ path: `summary/sp-order-count/${KINDERGARTEN}`, status: 200, body: [] });
    }
    const late = await hold(page, `**/${path.replace('*', String(TRAINING))}*`);
    await goTo(TRAINING);
    await expect(page.getByRole('heading', { name: 'Formazione Kestrano' })).toBeVisible();
    // Makes sure that the first box is still loading when the page moves on to the next one.
    await expect(shown.locator('[role=progressbar], [aria-busy=true]')).toBeVisible();
    await goTo(KINDERGARTEN);
    await expect(shown.getByText(none)).toBeVisible();
    // The response for the box that was left arrives last, and must not replace what the present
    // box shows.
    await late();
    await expect(shown.getByText(none)).toBeVisible();
  });
}

test("opens a seller's orders on the seller's own page", async ({ page }) => {
  await enter(page, 'anna', `context/${ACADEMY}/courses/order`);
  await page.getByRole('button', { name: /Accademia del legno.*Gestisci ordini/ }).click();
  await expect(page).toHaveURL(/service-provider\/\d+\/kestrano\/orders/);
});
