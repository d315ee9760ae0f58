/*
 * Tests the list of recordings and the dialog that plays one of them. List tests compare the
 * filters on the page with the query that the service received last. Playback tests read the state
 * of the audio element inside the dialog, and polling covers the time that loading and seeking
 * take. Failures are produced by scripted answers of the service or by routes in the browser,
 * which must be in place before the request they concern.
 */
import type { Page } from '@playwright/test';

import { dialog, enter, expect, press, test } from './fixtures';
import { rows } from './training';

const RECORDINGS = 'context/601/fenwobear';

const sound = (page: Page) => dialog(page).locator('audio');
const audioState = (page: Page, property: 'currentTime' | 'duration' | 'paused') =>
  sound(page).evaluate((audio: HTMLAudioElement, fact) => audio[fact], property);

test('filters recordings by sentiment and age, and pages through them', async ({ page, service }) => {
  // Turns the query of the latest list request into strings like 'page=2', in the order sent, so
  // comparisons also fix the order of the parameters. It throws if there was no request yet, hence
  // the wait for rows before its first use.
  const asked = async () =>
    Object.entries((await service.requests('dizurizev/audio/list')).at(-1)!.query).map((pair) =>
      pair.join('='),
    );
  await enter(page, 'anna', RECORDINGS);
  await expect(rows(page)).toHaveCount(20);
  // This value isn't known in advance, so it's taken from the first request and expected unchanged
  // in the later ones.
  const appUid = (await asked()).find((pair) => pair.startsWith('app_uid='))!;
  const pairs = (number: number) => [
    'context_id=601',
    'sort=audio_sentiment',
    'order=desc',
    `page=${number}`,
    'per_page=20',
    appUid,
  ];
  expect(await asked()).toEqual(pairs(1));

  await press(page.getByRole('button', { name: 'Pagina successiva' }));
  await expect.poll(asked).toEqual(pairs(2));
  await page.getByRole('combobox', { name: 'Sentiment' }).selectOption('Negativo');
  // The list was on page 2; choosing a filter has to go back to page 1.
  await expect.poll(asked).toEqual([...pairs(1), 'sentiment=NEGATIVE']);
  await page.getByRole('combobox', { name: 'Età' }).selectOption('>= 7');
  await expect.poll(asked).toEqual([...pairs(1), 'sentiment=NEGATIVE', 'age=7']);
  await expect(rows(page).filter({ hasNotText: 'Negativo' })).toHaveCount(0);
  await expect(rows(page).filter({ has: page.getByRole('cell', { name: /^[3-6]$/ }) })).toHaveCount(0);
  // The two checks above would also pass for an empty table.
  await expect(rows(page)).not.toHaveCount(0);
  // Removing a filter leaves its parameter out instead of sending it without a value.
  await page.getByRole('combobox', { name: 'Sentiment' }).selectOption('Tutti');
  await expect.poll(asked).toEqual([...pairs(1), 'age=7']);

  await page.getByRole('combobox', { name: 'Sentiment' }).selectOption('Misto');
  await page.getByRole('combobox', { name: 'Età' }).selectOption('>= 10');
  await press(page.getByRole('button', { name: 'Rimuovi il filtro' }));
  await expect(rows(page)).toHaveCount(20);
  await expect(page.getByRole('combobox', { name: 'Età' })).toHaveValue('');
  await expect(page.locator('vn-table')).toBeFocused();
});

test('shows recordings without a sentiment among the others', async ({ page }) => {
  await page.route('**/audio/list*', async (route) => {
    const response = await route.fetch();
    const { items, total } = await response.json();
    // Only the second item is changed; the rest of the real answer is passed on.
    items[1].audio_sentiment = null;
    await route.fulfill({ response, json: { items, total } });
  });
  await enter(page, 'anna', RECORDINGS);
  await expect(rows(page)).toHaveCount(20);
  // Expects exactly one row with neither word, so the other 19 must each show one of them.
  await expect(rows(page).filter({ hasNotText: /Positivo|Neutro/ })).toHaveCount(1);
});

test('plays and seeks a recording by keyboard, and stops it when its dialog is closed', async ({ page }) => {
  await enter(page, 'anna', RECORDINGS);
  await press(page.getByRole('button', { name: /^Ascolta:/ }).first());
  // The keys pressed below go to the focused element, so playback by keyboard depends on this.
  await expect(sound(page)).toBeFocused();
  // The duration is NaN until the metadata has loaded, which fails the comparison and keeps the
  // poll going.
  await expect.poll(() => audioState(page, 'duration')).toBeGreaterThan(4);
  await page.keyboard.press('Space');
  await expect.poll(() => audioState(page, 'currentTime')).toBeGreaterThan(0.1);

  // Jumps to the end of the recording instead of waiting for it.
  await page.keyboard.press('Space');
  await page.keyboard.press('End');
  await expect.poll(() => audioState(page, 'currentTime')).toBe(await audioState(page, 'duration'));
  await page.keyboard.press('Home');
  await page.keyboard.press('Space');
  await expect.poll(() => audioState(page, 'paused')).toBe(false);

  // A locator searches again on each use and would find nothing once the dialog is gone. The
  // handle keeps the element itself.
  const element = await sound(page).elementHandle();
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  // Browsers stop what has disappeared a moment later.
  await expect.poll(() => element!.evaluate((audio: HTMLAudioElement) => audio.paused)).toBe(true);
});

