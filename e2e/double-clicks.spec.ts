/*
 * Browser tests that press twice in quick succession, by mouse and by thumb. They check that the
 * second press does nothing to what has just appeared or moved under it, but still counts where
 * the target could be seen before. `doubleClicking` carries out a series of steps in the manner of
 * one of the `hands`, which says whether it is a thumb and how many milliseconds lie between the
 * presses. `pressQuickly` takes exact points instead, for targets that move. The final loop
 * applies the same check to each of the `deeds` and compares the stored entries before and after.
 */
import { becomeSeller } from './become-seller';
import { test } from './callers';
import { button, composer, messageText, sentMessages } from './composing';
import { deeds } from './deeds/all';
import { WORKSHOP } from './deeds/morvik';
import { verifyAll } from './deeds/morvik-stations';
import { chooseFromMenu, nameField, okButton, yesButton } from './deeds/steps';
import { doubleClicking, hands, middleOf, pressQuickly } from './double-clicks';
import { dialog, enter, expect, follow } from './fixtures';

/** Id of the context "Cucina famiglia Rossi". */
const BOX = 110;

// Taps need a browser context with touch input.
test.use({ hasTouch: true });

// The tests are created while the file loads. Kind and gap are part of the title, which has to be
// different for each hand.
for (const hand of hands) {
  const { isThumb, gap } = hand;
  test.describe(`a double ${isThumb ? 'tap' : 'click'} within ${gap} ms`, () => {
    test.use({ viewport: isThumb ? { width: 390, height: 844 } : { width: 1440, height: 900 } });

    test("on a command doesn't confirm the question that takes its place", async ({ page, signedIn }) => {
      const anna = await signedIn('anna');
      // Writes the note directly through the service, so that no double click takes part in the
      // preparation.
      await anna.write(BOX, 'Ecco', 'blogging', {
        type: 'blogging',
        title: 'Da tenere',
        content: '<p>Noce</p>',
      });
      await enter(page, 'anna', `context/${BOX}/notes`);
      await doubleClicking(page, hand, async () => {
        await chooseFromMenu(page, 'li.card', 'Da tenere', 'Altre opzioni');
        const command = dialog(page).getByRole('button', { name: 'Elimina questo' });
        // Clicks 40 pixels from the right end at half height. On a command 300 pixels wide that is
        // x = 260, the place where the second click would hit "Yes".
        const { width, height } = (await command.boundingBox())!;
        // "Yes" appears at the right end.
        await command.click({ position: { x: width - 40, y: height / 2 } });
        // The question has to be still open, which means that the second click hasn't answered it.
        await expect(yesButton(page)).toBeVisible();
        await dialog(page).getByRole('button', { name: 'No', exact: true }).click();
      });
      // After the reload, the list comes from the service and not from the memory of the page.
      await page.reload();
      await expect(page.locator('li.card', { hasText: 'Da tenere' })).toBeVisible();
    });

    test('on a button that closes a part of the composer presses nothing below', async ({
      page,
      service,
    }) => {
      await enter(page, 'anna', `context/${BOX}?message=true`);
      await doubleClicking(page, hand, async () => {
        const drawer = composer(page).getByRole('dialog');
        await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
        await messageText(page).fill('Non ancora');
        await button(page, 'INVIA').click();
        await page.getByRole('button', { name: 'Scegli', exact: true }).click();
        await expect(drawer.getByRole('button', { pressed: false })).not.toHaveCount(0);
        // The second click on "Scegli" could have landed on an entry of the list that opened. None
        // may be chosen.
        await expect(drawer.getByRole('button', { pressed: true })).toHaveCount(0);
        await drawer.getByRole('button', { name: 'Chiudi' }).click();
        await expect(drawer).toHaveCount(0);
        await composer(page).getByRole('button', { name: 'Ai gruppi' }).click();
        await drawer.getByRole('button', { name: 'Membri', exact: true }).click();
        // Recipients are chosen by now, so a second click that got through to "INVIA" would send
        // the message.
        await drawer.getByRole('button', { name: 'Fatto' }).click();
        await expect(drawer).toHaveCount(0);
        // The draft has to survive the opening and closing of the drawers.
        await expect(messageText(page)).toHaveValue('Non ancora');
        await button(page, 'Chiudi').click();
      });
      await expect(page.locator('dialog[open], .cdk-overlay-pane')).toHaveCount(0);
      expect(await sentMessages(service)).toEqual([]);
    });

    test("on a button that discards or sends something doesn't open what lies below", async ({
      page,
      service,
    }) => {
      await enter(page, 'anna', 'places');
      await doubleClicking(page, hand, async () => {
        await chooseFromMenu(page, 'vn-box-card', 'Casa sul lago', 'Modifica');
        await nameField(page).fill('Casa al mare');
        await dialog(page).getByRole('button', { name: 'Chiudi' }).click();
        await page.getByRole('button', { name: 'Scarta le modifiche' }).click();
        await expect(dialog(page)).toHaveCount(0);
        // A second click on the card below would have led to another address.
        await expect(page).toHaveURL(/places$/);

        await page.goto(`context/${BOX}?message=true`);
        await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
        await messageText(page).fill('Una volta sola');
        await composer(page).getByRole('button', { name: 'Ai gruppi' }).click();
        await button(page, 'Membri').click();
        await button(page, 'Fatto').click();
        await button(page, 'INVIA').click();
        await expect(composer(page)).toHaveCount(0);
      });
      await expect(page.locator('dialog[open], .cdk-overlay-pane, [popover=auto]:popover-open')).toHaveCount(
        0,
      );
      // Exactly one message: the quick second click neither repeats the sending nor prevents it.
      expect(await sentMessages(service)).toHaveLength(1);
    });

    test('on "Next" in a wizard skips no step', async ({ page }) => {
      await enter(page, 'anna', 'service-provider/new');
      await doubleClicking(page, hand, () => becomeSeller(page));
      await expect(page.getByText('Profilo Service Provider creato')).toBeVisible();
    });
  });
}

