/*
 * Checks with Playwright what becomes of input and requests when a dialog is closed, the session
 * ends or the user signs out before the response arrives. The table of forms feeds one test per
 * entry, which sends the form twice, first to be refused and then to lose its answer, and closes
 * the dialog both times while the request is held. Three more tests cover text typed during the
 * request, a session that ends while saving, and signing out during a save. They all hold a
 * request, act on the page, and only then let the answer through.
 */
import type { Locator, Page } from '@playwright/test';

import type { Group } from '../src/contract/groups';
import type { OpenInvitation } from '../src/contract/invitations';
import type { Order, OrderHistoryEntry } from '../src/contract/orders';
import { Caller, test } from './callers';
import { addressOf, chooseFiles, dialog, enter, expect, hold, signOut, submitLogin } from './fixtures';
import { row, rows } from './training';

/** A form in a dialog that the user closes while the request is running. */
interface ClosedForm {
  /**
   * Becomes part of the test's title, so it has to be unique: Playwright refuses two tests with
   * the same title in a file.
   */
  name: string;
  user?: string;
  address: string;
  /**
   * Runs twice in each test, before the first sending and again after the error, so it must also
   * work on a page where the dialog has been closed.
   */
  open: (page: Page) => Promise<unknown>;
  /** Fills in the form up to the button `send`. Without `send`, choosing a file starts the request. */
  fillIn: (page: Page) => Promise<unknown>;
  send?: string;
  /** Checks that the input is in the form again after an error. */
  expectRestored: (page: Page) => Promise<unknown>;
  /** The button that repeats the request, if it isn't `send`. */
  retryButton?: string;
  /**
   * Used both to tell the service which request to disturb and, through `addressOf`, to recognise
   * that request in the page. Method and path must therefore match what the form really sends.
   */
  request: { method: string; path: string };
  /**
   * Only has to be contained in the toast, so the beginning is enough where the rest isn't known
   * here, as with "Salvato: " for an order.
   */
  toast: string;
  /**
   * Runs after the retry. The caller belongs to the same user as the page and can ask the service
   * directly, whatever the page shows.
   */
  expectSavedOnce: (caller: Caller, page: Page) => Promise<unknown>;
}

/**
 * Typed as the file name, and also part of the request path, the toast and the address of the
 * saved import, which therefore change together.
 */
const SHEET = '1_2026011201';
const SCAN = { name: 'firmato.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF firmato') };
/**
 * The check counts the entries with exactly this comment in the history of the order, so it must
 * not occur there before the test.
 */
const WORDS = 'Il gallo saluta';

/**
 * Names match exactly, because "Invita" would otherwise also find "Invita Persone" and "Invita da
 * un file".
 */
const button = (within: Pick<Page, 'getByRole'>, name: string): Locator =>
  within.getByRole('button', { name, exact: true });

const ofOrders = {
  address: '../development/context/1/showcase?name=vn-order-status,',
  fillIn: async (page: Page) => {
    await dialog(page).getByRole('radio', { name: 'In preparazione' }).check();
    await dialog(page).getByLabel('Commenti').fill(WORDS);
  },
  send: 'Salva',
  expectRestored: (page: Page) => expect(dialog(page).getByLabel('Commenti')).toHaveValue(WORDS),
};

/**
 * Has no `send`, since choosing the file starts the request. It must name its `retryButton`, as
 * the default for that would be undefined too.
 */
const ofDocuments = {
  address: 'context/501/certificate-bi',
  fillIn: (page: Page) => chooseFiles(dialog(page).getByRole('button', { name: 'Seleziona un file' }), SCAN),
  expectRestored: (page: Page) => expect(dialog(page)).toContainText(SCAN.name),
  retryButton: 'Riprova',
  toast: `Salvato: ${SCAN.name}`,
};

/**
 * "inviting a person" must stay first: the test about text typed during the request takes the
 * first entry, and relies on its field "Email" and its button "Invita".
 */