test('retries the details of a recording, and tells if it has no audio', async ({ page, service }) => {
  await service.answer({ path: 'dizurizev/audio/detail/*', status: 500, times: 1 });
  await enter(page, 'anna', RECORDINGS);
  const cells = rows(page).first().getByRole('cell');
  // This text comes from the table, so the dialog can show it even though its request for details
  // fails.
  const child = await cells.nth(3).innerText();
  await cells.first().click();
  await expect(dialog(page).getByText(child, { exact: true })).toBeVisible();
  await expect(dialog(page).getByRole('alert')).toBeVisible();

  // Starts waiting before the key press, or a quick answer could be missed.
  const detail = page.waitForResponse(/audio\/detail/);
  await press(dialog(page).getByRole('button', { name: 'Riprova' }));
  const { audio_text } = await (await detail).json();
  await expect(dialog(page).getByText(audio_text)).toBeVisible();
  await page.keyboard.press('Escape');

  await page.route('**/audio/detail/*', async (route) => {
    const response = await route.fetch();
    // JSON leaves out undefined values, so the answer has no `signedURL` at all.
    await route.fulfill({ response, json: { ...(await response.json()), signedURL: undefined } });
  });
  await press(page.getByRole('button', { name: /^Ascolta:/ }).first());
  await expect(dialog(page).getByText('Questa registrazione non ha audio.')).toBeVisible();
});

test('a recording whose URL has expired continues from the same position with a new one', async ({
  page,
  service,
  expectError,
}) => {
  expectError(/status of 403/);
  const recording = silence(120);
  let first: string | undefined;
  await page.route('**/audio/file/*', async (route) => {
    const address = route.request().url();
    const start = Number(/\d+/.exec(route.request().headers()['range'])![0]);
    // Sends at most 500,000 bytes per request, which makes the browser come back for more. `end`
    // is exclusive but Content-Range is inclusive, hence `end - 1`: the first part is 'bytes
    // 0-499999/10584044'.
    const end = Math.min(start + 500_000, recording.length);
    first ??= address;
    // The first URL expires when the browser has loaded only the beginning of the recording.
    await (address === first && start > 1_000_000
      ? route.fulfill({ status: 403 })
      : route.fulfill({
          status: 206,
          contentType: 'audio/wav',
          headers: { 'Content-Range': `bytes ${start}-${end - 1}/${recording.length}` },
          body: recording.subarray(start, end),
        }));
  });
  await enter(page, 'anna', RECORDINGS);
  await press(page.getByRole('button', { name: /^Ascolta:/ }).first());
  await expect.poll(() => audioState(page, 'duration')).toBe(120);
  await page.keyboard.press('Space');
  await expect.poll(() => audioState(page, 'currentTime')).toBeGreaterThan(0.1);
  // Second 90 lies near byte 44 + 90 * 88,200 = 7,938,044, far beyond the limit of the first URL,
  // so this seek runs into the 403.
  await sound(page).evaluate((audio: HTMLAudioElement) => (audio.currentTime = 90));
  await expect(dialog(page).getByRole('alert')).toHaveText('Impossibile riprodurre la registrazione.');

  // The first retry fails while asking for a new URL and must show the service's own message; the
  // second one succeeds.
  await service.answer({ path: 'dizurizev/audio/detail/*', refuse: { error: 'Torna domani' }, times: 1 });
  await press(dialog(page).getByRole('button', { name: 'Riprova' }));
  await expect(dialog(page).getByRole('alert')).toHaveText('Torna domani');
  await press(dialog(page).getByRole('button', { name: 'Riprova' }));
  // A new URL alone would start at 0. Passing 90 shows that the position was restored and that
  // playback goes on.
  await expect.poll(() => audioState(page, 'currentTime')).toBeGreaterThan(90);
  await expect(sound(page)).toBeFocused();
});

/** A silent WAV file with this length in seconds. */
function silence(seconds: number): Buffer {
  // One channel of 16-bit samples takes 2 bytes * 44,100 = 88,200 bytes per second.
  const [rate, size] = [44_100, seconds * 88_200];
  const head = Buffer.alloc(44);
  head.write('RIFF');
  // The RIFF size leaves out the first 8 bytes of the file: 44 - 8 = 36, plus the samples.
  head.writeUInt32LE(36 + size, 4);
  head.write('WAVEfmt ', 8);
  // Writes the format chunk as five 32-bit numbers at offsets 16 to 32. Two of them pack a pair of
  // 16-bit fields, low half first: 0x10001 is PCM with 1 channel, 0x100002 is 2 bytes per frame
  // with 16 bits per sample.
  [16, 0x10001, rate, rate * 2, 0x100002].forEach((value, index) =>
    head.writeUInt32LE(value, 16 + index * 4),
  );
  head.write('data', 36);
  head.writeUInt32LE(size, 40);
  return Buffer.concat([head, Buffer.alloc(size)]);
}
