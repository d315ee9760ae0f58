import type { Page, Request } from '@playwright/test';

// eslint-disable-next-line house/floors -- reads which boxes have an app, so that each is opened where it is switched on
import { firstBoxes } from '../service/subjects/boxes/first-data/boxes';
// eslint-disable-next-line house/floors -- reads the table of apps, so that new apps are tested automatically
import { apps } from '../src/app/core/apps';
import { accessibilityErrors, coveredControls } from './barriers';
import { doubleClicking, hands } from './double-clicks';
import { enter, expect, follow, test } from './fixtures';
import { tooSmall } from './thumb';
import { waitUntilUnchanged } from './unchanged';

/** Boxes that show more of an app than the one that `boxFor` would find. */
const fullerBoxes: Partial<Record<string, number>> = { 'certificate-bi': 501, courses: 27, products: 9 };

/** Box in which to open an app: the first one where it is switched on, or box 1 for an app that every box has. */
const boxFor = ({ id, uri }: (typeof apps)[number]) =>
  fullerBoxes[uri] ?? firstBoxes().find(({ apps }) => apps?.includes(String(id)))?.id ?? 1;

/** Apps that are left out, since they show the same page as another app with other data. */
const sameAsOthers = [
  ...['lenta2', 'lenta3', 'qd', 'quandel'],
  // Tabs of `morvik-jobs`, which `walk` opens from there.
  ...['morvik-leak-test', 'morvik-machines', 'morvik-orders', 'morvik-users', 'morvik-users-hours'],
  ...['assistenza-tecnica', 'preventivi', 'ruvano-admin', 'ruvano-operator', 'upsell'],
];

/** URLs of all apps, each in a box that has data for it, and of the pages outside of apps. */
const screens = [
  ...apps
    .filter(({ uri }) => !sameAsOthers.includes(uri))
    .map((app) => (app.layer === 'codefoxel' ? app.uri : `context/${boxFor(app)}/${app.uri}`)),
  'context/1?message=true',
  'profile/bruno-marchetti',
];

/**
 * All steps of the seller form, for a new seller and for an existing one. They are opened one after the other, since the
 * form always begins with its first step.
 */
const sellerForms = ['new', '51/edit'].map((seller) =>
  [1, 2, 3, 4, 5, 6].map((step) => `service-provider/${seller}?step=${step}`),
);

/**
 * Splits the screens into groups, one for each test: small enough for the time limit on a busy machine, large enough to
 * be worth signing in.
 */
function inGroups(all: string[], size = 5): string[][] {
  return all.length > 0 ? [all.slice(0, size), ...inGroups(all.slice(size), size)] : [];
}

const groups = [...inGroups(screens), ...sellerForms];

/** Performs an action, and waits until all requests have ended and the page has stopped changing. */
async function actAndWait(page: Page, act: () => Promise<void>): Promise<void> {
  const awaited = new Set<Request>();
  const begin = (request: Request) => awaited.add(request);
  let lastEnd = 0;
  const end = (request: Request) => {
    awaited.delete(request);
    lastEnd = Date.now();
  };
  page.on('request', begin).on('requestfinished', end).on('requestfailed', end);
  await act();
  do {
    await waitUntilUnchanged(page);
    // Waits a moment after the last response, because the page may not have rendered it yet.
  } while (awaited.size > 0 || Date.now() - lastEnd < 200);
  page.off('request', begin).off('requestfinished', end).off('requestfailed', end);
}

/** Opens each URL and each of its tabs, and calls `check` there. */
async function walk(
  page: Page,
  addresses: string[],
  check: (screen: string) => Promise<void>,
): Promise<void> {
  const tabs = page.locator('.main-left [role=tab]');
  for (const address of addresses) {
    await actAndWait(page, () => follow(page, address));
    await check(address);
    for (let tab = 1; tab < (await tabs.count()); tab += 1) {
      // Some people double click everything: the second click must not press what the tab has just shown.
      await actAndWait(page, () =>
        doubleClicking(page, { isThumb: false, gap: 80, shift: 0 }, () => tabs.nth(tab).click()),
      );
      await check(`${address}, ${await tabs.nth(tab).innerText()}`);
    }
  }
}

/** All texts of a page, including accessible names, placeholders and the values of fields. */
function words(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    // What screen readers were just told disappears by itself.
    document.querySelectorAll('p[aria-live]').forEach((told) => told.remove());
    const labels = ['aria-label', 'title', 'placeholder'].flatMap((name) =>
      Array.from(document.querySelectorAll(`[${name}]`), (element) => element.getAttribute(name) ?? ''),
    );
    const fields = Array.from(document.querySelectorAll('input, textarea, select'), (field) =>
      'value' in field ? String(field.value) : '',
    );
    const lines = [...document.body.innerText.split('\n'), ...labels, ...fields];
    return [...new Set(lines.map((line) => line.trim()))];
  });
}

/** Buttons in the bars around and above a list that open a menu, a popover or a dialog. */
const openers = ['vn-app-header', 'vn-app-list', 'vn-app-list-row', 'vn-generic-search', 'vn-message-search']
  .map((bar) => `${bar} :is([aria-haspopup], [popovertarget])`)
  .join();

