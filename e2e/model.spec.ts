import { Page } from '@playwright/test';

import { enter, expect, test } from './fixtures';

const MODEL = {
  type: 'forge-viewer',
  id: 1,
  objid: 110,
  forge_token: 'local-model',
  forge_urn: 'c2NyaXZhbmlh',
};

/**
 * Sends the event that opens a 3D model. No page of the client sends it yet, so the browser's debugger has to find the
 * event bus in memory.
 */
async function openModel(page: Page, changes: Partial<typeof MODEL> = {}): Promise<void> {
  // Waits until the user is signed in, because the client doesn't listen to this event before.
  await expect(page.getByRole('main')).toBeVisible();
  const debug = await page.context().newCDPSession(page);
  const { result } = await debug.send('Runtime.evaluate', { expression: 'Object.prototype' });
  const { objects } = await debug.send('Runtime.queryObjects', { prototypeObjectId: result.objectId! });
  await debug.send('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    arguments: [{ value: { ...MODEL, ...changes } }],
    functionDeclaration: `function (model) {
      const isBus = (thing) => Object.hasOwn(thing, 'sent') && typeof thing.broadcast === 'function';
      this.filter(isBus).forEach((bus) => bus.broadcast('TOGGLE_IMAGE_DISPLAY', model));
    }`,
  });
  await debug.detach();
}

test('turns a 3D model to its sides, and highlights the selected part', async ({ page }) => {
  await enter(page, 'anna');
  await openModel(page);
  const model = page.getByRole('application', { name: 'Scrivania' });
  for (const [button, face] of [
    ['View Back', 'Retro'],
    ['View front', 'Fronte'],
    ['Sopra', 'Sopra'],
  ]) {
    // Hidden sides can't be clicked, so the buttons are used by keyboard.
    await page.getByRole('button', { name: button }).press('Enter');
    await expect(page.getByRole('button', { name: face })).toHaveAttribute('aria-current', 'true');
  }

  await model.click();
  await expect(page.getByRole('status').filter({ hasText: 'Piano' })).toBeVisible();
  const middle = () =>
    model.evaluate((canvas: HTMLCanvasElement) => [
      ...canvas.getContext('2d')!.getImageData(canvas.width / 2, canvas.height / 2, 1, 1).data,
    ]);
  await expect.poll(async () => (await middle())[0]).toBe(0);

  await page.keyboard.press('Escape');
  await expect(model).toBeHidden();
});

test("shows an error if a 3D model can't be opened, with a retry button", async ({ page }) => {
  await enter(page, 'anna');
  const alert = page.getByRole('alert').filter({ hasText: 'Non è stato possibile aprire il modello 3D.' });
  await page.route('**/viewer3D.min.js', (route) => route.abort(), { times: 1 });
  await openModel(page);
  await expect(alert).toBeVisible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByRole('application')).toBeVisible();
  await page.keyboard.press('Escape');

  await openModel(page, { forge_token: 'expired' });
  await expect(alert).toBeVisible();
});
