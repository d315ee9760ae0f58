import type { Page, Request } from '@playwright/test';

import { choosePlan, storeCard, typeCard } from './buying';
import { test } from './callers';
import { deeds } from './deeds/all';
import { saveButton } from './deeds/steps';
import { Service, addressOf, dialog, enter, expect, isMatching } from './fixtures';
import { banner, listen } from './message-panel';

/** Requests that read something, or that depend on how long a message was on the screen. */
const READING = /"action":"(get|list)|\/message\/view\/ids|\/login-mobile/;

/** The signature in the URL of an uploaded file, and the id of a card payment. */
const RANDOM = /\?X-Amz[^"]*|(?<=pm_ok)[\w-]+/g;

/** Collects the requests by which the client changes something. A single one of them is sent as GET. */
function collectChanges(page: Page): unknown[] {
  const changes: unknown[] = [];
  page.on('request', (request: Request) => {
    const { pathname } = new URL(request.url());
    const text = (request.postData() ?? 'null').replace(RANDOM, '');
    const address = `${request.method()} ${pathname}`;
    if (
      (request.method() !== 'GET' || pathname.includes('/movecontext/')) &&
      /\/(web|training|morvik)\//.test(pathname) &&
      !READING.test(address + text)
    ) {
      changes.push([address, /^[{[n]/.test(text) ? withoutEmpty(JSON.parse(text)) : text]);
    }
  });
  return changes;
}

/** Fields that the client doesn't read. It sends them back as they came. */
const UNREAD = ['vat_included', 'hide_total_seats', 'course_todo'];

/** Leaves out what the client sends back as it came, and empty values, which the service may omit or not. */
function withoutEmpty(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) {
    return value;
  }
  const entries = Object.entries(value)
    .map(([name, member]) => [name, withoutEmpty(member)])
    .filter(([, member]) => member !== '' && member !== null && JSON.stringify(member) !== '{}')
    .filter(([name]) => !UNREAD.includes(name as string));
  return Object.fromEntries(entries);
}

/**
 * Runs in the page, and makes it believe that the user is in another window. The page then reads the unsaved input of each
 * form as soon as it opens, to tell that window what signing out would delete.
 */
function lookElsewhere(): void {
  document.hasFocus = () => false;
  window.dispatchEvent(new Event('blur'));
  window.addEventListener('focus', (event) => event.stopImmediatePropagation(), { capture: true });
}

/** Texts that show a missing value. */
const missing = (page: Page) => page.getByText(/undefined|NaN|\[object/);

/**
 * Carries out an action twice, each time with the first data: as the service usually answers, and with all other value
 * formats that it may use. Returns for both what the client has sent.
 */
async function sentInEachForm(
  page: Page,
  service: Service,
  act: () => Promise<void>,
  prepare?: () => Promise<unknown>,
): Promise<unknown[]> {
  const changes = collectChanges(page);
  const now = new Date();
  const sent: unknown[] = [];
  for (const manner of [act, () => service.loosely(act)]) {
    await service.reset();
    await page.goto('about:blank');
    await page.clock.setFixedTime(now);
    await prepare?.();
    await manner();
    await expect(missing(page)).toHaveCount(0);
    sent.push(changes.splice(0));
  }
  expect(sent[0]).not.toEqual([]);
  return sent;
}

for (const { name, address, prepare, open, field, complete, send, close, request } of deeds) {
  test(`${name}: sends the same, whatever value formats the service uses`, async ({
    page,
    service,
    signedIn,
  }) => {
    const anna = await signedIn('anna');
    const bruno = await signedIn('bruno');
    const oldName = 'Prima: refused';
    await page.setViewportSize({ width: 1100, height: 2000 });
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await page.addInitScript(lookElsewhere);
    const act = async () => {
      await enter(page, 'anna', address);
      await open(page, oldName);
      await field?.(page).fill('Una volta');
      await complete?.(page);
      await expect(missing(page)).toHaveCount(0);
      // The service has to carry out the change before its data is reset.
      const isDone = page.waitForResponse(
        (response) => addressOf(request.path).test(response.url()) && isMatching(response.request(), request),
      );
      await send(page, oldName).click();
      await isDone;
      if (field) {
        await expect(field(page)).toHaveCount(0);
      }
      await close?.(page);
      await expect(page.locator('dialog[open]')).toHaveCount(0);
    };
    const [usual, loose] = await sentInEachForm(page, service, act, async () =>
      prepare?.(anna, oldName, bruno),
    );
    expect(loose).toEqual(usual);
  });
}

async function openPayment(page: Page): Promise<void> {
  await enter(page, 'anna', 'create-organization?cluster=pallido&org=22');
  await choosePlan(page, 'BENVENUTO20');
  await page.getByLabel('Scegli il Paese').selectOption('Italia');
}

async function leaveReceipt(page: Page): Promise<void> {
  await expect(page.getByText('ID transazione')).toBeVisible();
  await expect(missing(page)).toHaveCount(0);
  // Otherwise, the receipt would stay.
  await page.getByRole('button', { name: 'Torna a Vontrel' }).click();
  await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();
}

/** Actions that are not among the deeds, since their faults have tests of their own. */
const others: Readonly<Record<string, (page: Page) => Promise<void>>> = {
  'paying for a plan': async (page) => {
    await openPayment(page);
    await typeCard(page);
    await page.getByRole('button', { name: 'Conferma' }).click();
    await leaveReceipt(page);
  },
  'starting the trial of a plan': async (page) => {
    await openPayment(page);
    await page.getByRole('radio', { name: 'periodo di prova' }).check();
    await page.getByRole('button', { name: 'Continua con il periodo di prova' }).click();
    await storeCard(page);
    await leaveReceipt(page);
  },
  'changing the company of a person, who keeps their types of contract': async (page) => {
    await enter(page, 'anna', 'context/501/kmxdata');
    await page.locator('tbody tr').first().getByRole('button').first().click();
    await dialog(page).getByLabel('Azienda').fill('Molino Vecchio');
    await saveButton(page).click();
    await expect(dialog(page)).toHaveCount(0);
  },
};

for (const [name, act] of Object.entries(others)) {
  test(`${name}: sends the same, whatever value formats the service uses`, async ({ page, service }) => {
    const [usual, loose] = await sentInEachForm(page, service, () => act(page));
    expect(loose).toEqual(usual);
  });
}

test('live events arrive in any form', async ({ page, service, signedIn }) => {
  const bruno = await signedIn('bruno');
  await listen(page, 'anna', 'context/110');
  await service.loosely(async () => {
    await bruno.write(110, 'Chi porta il pane?');
    await banner(page).click();
    const message = page.locator('vn-message', { hasText: 'Chi porta il pane?' });
    await expect(message).toBeVisible();
    const [{ id: msgid }] = Object.values<{ id: string }>(
      await bruno.ask('GET', 'context/110/messages?per_page=1'),
    );
    await bruno.update('reply-msg', { msgid, content: 'Io.' });
    await expect(message.getByText('Io.')).toBeVisible();
  });
});