const overlays = ':popover-open, dialog[open], .cdk-overlay-pane';

for (const width of [390, 1440]) {
  const isPhone = width === 390;

  test.describe(`at ${width} pixels`, () => {
    test.use({ viewport: { width, height: 844 }, hasTouch: isPhone, isMobile: isPhone });

    test.beforeEach(async ({ page }) => {
      await enter(page, 'anna');
    });

    for (const group of groups) {
      test(`every control is accessible and not covered: ${group.join(', ')}`, async ({ page }) => {
        const found = new Map<string, string[]>();
        await walk(page, group, async (screen) => {
          const smallTargets = isPhone ? await tooSmall(page) : [];
          found.set(screen, [
            // What the page couldn't load, for example because its app isn't switched on in the box.
            ...(await page.locator('vn-loading [role=alert]').allInnerTexts()),
            ...(await accessibilityErrors(page)),
            ...(await coveredControls(page)),
            ...smallTargets,
          ]);
        });
        expect([...found].filter(([, problems]) => problems.length > 0)).toEqual([]);
      });

      test(`shows the same texts whatever value formats the service uses: ${group.join(', ')}`, async ({
        page,
        service,
      }) => {
        const read = async (addresses: string[]) => {
          const found = new Map<string, string[]>();
          // A reload empties the client's caches, so that everything is requested again.
          await page.reload();
          await walk(page, addresses, async (screen) => void found.set(screen, await words(page)));
          return found;
        };

        const before = await read(group);
        const loose = await service.loosely(() => read(group));
        // Live data such as machine states and times changes meanwhile. Only what was the same before and after is
        // compared.
        const after = await read(group);
        const differences = [...loose].flatMap(([screen, lines]) => {
          const [first, last] = [before, after].map((found) => found.get(screen) ?? []);
          const missing = first.filter((line) => last.includes(line) && !lines.includes(line));
          const unexpected = lines.filter((line) => !first.includes(line) && !last.includes(line));
          // During `loosely`, the service adds attachments of an unknown kind, named "Ologramma".
          const problems = [...missing, ...unexpected].filter((line) => !line.includes('Ologramma'));
          return problems.length > 0 ? [{ screen, missing, unexpected }] : [];
        });
        expect(differences).toEqual([]);
      });
    }

    for (const group of groups) {
      test(`a double click opens a menu or dialog, and another one closes only that: ${group.join(', ')}`, async ({
        page,
      }) => {
        const tried = new Set<string>();
        const ownHands = hands.filter(({ isThumb }) => isThumb === isPhone);
        const layers = page.locator(overlays).filter({ visible: true });
        const cross = layers.last().getByRole('button', { name: 'Chiudi' }).first();
        await walk(page, group, async (screen) => {
          const openers = page
            .locator('button:is([aria-haspopup], [popovertarget])')
            .filter({ visible: true });
          for (const opener of await openers.all()) {
            const name = (await opener.getAttribute('aria-label')) ?? (await opener.innerText());
            // Try only one button of each kind. The kind stands before the colon: "Options: Kitchen", "Options: Garden".
            const [kind] = name.split(':');
            if (!tried.has(kind)) {
              tried.add(kind);
              const hand = ownHands[tried.size % ownHands.length];
              const address = page.url();
              await doubleClicking(page, hand, () => opener.click());
              await expect(layers, `${screen}: ${name}`).not.toHaveCount(0);
              await ((await cross.isVisible())
                ? doubleClicking(page, hand, () => cross.click())
                : page.keyboard.press('Escape'));
              await expect(layers, `${screen}: ${name}`).toHaveCount(0);
              expect(page.url()).toBe(address);
            }
          }
        });
      });
    }

    test('nothing is covered with twice the text size, nor while one searches', async ({ page }) => {
      await page.addStyleTag({ content: 'html { font-size: 200% }' });
      const found = new Map<string, string[]>();
      const check = async (screen: string) => void found.set(screen, await coveredControls(page));
      await walk(page, ['', 'context/110', 'context/110?message=true', 'context/1/notes'], check);
      expect([...found].filter(([, problems]) => problems.length > 0)).toEqual([]);

      await page.getByRole('main').getByRole('combobox').focus();
      const [scope, up] = await Promise.all(
        ['.scope', 'vn-goup-card'].map((part) => page.getByRole('main').locator(part).boundingBox()),
      );
      expect(scope!.y + scope!.height).toBeLessThan(up!.y);
    });

    test('menus and dialogs that open over a page are accessible', async ({ page }) => {
      await actAndWait(page, () => follow(page, 'context/1/media'));
      const found = new Map<string, string[]>();
      for (const opener of await page.locator(openers).filter({ visible: true }).all()) {
        const name = (await opener.getAttribute('aria-label')) ?? (await opener.innerText());
        await opener.click();
        await waitUntilUnchanged(page);
        const smallTargets = isPhone ? await tooSmall(page, overlays) : [];
        found.set(name, [...(await accessibilityErrors(page)), ...smallTargets]);
        await page.keyboard.press('Escape');
        await waitUntilUnchanged(page);
      }
      expect(found.size).toBeGreaterThan(3);
      expect([...found].filter(([, problems]) => problems.length > 0)).toEqual([]);
    });
  });
}
