/*
 * Clicks through the simulated sign-on page and checks, after each choice, which user the service
 * reports to that same browser.
 */
import { expect, test } from './fixtures';

test('the simulated sign-on signs the browser on as the chosen user', async ({ page, service }) => {
  const address = `${service.address}/server/sso/`;
  // Fetching inside the page resolves the relative address against the sign-on page and uses the
  // browser's own session.
  const currentUser = () => page.evaluate(async () => (await fetch('api.php?command=getUserinfo')).text());
  await page.goto(address);
  expect(await currentUser()).toBe('');
  await page.getByRole('button', { name: 'Bruno' }).click();
  expect(JSON.parse(await currentUser())).toMatchObject({ id: 2, uid: 'bruno-marchetti' });
  await service.answer({
    base: 'sign-on',
    action: 'getUserinfo',
    status: 400,
    body: { error: 'Chiuso' },
    times: 1,
  });
  expect(await currentUser()).toBe('{"error":"Chiuso"}');
  await page.getByRole('button', { name: 'Nobody' }).click();
  // The click does not wait for the sign-on, so the pressed state must show first.
  await expect(page.getByRole('button', { name: 'Nobody' })).toHaveAttribute('aria-pressed', 'true');
  expect(await currentUser()).toBe('');
});
