/*
 * Checks that pages of a signed-in user request their data early and once, and leave the console
 * empty. The first test holds back the scripts with texts and counts requests in the service's own
 * log, before and after releasing them. The second lets the page's clock run.
 */
import { enter, expect, test } from './fixtures';

for (const { address, questions } of [
  {
    address: '',
    questions: ['messages', 'place/update', 'summary/places-count', 'people', 'organization/my-list'],
  },
  { address: 'context/101', questions: ['place/update', 'context/101/messages'] },
]) {
  test(`"/${address}" sends its requests before its texts have loaded, and only once`, async ({
    page,
    service,
  }) => {
    await enter(page, 'anna');
    await expect(page.locator('vn-message').first()).toBeVisible();
    // `enter` has already opened the home page, whose requests would otherwise be counted as well.
    await service.reset();
    let release = () => undefined as void;
    const released = new Promise<void>((resolve) => (release = resolve));
    await page.route('**/texts-*.js', async (route) => {
      await released;
      await route.continue();
    });

    await page.goto(address, { waitUntil: 'commit' });
    const asked = async () => {
      const all = await Promise.all(questions.map((path) => service.requests(path)));
      // Requests with `last_id` ask the same URL for newer messages, and don't count.
      return all.map((requests) => requests.filter(({ query }) => !query['last_id']).length);
    };
    await expect.poll(asked).toEqual(questions.map(() => 1));
    release();
    await expect(page.locator('vn-message').first()).toBeVisible();
    await page.waitForLoadState('networkidle');
    // The first count shows that the requests don't wait for the texts. This one finds any that
    // are repeated after the texts have arrived.
    expect(await asked()).toEqual(questions.map(() => 1));
  });
}

for (const address of ['', 'context/101']) {
  test(`"/${address}" writes nothing to the console during two minutes`, async ({ page }) => {
    const lines: string[] = [];
    page.on('console', (message) => lines.push(message.text()));
    // Installed before the page opens, so that the timers it starts follow this clock.
    await page.clock.install();
    await enter(page, 'anna', address);
    await expect(page.locator('vn-message').first()).toBeVisible();
    await page.clock.runFor('02:00');
    expect(lines).toEqual([]);
  });
}
