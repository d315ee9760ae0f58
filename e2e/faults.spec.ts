import type { Page } from '@playwright/test';

import { Caller, test } from './callers';
import { deeds } from './deeds/all';
import type { Deed } from './deeds/deed';
import { faults } from './deeds/faults';
import { messageField } from './deeds/messages';
import { okButton, yesButton } from './deeds/steps';
import { addressOf, breakConnection, dialog, enter, expect, hold, holdBack, submitLogin } from './fixtures';

/** Returns from an error to the form: closes the notice, goes back, or signs in again. */
async function returnToForm(page: Page): Promise<void> {
  const back = page.locator('vn-outcome').getByRole('button', { name: 'Indietro' });
  if (await page.getByRole('alertdialog').isVisible()) {
    await okButton(page).click();
  } else if (await back.isVisible()) {
    await back.click();
    await expect(back).toBeHidden();
  } else if (page.url().endsWith('login')) {
    await submitLogin(page, 'anna');
    await expect(page).not.toHaveURL(/login$/);
  }
}

/** The entries of the page among which the result of a deed appears. */
const entries = (page: Page, { shown }: Deed) =>
  shown?.(page) ??
  page.locator(
    'vn-message-text, vn-note-preview h2, vn-item-details dd, li.card, vn-day-entries li, vn-homework-answers .comment',
  );

/** Whether the request changes a record. Such requests are idempotent, so the client repeats them by itself. */
const canRepeat = (deed: Deed) =>
  deed.isRepeatable ??
  /^(PUT|PATCH|update|modify|kickout)/.test(deed.request.action ?? deed.request.method ?? '');

/** Creates a record for each name in `all`, and opens the page, high enough to show them all. */
async function prepareAndOpen(
  page: Page,
  signedIn: (name: string) => Promise<Caller>,
  { address, prepare }: Deed,
  all: readonly string[],
): Promise<Caller> {
  const anna = await signedIn('anna');
  const bruno = await signedIn('bruno');
  for (const oldName of all) {
    await prepare?.(anna, oldName, bruno);
  }
  await page.setViewportSize({ width: 1100, height: 2000 });
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await enter(page, 'anna', address);
  return anna;
}

for (const deed of deeds) {
  const { name, open, field, complete, send, gone, confirmation, close, request, list } = deed;
  const isRepeatable = canRepeat(deed);
  test(`${name}: after any failure the typed text is kept, and the change is made exactly once`, async ({
    page,
    service,
    signedIn,
  }) => {
    const all = faults.map(({ fault }) => `Prima: ${fault}`);
    const anna = await prepareAndOpen(page, signedIn, deed, all);

    for (const { fault, effect, isRetried, ...each } of faults) {
      await test.step(fault, async () => {
        const message = (request.base && each.morvikMessage) ?? each.message;
        const oldName = `Prima: ${fault}`;
        const text = `Una volta: ${fault}`;
        await open(page, oldName);
        await field?.(page).fill(text);
        await complete?.(page);
        await service.answer({ ...request, ...effect, times: 1 });
        // An impatient double click on a slow connection must not send twice.
        await send(page, oldName).click({ clickCount: fault === 'slow' && field ? 2 : 1 });

        if (message && !(isRetried && isRepeatable)) {
          const notice = page.locator('[role=alert], [role=status], [role=alertdialog]', {
            hasText: message,
          });
          await expect(notice).toBeVisible();
          await returnToForm(page);
          // After an error, the field in a message is still open, so there is no need to open it from the menu again.
          if (field !== messageField && !(await send(page, oldName).isVisible())) {
            await open(page, oldName);
          }
          if (field) {
            await expect(field(page)).toHaveValue(text);
          }
          await send(page, oldName).click();
        }

        const shown = entries(page, deed);
        const result = confirmation ? dialog(page).getByText(confirmation) : shown.filter({ hasText: text });
        await expect(result).toHaveCount(field ? 1 : 0);
        await expect(gone?.(page, oldName) ?? shown.filter({ hasText: oldName })).toHaveCount(0);
        await close?.(page);
        await expect(page.locator('dialog')).toHaveCount(0);
        const found = async () => (await list(anna)).map((row) => row.content ?? row.name);
        // Polled, because the page ticks a checkbox before the service has stored the change.
        await expect.poll(found).not.toContain(oldName);
        expect((await found()).filter((name) => name === text)).toHaveLength(field ? 1 : 0);
      });
    }
  });
}

