import { enter, expect, press, reach, test } from './fixtures';
import { rows } from './training';

/**
 * Path of the API log in the box "Corso antincendio". The log has three pages. Bruno manages the courses of this box,
 * but may not edit the box itself.
 */
const LOG = 'context/501/certificate-bi/api';
const REQUEST = 'kmxdata/courses-api-log';

test("lists people whom an API request named but the registry doesn't know, newest first and in pages", async ({
  page,
  service,
}) => {
  await service.answer({ path: REQUEST, times: 1, refuse: { error: 'Registro chiuso' } });
  await enter(page, 'anna', LOG);
  await expect(page.getByText('Registro chiuso')).toBeVisible();
  await press(page.getByRole('button', { name: 'Riprova' }));
  await expect(rows(page)).toHaveCount(50);
  const first = rows(page).first();
  await expect(first).toContainText('90130');

  // The row has room for only some of the 40 people; scrolling shows the rest, by keyboard as well.
  const people = first.getByRole('list');
  await expect(people.getByRole('listitem')).toHaveCount(40);
  await reach(people);
  await page.keyboard.press('End');
  await expect(people.getByRole('listitem').last()).toBeInViewport();
  await expect(rows(page).nth(1).getByRole('list')).not.toHaveAttribute('tabindex');

  await press(page.getByRole('button', { name: 'Pagina successiva' }));
  await expect(first).toContainText('90080');
  await press(page.getByRole('button', { name: 'Id', exact: true }), 'Shift+Tab');
  await expect(first).toContainText('90001');
  await page.reload();
  await expect(first).toContainText('90001');
  const asked = (await service.requests(REQUEST)).map(({ query }) => query);
  expect(asked.map(({ order, page }) => `${order} ${page}`)).toEqual([
    'desc 1',
    'desc 1',
    'desc 2',
    'asc 1',
    'asc 1',
  ]);

  await press(page.getByRole('button', { name: 'Pagina successiva' }));
  await expect(first).toContainText('90051');
  await page.getByLabel('Categoria di documenti').selectOption({ index: 2 });
  await expect(first).toContainText('90001');
});

test('denies access to users who may not edit the box, without requesting the log', async ({
  page,
  service,
}) => {
  await enter(page, 'bruno', LOG);
  await expect(page.getByRole('heading', { name: 'Accesso negato' })).toBeVisible();
  expect(await service.requests(REQUEST)).toEqual([]);
});