test('what slides under a thumb reacts only once it could be seen', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  const crosses = dialog(page).getByRole('button', { name: /^Rimuovi/ });
  // Presses at the second cross and returns how many entries that removed. There is one press for
  // each shift, which is its distance in pixels to the right of the middle of the cross.
  const removed = async (count: () => Promise<number>, gap: number, shifts: number[]) => {
    await expect(crosses).not.toHaveCount(0);
    const before = await count();
    // The position is measured once. Later taps go to the same place and meet whatever has moved
    // there.
    const { x, y } = await middleOf(crosses.nth(1));
    const points = shifts.map((shift) => ({ x: x + shift, y }));
    await pressQuickly(page, { isThumb: true, gap }, points);
    // The last taps may still be on their way to the page, so wait until the count stays the same.
    let after = before;
    // True once the count has changed and two readings in a row agree. With 12 at first and
    // readings of 12, 11 and 11, the third one settles it, and `removed` returns 1. If nothing is
    // removed, the poll runs out of time and the test fails.
    const isSettled = async () => {
      const latest = after;
      after = await count();
      return after !== before && after === latest;
    };
    await expect.poll(isSettled, { intervals: [200] }).toBe(true);
    return before - after;
  };
  await enter(page, 'anna', `context/${BOX}/group`);
  await chooseFromMenu(page, 'vn-group', 'Membri', 'Modifica le persone');
  // The number is the second word of the status text.
  const chosen = async () => Number((await dialog(page).getByRole('status').innerText()).split(' ')[1]);
  // Three gaps and three shifts make nine double taps. Each may remove one person, so at least ten
  // have to be chosen at the start to leave a second cross for the last of them.
  for (const gap of [120, 250, 380]) {
    for (const shift of [-18, 0, 18]) {
      expect(await removed(chosen, gap, [0, shift]), `${gap} ms, ${shift} pixels`).toBe(1);
    }
  }

  await page.goto(`context/${BOX}?message=true`);
  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  await button(page, 'Allega').click();
  await button(page, 'Immagini').click();
  // The three rounds below remove 1, 3 and 3 files. That leaves 5 of the 12, so there is a second
  // cross throughout.
  const files = Array.from({ length: 12 }, (_, index) => ({
    name: `${index}.png`,
    mimeType: 'image/png',
    buffer: Buffer.from('noce'),
  }));
  await composer(page).locator('input[type=file]').setInputFiles(files);
  const attached = () => crosses.count();
  expect(await removed(attached, 120, [0, 0])).toBe(1);
  // Each removed file lets the × of the next one slide under the finger. A tap within 0.4 seconds of that is ignored: every
  // second one at 300 ms, none at 450 ms.
  expect(await removed(attached, 300, [0, 0, 0, 0, 0, 0])).toBe(3);
  expect(await removed(attached, 450, [0, 0, 0])).toBe(3);
});

