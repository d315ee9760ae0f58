import { readFileSync } from 'node:fs';

import { expect, signIn, test } from './fixtures';

/** All settings in the tables of docs/deploy.md, and those with a section of their own. */
const names = [...readFileSync('docs/deploy.md', 'utf8').matchAll(/^\| `[A-Z].*?\|/gm)]
  .flatMap(([cell]) => [...cell.matchAll(/`(\w+)`/g)].map((match) => match[1]))
  .concat('FRAMED_APP_PAGES', 'MORVIK');

for (const name of names) {
  test(`logs in if the name of ${name} is misspelt, and the console names it`, async ({
    page,
    expectError,
  }) => {
    // Without `PUSHER_ADDRESS`, live updates come from the provider, which tests can't reach.
    expectError(/WebSocket connection/);
    const misspelt = `${name.slice(0, -1)}_`;
    // Without `page.route`, which would keep the browser from using its cache.
    await page.addInitScript(
      ([name, misspelt]) => {
        let settings: Record<string, unknown>;
        Object.defineProperty(window, 'vontrelSettings', {
          set: (given) => (settings = { ...given, [misspelt]: '' }),
          get: () => {
            delete settings[name];
            return settings;
          },
        });
      },
      [name, misspelt],
    );
    const said: string[] = [];
    page.on('console', (message) => said.push(message.text()));
    await signIn(page, 'anna');
    expect(said).toContainEqual(expect.stringMatching(`\\b${misspelt}\\b.* default: .*\\b${name}\\b`));
  });
}
