/*
 * Opens the attachments of a message in the viewer and checks paging, editing, downloading and
 * recovery from failures. Most tests enter the box, click a `picture` in the message and then work
 * inside `viewer`, with `expectShown` confirming the place, the title and the image together.
 * Failures are set up before the click that runs into them, either in the service or by routes in
 * the browser, and are lifted again to show that a retry works.
 */
import type { Page } from '@playwright/test';

import type { Message } from '../src/contract/messages';
import { test } from './callers';
import { changeAttachments, enter, expect, hold } from './fixtures';

/** Id of the box "Cucina famiglia Rossi", which has a message with these three pictures. */
const BOX = 110;
/**
 * The order is that of the attachments: place 2 has the title at index 1. The length also gives
 * the total in labels such as "2/3".
 */
const TITLES = ['Parete della finestra', 'Attacchi dell’acqua', 'Schizzo con le quote'];

const picture = (page: Page, place: number) =>
  page.getByRole('button', { name: `Immagine ${place}/${TITLES.length}` });
const viewer = (page: Page) => page.locator('vn-image-display');
const button = (page: Page, name: string) => viewer(page).getByRole('button', { name, exact: true });

/**
 * Being visible isn't enough for the image, since a neighbour beside the window counts as visible
 * too. It must lie in the viewport.
 */
async function expectShown(page: Page, place: number): Promise<void> {
  await expect(viewer(page).getByText(`${place}/${TITLES.length}`)).toBeVisible();
  await expect(viewer(page).getByRole('heading', { name: TITLES[place - 1] })).toBeVisible();
  await expect(viewer(page).getByRole('img', { name: TITLES[place - 1] })).toBeInViewport();
}

/**
 * Waits for the download from before the click, as the event could otherwise be missed.
 */
async function savedName(page: Page): Promise<string> {
  const download = page.waitForEvent('download');
  await button(page, 'Scarica').click();
  return (await download).suggestedFilename();
}

/** Swipes slowly to the next picture. */
async function swipe(page: Page): Promise<void> {
  // The pointer goes from 700 to 100 in six steps of 100 pixels to the left.
  await page.mouse.move(700, 400);
  await page.mouse.down();
  for (let x = 600; x >= 100; x -= 100) {
    await page.mouse.move(x, 400);
    // Waiting for a frame after each step lets the page handle the moves one by one, as in a slow
    // swipe.
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
  await page.mouse.up();
}

test('pages through pictures by swipe, button and key, and returns the focus when closed', async ({
  page,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  // The second click of a double click must neither close the viewer nor turn the page.
  await picture(page, 2).dblclick();
  await expectShown(page, 2);
  await swipe(page);
  await expectShown(page, 3);
  // Paging wraps around at both ends: the button leads from 3 to 1, and the arrow key back from 1
  // to 3.
  await button(page, 'Prossimo').click();
  await expectShown(page, 1);
  await page.keyboard.press('ArrowLeft');
  await expectShown(page, 3);
  await page.keyboard.press('Escape');
  await expect(viewer(page)).toHaveCount(0);
  // The focus returns to the picture that was opened, although the viewer was closed at picture 3.
  await expect(picture(page, 2)).toBeFocused();
});

test('shows and saves the picture chosen last, whatever order responses arrive in', async ({
  page,
  signedIn,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  // Holds back the response for picture 1 until `answerFirst` is called. By then picture 3 is
  // shown, and the late response mustn't replace it.
  const answerFirst = await hold(page, '**/media/update', 'get-single-content');
  await picture(page, 1).click();
  await button(page, 'Chiudi').click();
  await picture(page, 3).click();
  await expectShown(page, 3);
  await answerFirst();
  await expectShown(page, 3);

  await page.keyboard.press('ArrowLeft');
  await expectShown(page, 2);
  await button(page, 'Dettagli').click();
  await button(page, 'Modifica').click();
  await expect(viewer(page).getByLabel('Titolo')).toBeFocused();
  await viewer(page).getByLabel('Titolo').fill('Attacchi corretti');
  // Another user changes the description meanwhile.
  const anna = await signedIn('anna');
  const [{ attachments }]: Message[] = await anna.ask('GET', `context/${BOX}/messages?search-query=laser`);
  // Not every type of attachment has an id, so the check is needed before reading it. Index 1 is
  // the second picture, which is being edited.
  const msgid = 'id' in attachments[1] && attachments[1].id;
  // Sends the old title with a new description, while the form is open with a new title. Saving
  // the form must keep both changes.
  await anna.ask('POST', 'media/update', {
    action: 'update',
    msgid,
    title: TITLES[1],
    text: 'Sotto il lavello',
  });
  await button(page, 'Salva').click();
  const title = viewer(page).getByRole('heading', { name: 'Attacchi corretti' });
  await expect(title).toBeVisible();
  await expect(viewer(page).getByText('2/3')).toBeVisible();
  // The form is gone after saving, so the focus has to return to the button that opened it.
  await expect(button(page, 'Modifica')).toBeFocused();
  await expect(viewer(page).getByText('Sotto il lavello')).toBeVisible();
  // Loading the page again shows that the new title was stored and not just displayed.
  await page.reload();
  await picture(page, 2).click();
  await expect(title).toBeVisible();
  await page.keyboard.press('ArrowLeft');
  await expectShown(page, 1);
});

test('keeps a refused title until it is saved or discarded, also when the phone is turned', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 390, height: 780 });
  await enter(page, 'anna', `context/${BOX}?message=true`);
  await picture(page, 1).click();
  expect(await savedName(page)).toBe(`${TITLES[0]}.svg`);
  await button(page, 'Dettagli').click();
  await button(page, 'Modifica').click();
  const title = viewer(page).getByLabel('Titolo');
  await title.fill('Parete nord');
  // The file name follows the title in the form, even before it is saved.
  expect(await savedName(page)).toBe('Parete nord.svg');
  // Refuses one request, so the second attempt to save goes through.
  await service.answer({ path: 'media/update', action: 'update', refuse: { error: 'Non adesso' }, times: 1 });
  await button(page, 'Salva').click();
  await expect(viewer(page).getByText('Non adesso')).toBeVisible();
  // Swapping width and height turns the phone. The form must survive the new layout with its text.
  await page.setViewportSize({ width: 780, height: 390 });
  // With an unsaved title, Escape leads to a question instead of closing the viewer.
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Continua a modificare' }).click();
  await expect(title).toHaveValue('Parete nord');
  await button(page, 'Salva').click();
  await expect(viewer(page).getByText('Parete nord').first()).toBeVisible();
});

