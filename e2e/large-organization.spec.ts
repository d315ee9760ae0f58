/*
 * Tests that the page copes with large amounts of content: groups of 5000 people, 35 replies to a
 * message, and a note of 300 paragraphs. For the groups, `fillGroups` has to run before the page
 * opens, since it changes the answers on their way to the browser. Replies and notes are really
 * written to the service by a signed-in caller, and the edited note is read back from there.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { button, composer } from './composing';
import { dialog, enter, expect } from './fixtures';
import { card, panel } from './message-panel';

/** Id of the box "Cucina famiglia Rossi". */
const BOX = 110;

/** Makes the service answer that every group has 5000 members. */
async function fillGroups(page: Page): Promise<void> {
  // Matches both `group/110/members` and `groups/members`. The real answer is fetched first, so
  // that everything but the members stays as the service sent it.
  await page.route(/group(\/\d+|s)\/members/, async (route) => {
    const response = await route.fetch();
    const { members, ...rest } = await response.json();
    const crowd = Array.from({ length: 5000 }, (_, index) => {
      const number = String(index + 1);
      // Copies the first real member, so the answer needs at least one. The ids run from 9000 to
      // 13999 and the names from "Folla 1" to "Folla 5000", so that no two copies are equal.
      return { ...members[0], idu: 9000 + index, uid: `folla-${number}`, name: 'Folla', surname: number };
    });
    await route.fulfill({ response, json: { ...rest, members: crowd } });
  });
}

test('of a group with thousands of people only the first are rendered, and the arrow keys reach the others', async ({
  page,
}) => {
  await fillGroups(page);
  await enter(page, 'anna', `context/${BOX}/group`);
  await page.getByRole('button', { name: 'Persone in questo gruppo' }).first().click();
  const people = dialog(page).getByRole('link', { name: /^Folla/ });
  await expect(people.first()).toBeVisible();
  const first = await people.count();
  expect(first).toBeLessThan(200);

  // Focusing the last rendered person must bring up more. If 100 are rendered, the person at index
  // 99 gets the focus, and "Folla 101" at index 100 has to follow.
  await people.nth(first - 1).focus();
  await expect(people.nth(first)).toBeAttached();
  await page.keyboard.press('ArrowDown');
  await expect(people.nth(first)).toBeFocused();
  await expect(people.nth(first)).toHaveText(`Folla ${first + 1}`);
});

test('a message to thousands of people shows some of them, and the number of the others', async ({
  page,
}) => {
  await fillGroups(page);
  await enter(page, 'anna', 'context/101/home');
  await page.getByRole('button', { name: 'Scrivi', exact: true }).click();
  const people = composer(page).getByRole('button', { name: /^Persone/ });
  // `count` below doesn't wait, so the faces may be counted only when the number of the others is
  // there.
  await expect(people).toContainText('+');
  const faces = await people.locator('.person:visible').count();
  // With 4 visible faces, for example, the button must say +4996.
  await expect(people).toContainText(`+${5000 - faces}`);
});

test('any of thousands of people can do a task, and stays chosen in the draft', async ({ page }) => {
  await fillGroups(page);
  await enter(page, 'anna', 'context/101/home');
  await page.getByRole('button', { name: 'Scrivi', exact: true }).click();
  await button(page, 'Allega').click();
  await button(page, 'Attività').click();
  const assignee = composer(page).getByLabel('Assegnato a');
  // The last person of all, who would be missing if the options were cut off like the list of a
  // group.
  await assignee.selectOption('Folla 5000');
  await composer(page).getByLabel('Nome Attività').fill('Levigare');
  await page.reload();
  await page.getByRole('button', { name: 'Scrivi', exact: true }).click();
  await expect(assignee.locator('option:checked')).toHaveText('Folla 5000');
});

test('all replies to a message are shown, the newest first', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  await anna.write(BOX, 'Quali ante?');
  const [{ id: msgid }] = await anna.ask('GET', `context/${BOX}/messages`);
  for (let number = 1; number <= 35; number += 1) {
    // Waits for each reply before sending the next, which fixes their order.
    await anna.update('reply-msg', { msgid, content: `Anta ${number}` });
  }
  await enter(page, 'anna', `context/${BOX}`);
  await card(page, 'Quali ante?').getByRole('button', { name: 'Mostra Altri' }).click();
  // An array requires exactly as many elements, in this order: "Anta 35" first and "Anta 1" last.
  await expect(panel(page).locator('.single vn-reply vn-message-text')).toHaveText(
    Array.from({ length: 35 }, (_, index) => `Anta ${35 - index}`),
  );
});

for (const isQuick of [false, true]) {
  test(`a long note is shown as a whole, and editing its end ${isQuick ? 'at once' : 'later'} changes nothing else`, async ({
    page,
    signedIn,
  }) => {
    const anna = await signedIn('anna');
    const lines = Array.from(
      { length: 300 },
      (_, index) => `Riga ${index + 1}, ante di noce con bordo in massello`,
    );
    const content = lines.map((line) => `<p align="left">${line}</p>`).join('');
    await anna.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title: 'Elenco', content });
    await enter(page, 'anna', `context/${BOX}`);
    await card(page, 'Ecco').getByRole('button', { name: 'Elenco' }).click();
    const note = page.locator('vn-note-preview');
    await expect(note.locator('p')).toHaveText(lines);

    await note.getByRole('button', { name: 'Opzioni' }).click();
    if (isQuick) {
      // The editor adds the rest of a long text in the next frame, which never comes.
      await page.evaluate(() => (window.requestAnimationFrame = () => 0));
    }
    await page.getByRole('menuitem', { name: 'Modifica' }).click();
    const editor = page.getByRole('dialog', { name: 'Modifica questa nota' });
    const text = editor.getByRole('textbox', { name: 'Nota' });
    await expect(text).toContainText('Riga 1,');
    await expect(text.getByText('Riga 300')).toHaveCount(isQuick ? 0 : 1);
    await text.press('Control+End');
    await page.keyboard.type(' e ultima');
    // Each of the 300 lines has 9 words, and two are typed: 300 * 9 + 2 = 2702. The number has to
    // be right even if the editor hasn't rendered the rest yet.
    await expect(editor).toContainText('2702 parole');
    await editor.getByRole('button', { name: 'Salva' }).click();
    await expect(editor).toBeHidden();
    const [{ attachments }] = await anna.ask('GET', `context/${BOX}/messages`);
    // The pattern matches the empty place before the last closing tag, so the words are inserted
    // there and nothing is replaced. All other paragraphs must keep even their `align`.
    expect(attachments[0].content).toBe(content.replace(/(?=<.p>$)/, ' e ultima'));
  });
}
