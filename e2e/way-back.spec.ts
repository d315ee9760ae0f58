/*
 * Checks that Back, Forward and reload return users to what they had before them: the scroll
 * position, the page of a list, the focus, the planner's period and the chosen view. Most tests
 * scroll, record what is visible once the page has settled, leave or reload, and then poll until
 * the same record comes back. The record holds texts and rounded positions rather than a scroll
 * distance, so it also notices when other rows stand in the same place. Delayed, held or aborted
 * requests show what happens while the content is still missing.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { Ear } from './ear';
import { enter, expect, follow, hold, press, signInHere, signOut } from './fixtures';
import { waitUntilUnchanged } from './unchanged';

const main = (page: Page) => page.getByRole('main');
/**
 * Cards and table rows alike, so that the same checks serve both layouts. Rows that are in the
 * document but hidden don't count.
 */
const rows = (page: Page) => main(page).locator('.card, tbody > [role=row]').filter({ visible: true });

const NEXT = 'Pagina successiva';
/** Lists, each with the button that shows more of its rows if there is one. */
const lists = [
  { address: 'context/1/media', moreButton: NEXT },
  { address: 'context/1/docs', moreButton: NEXT },
  { address: 'context/1/tasks', moreButton: NEXT },
  { address: 'context/1/notes?size=6', moreButton: NEXT },
  { address: 'context/1/people', moreButton: NEXT },
  { address: 'context/19/list', moreButton: NEXT },
  { address: 'places', moreButton: 'Mostra altri' },
  { address: 'context/501/certificate-bi', moreButton: NEXT },
  // This list has hundreds of rows, but renders only those near the viewport.
  { address: 'context/30/products/items' },
];

/** The visible part of a list: its first row with its position, and the page. */
const visiblePart = (page: Page) =>
  main(page).evaluate((main) => {
    const edge = main.getBoundingClientRect().top;
    const rows = [...main.querySelectorAll('.card, tbody > [role=row]')];
    // A row cut off by the upper edge is skipped: the first one that begins at or below the edge
    // counts. Its top is compared in steps of ten pixels, so 138 and 143 both give 14. Without any
    // row the text is undefined and the top 0.
    const first = rows.find((row) => row.getBoundingClientRect().top >= edge);
    return {
      first: first?.textContent,
      // Rounded, as small differences aren't visible.
      top: Math.round((first?.getBoundingClientRect().top ?? 0) / 10),
      pager: main.querySelector('vn-pager p')?.textContent,
    };
  });

/**
 * `part` is a share of the distance that can be scrolled, from 0 for the top to 1 for the end.
 * With a content of 3000 pixels in a view of 800, 0.7 scrolls to 1540.
 */
const scrollTo = (page: Page, part: number): Promise<void> =>
  main(page).evaluate((main, part) => main.scrollTo(0, (main.scrollHeight - main.clientHeight) * part), part);

/** Rows near the viewport are rendered first, and the others change their place when they follow. */
async function settledPart(page: Page): Promise<Awaited<ReturnType<typeof visiblePart>>> {
  await waitUntilUnchanged(page);
  return visiblePart(page);
}

for (const { address, moreButton } of lists) {
  test(`Back and reload restore the scroll position of ${address}`, async ({ page, service }) => {
    for (const [width, height] of [
      [390, 844],
      [1440, 900],
    ]) {
      await page.setViewportSize({ width, height });
      await enter(page, 'anna', address);
      // The sixth row shows that the list has loaded, before anything is clicked or scrolled.
      await expect(rows(page).nth(5)).toBeVisible();
      if (moreButton) {
        const first = await rows(page).first().innerText();
        await main(page).getByRole('button', { name: moreButton }).click();
        // The pager replaces the rows, so the first one must change. "Mostra altri" adds rows
        // below, so the first stays, and a thirteenth with another text is awaited instead.
        await expect(rows(page).nth(moreButton === NEXT ? 0 : 12)).not.toHaveText(first);
      }
      await scrollTo(page, 0.7);
      const before = await settledPart(page);
      await follow(page, 'context/1/group');
      await expect(main(page).locator('vn-group').first()).toBeVisible();
      // Set only after leaving, so that the rows arrive late on the way back and the position
      // can't be restored before they exist.
      for (const base of ['main', 'training']) {
        await service.answer({ base, delay: 300 });
      }
      await page.goBack();
      await expect.poll(() => visiblePart(page)).toEqual(before);
      await page.reload();
      await expect.poll(() => visiblePart(page)).toEqual(before);
      // Ends the delay, so that the second screen size starts under the same conditions as the
      // first.
      await service.reset();
    }
  });
}