const forms: ClosedForm[] = [
  {
    name: 'inviting a person',
    address: 'context/1/people',
    open: (page) => button(page, 'Invita Persone').first().click(),
    fillIn: async (page) => {
      await dialog(page).getByRole('combobox', { name: 'Email' }).fill('zia@posta.example');
      await dialog(page).getByLabel('Ospiti').check();
    },
    send: 'Invita',
    expectRestored: (page) => expect(dialog(page).locator('mat-chip-row')).toContainText('zia@posta.example'),
    request: { method: 'POST', path: 'context/1/invitations' },
    toast: 'Invito inviato: zia@posta.example',
    // Exactly one invitation may exist for the address: none means that the request was lost, and
    // two that the retry was saved as well.
    expectSavedOnce: async (anna) => {
      const { invitations } = await anna.ask('GET', 'context/1/invitations');
      const sent = invitations.filter(({ name }: OpenInvitation) => name === 'zia@posta.example');
      expect(sent).toHaveLength(1);
    },
  },
  {
    name: 'inviting people from a file',
    user: 'davide',
    address: 'context/501/people',
    open: (page) => button(page, 'Invita da un file').click(),
    fillIn: async (page) => {
      await dialog(page).getByRole('textbox', { name: 'Nome del file' }).fill(SHEET);
      await button(dialog(page), 'Leggi il file').click();
    },
    send: 'Invita',
    expectRestored: (page) => expect(row(dialog(page), 'Silvia Bertoli')).toBeVisible(),
    request: { method: 'POST', path: `import/invitation/${SHEET}` },
    toast: `Importato: ${SHEET}`,
    expectSavedOnce: async (davide) =>
      expect(await davide.ask('GET', `saved/import/invitation/${SHEET}`)).not.toEqual([]),
  },
  {
    name: 'changing the state of an order',
    ...ofOrders,
    open: (page) =>
      rows(page)
        .first()
        .getByRole('button', { name: /^Modifica/ })
        .click(),
    request: { method: 'PUT', path: 'v2/store/process-order/*' },
    toast: 'Salvato: ',
    // Reads the first order of the service's list, which has to be the one in the first row of the
    // table, because `open` edits that row.
    expectSavedOnce: async (anna) => {
      const [order]: Order[] = await anna.ask('GET', 'v2/store/cluster/4/orders');
      const history = await anna.ask('GET', `v2/store/order/${order.id}/processing-history`);
      expect(history.filter(({ comment }: OrderHistoryEntry) => comment === WORDS)).toHaveLength(1);
    },
  },
  {
    name: 'uploading one file for twenty documents',
    ...ofDocuments,
    open: async (page) => {
      await page.getByRole('checkbox', { name: 'Seleziona tutto' }).check();
      await button(page, 'Carica un file per le righe selezionate').click();
    },
    request: { method: 'POST', path: 'kmxdata/certificates/false/file' },
    expectSavedOnce: (_, page) => expect(rows(page).getByRole('button', { name: 'Scarica' })).toHaveCount(20),
  },
];

for (const {
  name,
  user = 'anna',
  address,
  open,
  fillIn,
  send,
  expectRestored,
  retryButton = send,
  request,
  toast,
  expectSavedOnce,
} of forms) {
  test(`${name}: a dialog closed during the request sends only once, and restores the input after an error`, async ({
    page,
    service,
    signedIn,
  }) => {
    const caller = await signedIn(user);
    await enter(page, user, address);
    const toasts = page.locator('vn-toasts');
    // Sends the form by `act` and closes the dialog before the answer gets through. The effect,
    // the hold and the wait for the request are all set up before `act`, since a fast request
    // would otherwise slip past them. With `times: 1`, the effect ends with this request and
    // leaves the retry alone.
    const sendAndClose = async (act: () => Promise<unknown>, effect: object) => {
      await service.answer({ ...request, ...effect, times: 1 });
      const { method, path } = request;
      const answer = await hold(page, addressOf(path), undefined, method);
      const isSent = page.waitForRequest(
        (sent) => sent.method() === method && addressOf(path).test(sent.url()),
      );
      await act();
      await isSent;
      // The request is known to be on its way here, so this closes the dialog during the request
      // and not before it.
      await page.keyboard.press('Escape');
      await expect(page.locator('dialog')).toHaveCount(0);
      // If the service drops the connection, there is no response to wait for.
      void answer().catch(() => undefined);
    };

    await open(page);
    const first = send ? button(dialog(page), send) : undefined;
    if (first) {
      await fillIn(page);
    }
    // A click returns a promise, which is never nullish, so `fillIn` runs here only for forms
    // without `send`, where it starts the request itself.
    await sendAndClose(() => first?.click() ?? fillIn(page), { refuse: { error: 'Non ora' } });
    await expect(toasts).toContainText('Non ora');
    await open(page);
    await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
    await expectRestored(page);
    // The form is sent again without being filled in again, so the retry relies on the restored
    // input. Although the answer gets lost, the toast has to report success.
    await sendAndClose(() => button(dialog(page), retryButton!).click(), { drop: 'answer' });
    await expect(toasts).toContainText(toast);
    await expectSavedOnce(caller, page);
  });
}

