/*
 * Tests the client as it runs on a phone. The phone is a page of the local service with its own
 * buttons, and the client sits in a frame inside it, so the tests use page for what the phone does
 * and app for what the user does in the client. The hook before each test opens that page and sets
 * app, which the helpers and tests then share. Some tests pause the client, let another user's
 * session act meanwhile, and check what appears once it is back.
 */
import type { FrameLocator, Page } from '@playwright/test';

import { test } from './callers';
import { expect, openUserMenu, signOut } from './fixtures';

/**
 * Id of the context "Cucina famiglia Rossi", which lies in "Commesse" in "Ferri Arredi". Anna and Bruno are members.
 */
const BOX = 110;
/** Id of the context "Raccontare il lavoro". Anna and Carla are members. */
const CLASS = 106;

/** The client inside the phone that the local service simulates. The page around it has the phone's buttons. */
let app: FrameLocator;

// Each test has a page of its own, so app has to be set anew. It only describes how to find the
// frame, and therefore still works after a reload.
test.beforeEach(async ({ page, service }) => {
  await page.goto(`${service.address}/phone/`);
  app = page.frameLocator('#app');
});

async function signIn(page: Page, name: string): Promise<void> {
  await app.getByLabel('La tua email').fill(`${name}@vontrel.example`);
  await app.getByLabel('La tua password').fill('demo');
  await page.keyboard.press('Enter');
  // The greeting may be Italian or English, and case is ignored because the name is passed in
  // lower case. Waiting for it means that the user is signed in when this returns.
  await expect(app.getByRole('heading', { name: new RegExp(`(Ciao|Hello), ${name}`, 'i') })).toBeVisible();
}

const pause = (page: Page) => page.getByRole('button', { name: 'Home' }).click();
const resume = (page: Page) => page.getByRole('button', { name: 'Vontrel', exact: true }).click();

test('shows a push before signing in, and opens its message when tapped', async ({
  page,
  service,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await page.getByLabel('Message', { exact: true }).fill('Per <b>chi</b> legge');
  await page.getByRole('button', { name: 'Push' }).click();
  // The text is searched with its tags, so the push must show them as plain characters and not as
  // bold text.
  const push = app.getByText('Per <b>chi</b> legge');
  await expect(push).toBeVisible();
  await signIn(page, 'anna');
  // The push may have been for another user, so it is removed.
  await expect(push).toHaveCount(0);

  await app.locator('html').evaluate(() => location.assign('#/context/2?message=true'));
  await expect(app.getByRole('main', { name: 'Messaggi' }).getByRole('listitem').first()).toBeVisible();
  await bruno.write(BOX, 'Mentre leggi');
  await expect(app.getByText('Mentre leggi')).toHaveCount(1);
  // No notice appears for a message in the open list.
  await expect(app.getByRole('button', { name: 'Vedi nuovi messaggi' })).toBeHidden();
  await pause(page);
  await bruno.write(BOX, 'Mentre dormi');
  await page.getByRole('button', { name: 'Mentre dormi' }).click();
  await expect(app.getByText('Mentre dormi')).toHaveCount(1);

  await signOut(app);
  await signIn(page, 'bruno');
  // Gives an array with the newest body, or an empty one. The newest sign-in is Bruno's and the
  // newest sign-out Anna's, so the comparison checks that her sign-out named the same registration
  // that his sign-in uses.
  const lastBody = async (path: string) => (await service.requests(path)).map(({ body }) => body).slice(-1);
  const [{ registration_id }] = await lastBody('login-mobile');
  expect(registration_id).toBeTruthy();
  expect(await lastBody('logout')).toEqual([
    { user_id: expect.any(Number), registration_id, phonegap: 'yes' },
  ]);
});

test('shows new messages and invitations after a pause', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  await signIn(page, 'carla');
  const bell = app.getByRole('banner').getByText('new invitations');
  await expect(app.getByRole('button', { name: 'Create', exact: true })).toBeVisible();
  await pause(page);
  const ask = () => fetch('/server/web/clusters').then(String, () => 'broken');
  // The request runs in the client's frame, the second one of the page. Its failure shows that the
  // paused phone is offline, so what is sent next can't arrive before it resumes.
  expect(await page.frames()[1].evaluate(ask)).toBe('broken');
  await anna.write(CLASS, 'Domani si comincia alle nove');
  const to_mail = [{ email: 'carla@vontrel.example', name: 'Carla', image: false }];
  await anna.ask('POST', 'context/2/invitations', { groupid: '21', to_mail });
  await expect(bell).toHaveCount(0);

  await resume(page);
  await expect(bell).toBeVisible();
  const news = app.getByRole('dialog').getByText('new messages');
  await openUserMenu(app);
  await expect(news).toBeVisible();
  await page.keyboard.press('Escape');
  await app.getByRole('navigation').getByRole('link', { name: 'Messages' }).click();
  await expect(app.getByRole('listitem').filter({ hasText: 'Domani si comincia alle nove' })).toBeVisible();
  await openUserMenu(app);
  await expect(news).toBeHidden();
});