test('Back and forward restore the scroll positions of dashboards and profiles', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'context/1/group');
  const places: object[] = [];
  for (const [address, view] of [
    ['./', 'vn-oxel-summary'],
    ['context/1', 'vn-place-summary'],
    ['profile/bruno-marchetti', 'vn-user-profile'],
  ]) {
    await follow(page, address);
    // With three cards there is enough content to scroll before the position is recorded.
    await expect(page.locator(view).locator('.card').nth(2)).toBeAttached();
    await scrollTo(page, 0.6);
    places.push(await settledPart(page));
  }
  await main(page).getByRole('button', { name: 'Mostra Altri' }).first().click();
  await expect(page.locator('.bio')).toHaveCount(4);
  await expect(page).toHaveURL(/page=2$/);
  await scrollTo(page, 0.8);
  // Replaces the profile's first record, since the user left it with more shown and further down.
  places[2] = await settledPart(page);
  // Steps through the history with the index of the expected record: from the profile (2) back to
  // 1 and 0, then forward to 1 and 2. The first step already reaches the box, so "Mostra Altri"
  // must not have added an entry of its own.
  for (const [go, index] of [
    [-1, 1],
    [-1, 0],
    [1, 1],
    [1, 2],
  ]) {
    await page.evaluate((go) => history.go(go), go);
    await expect.poll(() => visiblePart(page)).toEqual(places[index]);
  }
});

test('Back returns the focus to the link that was followed, unless the user has moved it on', async ({
  page,
}) => {
  const ear = await Ear.at(page);
  await enter(page, 'anna', 'context/1/people?page=2');
  const person = rows(page).nth(6).getByRole('link');
  const name = await person.locator('.name').innerText();
  const profile = main(page).getByRole('heading', { level: 1, name });
  await person.focus();
  await page.keyboard.press('Enter');
  await expect(profile).toBeVisible();
  // Discards what was read on the way to the profile, so that the checks below concern only the
  // return.
  await ear.forget();

  // The heading names the page until its list has loaded, and nothing else names it again.
  const release = await hold(page, /context\/1\/people\?/);
  await press(main(page).getByRole('button', { name: 'Indietro' }), 'Shift+Tab');
  await ear.reads(/heading, Persone/);
  await release();
  // The link can take the focus only when its row exists, hence after the held request is
  // released.
  await ear.reads(new RegExp(`${name}, link`));
  expect(await ear.said()).toEqual([]);

  // Enter follows the link again without focusing it first, which works only if the focus is
  // really there.
  await page.keyboard.press('Enter');
  await expect(profile).toBeVisible();
  const releaseAgain = await hold(page, /context\/1\/people\?/);
  await page.goBack();
  await ear.reads(/heading, Persone/);
  await page.keyboard.press('Tab');
  // Keeps the element itself, so that the focus can be compared by identity after the list has
  // loaded.
  const next = await page.evaluateHandle(() => document.activeElement);
  await releaseAgain();
  // Once the link is there, the page could have moved the focus to it, so the comparison means
  // something only now.
  await expect(person).toBeVisible();
  expect(await next.evaluate((element) => element === document.activeElement)).toBe(true);
});

