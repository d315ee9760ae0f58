/*
 * Runs the phone shell in a browser page, with a small script in place of the app that notes each
 * event as a paragraph. A message is pushed once while the app is open and once after it was left,
 * and the order of the notes shows what the app learned and when.
 */
import { test } from './callers';
import { expect } from './fixtures';

/** In the client's place: it writes down what the shell tells it. */
const app = `
  const note = (text) => document.body.append(Object.assign(document.createElement('p'), { textContent: text }));
  for (const event of ['pause', 'resume']) {
    document.addEventListener(event, () => note(event + (document.hidden ? ' hidden' : '')));
  }
  document.addEventListener('deviceready', () => phoneShell.push.listen({}, {
    registered: (id) => note('registered ' + id),
    received: ({ message }) => note('received ' + message),
  }));`;

test('a push finds the app open, or opens it again', async ({ page, service, request, main, signedIn }) => {
  // The route must be in place before the page loads, or the real script would be fetched.
  await page.route('**/phone/app/main-*.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: app }),
  );
  await page.goto(`${service.address}/phone/`);
  const frame = page.frameLocator('#app');
  const registration = await frame.getByText('registered').textContent();
  const login = { username: 'anna@vontrel.example', password: 'demo' };
  const registration_id = registration?.replace('registered ', '');
  await request.post(`${main}login-mobile`, { data: { ...login, registration_id } });

  const bruno = await signedIn('bruno');
  await bruno.write(211, 'Uno');
  await expect(frame.getByText('received')).toHaveText(['received Uno']);

  // `fetch` rejects only when the connection fails, so any HTTP status counts as "answered".
  const ask = () =>
    page.frames()[1].evaluate(() =>
      fetch('/server/web/clusters').then(
        () => 'answered',
        () => 'broken',
      ),
    );
  expect(await ask()).toBe('answered');
  await page.getByRole('button', { name: 'Home' }).click();
  expect(await ask()).toBe('broken');
  await bruno.write(211, 'Due');
  await page.getByRole('button', { name: /Bruno Marchetti.*Due/ }).click();
  // The second message comes after `resume`: it waits as a notification until that is clicked, and
  // then reaches the reopened app.
  await expect(frame.locator('body > p')).toHaveText([
    /^registered/,
    'received Uno',
    'pause',
    'resume',
    'received Due',
  ]);
  expect(await ask()).toBe('answered');
});
