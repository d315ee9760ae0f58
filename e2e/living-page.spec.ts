/*
 * Drives a list of people and a page of tasks with tabs in a browser and compares what is shown,
 * the URL and the requests that the service has received. Both tests first let the page settle,
 * then mark the element of the view and keep the requests so far in `before`. Later steps can so
 * prove that the element was kept and how many requests they caused. A reload ends this phase, as
 * it drops the mark, and the remaining steps check what survives it.
 */
import type { Page } from '@playwright/test';

import { Service, enter, expect, test } from './fixtures';

/** Id of the box "Ferri Arredi". */
const BOX = 1;

const main = (page: Page) => page.getByRole('main');
const people = (page: Page) => main(page).locator('vn-person');
/** Paths of all requests so far, except those for the messages beside the page. */
const asked = async (service: Service) =>
  (await service.requests(/./)).map(({ path }) => path).filter((path) => !path.startsWith('message'));

/** Marks an element of the page. The mark is gone if the page is rendered anew. */
const mark = (page: Page, view: string) =>
  page.locator(view).evaluate((element) => element.setAttribute('data-same', ''));

test('searching or changing the page of a list sends one request, updates the URL, and Back undoes it', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${BOX}/people`);
  await expect(people(page)).toHaveCount(10);
  await mark(page, 'vn-people-app');
  const names = await people(page).allInnerTexts();
  const search = main(page).getByRole('combobox', { name: 'Cerca Persone' });
  await expect(page.locator('vn-message').first()).toBeVisible();
  const before = await asked(service);

  await search.fill('marta');
  await search.press('Enter');
  await expect(people(page)).toHaveCount(1);
  await expect(page).toHaveURL(/people\?q=marta$/);
  // The single result is already shown, so the last path belongs to the search. Comparing the
  // whole list then rules out a second request.
  const question = (await asked(service)).at(-1)!;
  expect(await asked(service)).toEqual([...before, question]);

  await page.goBack();
  await expect(people(page)).toHaveCount(10);
  await expect(search).toHaveValue('');
  await main(page).getByRole('button', { name: 'Pagina successiva' }).click();
  await expect(page).toHaveURL(/people\?page=2$/);
  await expect(people(page).first()).not.toHaveText(names[0]);
  const second = await people(page).allInnerTexts();
  // Only paths are compared, without their parameters. The search, Back and the second page
  // therefore add the same path three times, one request for each.
  expect(await asked(service)).toEqual([...before, question, question, question]);
  await expect(page.locator('vn-people-app[data-same]')).toBeVisible();

  await page.reload();
  await expect(people(page).first()).toHaveText(second[0]);
  await expect(main(page).locator('[aria-current=page]').getByText('2')).toBeVisible();
  await page.goBack();
  await expect(people(page).first()).toHaveText(names[0]);
});

test('each tab has a URL, and keeps its search and filters without loading again', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${BOX}/tasks?expired=yes&q=a`);
  const tasks = main(page).locator('vn-task-details');
  const tab = (name: string) => page.getByRole('tab', { name, exact: true });
  await expect(page.getByRole('button', { name: 'Scaduto', pressed: true })).toBeVisible();
  await expect(tasks.filter({ hasNotText: 'Scaduto' })).toHaveCount(0);
  await expect(page.locator('vn-message').first()).toBeVisible();
  await mark(page, 'vn-tasks');
  const before = await asked(service);

  await tab('Task Scheduler').click();
  await expect(page).toHaveURL(/tasks\/scheduler$/);
  await expect(tasks.first()).toBeHidden();
  await tab('Tasks').click();
  // The URL of the other tab had no parameters, so the search and the filter must come from what
  // the page has remembered.
  await expect(page).toHaveURL(/tasks\?expired=yes&q=a$/);
  await expect(tasks.first()).toBeVisible();
  await page.goBack();
  await expect(tab('Task Scheduler')).toHaveAttribute('aria-selected', 'true');
  await expect(page.locator('vn-tasks[data-same]')).toBeVisible();
  expect(await asked(service)).toEqual(before);

  await page.reload();
  await expect(tab('Task Scheduler')).toHaveAttribute('aria-selected', 'true');
  // Reloading at the scheduler's URL, which has no parameters, forgets the search and the filter.
  // The tab then opens with ten tasks.
  await tab('Tasks').click();
  await expect(tasks).toHaveCount(10);
});
