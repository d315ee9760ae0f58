/*
 * Checks the search in the message panel: what it finds, which requests it sends, how it treats
 * new messages, and how it behaves with a keyboard or on a phone. Callers write messages as other
 * people, the page searches as Anna, and the cards in the panel show the outcome. Some checks
 * count the requests since the page was opened, so adding or removing a search in such a test
 * shifts the numbers further down. Tests on live messages open the page with listen, which waits
 * for the connection before anybody writes.
 */
import { Page } from '@playwright/test';

import { test } from './callers';
import { Service, enter, expect, hold, press, reach } from './fixtures';
import { banner, card, cards, listen, panel } from './message-panel';

/**
 * Id of the context "Cucina famiglia Rossi", which lies in "Commesse" in "Ferri Arredi". Anna and Bruno are members.
 */
const BOX = 110;

/**
 * Takes the first match, because a locator that matches two fields of this name would fail.
 */
const field = (page: Page) => panel(page).getByRole('combobox', { name: 'Cerca messaggi' }).first();
const button = (page: Page, name: string) => panel(page).getByRole('button', { name, exact: true });

async function search(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  await field(page).press('Enter');
}

/** Search parameters of each request that loaded the list from its start. */
async function asked(service: Service, box = BOX) {
  const requests = await service.requests(`context/${box}/messages`);
  const first = requests.filter(({ query }) => !query['last_id']);
  // Both entries are undefined for a request without a search, which is how a cleared search is
  // recognised.
  return first.map(({ query }) => [query['search-query'], query['search-type']]);
}

test('finds messages by text, author or both, and clearing the search shows all again', async ({
  page,
  service,
  signedIn,
}) => {
  const [bruno, marta] = [await signedIn('bruno'), await signedIn('marta')];
  await bruno.write(BOX, 'R&D costa il 50% in più, per il C++.');
  await marta.write(BOX, 'Chiedo a Bruno Marchetti.');
  await enter(page, 'anna', `context/${BOX}`);
  // The two messages tell the filters apart. Marta's contains Bruno's name but isn't by him, while
  // Bruno's is by him but doesn't contain his name.
  const [byWords, byAuthor] = [card(page, 'Chiedo a Bruno'), card(page, 'R&D costa')];
  await expect(byWords).toBeVisible();

  for (const text of ['R&D', '50%', 'C++']) {
    await search(page, text);
    await expect(cards(page)).toHaveText([/R&D costa/]);
  }
  // Spaces around the text and small letters must not matter: the requests below carry the text
  // without the spaces.
  await search(page, ' bruno marchetti ');
  await expect(byWords).toBeVisible();
  await expect(byAuthor).toBeVisible();
  await press(button(page, 'Filtri'));
  await expect(page.getByLabel('Testo del messaggio')).toBeFocused();
  // The focus is on the text filter, so Space unticks it, and only the author still counts.
  await page.keyboard.press('Space');
  await expect(byWords).toHaveCount(0);
  await expect(byAuthor).toBeVisible();
  // Now neither box is ticked. The search then looks at both text and author, as the third request
  // below shows, instead of finding nothing.
  await page.getByLabel("Nome dell'autore").uncheck();
  await expect(byWords).toBeVisible();
  await page.getByLabel('Testo del messaggio').check();
  await expect(byAuthor).toHaveCount(0);
  await expect(byWords).toBeVisible();
  await page.keyboard.press('Escape');
  // Skips the first load and the three searches for "R&D", "50%" and "C++", which makes 4. The
  // rest is the search by name and then one request for each of the three filter changes.
  expect((await asked(service)).slice(4)).toEqual([
    ['bruno marchetti', 'content, person'],
    ['bruno marchetti', 'person'],
    ['bruno marchetti', 'content, person'],
    ['bruno marchetti', 'content'],
  ]);

  await button(page, 'Svuota').click();
  await expect(byAuthor).toBeVisible();
  await expect(field(page)).toBeFocused();
  // Those 4 and the 4 above make 8, so clearing the search sends a single request, without
  // parameters.
  expect((await asked(service)).slice(8)).toEqual([[undefined, undefined]]);

  // Opening another box clears the search, including text that was typed but not searched.
  await search(page, 'R&D');
  await expect(byWords).toHaveCount(0);
  // Leaves the field different from the search in force, so that both have to be reset on the way
  // to the other box.
  await field(page).fill('R&D c');
  await panel(page).getByRole('link', { name: 'Go UP' }).click();
  await expect(page).toHaveURL(/context\/101/);
  await expect(field(page)).toHaveValue('');
  // The box above also shows the messages of the boxes within it, so Marta's message is there
  // again.
  await expect(byWords).toBeVisible();
  expect(await asked(service, 101)).toEqual([[undefined, undefined]]);
  await button(page, 'Filtri').click();
  // The filters are open at this moment, and going back has to close them too.
  await page.goBack();
  await expect(page.getByLabel('Testo del messaggio')).toHaveCount(0);
});

