/*
 * Checks the paged row of apps on the home page of a box: on a narrow screen two buttons move
 * through it and are disabled at its ends, while on a wide screen they are gone and an app from
 * the far end can be clicked directly.
 */
import { enter, expect, test } from './fixtures';

test('the home page of a box leads to all its apps, and the row of them ends where they end', async ({
  page,
}) => {
  // Asks the page for little motion, so that paging doesn't depend on an animated scroll.
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'context/130');
  const main = page.getByRole('main');
  const gallery = main.getByRole('link', { name: 'Gallery' });
  const tavessa = main.getByRole('link', { name: 'Tavessa' });
  const back = main.getByRole('button', { name: 'Pagina precedente' });
  const on = main.getByRole('button', { name: 'Pagina successiva' });

  await expect(main.getByRole('heading', { name: 'Taglio' })).toHaveCount(1);
  await expect(back).toBeDisabled();
  await expect(tavessa).not.toBeInViewport();
  await on.click();
  // A ratio of 1 demands the whole link, so an app cut off at the edge fails.
  await expect(tavessa).toBeInViewport({ ratio: 1 });
  await expect(on).toBeDisabled();
  await back.click();
  await expect(gallery).toBeInViewport({ ratio: 1 });
  await expect(back).toBeDisabled();

  await page.setViewportSize({ width: 1440, height: 900 });
  await expect(on).toHaveCount(0);
  await tavessa.click();
  await expect(page).toHaveURL(/context\/130\/tavessa$/);
  await expect(main.getByRole('heading', { level: 1 })).toHaveText('Taglio');
});
