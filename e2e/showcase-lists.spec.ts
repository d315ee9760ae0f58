/*
 * Runs the same checks over eight list cards in the showcase of one box, driven by the `cards`
 * table, then looks at invitations, pictures and tasks more closely. `listAddress` matches the
 * requests that fill the cards: the tests shorten their replies or abort them on the way to the
 * browser, and then load the page. Routes stay in place across a reload until they are removed, so
 * their order within a test matters.
 */
import { Page } from '@playwright/test';

import { test } from './callers';
import { enter, expect, waitForShowcase } from './fixtures';

/** Path of the showcase in "Ferri Arredi", filtered by the name of these cards. Only development builds contain it. */
const SHOWCASE = '../development/context/1/showcase?name=widget';

/**
 * `all` is the path of the full list below /development/, and `empty` the text for no entries.
 * `count` is the number of rows with full data, 5 unless given. `tellsOne` marks cards that keep
 * the link to all even with a single entry.
 */
const cards = [
  { name: 'vn-places-widget', all: 'places', empty: 'Non ho nessun Oxel al momento' },
  { name: 'vn-members-widget', all: 'context/1/people', empty: 'Non ci sono ancora persone' },
  { name: 'vn-contexts-widget', all: 'context/1/list', empty: 'Non ci sono ancora contesti' },
  {
    name: 'vn-invitation-widget',
    all: 'invitations',
    empty: 'Non ci sono altri inviti in attesa',
    count: 3,
    tellsOne: true,
  },
  {
    name: 'vn-media-widget',
    all: 'context/1/media',
    empty: 'Non ci sono ancora media',
    tellsOne: true,
  },
  { name: 'vn-tasks-widget', all: 'context/1/tasks', empty: 'Non ci sono ancora task' },
  { name: 'vn-ridirer-widget', all: 'context/1/docs', empty: 'Non ci sono ancora file' },
  { name: 'vn-events-widget', all: 'context/1/planner', empty: 'Non ci sono ancora eventi' },
];

const listAddress =
  /\/(place\/update|people|context\?.*|received-invitations|media\/update|task\/taskUpdate|doc\/updateDoc|planUpdate)(\?|$)/;

/** From now on, cuts each list in a response to this number of rows. */
async function shortenLists(page: Page, count: number): Promise<void> {
  const first = (rows: unknown[]) => rows.slice(0, count);
  await page.route(listAddress, async (route) => {
    const response = await route.fetch();
    const reply = await response.json();
    // Some replies are bare arrays, others are objects with their rows in `data` or `members`. The
    // total is overwritten too, so that it agrees with the rows: {data: [a, b, c], total: 3} cut
    // to 1 becomes {data: [a], total: 1}.
    const json = Array.isArray(reply)
      ? first(reply)
      : {
          ...reply,
          ...(reply.data && { data: first(reply.data), total: count }),
          ...(reply.members && { members: first(reply.members), total: count }),
        };
    await route.fulfill({ response, json });
  });
}

const invitations = (page: Page) => page.locator('vn-invitation-widget');
const answer = (page: Page, name: 'Accetta' | 'Rifiuta') =>
  invitations(page).getByRole('button', { name }).first();

test('each card shows the first entries, with a link to all if there are more', async ({ page, service }) => {
  // This test counts requests, and live events would cause more of them.
  await page.routeWebSocket(/.*/, () => undefined);
  await enter(page, 'anna');
  // Leaves the dashboard, so that none of its requests is recorded after the reset.
  await page.goto('about:blank');
  await service.reset();
  await page.goto(SHOWCASE);
  await waitForShowcase(page);
  for (const { name, all, count = 5 } of cards) {
    const card = page.locator(name);
    await expect(card.getByRole('listitem').getByText(/\w/).first()).toBeVisible();
    await expect(card.getByRole('listitem')).toHaveCount(count);
    const linkToAll = card.getByRole('link', { name: /^VEDI TUTTI/ });
    await expect(linkToAll).toHaveAttribute('href', `/development/${all}`);
  }
  expect(await service.requests('received-invitations')).toHaveLength(1);

  await shortenLists(page, 1);
  await page.reload();
  await waitForShowcase(page);
  for (const { name, tellsOne } of cards) {
    const card = page.locator(name);
    await expect(card.getByRole('listitem').getByText(/\w/).first()).toBeVisible();
    await expect(card.getByRole('listitem')).toHaveCount(1);
    // With one entry and a total of 1 there is nothing more to see, so six of the eight cards drop
    // the link.
    await expect(card.getByRole('link', { name: /^VEDI TUTTI/ })).toHaveCount(tellsOne ? 1 : 0);
  }
  await expect(invitations(page).getByRole('status')).toHaveText('Hai 1 invito');
});

