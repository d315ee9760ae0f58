/*
 * Crops and uploads plain white pictures through the dialogs of the showcase, and checks what the
 * service has stored. For each case, `white` draws a PNG in the browser, `pick` puts it into the
 * file input, and `look` loads the result through the link in the reply. Since the first upload is
 * refused, every test crops the same picked file twice.
 */
import type { Page } from '@playwright/test';

import { clickInDialog } from './deeds/steps';
import { dialog, enter, expect, test } from './fixtures';

/**
 * `pick` sends the source text of this function to the browser, so it can't use anything outside
 * its own body. Only the part of the data URL after the comma is base64.
 */
const white = (width: number, height: number): string => {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'white';
  context.fillRect(0, 0, width, height);
  return canvas.toDataURL().split(',')[1];
};

async function pick(page: Page, [width, height]: readonly number[]): Promise<void> {
  const content = await page.evaluate(`(${white})(${width}, ${height})`);
  const buffer = Buffer.from(String(content), 'base64');
  const file = { name: 'bianco.png', mimeType: 'image/png', buffer };
  await dialog(page).locator('input[type=file]').setInputFiles(file);
}

/** Size of a picture, and the lowest value of its colour and opacity channels. */
const look = async (address: string) => {
  const picture = await createImageBitmap(await (await fetch(address)).blob());
  const { width, height } = picture;
  const context = new OffscreenCanvas(width, height).getContext('2d')!;
  context.drawImage(picture, 0, 0);
  // Opaque white has 255 in all four channels. A single transparent or darker pixel, such as at an
  // edge that the picture doesn't reach, lowers the minimum.
  const least = context.getImageData(0, 0, width, height).data.reduce((one, other) => Math.min(one, other));
  return { size: [width, height], least };
};

for (const { name, picked, size, sent } of [
  {
    name: 'vn-shop-picture of a course',
    picked: [300, 200],
    size: [200, 200],
    sent: { userAction: 'courseImage', serviceId: '1' },
  },
  {
    name: 'vn-shop-picture of a seller',
    picked: [1600, 1200],
    size: [500, 500],
    sent: { userAction: 'producerProfile', serviceId: '2' },
  },
  {
    // The picked picture is much smaller than the result.
    name: 'vn-shop-picture as a cover',
    picked: [90, 120],
    size: [750, 493],
    sent: { userAction: 'producerProfile', serviceId: '2' },
  },
]) {
  test(`${name} has the right size, and can be cropped again after a refusal`, async ({ page, service }) => {
    await service.answer({ path: 'user/upload', times: 1, refuse: { error: 'Troppo verde' } });
    await enter(page, 'anna', '../development/context/1/showcase');
    await page.getByRole('button', { name }).click();
    await pick(page, picked);
    await clickInDialog(page, 'Ritaglia');
    await expect(dialog(page).getByRole('alert')).toHaveText('Troppo verde');

    // The wait has to start before the click, or a quick reply could be missed.
    const [reply] = await Promise.all([
      page.waitForResponse('**/user/upload'),
      clickInDialog(page, 'Ritaglia'),
    ]);
    const { link } = await reply.json();
    await expect(dialog(page)).toHaveCount(0);
    expect(await page.evaluate(look, link)).toEqual({ size, least: 255 });
    expect((await service.requests('user/upload')).at(-1)!.body).toMatchObject(sent);
  });
}
