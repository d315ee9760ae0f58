/*
 * Creates records whose name looks like HTML and follows that name through the dialog, the search
 * and the service, expecting the same characters everywhere. A table holds what differs between
 * the kinds of record, and one loop makes a test of each entry: create, search, edit twice, then
 * inspect the requests. The last test creates nothing; it puts the name into a real answer of the
 * service and checks the list, the search and a dialog.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { chooseFromMenu } from './deeds/steps';
import { dialog, enter, expect } from './fixtures';

/** HTML knows "&not" and "<b>". The client has to show both as they are. */
const NAME = 'Giorno&notte <b>R&D</b>';

/** Things that people name: where, the button to create one, its name and another field, and how to edit it. */
const named = {
  context: {
    address: 'context/1/list',
    add: /^Nuovo Contesto$/,
    name: 'Nome',
    other: 'Descrizione',
    edit: (page: Page) => chooseFromMenu(page, 'vn-box-card', NAME, 'Modifica'),
    path: /^context\/update\/\d+$/,
  },
  group: {
    address: 'context/110/group',
    add: /^Nuovo Gruppo$/,
    name: 'Nome',
    other: 'Descrizione',
    edit: (page: Page) => chooseFromMenu(page, 'vn-group', NAME, 'Modifica gruppo'),
    path: /^group\/update$/,
  },
  person: {
    address: 'context/501/kmxdata',
    add: /^Nuovo allievo$/,
    name: /^Cognome/,
    other: 'Azienda',
    // The surname comes first in this label, and "Zita" has to match the first name that the test
    // fills in below.
    edit: (page: Page) => page.getByRole('button', { name: `${NAME} Zita` }).click(),
    path: /^kmxdata\/employee$/,
  },
};

for (const [what, { address, add, name, other, edit, path }] of Object.entries(named)) {
  test(`the name of a ${what} is shown, saved and found as it was typed`, async ({ page, service }) => {
    await enter(page, 'anna', address);
    await page.getByRole('main').getByRole('button', { name: add }).click();
    await dialog(page).getByLabel(name).fill(NAME);
    await dialog(page).getByLabel(other).fill('Per prova');
    if (what === 'person') {
      await dialog(page).getByLabel(/^Nome/).fill('Zita');
      await dialog(page)
        .getByLabel(/^Codice fiscale/)
        .fill('FRRZTI80A41A794X');
    }
    await dialog(page)
      .getByRole('button', { name: /^(Salva|Crea)$/ })
      .click();
    await expect(dialog(page)).toHaveCount(0);

    const search = page.getByRole('main').locator('input[type=search]');
    await search.fill(NAME);
    await search.press('Enter');
    // The second round opens the form after a save. A first save that turned "&" into "&amp;amp;"
    // would then show up in the field.
    for (const text of ['Prima', 'Poi']) {
      await edit(page);
      await expect(dialog(page).getByLabel(name)).toHaveValue(NAME);
      await dialog(page).getByLabel(other).fill(text);
      await dialog(page).getByRole('button', { name: 'Salva' }).click();
      await expect(dialog(page)).toHaveCount(0);
    }
    // Keeps the requests of the second round, which send "Poi" as the other field.
    const sent = (await service.requests(path)).filter(({ body }) => JSON.stringify(body).includes('"Poi"'));
    // The quotes around the JSON text make this match a complete value, not a part of a longer
    // one. If no request was kept, "[]" fails here too.
    expect(JSON.stringify(sent)).toContain(JSON.stringify(NAME));
  });
}

test('the name of a member is shown and searched as it is', async ({ page, service, signedIn }) => {
  const path = 'context/102/people';
  const { members } = await (await signedIn('anna')).ask('GET', path);
  // One real member keeps its other fields, so only the name differs from what the service sends.
  // The total goes down to 1 to fit the shortened list.
  await service.answer({ path, status: 200, body: { members: [{ ...members[1], name: NAME }], total: 1 } });
  await enter(page, 'anna', path);
  const member = page.getByRole('main').locator('vn-person');
  await expect(member).toContainText(`${NAME} ${members[1].surname}`);
  const search = page.getByRole('main').locator('input[type=search]');
  await search.fill(NAME);
  await search.press('Enter');
  // Polls because the search request may go out some time after Enter.
  await expect.poll(async () => (await service.requests(path)).at(-1)!.query['open_search']).toBe(NAME);
  await member.getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: "Modifica bio nell'Oxel" }).click();
  await expect(dialog(page)).toContainText(NAME);
});
