/*
 * Exercises the summary page of a box: writing to its groups, its people, contexts and files, and
 * how the page loads. The locators at the top limit searches to the main area and build on one
 * another. Most tests act as a user would and look at the result, while the later ones measure:
 * repeated requests, shifts of the layout, frames until a box is shown, and memory. For the last
 * two, `open` switches boxes inside the browser without reloading the document, as leaks would
 * otherwise vanish with it.
 */
import type { Page } from '@playwright/test';

import { button, composer, sentMessages, messageText } from './composing';
import { enter, expect, test } from './fixtures';
import { shiftWhileLoading } from './layout-shift';

/** Id of the context "Cucina famiglia Rossi", which lies in "Commesse" in "Ferri Arredi". */
const BOX = 110;

const main = (page: Page) => page.getByRole('main');
const groups = (page: Page) => main(page).locator('vn-write-to-groups');
const contexts = (page: Page) => main(page).locator('vn-vontrel-place-summary-context-list');
const write = (page: Page) => groups(page).getByRole('button', { name: 'Scrivi' });

test('sends a document to the active groups, and lists it among the latest files', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  await write(page).click();
  await messageText(page).fill('Ecco le misure.');
  await button(page, 'Allega').click();
  await button(page, 'File').click();
  // The file is made in memory and needs only a name, a type and a few bytes.
  const document = { name: 'Misure.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
  await composer(page).locator('input[type=file]').setInputFiles(document);
  await button(page, 'INVIA').click();

  await main(page).getByRole('button', { name: 'Misure.pdf' }).click();
  await expect(page.getByRole('dialog').getByText('Misure.pdf').first()).toBeVisible();
  const [{ to }] = await sentMessages(service);
  const names = (to as { name: string }[]).map(({ name }) => name);
  // Closes the preview, which would otherwise cover the groups.
  await page.keyboard.press('Escape');
  await groups(page).getByRole('button', { name: /^\+\d/ }).click();
  // Given an array, `toHaveText` compares number and order as well, so the groups listed must be
  // exactly the recipients of the message.
  await expect(groups(page).getByRole('listitem')).toHaveText(names);
});

test('shows as many groups as fit in one line', async ({ page }) => {
  const hiddenGroups = () => groups(page).getByRole('button', { name: /^\+\d/ });
  await enter(page, 'anna', `context/${BOX}`);
  for (const width of [1440, 390]) {
    await page.setViewportSize({ width, height: 900 });
    // The row adapts some time after the window has been resized, so the measurement is repeated
    // until it fits.
    await expect(async () => {
      const shown = await groups(page).getByRole('listitem').filter({ visible: true }).count();
      const rest = Number(/\d+/.exec(await hiddenGroups().innerText())![0]);
      // One of the visible items holds the "+" button and is no group. With four items and "+4",
      // for instance, 4 - 1 + 4 makes 7.
      expect(shown - 1 + rest).toBe(7);
      const [line, last] = await Promise.all([
        groups(page).locator('ul').boundingBox(),
        hiddenGroups().boundingBox(),
      ]);
      // The right edge of the button must not lie beyond that of the list, or the row would be cut
      // off.
      expect(last!.x + last!.width).toBeLessThanOrEqual(line!.x + line!.width);
    }).toPass();
  }
});

test('a failed part of the page shows its error and can be retried without affecting the others', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/101');
  await expect(contexts(page).getByRole('link', { name: 'Cucina famiglia Rossi' })).toBeVisible();
  const refuse = { error: 'Manutenzione' };
  // Set only after the first box has loaded, since its own requests would use up the single
  // refusal of `context`. The retries below then succeed.
  await service.answer({ method: 'GET', path: 'context', refuse, times: 1 });
  await service.answer({ method: 'GET', path: `context/${BOX}/people`, refuse, times: 1 });
  await service.answer({ method: 'GET', path: `context/${BOX}/groups`, refuse, times: 1 });
  await contexts(page).getByRole('link', { name: 'Cucina famiglia Rossi' }).click();
  const people = main(page).locator('vn-vontrel-summary-people');
  // The parts are retried one by one. That the later ones still show their errors proves that a
  // retry reloads its own part alone.
  for (const [part, then] of [
    [people, people.getByRole('link', { name: 'Anna Ferri' })],
    [groups(page), write(page)],
    [contexts(page), contexts(page).getByRole('link', { name: 'Materiali' })],
  ]) {
    await expect(part.getByRole('alert')).toHaveText('Manutenzione');
    await part.getByRole('button', { name: 'Riprova' }).click();
    await expect(then).toBeVisible();
  }

  // The number stands beside its label, so the locator goes up to the element that holds both.
  const figure = main(page)
    .locator('vn-box-welcome')
    .getByText(/^Contesti/)
    .locator('..');
  await expect(figure).toContainText('3');
  await contexts(page).getByRole('button', { name: 'Crea nuovo' }).click();
  await page.getByRole('dialog').getByLabel('Nome').fill('Collaudo');
  await page.getByRole('dialog').getByLabel('Descrizione').fill('Con la famiglia');
  await page.getByRole('dialog').getByRole('button', { name: 'Salva' }).click();
  await expect(contexts(page).locator('vn-box-card').first()).toContainText('Collaudo');
  // The number follows the new context without a reload.
  await expect(figure).toContainText('4');
});

