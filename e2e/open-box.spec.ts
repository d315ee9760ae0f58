/*
 * Checks how a box is opened by address, link, Back and reload, and what the page shows when
 * loading is slow, refused or overtaken by another box. The tests steer the responses with
 * `service.answer`, `hold` or a delaying route, which must be in place before the step that sends
 * the request. `title`, `trail` and `apps` then read different parts of the page, which must agree
 * on the same box, while `opened` counts the requests behind them.
 */
import { Page } from '@playwright/test';

import { startWriting, messageText } from './composing';
import { Service, enter, expect, hold, press, reach, test } from './fixtures';

/** Action and id of each request that loaded a box, in order. */
async function opened(service: Service): Promise<string[]> {
  const requests = [
    ...(await service.requests('place/update')),
    ...(await service.requests('context/update')),
  ];
  // A body with the action "get-this" and the id 150 becomes "get-this 150". Other actions, and
  // those starting with "get-objroot", are dropped. The requests of one path come before those of
  // the other, so the order tells the time only within a path.
  return requests
    .map(({ body }) => `${body['action']} ${body['objid']}`)
    .filter((request) => request.startsWith('get-') && !request.startsWith('get-objroot'));
}

const title = (page: Page) => page.getByRole('main').getByRole('heading', { level: 1 });
const trail = (page: Page) => page.getByRole('navigation', { name: 'Percorso' }).getByRole('listitem');
const apps = (page: Page) => page.getByRole('navigation', { name: 'App' }).first();

test('loads a box once for all its apps, and Back and the path lead to the right box', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/150/media');
  await expect(title(page)).toHaveText('Rilievi e misure');
  await expect(page.getByRole('main').getByRole('button', { name: 'Gallery' })).toBeVisible();
  await expect.poll(() => opened(service)).toEqual(['get-this 150', 'get-objdetails 150']);

  await apps(page).getByRole('link', { name: 'Gruppi' }).click();
  await expect(page).toHaveURL(/context\/150\/group$/);
  await page.goBack();
  await expect(apps(page).getByRole('link', { name: 'Gallery' })).toHaveAttribute('aria-current', 'page');
  // Still the two requests from the first visit: neither changing to the groups nor going back may
  // load the box again. The wait for `aria-current` before it makes sure that Back has taken
  // effect.
  expect(await opened(service)).toHaveLength(2);

  await trail(page).getByRole('button').click();
  await page.getByRole('menuitem', { name: 'Commesse' }).click();
  await expect(title(page)).toHaveText('Commesse');
  await expect(trail(page)).toHaveText(['Ferri Arredi', 'Commesse']);
  // The reload proves that the address has changed along with the heading, since the page now has
  // nothing else on screen to go by.
  await page.reload();
  await expect(title(page)).toHaveText('Commesse');
});