test('what could be seen reacts at once, however quick the hand', async ({ page }) => {
  await enter(page, 'anna', 'context/1/planner?day=2027-01-14');
  const month = (name: string) => page.getByRole('heading', { name });
  // Each double click moves on by two months, from January to March, then to May and so on. The
  // list of names has to contain one for each hand, in this order.
  for (const [index, hand] of hands.entries()) {
    await doubleClicking(page, hand, () => page.getByRole('button', { name: 'Mese successivo' }).click());
    await expect(
      month(['marzo', 'maggio', 'luglio', 'settembre', 'novembre', 'gennaio'][index]),
    ).toBeVisible();
  }
  // "Month" and "Week" are side by side.
  const week = page.getByRole('button', { name: 'Settimana', exact: true });
  const { y } = await middleOf(week);
  const { x: edge } = (await week.boundingBox())!;
  // The two clicks are 4 pixels apart, on either side of the edge between the buttons. Both count,
  // and the later one decides.
  await pressQuickly(page, { isThumb: false, gap: 80 }, [
    { x: edge - 2, y },
    { x: edge + 2, y },
  ]);
  await expect(week).toHaveAttribute('aria-pressed', 'true');

  // A menu covers the page, but hides only what lies below its entries.
  await follow(page, 'context/9/products/items');
  const tab = page.getByRole('tab', { name: 'Ordini' });
  await expect(tab).toBeVisible();
  await page
    .getByRole('button', { name: /^Opzioni/ })
    .first()
    .click();
  await expect(page.getByRole('menu')).toBeVisible();
  // The tab is visible beside the open menu, so its position can be measured and pressed while the
  // menu still covers the page.
  const there = await middleOf(tab);
  await pressQuickly(page, { isThumb: false, gap: 200 }, [there, there]);
  await expect(tab).toHaveAttribute('aria-selected', 'true');

  // A double click selects a word, although the first click shows suggestions.
  await follow(page, 'context/38/people');
  await page.getByRole('button', { name: 'Invita Persone' }).first().click();
  const addresses = dialog(page).getByRole('combobox', { name: 'Email' });
  await addresses.fill('Bruno');
  // Moves the focus away, so that the first click has to enter the field and bring up the
  // suggestions.
  await dialog(page).getByLabel('Aggiungi un messaggio').focus();
  // Aims 20 pixels from the left end, where the word is. The middle of the field may be empty.
  const word = { ...(await middleOf(addresses)), x: (await addresses.boundingBox())!.x + 20 };
  await pressQuickly(page, { isThumb: false, gap: 100 }, [word, word]);
  await page.keyboard.type('Omar');
  // If the word hadn't been selected, the typed name would have been added to "Bruno" instead of
  // replacing it.
  await expect(addresses).toHaveValue('Omar');
});

