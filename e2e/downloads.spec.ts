import { readFile } from 'node:fs/promises';

import { test } from './callers';
import { enter, expect } from './fixtures';
import { Uploads } from './uploads';

test('saves a file with its exact content, and nothing if the download fails', async ({
  page,
  service,
  signedIn,
}) => {
  // The content of this file looks like an error response of the service.
  const content = '{"error": "2 mm", "legno": "noce"}\n';
  const anna = await signedIn('anna');
  const uploads = await Uploads.of(anna, service.address);
  const attachments = [
    await uploads.upload('Misure.json', content, 'application/json'),
    await uploads.upload('.env', '', 'application/octet-stream'),
  ];
  await anna.write(211, 'Le misure.', 'files', { type: 'internal', attachments });
  // Collects names across the whole test. A failed attempt that still saved something would add an
  // entry and break the exact comparison at the end.
  const saved: string[] = [];
  page.on('download', (download) => saved.push(download.suggestedFilename()));

  await enter(page, 'anna', 'context/211?message=true');
  // The message panel, because the dashboard lists the same file.
  const messages = page.getByRole('complementary', { name: 'Messaggi' });
  await messages.getByRole('button', { name: 'Misure.json', exact: true }).click();
  const button = page.locator('vn-no-preview').getByRole('button', { name: 'Scarica' });
  // Shown for a status 500, a dropped answer and an empty one. Only the refusal brings its own
  // text from the service.
  const failed = 'Download non riuscito. Riprova.';
  for (const { effect, error } of [
    { effect: { refuse: { error: 'Il file non c’è più.' } }, error: 'Il file non c’è più.' },
    { effect: { status: 500 }, error: failed },
    { effect: { drop: 'answer' }, error: failed },
    { effect: { empty: true }, error: failed },
  ]) {
    await service.answer({ path: 'file/id/*', times: 1, ...effect });
    await button.click();
    const notice = page.getByRole('listitem').filter({ hasText: error });
    await expect(notice, JSON.stringify(effect)).toBeVisible();
    // Three effects in a row expect the same text, so a notice left open would satisfy the next
    // round before its own download had failed.
    await notice.getByRole('button', { name: 'Chiudi' }).click();
  }

  const download = page.waitForEvent('download');
  await button.click();
  expect(await readFile(await (await download).path(), 'utf8')).toBe(content);
  await expect(page.getByText('Salvato: Misure.json')).toBeVisible();
  await page.getByRole('button', { name: 'Prossimo', exact: true }).click();
  // The locator is resolved again at each click, so it now finds the button of the second
  // attachment. Its name `.env` is expected to be saved as `env`, without the leading dot.
  await button.click();
  await expect(page.getByText('Salvato: env')).toBeVisible();
  // The browser may report the download only after the notice has appeared.
  await expect.poll(() => saved).toEqual(['Misure.json', 'env']);
});

test('opens an uploaded file if browsers only display its type, and saves what could run scripts', async ({
  page,
  service,
}) => {
  const asked: string[] = [];
  // Listens on the context, since requests made by a popup are not reported by `page`.
  page.context().on('request', (request) => asked.push(request.url()));
  await enter(page, 'anna', 'context/150?message=true');
  const press = async () => {
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Scarica: Pianta casa Rossi' }).first().click();
    return opened;
  };

  // If this ran as a page of the app, it would request `/stolen` with the token from the local
  // storage. The last assertion looks for such a request after all the answers.
  const theft = '<script>new Image().src = "/stolen?" + localStorage.authToken + location</script>';
  await service.answer({ path: 'file/id/*', type: 'text/html', body: theft });
  const saved = page.waitForEvent('download');
  // HTML must not stay open: the popup appears, the file is saved through the original page, and
  // the popup closes again.
  const closed = await press();
  expect(await readFile(await (await saved).path(), 'utf8')).toBe(theft);
  await expect.poll(() => closed.isClosed()).toBe(true);

  await service.answer({ path: 'file/id/*', type: 'application/pdf', body: '%PDF-1.4' });
  // Only the navigation to the file's address is checked here, not how the browser displays the
  // PDF.
  const navigation = page.context().waitForEvent('request', (request) => request.isNavigationRequest());
  await press();
  expect((await navigation).url()).toContain('/file/id/');
  // The same markup as plain text may open in the popup, where it has to appear as literal
  // characters.
  await service.answer({ path: 'file/id/*', type: 'text/plain', body: theft });
  await expect((await press()).getByText(theft)).toBeVisible();

  await service.answer({ path: 'file/id/*', status: 500 });
  const failed = await press();
  await expect(page.getByText('Download non riuscito. Riprova.')).toBeVisible();
  await expect.poll(() => failed.isClosed()).toBe(true);
  expect(asked.filter((address) => address.includes('/stolen'))).toEqual([]);
});
