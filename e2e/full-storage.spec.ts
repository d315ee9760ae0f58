/*
 * Checks that the client keeps working, and leaves nothing of one user to the next, when the
 * browser can't store data. `blockSiteData` and `fillDisk` cause the trouble: as init scripts they
 * act from the next load on, through `evaluate` at once in the open page. Three such faults are
 * crossed with two ways to end a session, and after each end `storedByBrowser` looks for remains
 * from outside the page. The other tests send a message, close a window, pay for a plan and follow
 * a second window.
 */
import type { Page } from '@playwright/test';

import { charged, choosePlan, typeCard } from './buying';
import { button, compose, composer } from './composing';
import { expect, fillDisk, follow, signIn, signInHere, signOut, test } from './fixtures';

const loginPage = (page: Page) => page.getByRole('heading', { name: 'Accedi con il tuo Account' });

/** Runs in a page: does what browsers do if their user has forbidden sites to store data. */
function blockSiteData(): void {
  // The getter throws as soon as a script mentions `window.localStorage`, so a client that guards
  // only its calls of `setItem` would still fail.
  for (const name of ['localStorage', 'sessionStorage']) {
    const get = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError');
    };
    Object.defineProperty(window, name, { configurable: true, get });
  }
  // Locks and service workers answer with promises, so their refusal is a rejection, not an
  // exception at the call.
  const refuse = () => Promise.reject(new DOMException('The request was denied.', 'SecurityError'));
  Object.assign(LockManager.prototype, { request: refuse, query: refuse });
  Object.assign(ServiceWorkerContainer.prototype, { register: refuse, getRegistration: refuse });
}

/** Everything that the browser itself has stored for the client, whatever the client's scripts can see of it. */
async function storedByBrowser(page: Page): Promise<string> {
  // The DevTools protocol asks the browser directly, which works even where the getters of the
  // page throw. It needs Chromium.
  const browser = await page.context().newCDPSession(page);
  const securityOrigin = new URL(page.url()).origin;
  // True asks for the local storage, false for the session storage. Both answers end up in one
  // string, so that callers can search them together.
  const items = [true, false].map((isLocalStorage) =>
    browser.send('DOMStorage.getDOMStorageItems', { storageId: { securityOrigin, isLocalStorage } }),
  );
  return JSON.stringify(await Promise.all(items));
}

async function signInWithSpace(page: Page): Promise<void> {
  await signIn(page, 'anna');
  // Proves that the session really was stored. Without this, the later check that nothing is left
  // could pass for the wrong reason.
  expect(await storedByBrowser(page)).toContain('anna@vontrel.example');
}

const faults = [
  {
    fault: 'site data is blocked',
    isWarned: true,
    enter: async (page: Page) => {
      await page.addInitScript(blockSiteData);
      await signIn(page, 'anna');
    },
  },
  {
    fault: 'the disk is full, with a session from before',
    isWarned: true,
    enter: async (page: Page) => {
      await signInWithSpace(page);
      await page.addInitScript(fillDisk);
      // An init script doesn't touch the document that is already open. The reload starts the
      // client again with the stored session and the fault together.
      await page.reload();
    },
  },
  {
    fault: 'the disk has filled up since signing in',
    isWarned: false,
    enter: async (page: Page) => {
      await signInWithSpace(page);
      // Changes only the open document. A full load would bring the normal storage back.
      await page.evaluate(fillDisk);
    },
  },
];

for (const { fault, isWarned, enter } of faults) {
  for (const end of ['signing out', 'an expired session']) {
    test(`${end} leaves nothing to the next user, although ${fault}`, async ({ page, service }) => {
      const warnings: string[] = [];
      // Listens before `enter`, because a warning may already come up while Anna signs in.
      page.on('dialog', (dialog) => {
        warnings.push(dialog.message());
        void dialog.accept();
      });
      await enter(page);
      // The second session begins and ends without any storage, whenever that has failed.
      for (const [name, next] of [
        ['anna', 'bruno'],
        ['bruno', 'anna'],
      ]) {
        // Playwright ignores case in a name given as a string, so `anna` also finds "Ciao, Anna".
        await expect(page.getByRole('heading', { name: `Ciao, ${name}` })).toBeVisible();
        await follow(page, 'context/110/group');
        await expect(page.getByRole('heading', { name: 'Tutti i gruppi' })).toBeVisible();
        if (end === 'signing out') {
          await signOut(page);
        } else {
          // Refuses a single request, which the next line causes. The next user's requests are
          // answered normally again.
          await service.answer({ path: 'context/101/groups', status: 401, times: 1 });
          await follow(page, 'context/101/group');
        }
        await expect(loginPage(page)).toBeVisible();
        // Has to be read before the next user signs in, whose own session may be stored
        // rightfully.
        expect(await storedByBrowser(page)).not.toMatch(new RegExp(`authToken|${name}`, 'i'));
        await signInHere(page, next);
        await expect(page.getByRole('banner').getByText(new RegExp(name, 'i'))).toHaveCount(0);
      }
      // With a warning expected, exactly one may appear over both sessions, not one per user.
      expect(warnings).toEqual(isWarned ? [expect.stringContaining('does not support storing')] : []);
    });
  }
}

test('a disk that has filled up since signing in prevents no work', async ({ page }) => {
  await signIn(page, 'anna');
  await page.evaluate(fillDisk);
  await follow(page, 'context/110');
  // Until this box is open, the button belongs to the page that is being left, and does nothing.
  await page.getByRole('heading', { name: 'Cucina famiglia Rossi' }).waitFor();
  await compose(page, 'Porto io il furgone', 'Membri');
  await button(page, 'INVIA').click();
  await expect(composer(page)).toBeHidden();
  await expect(page.getByText('Porto io il furgone')).toBeVisible();
});

test('the browser asks before it closes a message that it had no space to store', async ({ page }) => {
  await signIn(page, 'anna');
  await page.evaluate(fillDisk);
  await follow(page, 'context/110');
  // Until this box is open, the button belongs to the page that is being left, and does nothing.
  await page.getByRole('heading', { name: 'Cucina famiglia Rossi' }).waitFor();
  await compose(page, 'Porto io il furgone', 'Membri');
  // Waits from before the closing on, since `close` with `runBeforeUnload` doesn't wait for the
  // page to close and the dialog could be missed.
  const question = page.waitForEvent('dialog');
  await page.close({ runBeforeUnload: true });
  expect((await question).type()).toBe('beforeunload');
  await (await question).accept();
});

test('a plan can be paid for although site data is blocked', async ({ page, service }) => {
  page.on('dialog', (dialog) => dialog.accept());
  await page.addInitScript(blockSiteData);
  await signIn(page, 'anna');
  await follow(page, 'create-organization?cluster=pallido&org=22');
  await choosePlan(page);
  await page.getByLabel('Scegli il Paese').selectOption('Italia');
  await typeCard(page);
  await page.getByRole('button', { name: 'Conferma', exact: true }).click();
  await expect(page.getByText('ID transazione')).toBeVisible();
  expect(await charged(service)).toHaveLength(1);
});

test('a window that can store nothing follows those who sign in and out in another one', async ({ page }) => {
  await page.addInitScript(fillDisk);
  await signIn(page, 'anna');
  // Shares cookies and local storage with the first window, but not its init script, so this one
  // can store data.
  const other = await page.context().newPage();
  await signIn(other, 'bruno');
  await expect(page.getByRole('heading', { name: 'Ciao, Bruno' })).toBeVisible();
  await signOut(other);
  await expect(loginPage(page)).toBeVisible();
});