test('retries a picture that failed to load, which can be downloaded meanwhile', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  await service.answer({ path: 'media/update', action: 'get-single-content', status: 500, times: 1 });
  await picture(page, 1).click();
  await expect(viewer(page).getByText('Operazione non andata a buon fine')).toBeVisible();
  // The first failure was the request for the picture's data. Now that request succeeds, but the
  // file itself can't be loaded, so the title appears along with another retry button.
  await page.route('**/rooms/**', (route) => route.abort());
  await button(page, 'Riprova').click();
  await expect(button(page, 'Riprova')).toBeVisible();
  await expect(viewer(page).getByRole('heading', { name: TITLES[0] })).toBeVisible();
  // The neighbouring pictures have failed too, but their retry buttons can't be reached by keyboard.
  await button(page, 'Riprova').press('Tab');
  await expect(button(page, 'Precedente')).toBeFocused();
  await page.unroute('**/rooms/**');
  // A picture that can't be shown may still be worth downloading.
  const download = page.waitForEvent('download');
  await viewer(page).locator('vn-preview-carousel').getByRole('button', { name: 'Scarica' }).click();
  expect((await download).suggestedFilename()).toBe(`${TITLES[0]}.svg`);
  await button(page, 'Riprova').click();
  await expectShown(page, 1);
  await page.keyboard.press('ArrowRight');
  // The neighbour had failed as well and must also be shown now that the route is gone.
  await expectShown(page, 2);
});

test('two quick taps go two pictures further', async ({ page }) => {
  // With six attachments, the third can be reached by two steps forward but not by one step back,
  // which would lead to the sixth. With three, both would end at the same place.
  await changeAttachments(page, '**/media/update', () =>
    ['uno', 'due', 'tre', 'quattro', 'cinque', 'sei'].map((title) => ({
      type: 'dropbox',
      title,
      filename: `${title}.pdf`,
      link: '',
    })),
  );
  await enter(page, 'anna', `context/${BOX}`);
  await picture(page, 1).click();
  await expect(viewer(page).getByText('uno.pdf')).toBeVisible();
  // Both clicks happen in one go, before the page can draw the first move. Separate clicks from
  // the test would leave time in between.
  await button(page, 'Prossimo').evaluate((next: HTMLElement) => {
    next.click();
    next.click();
  });
  await expect(viewer(page).getByText('tre.pdf')).toBeVisible();
});

test('a video can be retried, is controlled by the arrow keys, and keeps its size', async ({
  page,
  service,
}) => {
  const film = `${service.address}/server/pictures/stored/cassetto.mp4`;
  await changeAttachments(page, '**/media/update', (items) =>
    items.map((item) => ({ ...item, type: 'video-file' })),
  );
  // The response is the address of the film as text, and the film is requested separately.
  await page.route('**/media/id/*', (route) => route.fulfill({ body: film }));
  // Fails the first request for the film only, so the retry can load it.
  await page.route(film, (route) => route.abort(), { times: 1 });
  await page.setViewportSize({ width: 390, height: 780 });
  await enter(page, 'anna', `context/${BOX}?message=true`);
  await picture(page, 1).click();
  await button(page, 'Riprova').click();
  const player = viewer(page).locator('video');
  // The state 4 means that enough is loaded to play, so seeking can work.
  await expect(player).toHaveJSProperty('readyState', 4);
  await player.press('ArrowRight');
  await expect(player).not.toHaveJSProperty('currentTime', 0);
  // The arrow key has moved the time of the film and mustn't turn the page as well.
  await expect(viewer(page).getByText('1/3')).toBeVisible();

  for (const step of ['Dettagli', 'Modifica', 'Annulla', 'Dettagli']) {
    await button(page, step).click();
  }
  // Polls because the layout may still be changing after the last click. The window is 780 pixels
  // high, so the film must fill most of it again.
  await expect.poll(async () => (await player.boundingBox())?.height).toBeGreaterThan(600);
});

// The second browser context hasn't cached the viewer yet.
test('the viewer opens after a lost connection has come back', async ({ elsewhere: page }) => {
  const viewer = /vn-image-display/;
  await page.route(viewer, (route) => route.abort('internetdisconnected'));
  // The page loads the viewer in advance.
  const broken = page.waitForEvent('requestfailed', (request) => viewer.test(request.url()));
  await enter(page, 'anna', `context/${BOX}`);
  // The loading in advance must have failed before the route is removed, or the viewer could load
  // normally and the test would prove nothing.
  await broken;
  await page.unroute(viewer);
  // The click has to request the viewer again, since the earlier attempt left nothing to use.
  await picture(page, 1).click();
  await expectShown(page, 1);
});
