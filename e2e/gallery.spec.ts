/*
 * Tests the media lists of boxes in the browser, after adding messages with media through the
 * service as Anna. The first test follows one picture from a search in a wider list to its own
 * box, where it changes the page size and deletes the single picture of the last page. The second
 * one replaces the outside picture addresses by prepared answers and compares the sizes of three
 * cards.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { enter, expect, press } from './fixtures';

const main = (page: Page) => page.getByRole('main');
const cards = (page: Page) => main(page).locator('vn-media-item');
/**
 * The choice of the page size is a combobox too, so the search field is told apart by coming
 * first.
 */
const search = (page: Page) => main(page).getByRole('combobox').first();

test('a search from page 3 finds a picture and leads to its box; deleting the only picture of a page removes the page', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // The eleventh picture of "Cucina famiglia Rossi", which gives this box a second page. In the list of "Ferri Arredi",
  // the new picture is on the first page.
  const address = 'https://pictures.example/a.png';
  // `&` and `%` have a meaning in URLs. If the search text went into one unescaped, `&` would end
  // the parameter and `%` would begin an escape.
  const picture = { type: 'dropbox-image', title: 'Listino R&D 50%', res_link: address, link: address };
  await anna.write(110, 'Ecco.', 'media', picture);
  await enter(page, 'anna', 'context/1/media');
  await expect(cards(page)).toHaveCount(10);
  await main(page).getByRole('button', { name: '3', exact: true }).click();
  await expect(main(page).getByText('Pagina 3/')).toBeVisible();
  // Makes sure that the search has to look beyond the page shown, and must leave page 3, as its
  // one hit fills just the first page.
  await expect(cards(page).getByText(picture.title)).toHaveCount(0);

  await search(page).fill('R&D 50%');
  await search(page).press('Enter');
  await expect(cards(page)).toHaveCount(1);
  const opener = cards(page).getByRole('button', { name: picture.title, exact: true });
  await press(opener);
  await expect(page.getByRole('dialog').getByText(picture.title).first()).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(opener).toBeFocused();

  await cards(page).getByRole('link', { name: 'Cucina famiglia Rossi' }).click();
  await expect(page).toHaveURL(/context\/110\/media$/);
  // Waits for the new page, because the search field belongs to the previous one until then.
  await expect(main(page).getByRole('heading', { level: 1 })).toHaveText('Cucina famiglia Rossi');
  // A page size that fits all pictures must not hide the choice of the size, nor clear the text in the search field.
  await search(page).fill('Listi');
  // Of 11 pictures, size 50 shows min(50, 11) = 11 and size 10 shows 10. Ending with 10 brings
  // back the second page, which the next steps need.
  for (const size of ['50', '10']) {
    await main(page).getByRole('combobox', { name: 'Per pagina' }).selectOption(size);
    await expect(cards(page)).toHaveCount(Math.min(Number(size), 11));
  }
  await expect(search(page)).toHaveValue('Listi');
  await main(page).getByRole('button', { name: 'Pagina successiva' }).click();
  // The eleventh picture is alone here. Without it, 10 are left for one page, so the page number
  // has to vanish as well.
  await expect(cards(page)).toHaveCount(1);
  await cards(page).getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: 'Altre opzioni' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Elimina' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Sì' }).click();
  await expect(cards(page)).toHaveCount(10);
  await expect(main(page).getByText(/Pagina \d/)).toHaveCount(0);
});

test('videos without a thumbnail and pictures that fail to load keep the size of their cards', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const missing = 'https://pictures.example/missing.png';
  // The routes must be in place before the gallery opens, or its first requests would go out to
  // the network.
  await page.route(missing, (route) => route.abort());
  const oembed = { thumbnail_url: 'https://pictures.example/still.png' };
  await page.route('https://vimeo.com/api/oembed.json*', (route) => route.fulfill({ json: oembed }));
  await page.route(oembed.thumbnail_url, (route) => route.fulfill({ path: 'service/files/lago.small.jpg' }));
  await anna.write(110, 'Ecco.', 'media', {
    type: 'dropbox-image',
    title: 'Persa',
    res_link: missing,
    link: missing,
  });
  await anna.write(110, 'Ecco.', 'media', { type: 'vimeo', link: 'https://vimeo.com/76979871' });
  await enter(page, 'anna', 'context/110/media');
  await expect(cards(page)).toHaveCount(10);
  // The newest comes first: the film was written last, the lost picture before it, and the third
  // card was there already.
  const [film, lost, other] = [0, 1, 2].map((place) => cards(page).nth(place).getByRole('button').first());
  await expect(film).toHaveAccessibleName(/^Guarda il video/);
  await expect(film.locator('img')).toHaveAttribute('src', oembed.thumbnail_url);
  await expect(lost.locator('img')).toHaveCount(0);
  const sizes = await Promise.all([film, lost, other].map((opener) => opener.boundingBox()));
  // Equal sizes give equal strings, which a set keeps once. A card that isn't visible has no box,
  // and reading its width then fails the test.
  expect(new Set(sizes.map((size) => `${size!.width}x${size!.height}`)).size).toBe(1);
});
