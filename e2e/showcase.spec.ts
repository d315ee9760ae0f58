import { readFileSync, readdirSync } from 'node:fs';

import { enter, expect, test } from './fixtures';

const SHOWCASE = '../development/context/1/showcase';

test('people who use the client get nothing of the showcase', () => {
  const folder = 'dist/client/browser';
  const files = readdirSync(folder).filter((name) => /\.(js|html)$/.test(name));
  expect(files.length).toBeGreaterThan(10);
  const naming = files.filter((name) => /showcase/i.test(name + readFileSync(`${folder}/${name}`, 'utf8')));
  expect(naming).toEqual([]);
});

test('each view stands under its name', async ({ page }) => {
  await enter(page, 'anna', SHOWCASE);
  await expect(page.locator('vn-shown vn-empty')).toBeVisible();
});