test('each card tells that its list is empty, but not if it failed to load', async ({ page }) => {
  await enter(page, 'anna');
  await shortenLists(page, 0);
  await page.goto(SHOWCASE);
  await waitForShowcase(page);
  for (const { name, empty } of cards) {
    await expect(page.locator(name)).toContainText(empty);
  }
  await expect(invitations(page).getByRole('status')).toHaveText('Hai 0 inviti');

  await page.unroute(listAddress);
  // Opening the box uses one of these addresses as well, with the action 'get-this'. It has to get
  // through, or there would be no box to show the cards for; the other requests are aborted.
  await page.route(listAddress, (route) =>
    route.request().postDataJSON()?.action === 'get-this' ? route.continue() : route.abort(),
  );
  await page.reload();
  await waitForShowcase(page);
  for (const { name, empty } of cards) {
    await expect(page.locator(name).getByRole('alert')).toBeVisible();
    await expect(page.locator(name)).not.toContainText(empty);
  }
  // From here on the lists can load again, so each retry must bring back the full number of rows.
  await page.unroute(listAddress);
  for (const { name, count = 5 } of cards) {
    await page.locator(name).getByRole('button', { name: 'Riprova' }).click();
    await expect(page.locator(name).getByRole('listitem')).toHaveCount(count);
  }
});

test('accepting an invitation adds the Oxel to its card at once', async ({ page, signedIn }) => {
  // Read before accepting, while the invitation is still first in the list, to know which Oxel to
  // expect.
  const [{ place_name }] = await (await signedIn('anna')).ask('GET', 'received-invitations');
  await enter(page, 'anna', SHOWCASE);
  const oxels = page.locator('vn-places-widget').getByRole('listitem');
  await expect(oxels).toHaveCount(5);
  await answer(page, 'Accetta').click();
  await expect(oxels.first().getByRole('link')).toHaveAccessibleName(place_name);
  // The card already had its 5 rows, so the new Oxel pushes one out instead of adding a sixth.
  await expect(oxels).toHaveCount(5);
  await expect(invitations(page).getByRole('status')).toHaveText('Hai 2 inviti');
  await expect(page.getByText(`Ora fai parte di ${place_name}`)).toBeVisible();
});

test('a declined invitation disappears, and stays only if the service refuses the answer', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', SHOWCASE);
  const rows = invitations(page).getByRole('listitem');
  await expect(answer(page, 'Rifiuta')).toBeVisible();
  const request = { method: 'POST', path: 'group/update', times: 1 };
  await service.answer({ ...request, refuse: { error: 'Domani' } });
  await answer(page, 'Rifiuta').click();
  await expect(page.getByRole('alertdialog')).toContainText('Domani');
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await expect(rows).toHaveCount(3);

  // This time the answer is dropped rather than refused, and the row must go all the same, from 3
  // to 2. The button was pressed by key, and the focus has to move on to a remaining row instead
  // of getting lost.
  await service.answer({ ...request, drop: 'answer' });
  await answer(page, 'Rifiuta').press('Enter');
  await expect(rows).toHaveCount(2);
  await expect(rows.first()).toBeFocused();
});

test('a picture opens with the others of its card, and a task can be completed in place', async ({
  page,
}) => {
  await enter(page, 'anna', SHOWCASE);
  // Index 2 is the third picture, so the viewer has to open at 3/5 and not at the beginning.
  const picture = page.locator('vn-media-widget').getByRole('listitem').nth(2).getByRole('button');
  await picture.click();
  await expect(page.getByRole('dialog')).toContainText('3/5');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(picture).toBeFocused();

  const ticks = page.locator('vn-tasks-widget').getByRole('checkbox');
  await expect(ticks.first()).not.toBeChecked();
  await ticks.first().press('Space');
  await expect(ticks.first()).toBeChecked();
  // The reload tells a stored tick from one that only the page remembers.
  await page.reload();
  await waitForShowcase(page);
  await expect(ticks.first()).toBeChecked();
});
