import type { Page, Request } from '@playwright/test';

import { test } from './callers';
import { deeds } from './deeds/all';
import { enter, expect } from './fixtures';

/** Requests that read something, or that depend on how long a message was on the screen. */
const READING = /"action":"(get|list)|\/message\/view\/ids|\/login-mobile/;

/** Collects the requests by which the client changes something. */
function collectChanges(page: Page): unknown[] {
  const changes: unknown[] = [];
  page.on('request', (request: Request) => {
    const { pathname } = new URL(request.url());
    const text = (request.postData() ?? 'null').replace(/\?X-Amz[^"]*/g, '');
    const address = `${request.method()} ${pathname}`;
    if (
      request.method() !== 'GET' &&
      /\/(web|training|morvik)\//.test(pathname) &&
      !READING.test(address + text)
    ) {
      changes.push([address, /^[{[n]/.test(text) ? withoutEmpty(JSON.parse(text)) : text]);
    }
  });
  return changes;
}

/**
 * Leaves out what the client sends back as it came: empty values, which the service may omit or not, and a field of
 * prices that it doesn't know. The signature of a file's URL is another one each time.
 */
function withoutEmpty(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) {
    return value;
  }
  const entries = Object.entries(value)
    .map(([name, member]) => [name, withoutEmpty(member)])
    .filter(([, member]) => member !== '' && member !== null && JSON.stringify(member) !== '{}')
    .filter(([name]) => name !== 'vat_included');
  return Object.fromEntries(entries);
}

for (const { name, address, prepare, open, field, complete, send, close, list } of deeds) {
  test(`${name}: sends the same, whatever value formats the service uses`, async ({
    page,
    service,
    signedIn,
  }) => {
    const anna = await signedIn('anna');
    const bruno = await signedIn('bruno');
    const oldName = 'Prima: refused';
    const newName = 'Una volta';
    const now = new Date();
    await page.setViewportSize({ width: 1100, height: 2000 });
    await page.emulateMedia({ reducedMotion: 'reduce' });
    const changes = collectChanges(page);
    const act = async () => {
      await enter(page, 'anna', address);
      await open(page, oldName);
      await field?.(page).fill(newName);
      await complete?.(page);
      await expect(page.getByText(/undefined|NaN|\[object/)).toHaveCount(0);
      await send(page, oldName).click();
      if (field) {
        await expect(field(page)).toHaveCount(0);
      }
      await close?.(page);
      await expect(page.locator('dialog[open]')).toHaveCount(0);
      await expect(page.getByText(/undefined|NaN|\[object/)).toHaveCount(0);
      return changes.splice(0);
    };
    const outcome: unknown[] = [];
    for (const manner of [act, () => service.loosely(act)]) {
      await service.reset();
      await page.goto('about:blank');
      await page.clock.setFixedTime(now);
      await prepare?.(anna, oldName, bruno);
      const sent = await manner();
      const found = async () => (await list(anna)).map((row) => row.content ?? row.name);
      await expect.poll(found).not.toContain(oldName);
      outcome.push({ sent, found: await found() });
    }
    expect(outcome[1]).toEqual(outcome[0]);
  });
}
