/*
 * Checks the upper part of the start page: the switch between brands and organizations, the
 * figures and warnings of the plan, and the orders. Most tests enter as a user, make a choice with
 * `choose` and compare the label of the switch, the theme and the URL, which have to agree.
 * Several delay or hold responses to let a later action overtake an earlier one, and then check
 * that the late response changes nothing. `plan` builds the reply that sets how full a plan is.
 */
import type { Page } from '@playwright/test';

import { enter, expect, hold, test } from './fixtures';

const GIGABYTE = 1024 ** 3;

/**
 * Takes gigabytes and returns bytes. `plan(7)` gives a `used_space` of 7 × 1024³ = 7516192768 out
 * of 20 GB, and `plan(20)` fills the space exactly.
 */
const plan = (used: number) => ({
  quota: { used_space: used * GIGABYTE, allowed_space: 20 * GIGABYTE, used_members: 3, allowed_members: 10 },
});

/**
 * The name is matched as a part, so the button is found whichever brand or organization follows
 * the colon.
 */
const switchOf = (page: Page) =>
  page.getByRole('main').getByRole('button', { name: 'Cambia marchio o organizzazione' });

async function choose(page: Page, name: string): Promise<void> {
  await switchOf(page).click();
  await page.getByRole('menuitemradio', { name }).click();
}

test('brand, theme, plan, orders and URL match the chosen organization, also after Back and reload', async ({
  page,
  service,
}) => {
  await service.answer({ path: 'cluster/vontrel/user-resources', status: 200, body: plan(7) });
  await service.answer({ path: 'organization/22/resources', status: 200, body: plan(4) });
  await enter(page, 'anna');
  const main = page.getByRole('main');

  // Compares everything that depends on the choice in one go. An empty `used` stands for no plan
  // figures: `toHaveText([])` passes only if no such text exists. The orders are expected with the
  // theme `ksr` alone.
  const expectTenant = async (name: string, theme: string, used: string, address: RegExp) => {
    await expect(switchOf(page)).toHaveText(`Cambia marchio o organizzazione: ${name}`);
    await expect(page.locator('html')).toHaveAttribute('data-theme', theme);
    await expect(main.getByText(/^\d+ GB$/)).toHaveText(used ? [used, '20 GB'] : []);
    await expect(main.getByRole('heading', { name: 'Ordini' })).toHaveCount(theme === 'ksr' ? 1 : 0);
    await expect(page).toHaveURL(address);
  };
  // The URL of the start page may or may not name the brand: it doesn't on entering, but it may
  // after a choice.
  const atHome = () => expectTenant('Vontrel', 'vontrel', '7 GB', /\/app\/(\?cluster=vontrel)?$/);
  const inKestrano = () => expectTenant('Kestrano', 'ksr', '', /\?cluster=kestrano$/);
  const inOrganization = () =>
    expectTenant('Pallido Studio Moretti', 'pld', '4 GB', /\?cluster=pallido&org=22$/);

  await atHome();
  await choose(page, 'Kestrano');
  await inKestrano();
  await choose(page, 'Studio Moretti');
  await inOrganization();
  await page.reload();
  await inOrganization();

  // Opens a box of another brand and comes back.
  await main.getByRole('link', { name: 'Ferri Arredi', exact: true }).click();
  await expect(page.locator('html')).toHaveAttribute('data-theme', 'vontrel');
  await page.goBack();
  await inOrganization();
  // Goes back through the history in reverse order: box, organization, Kestrano, start. The reload
  // has added no entry of its own.
  await page.goBack();
  await inKestrano();
  await page.goBack();
  await atHome();
});

