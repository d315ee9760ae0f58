/*
 * Checks that unsent text survives when a phone closes a page in the background, and that nothing
 * already sent is offered a second time. The tests type a text, hide the page, which makes it
 * store the text in the tab, and then continue on the page that `endUnseen` returns. Hiding has to
 * come first, because the text isn't stored while the page is visible. The last test checks that
 * signing out asks about such a stored text and then removes it.
 */
import { test } from './callers';
import { deeds } from './deeds/all';
import { BOX } from './deeds/steps';
import { breakConnection, enter, expect, hold, signOut } from './fixtures';
import { endUnseen, hide, storedInTab } from './hidden-page';

const TEXT = 'Lo porto io, domattina';

/** Texts that return by themselves, and forms that restore them when they are opened again. */
const written = [
  { name: 'writing a reply', returns: true },
  { name: 'editing a message', returns: true },
  { name: 'editing a reply', returns: true },
  { name: 'renaming a note' },
  { name: 'renaming an event' },
  { name: 'renaming a task in its details' },
];

for (const { name, returns } of written) {
  test(`a phone closes the page in the background: ${name} goes on where it was`, async ({
    page,
    signedIn,
  }) => {
    // Each name in `written` must equal that of a deed with a `field`, as neither lookup is
    // checked.
    const { address, prepare, open, field } = deeds.find((deed) => deed.name === name)!;
    await prepare?.(await signedIn('anna'), 'Prima', await signedIn('bruno'));
    await enter(page, 'anna', address);
    await open(page, 'Prima');
    await field!(page).fill(TEXT);
    // The text is only stored while the page is hidden.
    await hide(page);
    expect(await storedInTab(page)).toContain(TEXT);
    await hide(page, false);
    expect(await storedInTab(page)).not.toContain(TEXT);

    // Showing the page has just removed the stored text, so the page must be hidden once more
    // before it ends.
    await hide(page);
    const reopened = await endUnseen(page);
    // Forms have to be opened again before they restore their text. The others must show it
    // without any action.
    if (!returns) {
      await open(reopened, 'Prima');
    }
    await expect(field!(reopened)).toHaveValue(TEXT);
  });
}

test('a changed message that was saved while the phone closed the page is not offered again', async ({
  page,
  signedIn,
}) => {
  const { address, prepare, open, field, send } = deeds.find(({ name }) => name === 'editing a message')!;
  await prepare?.(await signedIn('anna'), 'Prima', await signedIn('bruno'));
  await enter(page, 'anna', address);
  await open(page, 'Prima');
  await field!(page).fill(TEXT);
  // Passes the request on to the service but never hands the response to the page. The promise
  // resolves when the service has answered, so the change is saved while the page still waits for
  // it.
  const arrived = new Promise((resolve) =>
    page.route(/\/message\/\d+$/, (route) => route.fetch().then(resolve), { times: 1 }),
  );
  await send(page, 'Prima').click();
  await arrived;
  await hide(page);
  const reopened = await endUnseen(page);
  await expect(reopened.getByText(TEXT)).toBeVisible();
  await expect(field!(reopened)).toHaveCount(0);
});

for (const { what, next } of [
  { what: 'is not offered again', next: undefined },
  { what: 'is told about before another one is sent', next: 'Lo porto io, stasera' },
]) {
  test(`a reply whose response the closed page has missed ${what}`, async ({ page, signedIn }) => {
    const anna = await signedIn('anna');
    await enter(page, 'anna', `context/${BOX}`);
    const message = page.locator('vn-message').first();
    await message.getByRole('button', { name: 'Rispondi' }).click();
    await message.getByRole('textbox').fill(TEXT);
    await breakConnection(page, /message\/messageUpdate/, { action: 'reply-msg' });
    await message.getByRole('button', { name: 'Invia' }).click();
    await expect(message.getByRole('alert')).toBeVisible();
    if (next) {
      await message.getByRole('textbox').fill(next);
    }
    await hide(page);
    const reopened = await endUnseen(page);
    await expect(reopened.locator('vn-reply', { hasText: TEXT })).toBeVisible();
    if (next) {
      await expect(reopened.getByRole('alert')).toContainText(`solo il primo tentativo: ${TEXT}`);
      await reopened.getByRole('button', { name: 'Invia' }).click();
    }
    await expect(reopened.getByRole('textbox', { name: 'Rispondi...' })).toHaveCount(0);
    const [{ id: msgid }] = await anna.ask('GET', `context/${BOX}/messages?per_page=1`);
    const replies: { content: string; author_id: number }[] = await anna.update('get-replies', { msgid });
    const own = replies.filter(({ author_id }) => author_id === anna.user.id);
    // Without `next` this expects only the first text, as `flat` removes the empty array. With it,
    // both texts are expected once each, already in sorted order, since "domattina" comes before
    // "stasera".
    expect(own.map(({ content }) => content).sort()).toEqual([TEXT, next ?? []].flat());
  });
}

test('signing out asks about what an earlier page of the tab has stored, and stores nothing more', async ({
  page,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  await page.locator('vn-message').first().getByRole('button', { name: 'Rispondi' }).click();
  await page.locator('vn-message textarea').fill(TEXT);
  await hide(page);
  const reopened = await endUnseen(page);
  // A page without messages, so that the reply is only in the browser's storage.
  await reopened.goto('service-provider/new');
  await signOut(reopened);
  await expect(reopened.getByRole('alertdialog')).toContainText(`Risposta: «${TEXT}»`);
  // Staying must keep the stored reply, which the next page then shows again.
  await reopened.getByRole('alertdialog').getByRole('button', { name: 'Resta qui' }).click();

  await reopened.goto(`context/${BOX}`);
  await expect(reopened.locator('vn-message textarea')).toHaveValue(TEXT);
  // Keeps the logout request open, so that the page is hidden while signing out is still under
  // way. It must not store the reply again at that moment.
  const release = await hold(reopened, '**/server/web/logout');
  await signOut(reopened);
  await reopened.getByRole('alertdialog').getByRole('button', { name: 'Esci' }).click();
  await reopened.waitForURL(/login/);
  await hide(reopened);
  expect(await storedInTab(reopened)).not.toContain(TEXT);
  await release();
});
