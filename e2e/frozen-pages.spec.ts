/*
 * Lets the browser freeze pages in its back-forward cache, changes the session or the data
 * meanwhile, and checks what such a page shows on its return. In the looped test, a script in the
 * page reports its first moments to the console, where the test collects them. If a case names a
 * `next` view, these reports must be blank and the draft gone; otherwise Anna finds her draft and
 * the new message. The tests note the key of the history entry before they leave it, since
 * `traverse` needs it for the way back.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { messageText } from './composing';
import { expect, fillDisk, signIn, signOut, signOutAndLose } from './fixtures';

// Without `CHROME_BIN` the path is undefined, and Playwright picks the browser itself. A path such
// as `/opt/chrome-headless-shell` becomes `/opt/chrome`.
test.use({
  launchOptions: {
    // The headless shell can't freeze pages, and Playwright turns that off in every other browser.
    executablePath: process.env['CHROME_BIN']?.replace(/-headless-shell$/, ''),
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
  },
});

/** Id of the context "Cucina famiglia Rossi". Anna and Bruno are members. */
const BOX = 110;

const loginPage = (page: Page) => page.getByRole('heading', { name: 'Accedi con il tuo Account' });
const userMenu = (page: Page, name: string) => page.getByRole('banner').getByRole('button', { name });

/** Goes back to an entry of the history. Does so a moment later, since the browser can't answer calls to a page it leaves. */
const traverse = (page: Page, place: unknown) =>
  page.evaluate(`void setTimeout(() => navigation.traverseTo('${place}'))`);

/** Writes to the console what is visible in a page that was frozen: before the client can react, and in its first frame. */
function watchReturn(): void {
  let [isFrozen, isBack] = [false, false];
  const report = () => {
    const { textContent } = document.elementFromPoint(innerWidth / 2, innerHeight / 2) ?? document.body;
    console.info(`Visible: ${textContent}`);
  };
  const comeBack = () => {
    // Both events below lead here. The first one that finds the page visible clears `isFrozen`, so
    // a return is handled once. After an ordinary load nothing happens, because no `pagehide` has
    // set the flag.
    if (isFrozen && !document.hidden) {
      [isFrozen, isBack] = [false, true];
      report();
      requestAnimationFrame(report);
    }
  };
  addEventListener('pagehide', ({ persisted }) => (isFrozen = persisted));
  // Init scripts run before the page's own, and capturing at the window precedes listeners on the
  // document, so this report comes ahead of the client's reaction.
  addEventListener('visibilitychange', comeBack, { capture: true });
  addEventListener('pageshow', comeBack, { capture: true });
  // Chromium tells such a page what others have stored meanwhile. WebKit never does.
  addEventListener('storage', (event) => isBack && event.stopImmediatePropagation(), { capture: true });
}

for (const { meanwhile, act, next } of [
  { meanwhile: 'she read her settings', act: async () => undefined },
  { meanwhile: 'she signed out', act: signOutAndLose, next: loginPage },
  {
    meanwhile: 'Bruno signed in',
    act: async (page: Page) => {
      await signOutAndLose(page);
      await expect(loginPage(page)).toBeVisible();
      await signIn(page, 'bruno');
    },
    next: (page: Page) => userMenu(page, 'Bruno '),
  },
  {
    meanwhile: 'her session ended in another window',
    act: async (page: Page) => {
      await page.goto('settings/profile');
      const other = await page.context().newPage();
      await other.goto('');
      await signOut(other);
      await expect(loginPage(other)).toBeVisible();
    },
    next: loginPage,
  },
]) {
  test(`Anna goes back to a page that the browser has frozen. Meanwhile ${meanwhile}`, async ({
    page,
    expectError,
    signedIn,
  }) => {
    expectError(/Page entered Back-Forward Cache/);
    // Playwright sends the source of the function to the page, so its body can use nothing from
    // this module. It must be added before the page that will be frozen is loaded.
    await page.addInitScript(watchReturn);
    await signIn(page, 'anna');
    await page.goto(`context/${BOX}`);
    await expect(page.getByRole('main').getByText('Proprietario')).toBeVisible();
    await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
    await messageText(page).fill('Una sorpresa per Bruno');
    // The key names this entry however many others `act` adds to the history, so no steps have to
    // be counted.
    const place = await page.evaluate('navigation.currentEntry.key');
    await page.goto('settings/profile');
    await page.goto('');
    await act(page);
    // Written after the page was frozen, so the page can't show it without loading something on
    // its return.
    await (await signedIn('bruno')).write(BOX, 'Il forno arriva lunedì');

    const visible: string[] = [];
    page.on('console', (message) => {
      // The `s` flag lets the text span several lines. An empty text counts as a report, while
      // other console messages give undefined and are skipped.
      const [, text] = /^Visible: (.*)/s.exec(message.text()) ?? [];
      visible.push(...(text === undefined ? [] : [text]));
    });
    await traverse(page, place);
    // Undefined until the first report arrives, so the poll can't pass too early.
    await expect.poll(() => visible[0]).toBe('');
    if (next) {
      await expect(next(page)).toBeVisible();
      expect(visible.join('')).toBe('');
      expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('sorpresa');
    } else {
      await expect(page.getByText('Il forno arriva lunedì').first()).toBeVisible();
      await expect(messageText(page)).toHaveValue('Una sorpresa per Bruno');
    }
  });
}

test('a frozen page goes on with the reply that another page of the tab has continued', async ({
  page,
  expectError,
}) => {
  expectError(/Page entered Back-Forward Cache/);
  page.on('dialog', (dialog) => void dialog.accept());
  await signIn(page, 'anna');
  await page.goto(`context/${BOX}`);
  await page.locator('vn-message').first().getByRole('button', { name: 'Rispondi' }).click();
  const reply = page.locator('vn-message textarea');
  await reply.fill('Lo porto io');
  const place = await page.evaluate('navigation.currentEntry.key');
  await page.goto('settings/profile');
  await page.goto(`context/${BOX}`);
  await expect(reply).toHaveValue('Lo porto io');
  await reply.fill('Lo porto io, domattina');
  await traverse(page, place);
  // Asking a page that is being left fails, so it is asked again.
  await expect(async () => expect(await page.evaluate('navigation.currentEntry.key')).toBe(place)).toPass();
  await expect(reply).toHaveValue('Lo porto io, domattina');
});

test('a page forgets its user when the browser freezes it, if only the page knows the session', async ({
  page,
  expectError,
}) => {
  expectError(/Page entered Back-Forward Cache/);
  // Added before the first load, so that signing in already happens under this condition.
  await page.addInitScript(fillDisk);
  await signIn(page, 'anna');
  const place = await page.evaluate('navigation.currentEntry.key');
  await page.goto('public/contact');
  await expect(page.getByRole('form')).toBeVisible();
  await traverse(page, place);
  await expect(loginPage(page)).toBeVisible();
});