test("during a search, announces only new messages that match it, but always shows the user's own", async ({
  page,
  service,
  signedIn,
}) => {
  const [anna, bruno] = [await signedIn('anna'), await signedIn('bruno')];
  await bruno.write(BOX, 'Il marmo è arrivato.');
  // Bruno's next messages must arrive live, so the connection has to be ready before he writes.
  await listen(page, 'anna', `context/${BOX}`);
  await search(page, 'marmo');
  await expect(cards(page)).toHaveText([/Il marmo è arrivato/]);

  await bruno.write(BOX, 'Piove.');
  const newestRequests = async () =>
    (await service.requests(`context/${BOX}/messages`)).filter(({ query }) => query['per_page'] === '1');
  // Waits until the page has asked the service for a single newest message. Without this wait, the
  // missing banner would prove nothing, as the page might not have reacted yet.
  await expect.poll(newestRequests).toHaveLength(1);
  await expect(banner(page)).toHaveCount(0);
  await bruno.write(BOX, 'Il marmo è graffiato.');
  // The click waits for the banner to appear, and the new match then stands above the older one.
  await banner(page).click();
  await expect(cards(page)).toHaveText([/Il marmo è graffiato/, /Il marmo è arrivato/]);
  // The message that doesn't match the search still counts as new, until the user opens the latest messages.
  const badge = page.getByRole('banner').getByText('Nuovi messaggi');
  await expect(badge).toBeVisible();
  await badge.click();
  await expect(page.getByRole('dialog', { name: 'Messaggi' }).getByText('Piove.')).toBeVisible();
  await expect(badge).toBeHidden();
  await page.keyboard.press('Escape');

  // Anna writes through her Caller and not in the page, as if from another device. Her message
  // doesn't contain "marmo", so showing it ends the search: the field is emptied and "Piove." is
  // back.
  await anna.write(BOX, 'Lo rimando indietro.');
  await expect(cards(page).first()).toContainText('Lo rimando indietro.');
  await expect(card(page, 'Piove.')).toBeVisible();
  await expect(field(page)).toHaveValue('');
});

test('a search that begins before the box is there shows its results as soon as it comes', async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await bruno.write(BOX, 'Il ciliegio costa di più.');
  await enter(page, 'anna', `context/${BOX}`);
  // The first round only types the text, the second also sends it with Enter, both before the box
  // has loaded.
  for (const isSent of [false, true]) {
    await expect(card(page, 'Il ciliegio costa')).toBeVisible();
    // Has to be in place before the reload, which asks for the box again.
    const box = await hold(page, '**/place/update', 'get-this');
    await page.reload();
    await field(page).click();
    await page.keyboard.type('ciliegio');
    if (isSent) {
      await page.keyboard.press('Enter');
    }
    await box();
    await expect(card(page, 'Il ciliegio costa')).toBeVisible();
    await expect(field(page)).toHaveValue('ciliegio');
    // The arrival of the box must not rebuild the field, or somebody who is still typing would
    // lose text and focus.
    await expect(field(page)).toBeFocused();
    if (isSent) {
      await expect(cards(page)).toHaveCount(1);
    } else {
      // Text that was typed but not sent doesn't filter. The card awaited above proves that the
      // list has loaded, so this can't pass just because there are no cards yet.
      await expect(cards(page)).not.toHaveCount(1);
    }
  }
});