test('switching quickly between boxes ends on the last one, in every part of the page', async ({ page }) => {
  await enter(page, 'anna');
  // Every request is delayed by another time, so that responses arrive out of order.
  let turn = 0;
  let waiting = 0;
  await page.route('**/server/web/**', async (route) => {
    turn += 1;
    waiting += 1;
    // The first three requests wait 67, 134 and 1 ms (201 % 200), so the third overtakes both
    // others.
    await new Promise((resolve) => setTimeout(resolve, (turn * 67) % 200));
    await route.continue();
    // A request counts as waiting until its body has arrived, not just its headers. The response
    // is null if the request failed, hence the `?.`.
    await (await route.request().response())?.finished();
    waiting -= 1;
  });

  for (const { id, name, path, app, message, theme } of [
    {
      id: 130,
      name: 'Taglio',
      path: ['Ferri Arredi', 'Produzione', 'Taglio'],
      app: 'Tavessa',
      message: 'La sezionatrice ha finito',
      theme: 'vontrel',
    },
    {
      id: 901,
      name: 'Cassette della settimana',
      path: ['Orto Frandoli', 'Cassette della settimana'],
      app: 'Campaign',
      message: 'Questa settimana nelle cassette',
      theme: 'frandoli',
    },
  ]) {
    // `pushState` fires no `popstate`, so it is dispatched by hand. Ten addresses follow each
    // other within one script, without waiting for any box to load; the one under test comes last.
    await page.evaluate(
      (boxes) => {
        for (const box of boxes) {
          history.pushState(null, '', `/app/context/${box}`);
          dispatchEvent(new PopStateEvent('popstate'));
        }
      },
      [1, 101, 7, 150, 5, 502, 2, 110, 102, id],
    );

    await expect(title(page)).toHaveText(name);
    await expect.poll(() => waiting).toBe(0);
    // The same check as before the wait, on purpose: the heading may be right at first and then be
    // overwritten by a late response for one of the nine earlier boxes.
    await expect(title(page)).toHaveText(name);
    await expect(trail(page)).toHaveText(path);
    await expect(page.getByText(message)).toBeVisible();
    // The two rounds expect different themes, so a theme left over from the first organization
    // would fail the second round.
    await expect(page.locator('html')).toHaveAttribute('data-theme', theme);
    await apps(page).getByRole('button', { name: 'App' }).click();
    await expect(page.locator('vn-app-drawer').getByRole('link', { name: app })).toBeVisible();
    await page.keyboard.press('Escape');
  }
  // Ends the remaining requests with this page, so that they cause no errors in the next test.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('a box that fails to open shows nothing of the previous one, and can be retried', async ({
  page,
  request,
  service,
}) => {
  await enter(page, 'anna', 'context/130');
  await expect(trail(page)).toHaveCount(3);
  // Refuses one request, so the link fails and the retry at the end succeeds.
  await service.answer({ path: 'place/update', refuse: { error: 'Manutenzione' }, times: 1 });
  await trail(page).getByRole('link', { name: 'Produzione' }).click();

  await expect(page.getByRole('alert')).toHaveText('Manutenzione');
  await expect(page.getByText('Taglio')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Crea' })).toHaveCount(0);
  // After reconnecting, the client loads the messages that it has missed. Here there is no open box to load them for.
  const isListening = page.waitForEvent('websocket');
  // Ends the live connection, so that the page connects anew. The listener for the new socket is
  // set up before this, since it could open before the request returns.
  await request.post(`${service.address}/local/drop-live`);
  await (await isListening).waitForEvent('framereceived', ({ payload }) => /succeeded/.test(String(payload)));
  await expect(page.locator('vn-message')).toHaveCount(0);
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(title(page)).toHaveText('Produzione');
});

test('no message can be started in a box that the user is leaving', async ({ page, service }) => {
  await enter(page, 'anna', 'context/130');
  const write = page.getByRole('complementary').getByRole('button', { name: 'Scrivi un messaggio' });
  await expect(write).toBeVisible();
  await service.answer({ path: 'place/update', delay: 300, times: 1 });
  // A slow device may receive the second tap before it has rendered the result of the first.
  const link = await trail(page).getByRole('link', { name: 'Produzione' }).elementHandle();
  // Both clicks happen inside the page, because Playwright would wait between them until the
  // elements are ready. The loop lets other tasks run until the address has changed, and then
  // clicks the old button at once, while the delayed response keeps the new box from loading.
  await write.evaluate(async (button, link) => {
    const former = location.href;
    (link as HTMLElement | null)!.click();
    while (location.href === former) {
      await new Promise((resolve) => setTimeout(resolve));
    }
    (button as HTMLElement).click();
  }, link);

  await expect(title(page)).toHaveText('Produzione');
  // A missing dialog proves something only after the new box has loaded, so the heading is awaited
  // first.
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a message started before the box has loaded belongs to it, and is closed if the box fails to open', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/130');
  await expect(title(page)).toHaveText('Taglio');
  // Holds the request that loads the box, reloads, and starts a message while the box is still
  // unknown. Calling `box()` lets the response through. The hold must precede the reload, or the
  // box could load first.
  const reloadAndWrite = async () => {
    const box = await hold(page, '**/place/update', 'get-this');
    await page.reload();
    await startWriting(page);
    await box();
  };
  await reloadAndWrite();
  await expect(messageText(page)).toBeFocused();
  await expect(page.getByRole('dialog')).toContainText('Taglio');

  await service.answer({ path: 'place/update', action: 'get-this', refuse: { error: 'Chiuso' }, times: 1 });
  await reloadAndWrite();
  await expect(page.getByRole('alert')).toHaveText('Chiuso');
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(title(page)).toHaveText('Taglio');
  // The message belonged to the attempt that failed, so it must not reappear once the retry has
  // opened the box.
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a phone shows either the app or the messages, and a reload keeps the choice', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'context/130/media');
  const tabs = apps(page);
  await tabs.getByRole('link', { name: 'Messaggi' }).click();
  await expect(page.getByText('La sezionatrice ha finito')).toBeVisible();
  await expect(page.getByRole('main').getByRole('heading', { name: 'Messaggi' })).toBeVisible();
  // The reload fails first and succeeds on the retry, so the choice of the messages has to survive
  // a box that couldn't be opened.
  await service.answer({ path: 'place/update', refuse: { error: 'Manutenzione' }, times: 1 });
  await page.reload();
  await expect(page.getByRole('alert')).toHaveText('Manutenzione');
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByText('La sezionatrice ha finito')).toBeVisible();

  await tabs.getByRole('button', { name: 'App' }).click();
  await page.getByRole('link', { name: 'Tavessa' }).click();
  await expect(page).toHaveURL(/context\/130\/tavessa$/);
  await expect(page.getByText('La sezionatrice ha finito')).toBeHidden();
  await page.goBack();
  await expect(tabs.getByRole('link', { name: 'Messaggi' })).toHaveAttribute('aria-current', 'true');
});