// An error that arrives after the confirmation was closed has to be shown elsewhere, or users would believe that the
// record is deleted.
for (const deed of deeds.filter(
  ({ send, request }) => send === yesButton && request.action !== 'kickout-user',
)) {
  const { name, open, send, request } = deed;
  test(`${name}: shows the service's error even if the dialog was closed before the response`, async ({
    page,
    service,
    signedIn,
  }) => {
    await prepareAndOpen(page, signedIn, deed, ['Prima: refused']);
    await open(page, 'Prima: refused');
    await service.answer({ ...request, refuse: { error: 'Non ora' }, times: 1 });
    const answer = await hold(page, `**/${request.path}`, request.action);
    await send(page, 'Prima: refused').click();
    await expect(dialog(page).getByRole('status')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(dialog(page)).toHaveCount(0);
    await answer();
    await expect(page.locator('vn-toasts')).toContainText('Non ora');
  });
}

// Closing a form while it is being saved must neither lose the typed text nor hide the result.
for (const deed of deeds.filter(({ field }) => field && field !== messageField)) {
  const { name, open, complete, send, close, request, list } = deed;
  const field = deed.field!;
  test(`${name}: closing the form while saving saves once, or restores the typed text after a refusal`, async ({
    page,
    service,
    signedIn,
  }) => {
    const [refused, slow] = ['Prima: refused', 'Prima: slow'];
    const anna = await prepareAndOpen(page, signedIn, deed, [refused, slow]);

    for (const oldName of [refused, slow]) {
      const text = oldName.replace('Prima', 'Una volta');
      await open(page, oldName);
      await field(page).fill(text);
      await complete?.(page);
      if (oldName === refused) {
        await service.answer({ ...request, refuse: { error: 'Non ora' }, times: 1 });
      }
      const answer = await hold(page, addressOf(request.path), request.action, request.method);
      await send(page, oldName).click();
      await page.keyboard.press('Escape');
      await expect(field(page)).toHaveCount(0);
      await answer();
      if (oldName === refused) {
        await expect(page.getByText('Non ora')).toBeVisible();
        await returnToForm(page);
        await close?.(page);
        await open(page, oldName);
        await expect(field(page)).toHaveValue(text);
        await send(page, oldName).click();
        await expect(field(page)).toHaveCount(0);
      }
      await close?.(page);
      await expect(page.locator('dialog')).toHaveCount(0);
      const found = async () => (await list(anna)).filter((row) => (row.content ?? row.name) === text);
      await expect.poll(found).toHaveLength(1);
    }
  });
}

// After a lost response the record may exist already. Saving a corrected text then changes that record. What can't be
// changed stays, and another one is created once the user knows.
const unchangeable = /^writing a (message|reply)|^creating a role$/;
for (const deed of deeds.filter((one) => one.field && !canRepeat(one) && one.name !== 'inviting a person')) {
  const { name, open, complete, send, close, request, list } = deed;
  const field = deed.field!;
  const left = unchangeable.test(name) ? ['Una vlota', 'Una volta'] : ['Una volta'];
  test(`${name}: a text that is corrected after a lost response is saved once`, async ({
    page,
    signedIn,
  }) => {
    const anna = await prepareAndOpen(page, signedIn, deed, ['Prima: slow']);
    await open(page, 'Prima: slow');
    await field(page).fill('Una vlota');
    await complete?.(page);

    const reconnect = await breakConnection(page, addressOf(request.path), request);
    await send(page, 'Prima: slow').click();
    await expect(page.getByText('Operazione non andata a buon fine').first()).toBeVisible();
    await reconnect();
    await returnToForm(page);
    await field(page).fill('Una volta');
    await send(page, 'Prima: slow').click();
    if (left.length > 1) {
      await expect(page.getByRole('alert')).toContainText('solo il primo tentativo: Una vlota');
      await returnToForm(page);
      await send(page, 'Prima: slow').click();
    }
    const found = async () => (await list(anna)).map((row) => row.content ?? row.name);
    await expect.poll(found).toContain('Una volta');
    await expect(field(page).or(page.locator('vn-outcome progress'))).toHaveCount(0);
    await close?.(page);
    const names = await found();
    expect(names.filter((name) => name === 'Una volta' || name === 'Una vlota').sort()).toEqual(left);
  });
}

// The login page replaces the form while its request is running. The next form waits for that request.
for (const deed of deeds.filter(({ name }) => /^(creating|registering|adding the costs)/.test(name))) {
  const { name, address, open, complete, send, confirmation, close, request, list } = deed;
  const [box] = /\d+/.exec(address) ?? [];
  if (!box || name === 'creating a bio in an Oxel') {
    // There are no messages above the Oxels, and a bio is saved as a change.
    continue;
  }
  test(`${name}: goes on while the user signs in again, and makes one record`, async ({
    page,
    service,
    signedIn,
  }) => {
    const anna = await prepareAndOpen(page, signedIn, deed, []);
    for (const isEarly of [true, false]) {
      const text = `Una volta: ${isEarly}`;
      await open(page, '');
      await deed.field!(page).fill(text);
      await complete?.(page);
      const answer = await holdBack(page, request, isEarly);
      await send(page, '').click();
      // A new message makes the page send a request, which tells it that the session has ended.
      await service.answer({ path: 'context/*/messages', status: 401, times: 1 });
      await anna.write(Number(box), 'Ecco');
      await submitLogin(page, 'anna');
      await expect(page).not.toHaveURL(/login$/);
      await open(page, '');
      await expect(
        dialog(page)
          .getByText(/Salvataggio/)
          .first(),
      ).toBeVisible();
      await answer();
      if (confirmation) {
        await expect(dialog(page).getByText(confirmation)).toBeVisible();
        await close!(page);
      }
      await expect(page.locator('dialog')).toHaveCount(0);
      if (name !== 'creating a training document') {
        // The table of documents doesn't show their notes.
        await expect(entries(page, deed).filter({ hasText: text })).toHaveCount(1);
      }
      const found = async () => (await list(anna)).filter((row) => (row.content ?? row.name) === text);
      await expect.poll(found).toHaveLength(1);
    }
  });
}