test('a phone shows contexts and tasks first, and "show more" appears only if there is more', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', `context/${BOX}`);
  // A ratio of 1 means that the whole card is visible, not just its edge.
  await expect(contexts(page).locator('vn-box-card').first()).toBeInViewport({ ratio: 1 });
  await expect(main(page).locator('vn-latest-task').first()).toBeInViewport();

  await page.setViewportSize({ width: 1440, height: 900 });
  await expect(contexts(page).locator('vn-box-card')).toHaveCount(3);
  await expect(contexts(page).getByRole('link', { name: 'Mostra Altri' })).toHaveCount(0);
  await expect(contexts(page).getByRole('button', { name: /^Pagina/ })).toHaveCount(0);
});

test('opening a box sends each request only once', async ({ page, service }) => {
  await enter(page, 'anna', 'context/101');
  await expect(main(page).locator('vn-latest-event').first()).toBeVisible();
  // Forgets the requests of the first box, as only those for the second one count.
  await service.reset();
  await contexts(page).getByRole('link', { name: 'Cucina famiglia Rossi' }).click();
  await expect(page).toHaveURL(/110$/);
  // Describes each request by its path and action. Without an action, `join` leaves a space at the
  // end, as in `context/110/groups `. Requests for messages are left out.
  const asked = async () =>
    (await service.requests(/^(context|doc|media|organization|place|planner|summary|task)/))
      .filter(({ path }) => !path.endsWith('/messages'))
      .map(({ path, body }) => [path, body?.['action']].join(' '));
  for (const last of [
    'context/110/groups ',
    'context/110/people ',
    'doc/updateDoc get',
    'task/taskUpdate get',
  ]) {
    // Waits for these requests before looking for repeated ones, as the list might otherwise be
    // taken too early.
    await expect.poll(asked).toContain(last);
  }
  await expect(main(page).locator('vn-latest-event').first()).toBeVisible();
  const all = await asked();
  // Keeps what has occurred before: for a, b, a the last item has index 2, but is first found at
  // 0, so it remains.
  expect(all.filter((request, index) => all.indexOf(request) < index)).toEqual([]);
});

for (const width of [1440, 390]) {
  for (const address of ['', `context/${BOX}`]) {
    test(`the layout of "/${address}" doesn't shift while it loads, at ${width} pixels`, async ({ page }) => {
      await page.setViewportSize({ width, height: 900 });
      await enter(page, 'anna', address);
      const shift = await shiftWhileLoading(page, async () => {
        await expect(main(page).locator('vn-vontrel-summary-people vn-people')).toBeVisible();
        await expect(main(page).locator('vn-box-card').first()).toBeVisible();
        // Loading counts as finished once no element of these classes is left.
        await expect(main(page).locator('.place, .places')).toHaveCount(0);
      });
      expect(shift).toBeLessThan(0.02);
    });
  }
}

