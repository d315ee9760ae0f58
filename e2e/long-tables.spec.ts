/*
 * Checks that long tables which render only some of their rows hold still for the user: when the
 * width changes, when scrolling up into rows not yet measured, and when the focused row is far
 * away. The tests scroll the main element to a fraction of its height, wait until a row is in
 * sight, and then compare positions or focus. Positions are relative to the viewport, so a row
 * that stays in place keeps its number even if the height of everything above it changes.
 */
import type { Locator, Page } from '@playwright/test';

import { factoryDays } from './factory-days';
import { enter, expect, test } from './fixtures';
import { rows } from './training';

const table = (page: Page) => page.getByRole('table');

/** The first row that is visible on the screen. */
async function rowInSight(page: Page): Promise<Locator> {
  // Gives the index of the first row whose top is inside the main area and the window, or -1 while
  // none is drawn there, for example just after scrolling. The index is then applied to `rows`, so
  // both must list the same rows in the same order.
  const find = () =>
    page.getByRole('main').evaluate((main) => {
      const edge = main.getBoundingClientRect().top;
      const rows = [...main.querySelectorAll('tbody > [role=row]')];
      return rows.findIndex((row) => {
        const { top } = row.getBoundingClientRect();
        return top >= edge && top < innerHeight;
      });
    });
  await expect.poll(find).toBeGreaterThan(-1);
  const text = await rows(page)
    .nth(await find())
    .innerText();
  // Finds the row by its first word instead of its index, because an index would point to another
  // row as soon as rows are added or removed above it.
  return rows(page).filter({ hasText: text.split(/\s/)[0] });
}

/**
 * Takes a part from 0 to 1. With 1 the target lies beyond the last possible position, and the
 * browser stops at the end.
 */
const scrollTo = (page: Page, part: number): Promise<void> =>
  page.getByRole('main').evaluate((main, part) => main.scrollTo(0, main.scrollHeight * part), part);

async function openBusyDay(page: Page): Promise<void> {
  await enter(page, 'anna', 'context/102/belcaro');
  const field = page.getByRole('textbox', { name: 'giorno' });
  await field.fill(factoryDays.busy);
  await field.press('Enter');
  // The attribute tells the number of rows in the whole table, not of those rendered. Waiting for
  // it makes sure that the busy day has replaced the first one before anything scrolls.
  await expect(table(page)).toHaveAttribute('aria-rowcount', '5001');
}

test('keeps the visible rows of a long table in place when its width changes', async ({ page }) => {
  await openBusyDay(page);
  await scrollTo(page, 0.5);
  const row = await rowInSight(page);
  const top = async () => (await row.boundingBox())?.y;
  const before = (await top())!;
  for (const change of [
    () => page.getByRole('button', { name: 'Nascondi' }).click(),
    () => page.locator('vn-layout').getByRole('button', { name: 'Messaggi' }).last().click(),
    () => page.setViewportSize({ width: 390, height: 844 }),
    () => page.setViewportSize({ width: 844, height: 390 }),
  ]) {
    await change();
    // With -1 digits the tolerance is 5 pixels: from 300, a row may move to 304 but not to 306.
    // The changes add up and `before` stays the same, so small shifts can't accumulate unnoticed.
    await expect.poll(top).toBeCloseTo(before, -1);
  }
});

test("scrolling up through rows that were never rendered doesn't jump", async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'context/30/products/items');
  await expect(table(page)).toHaveAttribute('aria-rowcount', /\d+/);
  // Turns off the browser's own scroll anchoring, which not all browsers have.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important; }' });
  await scrollTo(page, 1);
  await rowInSight(page);
  const jumps = await page.getByRole('main').evaluate(async (main) => {
    const jumps: number[] = [];
    // Resolves after the next frame has begun and its callbacks have run. Two of these leave time
    // for rendering new rows and for correcting the scroll position afterwards.
    const frame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    for (let step = 0; step < 60; step += 1) {
      const row = [...main.querySelectorAll('tbody > [role=row]')].find(
        (each) => each.getBoundingClientRect().top > 200,
      )!;
      const before = row.getBoundingClientRect().top;
      main.scrollBy(0, -80);
      await frame();
      await frame();
      // Scrolling up by 80 should move the row down by 80. From 250 to 330 gives 0, while 345
      // gives a jump of 15. Differences of 1 are accepted below as rounding.
      jumps.push(Math.round(row.getBoundingClientRect().top - before - 80));
    }
    return jumps;
  });
  expect(jumps.filter((jump) => Math.abs(jump) > 1)).toEqual([]);
});

test('keeps the focused row of a long table when scrolled away, while rendering few rows', async ({
  page,
}) => {
  await enter(page, 'anna', 'context/30/products/items');
  // Looks up a row by its position in the whole table, which doesn't depend on how many rows are
  // rendered before it.
  const edit = (row: number) => page.locator(`[aria-rowindex="${row}"]`).getByRole('button').first();
  await edit(5).focus();
  await scrollTo(page, 0.9);
  await rowInSight(page);
  await expect(edit(5)).toBeFocused();
  expect(await rows(page).count()).toBeLessThan(100);
  // Each row has two buttons.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  // Row 6 must follow row 5 in the document although both were scrolled away, or Tab would land on
  // a distant row. Focusing it also scrolls it back into view.
  await expect(edit(6)).toBeFocused();
  await expect(edit(6)).toBeInViewport();
});