test('on a phone, a reload restores the scroll position of the messages, also among older ones', async ({
  page,
  service,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'context/1?message=true');
  const cards = page.locator('vn-message-rows li');
  const scroller = page.locator('vn-message-stream .scroller');
  /** The first visible message and where it begins, once nothing has moved for some frames. */
  const place = () =>
    scroller.evaluate(async (scroller) => {
      let place = '';
      for (let still = 0; still < 10; still += 1) {
        await new Promise(requestAnimationFrame);
        const edge = scroller.getBoundingClientRect().top;
        const cards = [...scroller.querySelectorAll('li')];
        // Unlike in `visiblePart`, a message cut off by the upper edge counts, as long as some of
        // it shows below.
        const first = cards.find((card) => card.getBoundingClientRect().bottom > edge);
        const now = `${first?.dataset['id']}: ${Math.round((first?.getBoundingClientRect().top ?? 0) / 10)}`;
        // A changed reading sets the counter to 0 and the loop then adds 1, so the reading counts
        // as the first of ten equal ones. Any movement starts the count anew.
        still = now === place ? still : 0;
        place = now;
      }
      return place;
    });
  const scroll = (distance: number) =>
    scroller.evaluate((scroller, distance) => {
      // `scrollBy` alone sends no wheel event, so one is sent along to make this look like
      // scrolling by the user.
      scroller.dispatchEvent(new WheelEvent('wheel', { bubbles: true }));
      scroller.scrollBy(0, distance);
    }, distance);
  await expect(cards.nth(2)).toBeVisible();
  // The first round reloads among the newest messages, the second after older ones have been
  // added.
  for (const isOlder of [false, true]) {
    if (isOlder) {
      // More than the content's height: the browser stops at the end, where the button for older
      // messages is.
      await scroll(100_000);
      await page.locator('vn-more-messages').getByRole('button').click();
    }
    await scroll(1500);
    const before = await place();
    // Lies above the place being read, so restoring the mere scroll distance would show another
    // message.
    await bruno.write(110, 'Scritto durante il ricaricamento');
    await page.reload();
    await expect.poll(place).toEqual(before);
    if (!isOlder) {
      // The new message lies above, so the user hasn't seen it.
      const [{ id }] = await bruno.ask('GET', 'context/110/messages?per_page=1');
      await scroll(2000);
      // Waits until some messages have been reported as seen. Without this, the next check would
      // also pass because nothing had been sent yet.
      await expect.poll(() => service.requests('message/view/ids')).not.toHaveLength(0);
      expect(JSON.stringify(await service.requests('message/view/ids'))).not.toContain(id);
    }
  }

  // A user who scrolls while the older messages are loading is left alone.
  const older = await hold(page, /messages[?](?!.*reverse).*last_id/);
  await page.reload();
  await expect(cards.nth(2)).toBeVisible();
  await scroll(300);
  const reading = await place();
  await older();
  // `place` returns only after ten equal frames, so a late jump to the stored position would be
  // noticed.
  expect(await place()).toBe(reading);

  // If the older messages can't be loaded, they aren't requested again and again.
  await scroll(100_000);
  await page.locator('vn-more-messages').getByRole('button').click();
  await scroll(1500);
  await place();
  let requests = 0;
  await page.route(/messages[?](?!.*reverse).*last_id/, (route) => {
    requests += 1;
    return route.abort();
  });
  await page.reload();
  await expect(page.locator('vn-more-messages').getByRole('alert')).toBeVisible();
  // Gives the page some quiet frames in which a second request would still be counted.
  await place();
  expect(requests).toBe(1);
});