test('Enter pressed twice is never held back, but begins on the safe answer of a final question', async ({
  page,
  signedIn,
}) => {
  // The deed is found by its name. If that changes, `find` returns `undefined` and the
  // destructuring throws.
  const { open, list, prepare } = deeds.find(({ name }) => name === "verifying a machine's day")!;
  const anna = await signedIn('anna');
  await prepare!(anna, 'Prima: refused', anna);
  const before = await list(anna);
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-machines`);
  await open(page, 'Prima: refused');
  await expect(okButton(page)).toBeVisible();
  await page.keyboard.press('Enter');
  // Enter has closed the question, and the focus has left it. The unchanged list below shows that
  // the answer was the one without consequences.
  await expect(verifyAll(page)).toBeFocused();
  expect(await list(anna)).toEqual(before);

  await follow(page, 'context/1/planner?day=2027-01-14');
  await page.getByRole('button', { name: 'Mese successivo' }).focus();
  await page.keyboard.press('Enter');
  await page.keyboard.press('Enter');
  // Both presses count, so January becomes March.
  await expect(page.getByRole('heading', { name: 'marzo' })).toBeVisible();
});

test('a tap counts right after a finger has slipped off', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'places');
  const card = page.getByRole('main').getByRole('link', { name: 'Coro San Lorenzo' });
  // The point is measured once, so both presses begin in the middle of the card.
  const from = await middleOf(card);
  await pressQuickly(page, { isThumb: true, gap: 150, slip: 60 }, [from, from]);
  await expect(page).toHaveURL(/context\/\d+/);
});

test('a picture that a double click has opened stays in its place', async ({ page }) => {
  await enter(page, 'anna', 'context/1');
  for (const hand of hands) {
    await doubleClicking(page, hand, () => page.locator('vn-media-picture').first().click());
    // The second click could land on the picture that has just opened. It must not switch to the
    // full screen.
    await expect(dialog(page).getByRole('button', { name: 'Schermo intero' })).toHaveAttribute(
      'aria-pressed',
      'false',
    );
    // Closes the picture, so that the next hand can reach the page again.
    await page.keyboard.press('Escape');
  }
});

// Each action is carried out by a mouse and by a thumb. The actions share out the gaps between two clicks.
for (const [index, { name, address, prepare, open, field, complete, send, close, list }] of deeds.entries()) {
  test(`${name}: somebody who double clicks everything does it once, and nothing else`, async ({
    page,
    signedIn,
  }) => {
    const anna = await signedIn('anna');
    const bruno = await signedIn('bruno');
    // There is one entry for each of the two hands, so that the second hand doesn't depend on what
    // the first has changed.
    const names = ['Prima: refused', 'Prima: forbidden'];
    for (const oldName of names) {
      await prepare?.(anna, oldName, bruno);
    }
    // The tall window leaves little to scroll, and reduced motion asks the page to do without
    // animations, so targets keep their places between two clicks.
    await page.setViewportSize({ width: 1100, height: 2000 });
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await enter(page, 'anna', address);
    const dialogs = page.locator('dialog[open]');
    // Reads the entries from the service. The name is used only if the content is null or
    // undefined, not if it is empty.
    const found = async () => (await list(anna)).map((row) => row.content ?? row.name);
    // Takes the hands in pairs. With six hands, the deeds 0, 1 and 2 start at 0, 2 and 4, and deed
    // 3 starts at 0 again. The number of hands has to be even, or a pair at the end would be cut
    // to one.
    const first = (2 * index) % hands.length;
    for (const [way, hand] of hands.slice(first, first + 2).entries()) {
      const oldName = names[way];
      // "Prima: refused" becomes "Una volta: refused", so each hand has its own new text.
      const text = oldName.replace('Prima', 'Una volta');
      await doubleClicking(page, hand, async () => {
        await open(page, oldName);
        // Deeds without a field to fill in are ready as soon as their button for sending is there.
        await (field?.(page) ?? send(page, oldName)).waitFor();
        const before = [page.url(), await found()];
        const count = await dialogs.count();
        // Closes the dialogs one by one. The second click must not close the next one, or open what lies below.
        for (let left = count; left > 0; left -= 1) {
          const cross = dialogs.last().getByRole('button', { name: 'Chiudi' }).first();
          const discard = page.getByRole('button', { name: 'Scarta le modifiche' });
          await ((await cross.isVisible()) ? cross.click() : page.keyboard.press('Escape'));
          // Closing either removes the dialog or asks about unsaved changes, which may add one.
          // Both change the count, and then it is clear whether there is something to discard.
          await expect(dialogs).not.toHaveCount(left);
          if (await discard.isVisible()) {
            await discard.click();
          }
          // Exactly one fewer: a second click that got through could have closed the next dialog
          // as well.
          await expect(dialogs).toHaveCount(left - 1);
        }
        await expect(page.locator('.cdk-overlay-pane')).toHaveCount(0);
        // Opening and closing alone may change neither the address nor the entries.
        expect([page.url(), await found()]).toEqual(before);
        // If there was no dialog, nothing has been closed, and the deed continues where it was
        // opened.
        if (count > 0) {
          await open(page, oldName);
        }
        await field?.(page).fill(text);
        await complete?.(page);
        await send(page, oldName).click();
        // The old text has to disappear, whether the entry was changed or removed.
        await expect.poll(found).not.toContain(oldName);
        // A deed with a field has to leave exactly one entry with the new text, since two would
        // mean that it was done twice. A deed without one never enters the text, so none may have
        // it.
        await expect
          .poll(async () => (await found()).filter((one) => one === text))
          .toHaveLength(field ? 1 : 0);
        await close?.(page);
        await expect(dialogs).toHaveCount(0);
      });
    }
  });
}
