/*
 * Loads pages while scripts are held back, lost or slow, or in a browser without a needed feature,
 * and checks what the visitor sees meanwhile. Routes are registered before the navigation or retry
 * that they concern, because they affect only later requests. The two loops make one test of each
 * table row. The last test signs in first and moves the page's clock by hand, so half a minute
 * passes without real waiting.
 */
import { Request } from '@playwright/test';

import { LIMIT } from '../tools/first-page.mjs';
import { enter, expect, hold, test } from './fixtures';

test('paints the login page before any script has loaded, and stays below its size limits', async ({
  elsewhere: page,
}) => {
  // The listener is attached before the navigation, so the document itself counts towards the
  // number of requests and their size.
  const requests: Request[] = [];
  page.on('request', (request) => requests.push(request));
  let release = () => undefined as void;
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/*.js', async (route) => {
    await released;
    await route.continue();
  });

  // By default, `goto` waits for the load event, which the held scripts can keep from firing.
  // `commit` returns as soon as the response has begun.
  await page.goto('public/login', { waitUntil: 'commit' });
  const paints = () => page.evaluate(() => performance.getEntriesByName('first-contentful-paint').length);
  await expect.poll(paints).toBe(1);
  await expect(page.getByRole('button', { name: 'Riprova' })).toBeHidden();
  release();

  await expect(page.getByRole('button', { name: 'Accedi' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  expect(requests.length).toBeLessThanOrEqual(12);
  const sizes = await Promise.all(
    requests.map(async (request) => {
      // The body size is that of the encoded response, so compression counts. Headers are added,
      // so each further small file has its price.
      const { responseBodySize, responseHeadersSize } = await request.sizes();
      return { isScript: request.resourceType() === 'script', size: responseBodySize + responseHeadersSize };
    }),
  );
  const sum = (some: typeof sizes) => some.reduce((all, { size }) => all + size, 0);
  expect(sum(sizes)).toBeLessThan(LIMIT.all);
  expect(sum(sizes.filter(({ isScript }) => isScript))).toBeLessThan(LIMIT.script);
});

const explorer = 'Mozilla/5.0 (Windows NT 10.0; WOW64; Trident/7.0; rv:11.0) like Gecko';
const safari = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) Version/16.6 Safari/605.1.15';
for (const { locale, userAgent, text } of [
  { locale: 'it-IT', userAgent: explorer, text: 'IE11 non è più supportato' },
  { locale: 'en-GB', userAgent: explorer, text: 'IE11 is no longer supported' },
  { locale: 'it-IT', userAgent: safari, text: 'Questo browser non è più supportato' },
  { locale: 'en-GB', userAgent: safari, text: 'This browser is no longer supported' },
]) {
  test(`tells outdated browsers: ${text}`, async ({ browser, baseURL }) => {
    const page = await browser.newPage({ baseURL, locale, userAgent });
    await page.goto('public/login');
    await expect(page.locator('#ieModal')).toBeHidden();
    // The init script takes effect only in documents opened later, hence the reload. The first
    // load with the same user agent shows no notice: the missing `popover` brings it up, and the
    // user agent only changes its wording.
    await page.addInitScript(() => delete (HTMLElement.prototype as Partial<HTMLElement>).popover);
    await page.reload();
    await expect(page.locator('#ieModal')).toContainText(text);
    await page.close();
  });
}

for (const { lost, locale, text, retry } of [
  { lost: 'main-*', locale: 'en-GB', text: 'Vontrel did not start.', retry: 'Try again' },
  { lost: 'locale-*', locale: 'it-IT', text: 'Vontrel non si è avviato.', retry: 'Riprova' },
  { lost: 'visitors-*', locale: 'en-GB', text: 'Vontrel did not start.', retry: 'Try again' },
  { lost: 'vn-contact-*', locale: 'it-IT', text: 'Vontrel non si è avviato.', retry: 'Riprova' },
]) {
  test(`shows an error with a retry button if ${lost} fails to load (${locale})`, async ({
    browser,
    baseURL,
    expectError,
  }) => {
    // This only permits the error. The fixture doesn't demand that it occurs, so rows that never
    // log it pass too.
    expectError(/The texts did not arrive/);
    const page = await browser.newPage({ baseURL, locale });
    await page.route(`**/${lost}.js`, (route) => route.abort());
    await page.goto('public/contact');
    await expect(page.getByRole('alert')).toContainText(text);
    // The file has to be reachable again before the click, or the retry would fail like the first
    // attempt.
    await page.unroute(`**/${lost}.js`);
    await page.getByRole('button', { name: retry }).click();
    await expect(page.getByRole('form')).toBeVisible();
    await page.close();
  });
}

test('offers to start again once no file has arrived for half a minute, but still starts later', async ({
  page,
}) => {
  await page.clock.install();
  await enter(page, 'anna');
  const release = await hold(page, '**/frame-*');
  await page.goto('', { waitUntil: 'commit' });
  const retry = page.getByRole('alert').getByRole('button', { name: 'Riprova' });
  // Two rounds of 20 seconds make 40, more than half a minute, but a file arrives after each. The
  // silence never exceeds 20 seconds, so the button stays hidden until the 31 seconds below pass
  // without any file.
  for (let files = 0; files < 2; files += 1) {
    await page.clock.runFor(20_000);
    await page.evaluate(async () => {
      // The browser reports a resource entry asynchronously, perhaps after `fetch` has resolved.
      // Waiting for it keeps the clock from moving on before the arrival is known.
      const arrival = new Promise((resolve) =>
        new PerformanceObserver(resolve).observe({ entryTypes: ['resource'] }),
      );
      await fetch('settings.js');
      await arrival;
    });
  }
  await expect(retry).toBeHidden();
  await page.clock.runFor(31_000);
  await expect(retry).toBeVisible();
  await release();
  await expect(page.getByRole('heading', { name: /anna/i })).toBeVisible();
});