test('a phone paused before its live channel has connected connects when it resumes', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await page.route(/\/pusher-/, (route) => route.abort(), { times: 1 });
  // Waiting for the failure starts before the sign-in that causes it, since the event could
  // otherwise pass unnoticed. Only the first request is aborted, so a later attempt can succeed.
  const broken = page.waitForEvent('requestfailed', (request) => request.url().includes('/pusher-'));
  await signIn(page, 'bruno');
  await broken;
  await pause(page);
  await resume(page);
  await app.getByRole('navigation').getByRole('link', { name: 'Messaggi' }).click();
  // The list has to be loaded before Anna writes. Otherwise the message could come with the list,
  // and the notice would prove nothing about the live channel.
  await expect(app.getByRole('listitem').first()).toBeVisible();
  await anna.write(BOX, 'Sei sveglio?');
  await expect(app.getByRole('button', { name: 'Vedi nuovi messaggi' })).toBeVisible();
});

test('registers for pushes once per start', async ({ page, service }) => {
  const registrations = async () => (await service.requests('firebase')).length;
  await signIn(page, 'anna');
  await expect.poll(registrations).toBe(1);
  await page.reload();
  await expect.poll(registrations).toBe(2);
  await openUserMenu(app);
  expect(await registrations()).toBe(2);
});

test('repeats a failed sign-out, so that the phone gets no more pushes', async ({ page, service }) => {
  // The clock is replaced before the sign-out can start a timer, so that ten seconds can pass at
  // once further down.
  await page.clock.install();
  await signIn(page, 'anna');
  // Aborted requests never reach the service, so the one sign-out counted at the end is the
  // repeat.
  await page.route('**/logout', (route) => route.abort());
  await signOut(app);
  await expect(app.getByLabel('La tua email')).toBeVisible();
  await page.unrouteAll();
  await page.clock.runFor(10_000);
  await expect.poll(() => service.requests('logout')).toHaveLength(1);
});

test('the first sign-in opens the onboarding outside the app, and the app shows the dashboard', async ({
  page,
}) => {
  await signIn(page, 'elena');
  const opened = page.getByRole('list', { name: 'Opened outside the app' }).getByRole('link');
  await expect(opened).toHaveAttribute('href', /^https:.*\/signup\/#\/create-organization\?t=\d+$/);
});

test('opens links to other sites outside the app, and stays on its page', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  const link = 'https://drive.example/misure';
  await anna.write(BOX, 'Ecco le misure', 'files', { type: 'weblink', link, filename: 'Misure' });
  const outside = page.getByRole('list', { name: 'Opened outside the app' }).getByRole('link');
  // The function runs in the browser and can't see the test's variables, so the address goes in as
  // an argument. The first parameter is the element and isn't used.
  const open = (address: string) => app.locator('html').evaluate((_, to) => location.assign(to), address);
  await signIn(page, 'bruno');

  // A dialog with messages closes when one of its links opens another page of the client, but not for external links.
  await open(`#/context/${BOX}?message=true`);
  await app.getByRole('listitem').getByRole('button', { name: 'Anna Ferri' }).first().click();
  const dialog = app.getByRole('dialog');
  // A toast may announce the same message inside the dialog.
  const message = dialog.locator('vn-message', { hasText: 'Ecco le misure' });
  await message.getByRole('link', { name: 'Misure' }).click();
  await expect(outside).toHaveText(['drive.example/misure']);
  await expect(message).toBeVisible();
  await message.getByRole('link', { name: /Cucina/ }).click();
  await expect(dialog).toBeHidden();
  await expect(outside).toHaveCount(1);

  // Links in a menu open outside of the app, too.
  await open('#/context/501/certificate-bi');
  await app.getByRole('combobox', { name: 'Categoria' }).selectOption('Antincendio ed emergenze');
  await app.getByRole('main').getByRole('button', { name: 'Report' }).click();
  await app.getByRole('button', { name: 'Genera PDF' }).click();
  const report = app.getByRole('link', { name: 'Apri PDF' });
  // One link was opened above, so the two clicks have to bring the list to two and then three, and
  // the link in the menu must stay usable after the first.
  for (const times of [2, 3]) {
    await report.click();
    await expect(outside).toHaveCount(times);
  }
  await expect(report).toBeVisible();
});

test("remembers the last user's login, and forgets it when unticked", async ({ page }) => {
  await signIn(page, 'anna');
  const stored = () => app.locator('html').evaluate(() => JSON.stringify(localStorage));
  // The password must not be readable in the storage, although the form is filled with it again
  // after signing out.
  expect(await stored()).not.toContain('demo');
  await signOut(app);
  await expect(app.getByLabel('La tua email')).toHaveValue('anna@vontrel.example');
  await expect(app.getByLabel('La tua password')).toHaveValue('demo');
  const open = (address: string) => app.locator('html').evaluate((_, to) => location.assign(to), address);
  // An address that comes with a link replaces the remembered one, and the remembered password
  // must go too, or it would be paired with another user's login.
  await open('#/verify-email/nicola@vontrel.example/demo');
  await expect(app.getByLabel('La tua email')).toHaveValue('nicola@vontrel.example');
  await expect(app.getByLabel('La tua password')).toHaveValue('');
  await open('#/public/login');
  await app.getByRole('checkbox', { name: 'Ricordami' }).uncheck();
  expect(await stored()).not.toContain('loginUsername');
});