test('shows whether a search failed or found nothing, and can be retried and cleared by keyboard', async ({
  page,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  await expect(cards(page).first()).toBeVisible();
  // Stores a history with entries that aren't texts. The suggestions further down have to work in
  // spite of them.
  await page.evaluate(() => localStorage.setItem('search_history', '{"history":[null,{"user":1}]}'));
  // Breaks only the first request that contains the word, so the retry reaches the service.
  await page.route(/zabaione/, (route) => route.abort(), { times: 1 });
  // Gives the keyboard a known place to start from.
  await button(page, 'Scrivi un messaggio').focus();
  await reach(field(page));
  // Blanks alone are no search: the list stays as it is.
  await page.keyboard.type('   ');
  await page.keyboard.press('Enter');
  await expect(cards(page).first()).toBeVisible();
  await page.keyboard.type('zabaione');
  await page.keyboard.press('Enter');
  await expect(panel(page).getByRole('alert')).toBeVisible();
  // A failed search must not be reported as one without results.
  await expect(panel(page).getByText('Nessun risultato')).toHaveCount(0);
  await press(button(page, 'Riprova'));
  await expect(panel(page).getByText('Nessun risultato per “zabaione”')).toBeVisible();
  await press(button(page, 'Svuota la ricerca'));
  // The next text is typed without a click, so it depends on this focus.
  await expect(field(page)).toBeFocused();
  await expect(cards(page).first()).toBeVisible();

  // Earlier searches are offered as suggestions. Choosing one fills the field, and another Enter searches.
  await page.keyboard.type('zab');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(field(page)).toHaveValue('zabaione');
  // The first Enter only accepted the suggestion. Had it searched, there would be no cards, as
  // nothing matches "zabaione".
  await expect(cards(page).first()).toBeVisible();
  await page.keyboard.press('Enter');
  await expect(panel(page).getByText('Nessun risultato')).toBeVisible();
  // Emptying the field must show all messages again, not the results of the old search.
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.press('Delete');
  await expect(cards(page).first()).toBeVisible();
});

test('on a phone, filters fill the screen, and reading a message keeps the search results', async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await bruno.write(BOX, 'Il marmo è arrivato.');
  // Replies need the id of their message. The newest message comes first, so a page of one holds
  // the message that Bruno has just written.
  const [{ id: msgid }] = await bruno.ask('GET', `context/${BOX}/messages?per_page=1`);
  // Enough replies for the card to offer "Mostra Altri", which the test uses below to open the
  // message.
  for (const content of ['Uno', 'Due', 'Tre', 'Quattro']) {
    await bruno.update('reply-msg', { msgid, content });
  }
  // Set before the page opens, so that it starts in the narrow layout.
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', `context/${BOX}?message=true`);
  await search(page, 'marmo');
  await expect(cards(page)).toHaveCount(1);

  const options = page.getByRole('dialog');
  await button(page, 'Filtri').click();
  await expect(options.getByRole('combobox')).toBeFocused();
  await options.getByRole('combobox').fill('legno');
  await options.getByLabel('Testo del messaggio').uncheck();
  // Escape gives up both changes: the field outside still has "marmo", and the text filter is
  // ticked again when the filters are reopened.
  await options.getByRole('combobox').press('Escape');
  await expect(options).toHaveCount(0);
  await expect(button(page, 'Filtri')).toBeFocused();
  await expect(field(page)).toHaveValue('marmo');
  await button(page, 'Filtri').click();
  await expect(options.getByLabel('Testo del messaggio')).toBeChecked();
  await options.getByLabel("Nome dell'autore").uncheck();
  // This button applies the change, unlike Escape. Bruno's message contains the word itself, so it
  // is still found without the author filter.
  await options.getByRole('button', { name: 'Cerca', exact: true }).click();
  await expect(options).toHaveCount(0);
  await expect(cards(page)).toHaveCount(1);

  await cards(page).getByRole('button', { name: 'Mostra Altri' }).click();
  await expect(panel(page).getByText('Uno', { exact: true })).toBeVisible();
  // The way back from a single message leads to the results, not to the full list.
  await button(page, 'Indietro').click();
  await expect(cards(page)).toHaveCount(1);
  await expect(field(page)).toHaveValue('marmo');

  // Back closes the filters, and the page that appears has to be usable.
  await page.getByRole('link', { name: 'Dashboard' }).click();
  await page.getByRole('link', { name: 'Messaggi' }).click();
  await button(page, 'Filtri').click();
  await expect(options.getByRole('combobox')).toBeFocused();
  await page.goBack();
  // Playwright clicks only what isn't covered, so this fails if a remainder of the filters still
  // lies over the page.
  await page.getByRole('link', { name: 'Messaggi' }).click();
  // The search has outlasted two visits to another page.
  await expect(field(page)).toHaveValue('marmo');
});