/** Opens boxes one after the other. Returns the number of frames between the response for the last box and its page. */
const open = (page: Page, boxes: readonly number[]) =>
  page.evaluate(async (boxes) => {
    let frame = 0;
    // The frame in which the latest box request ended. Each box overwrites it, so the last one
    // remains.
    let answered = 0;
    const { send } = XMLHttpRequest.prototype;
    // Wraps `send` to learn when the response arrives. This runs inside the page, so it must be
    // put back at the end, or every further call would wrap it once more.
    XMLHttpRequest.prototype.send = function (body) {
      if (String(body).includes('get-this')) {
        this.addEventListener('loadend', () => (answered = frame));
      }
      send.call(this, body);
    };
    for (const box of boxes) {
      const former = document.querySelector('vn-place-summary');
      history.pushState(null, '', `/app/context/${box}`);
      // `pushState` changes the address without telling anyone. The event makes the app's router
      // look at it.
      dispatchEvent(new PopStateEvent('popstate'));
      // Waits until a different summary element is there, counting frames. The old one may still
      // be shown, or there may be none for a while. Opening the box already shown might never end
      // this loop.
      for (let page = former; !page || page === former; page = document.querySelector('vn-place-summary')) {
        await new Promise(requestAnimationFrame);
        frame += 1;
      }
    }
    XMLHttpRequest.prototype.send = send;
    return frame - answered;
  }, boxes);

test("renders a box within two frames after its response, and doesn't leak memory", async ({ page }) => {
  await enter(page, 'anna', 'context/1');
  await expect(main(page).locator('vn-latest-event').first()).toBeVisible();
  // This session speaks the DevTools protocol, so the test needs Chromium.
  const client = await page.context().newCDPSession(page);
  await client.send('Performance.enable');
  /**
   * Number of nodes and listeners and size of the heap after garbage collection, once the nodes have stopped changing.
   */
  const memoryUse = async () => {
    await expect(main(page).locator('vn-latest-event').first()).toBeVisible();
    let nodes = 0;
    let listeners = 0;
    let heap = 0;
    // The first attempt compares with 0 and fails, so at least two measurements 300 ms apart have
    // to agree.
    await expect(async () => {
      await client.send('HeapProfiler.collectGarbage');
      const { metrics } = await client.send('Performance.getMetrics');
      const value = (wanted: string) => metrics.find(({ name }) => name === wanted)!.value;
      const before = nodes;
      [nodes, listeners, heap] = [value('Nodes'), value('JSEventListeners'), value('JSHeapUsedSize')];
      expect(nodes).toBe(before);
    }).toPass({ intervals: [300] });
    return { nodes, listeners, heap };
  };
  // No box follows itself, not even when the round is repeated: after 110 comes 101, and the test
  // starts at 1.
  const round = [101, 1, 150, 102, BOX];

  // Two instead of one, because `open` may notice the page one frame late.
  expect(await open(page, round)).toBeLessThanOrEqual(2);
  // Measured after a first round, so that whatever is loaded once and kept doesn't count as a
  // leak.
  const before = await memoryUse();
  // Nine rounds of five make 45 boxes. If their pages were kept, the number of nodes would grow
  // far beyond the ten percent allowed.
  await open(page, Array(9).fill(round).flat());
  const after = await memoryUse();
  expect(after.nodes).toBeLessThan(before.nodes * 1.1);
  expect(after.listeners).toBeLessThan(before.listeners * 1.1);
  expect(after.heap).toBeLessThan(before.heap * 1.25);
});

test('links to all apps of a box, and scrolls a row of contexts to its end and back', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await enter(page, 'anna', 'context/1');
  const cards = contexts(page).locator('vn-box-card');
  const all = contexts(page).getByRole('link', { name: 'Mostra Altri' });
  const back = contexts(page).getByRole('button', { name: 'Pagina precedente' });
  const next = contexts(page).getByRole('button', { name: 'Pagina successiva' });

  await expect(cards.first()).toBeInViewport({ ratio: 1 });
  await expect(back).toBeDisabled();
  await expect(cards.last()).not.toBeInViewport({ ratio: 1 });
  // How many clicks it takes depends on how many cards fit, so it goes on until the end is
  // reached. The short timeout ends an attempt quickly if there is more to scroll.
  await expect(async () => {
    await next.click({ timeout: 1000 });
    await expect(next).toBeDisabled({ timeout: 100 });
  }).toPass();
  await expect(cards.last()).toBeInViewport({ ratio: 1 });
  // The button keeps the focus even when disabled, so keyboard users don't lose their place.
  await expect(next).toBeFocused();
  await back.click();
  await expect(next).toBeEnabled();
  await all.click();
  await expect(page).toHaveURL(/context\/1\/list$/);

  await page.goto('context/130');
  await main(page).getByRole('link', { name: 'Tavessa' }).click();
  await expect(page).toHaveURL(/context\/130\/tavessa$/);
  await expect(main(page).getByRole('heading', { level: 1 })).toHaveText('Taglio');
});
