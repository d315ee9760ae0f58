import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

import type { Page, Request } from '@playwright/test';
import type { RunOptions, run } from 'axe-core';

// eslint-disable-next-line house/floors -- a new app is looked at by being in the table
import { apps } from '../src/app/core/apps';
import { enter, expect, test } from './fixtures';

const axeScript = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** Boxes that have what is switched on for single ones. */
const ownBoxes: Partial<Record<string, number>> = {
  'certificate-bi': 501,
  'kelto-global': 501,
  kmxdata: 501,
  'shop-bi': 501,
};

/** Every app that there is, in a box with something of everything, and what stands beside the apps. */
const screens = [
  ...apps.map(({ layer, uri }) => (layer === 'codefoxel' ? uri : `context/${ownBoxes[uri] ?? 1}/${uri}`)),
  'context/1?message=true',
  'profile/bruno-marchetti',
];

/** Each but the first one has a word of its own in addresses. */
function tabsOf(page: Page): Promise<string[]> {
  const tabs = page.locator('.main-left [role=tab]');
  return tabs.evaluateAll((tabs) => tabs.flatMap(({ id }) => id.replace('vn-tab-', '') || []));
}

/** Nothing changes any more. */
function becomesQuiet(page: Page): Promise<void> {
  return page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        let rest: number;
        const begin = () => {
          clearTimeout(rest);
          rest = window.setTimeout(() => {
            changes.disconnect();
            resolve();
          }, 200);
        };
        const changes = new MutationObserver(begin);
        changes.observe(document.body, { subtree: true, childList: true, characterData: true });
        begin();
      }),
  );
}

/** Goes there within the page, as a link does, until nothing is on its way and nothing changes any more. */
async function open(page: Page, address: string): Promise<void> {
  const awaited = new Set<Request>();
  const begin = (request: Request) => awaited.add(request);
  const end = (request: Request) => awaited.delete(request);
  page.on('request', begin).on('requestfinished', end).on('requestfailed', end);
  await page.evaluate((address) => {
    history.pushState(null, '', new URL(address, document.baseURI));
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
  do {
    await becomesQuiet(page);
  } while (awaited.size > 0);
  page.off('request', begin).off('requestfinished', end).off('requestfailed', end);
}

/** What keeps somebody from reading or using what is shown. */
function barriers(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    const options: RunOptions = { resultTypes: ['violations'] };
    // These take the focus only to hand it on.
    const exclude = ['.cdk-focus-trap-anchor'];
    const { violations } = await (window as unknown as { axe: { run: typeof run } }).axe.run(
      { exclude },
      options,
    );
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) => nodes.map(({ target }) => `${id}: ${target.join(' ')}`));
  });
}

/** The controls that something else lies on, wherever one has scrolled to. */
function covered(page: Page): Promise<string[]> {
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
      // What somebody can do with a card may stand on it, since the rest of the card opens it.
      const card = control.closest('li, article') ?? control.parentElement?.parentElement;
      return (
        !control.contains(above) && above.closest('label')?.control !== control && !card?.contains(above)
      );
    };
    const look = () => {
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
    look();
    for (const column of document.querySelectorAll('.main-left, .main-right')) {
      const height = column.scrollHeight - column.clientHeight;
      for (let part = 1; part <= 5 && height > 0; part += 1) {
        column.scrollTop = (height * part) / 5;
        await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
        look();
      }
      column.scrollTop = 0;
    }
    return [...found];
  });
}

/** The bars around and above a list, which open most of what lies over a page. */
const openers = ['vn-app-header', 'vn-app-list', 'vn-app-list-row', 'vn-generic-search', 'vn-message-search']
  .map((bar) => `${bar} :is([aria-haspopup], [popovertarget])`)
  .join();

for (const width of [390, 1440]) {
  test.describe(`at ${width} pixels`, () => {
    test.beforeEach(async ({ page }) => {
      await page.setViewportSize({ width, height: 844 });
      await enter(page, 'anna');
      await page.evaluate(axeScript);
    });

    test('everybody can use every screen, and nothing lies on a control', async ({ page }) => {
      const found = new Map<string, string[]>();
      const awaited = new Set(screens);
      for (const address of awaited) {
        await open(page, address);
        if (screens.includes(address)) {
          (await tabsOf(page)).forEach((tab) => awaited.add(`${address}/${tab}`));
        }
        // Of those that are still to come, one is as good as all.
        const kind = (await page.locator('vn-not-built').count()) > 0 ? 'still to come' : address;
        if (!found.has(kind)) {
          found.set(kind, [...(await barriers(page)), ...(await covered(page))]);
        }
      }
      expect([...found].filter(([, faults]) => faults.length > 0)).toEqual([]);
    });

    test('everybody can use what opens over a page', async ({ page }) => {
      await open(page, 'context/1/media');
      const found = new Map<string, string[]>();
      for (const opener of await page.locator(openers).filter({ visible: true }).all()) {
        const name = (await opener.getAttribute('aria-label')) ?? (await opener.innerText());
        await opener.click();
        await becomesQuiet(page);
        found.set(name, await barriers(page));
        await page.keyboard.press('Escape');
        await becomesQuiet(page);
      }
      expect(found.size).toBeGreaterThan(3);
      expect([...found].filter(([, faults]) => faults.length > 0)).toEqual([]);
    });
  });
}
