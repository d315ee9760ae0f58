import { Request } from '@playwright/test';

import { expect, test } from './fixtures';

test('the login page is painted before any script, and loads little', async ({ page }) => {
  const requests: Request[] = [];
  page.on('request', (request) => requests.push(request));
  let release = () => undefined as void;
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/*.js', async (route) => {
    await held;
    await route.continue();
  });

  await page.goto('public/login', { waitUntil: 'commit' });
  const paints = () => page.evaluate(() => performance.getEntriesByName('first-contentful-paint').length);
  await expect.poll(paints).toBe(1);
  release();

  await expect(page.getByRole('button', { name: 'Accedi' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  expect(requests.length).toBeLessThanOrEqual(12);
  const sizes = await Promise.all(
    requests.map(async (request) => {
      const { responseBodySize, responseHeadersSize } = await request.sizes();
      return { isScript: request.resourceType() === 'script', size: responseBodySize + responseHeadersSize };
    }),
  );
  const sum = (some: typeof sizes) => some.reduce((all, { size }) => all + size, 0);
  expect(sum(sizes)).toBeLessThan(200_000);
  expect(sum(sizes.filter(({ isScript }) => isScript))).toBeLessThan(130_000);
});
