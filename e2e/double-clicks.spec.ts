import { becomeSeller } from './become-seller';
import { test } from './callers';
import { button, composer, messageText, sentMessages } from './composing';
import { deeds } from './deeds/all';
import { chooseFromMenu, nameField, yesButton } from './deeds/steps';
import { doubleClicking, hands } from './double-clicks';
import { dialog, enter, expect } from './fixtures';

/** Id of the context "Cucina famiglia Rossi". */
const BOX = 110;

test.use({ hasTouch: true });

for (const hand of hands) {
  const { isThumb, gap } = hand;
  test.describe(`a double ${isThumb ? 'tap' : 'click'} within ${gap} ms`, () => {
    test.use({ viewport: isThumb ? { width: 390, height: 844 } : { width: 1440, height: 900 } });

    test("on a command doesn't confirm the question that takes its place", async ({ page, signedIn }) => {
      const anna = await signedIn('anna');
      await anna.write(BOX, 'Ecco', 'blogging', {
        type: 'blogging',
        title: 'Da tenere',
        content: '<p>Noce</p>',
      });
      await enter(page, 'anna', `context/${BOX}/notes`);
      await doubleClicking(page, hand, async () => {
        await chooseFromMenu(page, 'li.card', 'Da tenere', 'Altre opzioni');
        const command = dialog(page).getByRole('button', { name: 'Elimina questo' });
        const { width, height } = (await command.boundingBox())!;
        // "Yes" appears at the right end.
        await command.click({ position: { x: width - 40, y: height / 2 } });
        await expect(yesButton(page)).toBeVisible();
        await dialog(page).getByRole('button', { name: 'No', exact: true }).click();
      });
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
        await expect(drawer.getByRole('button', { pressed: true })).toHaveCount(0);
        await drawer.getByRole('button', { name: 'Chiudi' }).click();
        await expect(drawer).toHaveCount(0);
        await composer(page).getByRole('button', { name: 'Ai gruppi' }).click();
        await drawer.getByRole('button', { name: 'Membri', exact: true }).click();
        await drawer.getByRole('button', { name: 'Fatto' }).click();
        await expect(drawer).toHaveCount(0);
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
      expect(await sentMessages(service)).toHaveLength(1);
    });

    test('on "Next" in a wizard skips no step', async ({ page }) => {
      await enter(page, 'anna', 'service-provider/new');
      await doubleClicking(page, hand, () => becomeSeller(page));
      await expect(page.getByText('Profilo Service Provider creato')).toBeVisible();
    });
  });
}

test('two quick clicks that are meant both count: on the same button, and on two that are side by side', async ({
  page,
}) => {
  await enter(page, 'anna', 'context/1/planner?day=2027-01-14');
  const month = (name: string) => page.getByRole('heading', { name });
  for (const [index, hand] of hands.entries()) {
    await doubleClicking(page, hand, () => page.getByRole('button', { name: 'Mese successivo' }).click());
    await expect(
      month(['marzo', 'maggio', 'luglio', 'settembre', 'novembre', 'gennaio'][index]),
    ).toBeVisible();
  }
  const { x, y, width, height } = (await page
    .getByRole('button', { name: 'Mese', exact: true })
    .boundingBox())!;
  const edge = x + width;
  await page.mouse.click(edge - 2, y + height / 2);
  await page.mouse.move(edge + 2, y + height / 2);
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  await expect(page.getByRole('button', { name: 'Settimana', exact: true, pressed: true })).toBeVisible();
});

// Each action is carried out by a mouse and by a thumb. The actions share out the gaps between two clicks.
for (const [index, { name, address, prepare, open, field, complete, send, close, list }] of deeds.entries()) {
  test(`${name}: somebody who double clicks everything does it once, and nothing else`, async ({
    page,
    signedIn,
  }) => {
    const anna = await signedIn('anna');
    const bruno = await signedIn('bruno');
    const names = ['Prima: refused', 'Prima: forbidden'];
    for (const oldName of names) {
      await prepare?.(anna, oldName, bruno);
    }
    await page.setViewportSize({ width: 1100, height: 2000 });
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await enter(page, 'anna', address);
    const dialogs = page.locator('dialog[open]');
    const found = async () => (await list(anna)).map((row) => row.content ?? row.name);
    const first = (2 * index) % hands.length;
    for (const [way, hand] of hands.slice(first, first + 2).entries()) {
      const oldName = names[way];
      const words = oldName.replace('Prima', 'Una volta');
      await doubleClicking(page, hand, async () => {
        await open(page, oldName);
        await (field?.(page) ?? send(page, oldName)).waitFor();
        const before = [page.url(), await found()];
        const count = await dialogs.count();
        // Closes the dialogs one by one. The second click must not close the next one, or open what lies below.
        for (let left = count; left > 0; left -= 1) {
          const cross = dialogs.last().getByRole('button', { name: 'Chiudi' }).first();
          const discard = page.getByRole('button', { name: 'Scarta le modifiche' });
          await ((await cross.isVisible()) ? cross.click() : page.keyboard.press('Escape'));
          await expect(dialogs).not.toHaveCount(left);
          if (await discard.isVisible()) {
            await discard.click();
          }
          await expect(dialogs).toHaveCount(left - 1);
        }
        await expect(page.locator('.cdk-overlay-pane')).toHaveCount(0);
        expect([page.url(), await found()]).toEqual(before);
        if (count > 0) {
          await open(page, oldName);
        }
        await field?.(page).fill(words);
        await complete?.(page);
        await send(page, oldName).click();
        await expect.poll(found).not.toContain(oldName);
        await expect
          .poll(async () => (await found()).filter((one) => one === words))
          .toHaveLength(field ? 1 : 0);
        await close?.(page);
        await expect(dialogs).toHaveCount(0);
      });
    }
  });
}