test('the "+" menu enables what the user may create, and explains what they may not', async ({ page }) => {
  await enter(page, 'carla');
  for (const { address, entry, refusal } of [
    { address: 'context/110/list', entry: 'Create Context', refusal: /^You can't create content here/ },
    { address: 'context/110/media', entry: 'Add Media' },
    { address: 'places', entry: 'Create Oxel' },
  ]) {
    await page.goto(address);
    await page.getByRole('button', { name: 'Create', exact: true }).click();
    const offered = page.locator('vn-speed-dial');
    await expect(offered.getByRole('button', { name: 'Compose Message' })).toBeEnabled();
    // An entry with a `refusal` is expected to be disabled, and one without it to be enabled. In
    // the second case the empty list below demands that there is no explanation at all.
    await expect(offered.getByRole('button', { name: entry })).toBeEnabled({ enabled: !refusal });
    await expect(offered.getByRole('paragraph')).toHaveText(refusal ? [refusal] : []);
  }
});

test('the "+" menu closes on Escape and when the focus leaves it, and nothing covers the page', async ({
  page,
}) => {
  await enter(page, 'anna', 'context/110/media');
  const plus = page.getByRole('button', { name: 'Crea', exact: true });
  const entry = page.locator('vn-speed-dial').getByRole('button', { name: 'Scrivi un Messaggio' });
  for (const width of [1440, 390]) {
    await page.setViewportSize({ width, height: 500 });
    // The page takes a moment to follow the new size of the window.
    const isBesideMain = async () => {
      const main = await page.getByRole('main').boundingBox();
      const { x, y } = (await plus.boundingBox())!;
      // The button must lie left of the main area or below it. Either one keeps it from covering
      // content, whether the window is 1440 or 390 pixels wide.
      return x < main!.x || y >= main!.y + main!.height;
    };
    await expect.poll(isBesideMain).toBe(true);

    await press(plus);
    await reach(entry);
    await page.keyboard.press('Escape');
    await expect(entry).toBeHidden();
    // Escape has to return the focus to the button, because the Enter that follows reopens the
    // menu through it.
    await expect(plus).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(entry).toBeVisible();
    await page.keyboard.press('Shift+Tab');
    await expect(entry).toBeHidden();
    await plus.click();
    await entry.click();
    await page.getByRole('dialog').getByRole('button', { name: 'Chiudi' }).click();
    await expect(plus).toBeFocused();
  }

  await apps(page).getByRole('link', { name: 'Messaggi' }).click();
  await plus.click();
  await expect(entry).toBeVisible();
  // The loop ends with the narrow window, where the messages have their own entry in the
  // navigation. Going back must close the open menu along with leaving the page.
  await page.goBack();
  await expect(entry).toBeHidden();
});
