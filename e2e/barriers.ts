import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

import type { Page } from '@playwright/test';
import type { RunOptions, run } from 'axe-core';

const axeScript = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** Serious and critical accessibility violations of the page, as found by axe, and headings that skip a level. */
export async function accessibilityErrors(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) {
    await page.evaluate(axeScript);
  }
  return page.evaluate(async () => {
    const options: RunOptions = { resultTypes: ['violations'] };
    // Left out: invisible elements at the edges of a dialog that keep the focus inside.
    const exclude = ['.cdk-focus-trap-anchor'];
    const { violations } = await (window as unknown as { axe: { run: typeof run } }).axe.run(
      { exclude },
      options,
    );
    return violations
      .filter(({ id, impact }) => ['serious', 'critical'].includes(impact!) || id === 'heading-order')
      .flatMap(({ id, nodes }) => nodes.map(({ target }) => `${id}: ${target.join(' ')}`));
  });
}

/** Controls that are covered by another element, at any scroll position of the page's columns. */
export function coveredControls(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    const found = new Set<string>();
    const points = [
      [0.5, 0.5],
      [0.1, 0.5],
      [0.9, 0.5],
      [0.5, 0.1],
      [0.5, 0.9],
    ];
    const name = (element: Element) =>
      `${element.localName} "${element.getAttribute('aria-label') ?? element.textContent?.trim().slice(0, 40)}"`;
    const isAbove = (above: Element, control: Element) => {
      // A button of a card may lie on the link that opens the card.
      const card = control.closest('li, article') ?? control.parentElement?.parentElement;
      return (
        !control.contains(above) && above.closest('label')?.control !== control && !card?.contains(above)
      );
    };
    const collect = () => {
      for (const control of document.querySelectorAll('a[href], button:enabled, input:enabled, textarea')) {
        const { left, top, width, height } = control.getBoundingClientRect();
        for (const [x, y] of points) {
          const here = document.elementsFromPoint(left + width * x, top + height * y);
          if (here.includes(control) && isAbove(here[0], control)) {
            found.add(`${name(here[0])} lies on ${name(control)}`);
          }
        }
      }
    };
    collect();
    for (const column of document.querySelectorAll('.main-left, .main-right')) {
      const height = column.scrollHeight - column.clientHeight;
      for (let part = 1; part <= 5 && height > 0; part += 1) {
        column.scrollTop = (height * part) / 5;
        await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
        collect();
      }
      column.scrollTop = 0;
    }
    return [...found];
  });
}
