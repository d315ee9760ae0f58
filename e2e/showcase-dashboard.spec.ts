/*
 * Checks which actions the showcase's summary card offers, that they start what they name, and how
 * its switch changes the brand. The offer varies with the open box and the brand, and for the tour
 * also with the settings and the user's id in the chat, which a test alters before the page reads
 * them. The last test arranges two responses in a fixed order, to see that an earlier choice
 * doesn't override a later one.
 */
import type { Page } from '@playwright/test';

import { enter, expect, waitForShowcase, test } from './fixtures';

const cardsOf = (page: Page) => page.locator('vn-vontrel-summary-info').getByRole('button');
const inBox = (id: number) => `../development/context/${id}/showcase`;

test("offers actions that fit the brand, the open box and the user's rights", async ({ page }) => {
  // The lists are compared whole and in order, so an additional card fails as well. The last two
  // boxes offer no way to create anything.
  const places = [
    { address: inBox(1), cards: ['Crea un nuovo Oxel', 'Scrivi un messaggio'] },
    { address: inBox(5), cards: ["Crea un'Academy", 'Trova corsi'] },
    { address: inBox(101), cards: ['Crea un Contesto', 'Scrivi un messaggio'] },
    { address: inBox(301), cards: ['Scrivi un messaggio'] },
    { address: inBox(1502), cards: ['Scrivi un messaggio'] },
  ];
  await enter(page, 'anna');
  for (const { address, cards } of places) {
    await page.goto(address);
    await expect(cardsOf(page)).toHaveText(cards);
  }
  const nothing = page.locator('vn-app-empty-notification');
  // The page is still in box 1502, where the empty notice has no button; in box 101 it has one
  // that opens the same dialog as the card.
  await expect(nothing.getByRole('button')).toHaveCount(0);
  await page.goto(inBox(101));
  await nothing.getByRole('button', { name: 'Crea un Contesto' }).click();
  await expect(page.getByRole('dialog', { name: 'Crea un nuovo Contesto' })).toBeVisible();
});

test('each card starts the action that it names', async ({ page, context }) => {
  const start = (name: string) => cardsOf(page).getByText(name).click();
  const dialog = page.getByRole('dialog');
  const expectDialog = async (name: string, heading: string) => {
    await start(name);
    await expect(dialog.getByRole('heading', { name: heading })).toBeVisible();
    await dialog.getByRole('button', { name: 'Chiudi' }).click();
    // The dialog must be gone before the next card is clicked, because the locator would match an
    // old one as well as a new one.
    await expect(dialog).toHaveCount(0);
  };

  await enter(page, 'anna', inBox(101));
  await expectDialog('Crea un Contesto', 'Crea un nuovo Contesto');
  await expectDialog('Scrivi un messaggio', 'Scrivi un messaggio');
  // Oxels and Academies are never created inside the open box.
  await page.goto(inBox(1));
  await waitForShowcase(page);
  await expectDialog('Crea un nuovo Oxel', 'Crea un nuovo Oxel');
  await page.goto('../development/showcase?cluster=kestrano');
  await waitForShowcase(page);
  await expectDialog("Crea un'Academy", 'Crea una nuova Academy');

  await context.route(/\/store\//, (route) => route.fulfill({ body: 'Corsi' }));
  // Both start together, so that the listener is in place before the click can open the tab.
  const [store] = await Promise.all([context.waitForEvent('page'), start('Trova corsi')]);
  await expect(store).toHaveURL(/\/store\//);
});

test('offers the tour of the client only if one is configured', async ({ page }) => {
  await page.addInitScript(() => {
    const commands: unknown[][] = [];
    // Records the arguments of each call to the chat as one entry, such as ['startTour', 'giro'],
    // which can be read back from the window.
    Object.assign(window, { commands, Intercom: (...command: unknown[]) => commands.push(command) });
  });
  let tours = {};
  // Fetches the served settings and appends its own. `tours` is read again at each request, so
  // assigning it later takes effect with the next reload.
  await page.route('**/settings.js', async (route) => {
    const response = await route.fetch();
    const settings = JSON.stringify({ INTERCOM_CODE: 'chat', APP_TOUR: tours });
    await route.fulfill({
      response,
      body: `${await response.text()} Object.assign(vontrelSettings, ${settings})`,
    });
  });
  await enter(page, 'anna');
  // Only users with an id in the chat get the tour.
  await page.evaluate(() => {
    const user = JSON.parse(localStorage['cached_user']);
    localStorage['cached_user'] = JSON.stringify({ ...user, intercom_id: 'anna' });
  });
  await page.goto(inBox(1));
  await waitForShowcase(page);
  await expect(page.getByRole('button', { name: 'Aiuto' })).toBeVisible();
  await expect(cardsOf(page)).toHaveText(['Crea un nuovo Oxel', 'Scrivi un messaggio']);

  tours = { it: 'giro', en: 'tour' };
  await page.reload();
  await waitForShowcase(page);
  await cardsOf(page).getByText("Scopri l'app").click();
  const lastCommand = () =>
    page.evaluate(() => (window as unknown as { commands: unknown[][] }).commands.at(-1));
  expect(await lastCommand()).toEqual(['startTour', 'giro']);
  // The steps of the tour point to these elements.
  for (const step of ['#explore-oxels', '#onboarding-navigate-desk', '.onboarding-people']) {
    // The first character tells an id from a class and moves to the front: '#explore-oxels'
    // becomes '#vn-intercom-step-explore-oxels'.
    await expect(page.locator(`${step[0]}vn-intercom-step-${step.slice(1)}`)).toBeVisible();
  }
});

test('changing the brand inside a box opens its dashboard, and Back returns to the box', async ({ page }) => {
  await enter(page, 'anna', inBox(1));
  const brand = page.locator('vn-vontrel-summary-cluster-switch').getByRole('button');
  await brand.click();
  await page.getByRole('menuitemradio', { name: 'Studio Moretti' }).click();
  await expect(page).toHaveURL(/\/development\/\?cluster=pallido&org=22$/);
  await expect(page.getByRole('main').getByText('Studio Moretti').first()).toBeVisible();
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'pld');
  await page.goBack();
  await expect(brand).toHaveText(/Vontrel/);
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'vontrel');
});

test("a refused or late choice of organization doesn't leave the open box", async ({ page, service }) => {
  const choose = async (name: string) => {
    await page.locator('vn-vontrel-summary-cluster-switch').getByRole('button').click();
    await page.getByRole('menuitemradio', { name }).click();
  };
  await service.answer({ path: 'organization/21', refuse: { error: 'Non ne fai più parte.' } });
  await enter(page, 'anna', inBox(1));
  await choose('Ferri Legno');
  await expect(page.getByRole('alertdialog')).toContainText('Non ne fai più parte.');
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(page).toHaveURL(/context\/1\/showcase$/);

  // The organization's response arrives after another box was requested, but before that box has opened.
  const late = page.waitForResponse(/organization\/22$/);
  // Holds the organization's request until the address has changed to box 106, which the click on
  // the link below brings about.
  await page.route(/organization\/22$/, async (route) => {
    await page.waitForURL(/context\/106/);
    await route.continue();
  });
  await page.route('**/place/update', async (route) => {
    // Requests with 'get-this', which open a box, wait for the organization's response; for others
    // the expression is falsy and they go on at once. So the order is choice, link, organization,
    // box, and the box must win.
    await (route.request().postData()?.includes('get-this') && late);
    await route.continue();
  });
  await choose('Studio Moretti');
  await page.locator('vn-context').getByRole('link').click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Raccontare il lavoro');
  await expect(page).toHaveURL(/context\/106\/showcase$/);
});