test('scrolling or typing before a list has loaded cancels restoring its scroll position', async ({
  page,
}) => {
  const place = () =>
    main(page).evaluate(async (main) => {
      // Waits 50 frames before reading, so that a restoration that comes late isn't missed.
      for (let frame = 0; frame < 50; frame += 1) {
        await new Promise(requestAnimationFrame);
      }
      return main.scrollTop;
    });
  const search = main(page).getByRole('combobox', { name: 'Cerca Media' });
  await enter(page, 'anna', 'context/1/media?page=2');
  await expect(rows(page).nth(5)).toBeVisible();
  await scrollTo(page, 1);
  const turn = async () => {
    const isTurned = () => page.evaluate(() => document.body.matches('.turned'));
    // `mouse.wheel` doesn't wait until the page has handled the event. The class on the body tells
    // that it arrived, so the list isn't released too early.
    await page.evaluate(() => addEventListener('wheel', () => document.body.classList.add('turned')));
    await page.mouse.wheel(0, 10);
    await expect.poll(isTurned).toBe(true);
  };
  for (const act of [turn, () => search.pressSequentially('nembro')]) {
    await follow(page, 'context/1/group');
    await expect(main(page).locator('vn-group').first()).toBeVisible();
    expect(await place()).toBe(0);
    const release = await hold(page, '**/media/update');
    await page.goBack();
    // The page's frame is there while its list is still held: this is the moment in which the user
    // acts.
    await expect(main(page).locator('.place').first()).toBeVisible();
    await act();
    await release();
    await expect(rows(page).nth(5)).toBeVisible();
    expect(await place()).toBe(0);
    // Scrolls down again, so that the second way of acting also has a position that could be
    // restored.
    await scrollTo(page, 1);
  }
});

test('Back restores the period of the planner, without a history entry for each month', async ({ page }) => {
  const title = page.locator('vn-planner').getByRole('heading', { level: 2 });
  const button = (name: string) => main(page).getByRole('button', { name, exact: true });
  await enter(page, 'anna', 'context/1/group');
  await follow(page, 'context/1/planner');
  const present = (await title.textContent())!;
  for (let month = 0; month < 12; month += 1) {
    await button('Mese successivo').click();
  }
  await button('Settimana').click();
  // The address carries the day and the view, which is what a reload or Back can restore them
  // from.
  await expect(page).toHaveURL(/planner\?day=\d{4}-\d\d-\d\d&view=week$/);
  const week = page.url();
  await button('Settimana successiva').click();
  await expect(page).not.toHaveURL(week);
  const shown = (await title.textContent())!;
  expect(shown).not.toBe(present);

  await page.reload();
  await expect(title).toHaveText(shown);
  await follow(page, 'context/1/notes');
  await expect(rows(page).first()).toBeVisible();
  await page.goBack();
  await expect(title).toHaveText(shown);
  // The plain address has no day, so it shows the present period and not the one seen last.
  await follow(page, 'context/1/planner');
  await expect(title).toHaveText(present);
  await page.goBack();
  await expect(title).toHaveText(shown);
  // One step back from the chosen week leaves the planner. So the twelve months, the change to
  // weeks and the next week, 14 clicks in all, added no entries.
  await page.goBack();
  await expect(main(page).locator('vn-group').first()).toBeVisible();
});

test('the list view and hidden messages are kept in every box until the user signs out', async ({ page }) => {
  const messages = page.getByRole('complementary', { name: 'Messaggi' });
  const asRows = main(page).getByRole('button', { name: 'Lista', pressed: true });
  await enter(page, 'anna', 'context/1/docs');
  await main(page).getByRole('button', { name: 'Lista' }).click();
  await messages.getByRole('button', { name: 'Nascondi' }).click();
  await expect(messages).toBeHidden();
  // A reload and a different box: the choice must depend neither on the open page nor on the box
  // in which it was made.
  for (const open of [() => page.reload(), () => page.goto('context/101/docs')]) {
    await open();
    await expect(asRows).toBeVisible();
    await expect(rows(page).first()).toBeVisible();
    await expect(messages).toBeHidden();
  }
  await signOut(page);
  await signInHere(page, 'anna');
  await expect(messages).toBeVisible();
  await follow(page, 'context/1/docs');
  await expect(rows(page).first()).toBeVisible();
  await expect(asRows).toHaveCount(0);
});
