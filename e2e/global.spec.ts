/*
 * Tests the list of expiring documents by comparing the filters on the screen with the queries
 * that the service has received. In the first test, `asked` returns the query of the latest
 * request, and is polled after each choice until the client has caught up; the URL then has to
 * give the same list in another browser page. The second test lets the list and its filters fail
 * once, and opens an empty list.
 */
import type { Page } from '@playwright/test';

import { enter, expect, press, reach, test } from './fixtures';
import { rows } from './training';

const GLOBAL = 'context/501/kelto-global';
/**
 * The Swedish format is year-month-day, as in the URL. The time zone counts near midnight: at
 * 23:30 UTC on 31 May it is already 1 June in Rome.
 */
const today = () => new Date().toLocaleDateString('sv', { timeZone: 'Europe/Rome' });

const filter = (page: Page, name: string) => page.getByRole('combobox', { name, exact: true });
const firstDay = (page: Page) => page.getByRole('textbox', { name: 'In scadenza dal' });

test('filters expiring documents by kind, category and day, and a shared link shows the same', async ({
  page,
  elsewhere,
  service,
}) => {
  const asked = async () => {
    const { kelto_type, doc_cat_type, expiry_on, page } = (
      await service.requests('kmxdata/report/global')
    ).at(-1)!.query;
    // A missing parameter is undefined, which `toEqual` ignores. So an expected `{ expiry_on, page
    // }` also says that no other filter of these was sent.
    return { kelto_type, doc_cat_type, expiry_on, page };
  };
  await enter(page, 'anna', GLOBAL);
  await expect(rows(page)).toHaveCount(25);
  expect(await asked()).toEqual({ expiry_on: today(), page: '1' });

  await filter(page, 'Tipo').selectOption('Persone');
  await filter(page, 'Categoria di documenti').selectOption({ index: 1 });
  await expect.poll(asked).toMatchObject({ kelto_type: 'Persone', doc_cat_type: '1', expiry_on: today() });
  await filter(page, 'Tipo').selectOption("Opere d'arte");
  // Another kind drops the category chosen before, both from the request and from the field.
  await expect.poll(asked).toEqual({ kelto_type: "Opere d'arte", expiry_on: today(), page: '1' });
  await expect(filter(page, 'Categoria di documenti')).toHaveValue('');
  await filter(page, 'Tipo').selectOption('Tutti');
  await expect.poll(asked).toEqual({ expiry_on: today(), page: '1' });

  // Choosing today explicitly puts the date into the URL, so that it still means that day tomorrow.
  await firstDay(page).fill(today());
  // Today was the default already, so `asked` couldn't tell this request from the one before. Its
  // response is awaited below, so that it is included in the count `before`.
  const next = page.waitForRequest(/report\/global/);
  await firstDay(page).press('Enter');
  await expect(page).toHaveURL(new RegExp(`expiry_on=${today()}`));
  await (await next).response();

  // The date is typed by keyboard, and requested only when it is complete.
  await reach(firstDay(page));
  const before = (await service.requests('kmxdata/report/global')).length;
  await page.keyboard.press('ControlOrMeta+a');
  await page.keyboard.type('05/03/2027');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/expiry_on=2027-03-05/);
  await expect.poll(asked).toEqual({ expiry_on: '2027-03-05', page: '1' });
  // One more request for ten typed characters: the unfinished dates have caused none.
  expect(await service.requests('kmxdata/report/global')).toHaveLength(before + 1);

  await press(page.getByRole('button', { name: 'Svuota: In scadenza dal' }));
  await expect.poll(asked).toEqual({ page: '1' });
  await press(page.getByRole('button', { name: 'Pagina successiva' }));
  await expect.poll(asked).toEqual({ page: '2' });
  await expect(page.getByText('Pagina 2/')).toBeVisible();
  await expect(rows(page)).toHaveCount(25);
  const shown = await rows(page).allInnerTexts();
  await enter(elsewhere, 'anna', page.url());
  await page.reload();
  for (const each of [page, elsewhere]) {
    await expect.poll(() => rows(each).allInnerTexts()).toEqual(shown);
    await expect(firstDay(each)).toHaveValue('');
  }
  // The last two steps were clearing the day and turning the page. Undoing both leads back to 5
  // March; the reload has added no entry.
  await page.goBack();
  await page.goBack();
  await expect(firstDay(page)).toHaveValue('05 marzo 2027');
});

test('retries the list and filters after a failure, and stays usable without any document', async ({
  page,
  elsewhere,
  service,
}) => {
  await service.answer({ path: 'kmxdata/report/global', status: 500, times: 1 });
  await service.answer({
    path: 'kmxdata/report/filter-options/global',
    refuse: { error: 'Torna domani' },
    times: 1,
  });
  await enter(page, 'anna', `${GLOBAL}?kelto_type=Persone&doc_cat_type=1`);
  await expect(page.getByText('Torna domani')).toBeVisible();
  await expect(filter(page, 'Tipo')).toHaveValue('Persone');
  // A list that failed to load must not claim to be empty.
  await expect(page.getByText('Nessun')).toHaveCount(0);
  const retry = page.getByRole('button', { name: 'Riprova' });
  await retry.first().click();
  // The list and the filters have a button each. Once one is left, `retry` is unambiguous and can
  // be clicked without `first()`.
  await expect(retry).toHaveCount(1);
  await retry.click();
  await expect(rows(page).first()).toBeVisible();
  await expect(filter(page, 'Categoria di documenti')).toHaveValue('1');

  await enter(elsewhere, 'carla', GLOBAL);
  await expect(elsewhere.getByText('No data at the moment')).toBeVisible();
  await expect(filter(elsewhere, 'Type')).toBeVisible();
});