test('choosing an organization that the service refuses shows the error and keeps the previous choice', async ({
  page,
  service,
}) => {
  await enter(page, 'anna');
  await service.answer({ path: 'organization/21', refuse: { error: 'Non ne fai più parte.' } });
  await service.answer({ path: 'organization/22', delay: 2000 });
  // Listens before the choice is made. The `$` keeps the request for `organization/22/resources`
  // from ending the wait too early.
  const late = page.waitForResponse(/organization\/22$/);
  await choose(page, 'Studio Moretti');
  // Replaces the first choice while its response is still 2 seconds away. The refusal of this one
  // arrives first.
  await choose(page, 'Ferri Legno');
  await expect(page.getByText('Non ne fai più parte.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).click();
  // The response to the abandoned choice must neither show an error nor switch the organization.
  await late;
  await choose(page, 'Vontrel');
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(switchOf(page)).toHaveText(/: Vontrel/);
  // Nothing of either organization is left in the URL.
  await expect(page).toHaveURL(/\/app\/$/);
});

test("an organization that loads late doesn't close a message being written", async ({ page, service }) => {
  await enter(page, 'anna');
  await service.answer({ path: 'organization/22', delay: 1000 });
  await choose(page, 'Studio Moretti');
  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  const field = page.getByRole('dialog').getByRole('textbox').first();
  await field.fill('Arrivo');
  // The URL changes only when the late organization has arrived. The text is checked after that,
  // not while the response is still pending.
  await expect(page).toHaveURL(/org=22$/);
  await expect(field).toHaveValue('Arrivo');
});

test("an organization that loads late doesn't navigate away from the box opened meanwhile", async ({
  page,
}) => {
  await enter(page, 'anna');
  const organization = await hold(page, '**/organization/22');
  // Requests for `place/update` differ by their action, so only the one that loads the box is
  // held.
  const box = await hold(page, '**/place/update', 'get-this');
  await choose(page, 'Studio Moretti');
  await page.getByRole('main').getByRole('link', { name: 'Ferri Arredi', exact: true }).click();
  // The organization arrives first, while the box is still loading. This is the moment at which it
  // could take over the page.
  await organization();
  await box();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ferri Arredi');
  await expect(page).toHaveURL(/context\/1$/);
  await page.goBack();
  // The abandoned choice has left no trace, so Back leads to the brand from before.
  await expect(switchOf(page)).toHaveText('Cambia marchio o organizzazione: Vontrel');
});

test('users without an organization can create one, even if their list is refused, and Back restores the brand', async ({
  page,
  service,
}) => {
  await service.answer({ path: 'organization/my-list', refuse: { error: 'None' } });
  await enter(page, 'carla');
  const brand = page.getByRole('main').getByRole('button', { name: 'Change brand or organization' });
  await brand.click();
  // The refused list becomes a menu item that shows the error and offers another try, next to the
  // item for creating an organization.
  await expect(page.getByRole('menuitem', { name: 'None Try again' })).toBeVisible();
  await page.getByRole('menuitem', { name: 'Create an Organization' }).click();
  await expect(page).toHaveURL(/create-organization\?cluster=pallido$/);
  await page.goBack();
  await expect(brand).toHaveText(/: Vontrel/);
});

test('warns that the plan is full, what no longer works and who can change the plan', async ({
  page,
  service,
}) => {
  const main = page.getByRole('main');
  const otherPlans = main.getByRole('button', { name: 'Vedi altri piani' });

  await enter(page, 'anna', 'context/11');
  await expect(main.getByText('Lo spazio utilizzato supera quello previsto dal piano')).toBeVisible();
  await expect(otherPlans).toBeVisible();

  await page.goto('context/13');
  await expect(main.getByText('si possono invitare solo ospiti')).toBeVisible();
  await expect(main.getByText('Chiedi al proprietario')).toBeVisible();
  // Checked after the advice to ask the owner has appeared, so the missing button isn't just one
  // that hasn't been drawn yet.
  await expect(otherPlans).toHaveCount(0);

  // Uses exactly the allowed 20 GB. The plan then counts as used up, while the first box above
  // exceeds its plan and gets another text.
  await service.answer({ path: 'cluster/vontrel/user-resources', status: 200, body: plan(20) });
  await page.goto('');
  await expect(main.getByText('Lo spazio del piano è esaurito')).toBeVisible();
  await expect(otherPlans).toBeVisible();
});

test('deleting an Oxel of a full plan removes the warning at once', async ({ page }) => {
  const main = page.getByRole('main');
  const dialog = page.getByRole('dialog');
  const warning = main.getByText('Lo spazio del piano è esaurito');
  await enter(page, 'silvia');
  await expect(warning).toBeVisible();
  await main.getByRole('button', { name: 'Opzioni: Matrimoni 2022' }).click();
  await page.getByRole('menuitem', { name: 'Altre opzioni' }).click();
  await dialog.getByRole('button', { name: 'ELIMINA Matrimoni 2022' }).click();
  await dialog.getByRole('button', { name: 'Sì' }).click();
  // Waits for the new figure first, then checks that the warning has gone with it, all without a
  // reload.
  await expect(main.getByText('15 GB')).toBeVisible();
  await expect(warning).toHaveCount(0);
});

test("shows the user's own orders even if those of the providers fail to load", async ({ page, service }) => {
  // Fails once only, so "Riprova" below gets the orders of the providers.
  await service.answer({ path: 'summary/sp-order-count', status: 500, times: 1 });
  await enter(page, 'anna', '?cluster=kestrano');
  const main = page.getByRole('main');
  const provider = main.getByRole('button', { name: 'Accademia del legno' });
  await expect(main.getByRole('button', { name: /I miei ordini.*In sospeso.*Accettati/ })).toBeVisible();
  await expect(provider).toHaveCount(0);
  await main.getByRole('button', { name: 'Riprova' }).click();
  await expect(provider).toBeVisible();
});