test('closing a form during its request asks only about text typed since then, and the request still completes', async ({
  page,
  service,
}) => {
  const [{ address, open, fillIn, expectRestored, request, toast }] = forms;
  const emails = dialog(page).getByRole('combobox', { name: 'Email' });
  const discard = page.getByRole('alertdialog').getByRole('button', { name: 'Scarta le modifiche' });
  // Sends the form, types another address during the request and tries to close the dialog. It
  // returns with the question still open and the request still held, so that the caller decides
  // the order: the first time the answer comes before the changes are discarded, the second time
  // after.
  const sendAndWriteOn = async () => {
    const answer = await hold(page, `**/${request.path}`, undefined, request.method);
    await button(dialog(page), 'Invita').click();
    await emails.fill('dopo@posta.example');
    await page.keyboard.press('Escape');
    await expect(discard).toBeVisible();
    return answer;
  };
  await enter(page, 'anna', address);
  await open(page);
  await fillIn(page);
  await service.answer({ ...request, refuse: { error: 'Non ora' }, times: 1 });
  const refuse = await sendAndWriteOn();
  // The form shows the error behind the open question, where it is easily missed. A toast has to repeat it.
  await refuse();
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  await discard.click();
  await expect(page.locator('vn-toasts')).toContainText('Non ora');
  await open(page);
  await expectRestored(page);
  // Only the address that was sent comes back. The one typed during the request was discarded.
  await expect(emails).toHaveValue('');

  const answer = await sendAndWriteOn();
  await discard.click();
  await expect(page.locator('dialog')).toHaveCount(0);
  await answer();
  await expect(page.locator('vn-toasts')).toContainText(toast);
  // After a success nothing may be restored, neither the sent address as a chip nor the discarded
  // one as text.
  await open(page);
  await expect(emails).toHaveValue('');
  await expect(dialog(page).locator('mat-chip-row')).toHaveCount(0);
});

test('restores the typed text for the same user when the session ended while saving', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/110/group');
  await button(page, 'Nuovo Gruppo').click();
  await dialog(page).getByLabel('Nome').fill('Posatori');
  await dialog(page).getByLabel('Descrizione').fill('Chi posa il parquet');
  const request = { path: 'group/update', action: 'create' };
  // Only this one save meets the ended session. After the new login, requests are answered
  // normally again.
  await service.answer({ ...request, status: 401, times: 1 });
  const answer = await hold(page, `**/${request.path}`, request.action);
  await button(dialog(page), 'Salva').click();
  await button(dialog(page), 'Chiudi').last().click();
  await expect(page.locator('dialog')).toHaveCount(0);
  await answer();
  await submitLogin(page, 'anna');
  await button(page, 'Nuovo Gruppo').click();
  await expect(dialog(page).getByLabel('Nome')).toHaveValue('Posatori');
});

test('completes a save that was running when the user signed out', async ({ page, signedIn }) => {
  // Anna is signed out by the time of the check, so another user has to ask the service for the
  // groups.
  const bruno = await signedIn('bruno');
  await enter(page, 'anna', 'context/110/group');
  const group = page.locator('vn-group', { hasText: 'Architette' });
  await group.getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: 'Modifica gruppo' }).click();
  await dialog(page).getByLabel('Nome').fill('Architetti');
  // Saving first loads the groups again. The user signs out during this request.
  const answer = await hold(page, addressOf('context/110/groups'));
  await button(dialog(page), 'Salva').click();
  await page.keyboard.press('Escape');
  await expect(page.locator('dialog')).toHaveCount(0);
  await signOut(page);
  await answer();
  await expect(page.getByRole('heading', { name: 'Accedi' })).toBeVisible();
  const { groups }: { groups: Group[] } = await bruno.ask('GET', 'context/110/groups');
  expect(groups.map(({ name }) => name)).toContain('Architetti');
});
