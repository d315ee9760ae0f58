/*
 * Exercises the page of one shop in a browser, with two tests that share its address and the label
 * of its head count. The first follows the table of document types through sorting, paging and a
 * reload, then goes from one figure down to its documents and a file. The second makes single
 * requests fail, retries them, and opens the same address as another user.
 */
import { dialog, enter, expect, press, test } from './fixtures';
import { rows } from './training';

const SHOP = 'context/501/shop-bi';
const total = 'Persone in questo negozio:';

test('a shop sees which document types are below their target, and the documents behind a figure', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', SHOP);
  await expect(page.getByRole('heading', { name: /^Negozio Kmxdata \(.+ - BG01\)$/ })).toBeVisible();
  await expect(page.getByText(total)).toHaveText(/: [1-9]\d*$/);
  await expect(rows(page)).toHaveCount(20);

  await page.getByRole('button', { name: 'Copertura attuale' }).click();
  await press(page.getByRole('button', { name: 'Copertura attuale' }));
  await press(page.getByRole('button', { name: 'Pagina successiva' }));
  // Pages hold 20 rows, so the second one has to begin with number 21.
  await expect(rows(page).first()).toContainText(/^\s*21\b/);
  // The rows of page two are compared again after the reload, which shows that page and order
  // survive it.
  const shown = await rows(page).allInnerTexts();
  await page.reload();
  await expect(rows(page)).toHaveText(
    shown.map((text) => text.trim()),
    { useInnerText: true },
  );

  await page.getByRole('button', { name: 'Prima pagina' }).click();
  await expect(rows(page).first()).toContainText(/^\s*1\b/);
  for (const text of await rows(page).allInnerTexts()) {
    // A row without a second percentage gets a target of 0 and so can't be below it. With 40% and
    // 60% the notice must be there, since 60 > 40; with 80% alone it must not, since 0 > 80 is
    // false.
    const [actual, wanted = 0] = [...text.matchAll(/(\d+)%/g)].map(([, figure]) => Number(figure));
    expect(text.includes("sotto l'obiettivo"), text).toBe(wanted > actual);
  }

  await page.getByRole('button', { name: 'Titolo del corso' }).click();
  await expect(rows(page).first()).toContainText('Affettatrice');
  const address = page.url();
  await press(page.getByRole('button', { name: 'Vedi i documenti: Formazione specifica, rischio basso' }));
  const documents = dialog(page).locator('tbody tr');
  await expect(documents.first()).toBeVisible();
  await press(dialog(page).getByRole('button', { name: 'Scade il' }));
  await expect(documents.first()).toContainText('SCADUTO');
  expect(page.url()).toBe(address);
  // Waits before the click, or the new tab could open unnoticed.
  const opened = page.context().waitForEvent('page');
  const view = dialog(page).getByRole('button', { name: /^Vedi: / });
  await view.first().click();
  await (await opened).close();
  const asked = () => service.requests(/kmxdata\/certificates\/\d+\/file/);
  await expect.poll(async () => (await asked())[0]?.status).toBe(200);
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
});

test('a failed request shows an error instead of a figure, and users without access read why', async ({
  page,
  elsewhere,
  service,
}) => {
  // Fails once, so that the same request can succeed when it is retried.
  await service.answer({ path: 'kmxdata/*/shop-coverage', status: 500, times: 1 });
  await enter(page, 'anna', SHOP);
  const retry = page.getByRole('button', { name: 'Riprova' });
  await expect(retry).toBeVisible();
  await expect(page.getByText(total)).toHaveCount(0);
  await expect(page.getByText('Nessun dato')).toHaveCount(0);
  await press(retry);
  await expect(page.getByText(total)).toBeVisible();

  await service.answer({ path: 'kmxdata/certificates', refuse: { error: 'Torna domani' }, times: 1 });
  await page
    .getByRole('button', { name: /^Vedi i documenti/ })
    .first()
    .click();
  await expect(dialog(page)).toContainText('Torna domani');
  await press(dialog(page).getByRole('button', { name: 'Riprova' }));
  await expect(dialog(page).locator('tbody tr').first()).toBeVisible();

  await enter(elsewhere, 'carla', SHOP);
  await expect(elsewhere.getByText('No data')).toBeVisible();
});
