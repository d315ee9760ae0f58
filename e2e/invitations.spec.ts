/*
 * Checks invitations from both sides: the form in which members of a box enter addressees, and the
 * bell and cards through which invited people answer. A test usually opens the form, enters
 * addresses by keyboard, paste or fill, chooses groups and sends, then looks at the pending list.
 * Faults are set in the service or in the browser's network just before the click they should hit.
 * Where the page alone can't prove that nobody was invited twice, the requests themselves are
 * counted. Further sessions act through the service directly, to change data behind the page's
 * back.
 */
import { Page } from '@playwright/test';

import { test } from './callers';
import { breakConnection, enter, expect, hold, press } from './fixtures';

/** Path of the people in "Ferri Arredi". The fourth group of this box is "Ospiti". */
const PEOPLE = 'context/1/people';

const dialog = (page: Page) => page.getByRole('dialog');
const addresses = (page: Page) => dialog(page).getByRole('combobox', { name: 'Email' });
/**
 * The exact name is needed because other buttons, such as "Invita Persone", begin with the same
 * word.
 */
const invite = (page: Page) => dialog(page).getByRole('button', { name: 'Invita', exact: true });
const invited = (page: Page) => dialog(page).locator('vn-addressees mat-chip-row');
const pending = (page: Page) => page.locator('vn-pending-invitations li');

/**
 * Waits for the focus, because callers go on with page.keyboard, which types into whatever has the
 * focus at that moment.
 */
async function begin(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Invita Persone' }).first().click();
  await expect(addresses(page)).toBeFocused();
}

/**
 * Makes a real paste by way of the clipboard: the text is put into the message field, cut there
 * and pasted into the addresses. This leaves the message empty, so a test that needs a message has
 * to fill it in after pasting.
 */
async function paste(page: Page, text: string): Promise<void> {
  await dialog(page).getByLabel('Aggiungi un messaggio').fill(text);
  await page.keyboard.press('ControlOrMeta+A');
  await page.keyboard.press('ControlOrMeta+X');
  await addresses(page).focus();
  await page.keyboard.press('ControlOrMeta+V');
}

const many = (count: number) => Array.from({ length: count }, (_, index) => `p${index}@posta.example`);

test('shows new invitations at the bell even without a live connection', async ({ page }) => {
  await page.routeWebSocket(/.*/, () => undefined);
  await enter(page, 'anna');
  await expect(page.getByRole('banner').getByRole('link', { name: /Notifiche/ })).toContainText(
    'nuovi inviti',
  );
});

test('an invited person is notified at once, accepts, and appears among the people of the box', async ({
  page,
  elsewhere,
}) => {
  const bell = elsewhere.getByRole('banner').getByRole('link', { name: /Notifiche/ });
  const cards = elsewhere.locator('vn-invitations li');
  await enter(elsewhere, 'bruno', 'invitations');
  // Bruno first declines the invitation he already has. Without this the bell would show new
  // invitations from the start, and its text below would prove nothing about Anna's.
  await cards.getByRole('button', { name: 'Rifiuta' }).click();
  await expect(bell).not.toContainText('nuovi inviti');
  await elsewhere.getByRole('link', { name: 'Vai ai miei Oxel' }).click();

  await enter(page, 'anna', 'context/38/people');
  await begin(page);
  await page.keyboard.type('Bruno March');
  await dialog(page)
    .getByRole('option', { name: /Bruno Marchetti/ })
    .click();
  await dialog(page).getByLabel('Bar').check();
  await dialog(page).getByLabel('Biglietteria').check();
  await invite(page).click();
  const waiting = pending(page).filter({ hasText: 'Bruno Marchetti' });
  await expect(waiting).toBeVisible();

  // The short limit is the point of the test: the bell has to react within a second, not at some
  // later reload.
  await expect(bell).toContainText('nuovi inviti', { timeout: 1000 });
  await bell.click();
  await expect(cards).toContainText(
    /Anna Ferri ti ha invitato nel gruppo Biglietteria, Bar .* Festa del Legno/,
  );
  await cards.getByRole('button', { name: 'Accetta' }).click();
  await elsewhere.getByRole('link', { name: 'Vai ai miei Oxel' }).click();
  await elsewhere.getByRole('combobox', { name: 'Cerca Oxel' }).fill('Festa del L');
  await elsewhere.keyboard.press('Enter');
  await elsewhere.locator('vn-box-card').getByRole('link', { name: 'Festa del Legno' }).click();
  await elsewhere.getByRole('link', { name: 'Persone' }).click();
  await elsewhere.getByRole('combobox', { name: 'Cerca Persone' }).fill('Bruno March');
  await elsewhere.keyboard.press('Enter');
  await expect(elsewhere.locator('vn-person')).toHaveText([/Bruno Marchetti/]);
  // Anna's page wasn't reloaded, so the entry has to leave her list by itself once Bruno has
  // accepted.
  await expect(waiting).toHaveCount(0);
});

test('invites people by keyboard: a known one, one with a name, and one still being typed', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', PEOPLE);
  // Reading a count doesn't wait for the list to load. Without this check, the number could be 0
  // and the comparison at the end would fail.
  await expect(pending(page).first()).toBeVisible();
  const before = await pending(page).count();
  await begin(page);
  await expect(invite(page)).toBeDisabled();

  await page.keyboard.type('Iren');
  // Enter must not be pressed before the option is selected, or it would act on the four typed
  // letters instead.
  await expect(dialog(page).getByRole('option', { name: /Irene Sala/ })).toHaveAttribute(
    'aria-selected',
    'true',
  );
  await page.keyboard.press('Enter');
  await expect(dialog(page).getByLabel('Nome')).toHaveValue('Irene Sala');
  await page.keyboard.type('Zia Pina <Pina@Posta.example>');
  // Leaving the field turns a complete address into a chip. The incomplete "Ugo" further down
  // stays in the field as text instead, with an error.
  await page.keyboard.press('Tab');
  await expect(dialog(page).getByLabel('Aggiungi un messaggio')).toBeFocused();
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.type('Ugo');
  await page.keyboard.press('Enter');
  await expect(invited(page)).toHaveText([/Irene Sala/, /Zia Pina/]);
  await expect(addresses(page)).toHaveValue('Ugo');
  await expect(dialog(page).getByText('Indirizzo email non valido: Ugo')).toBeVisible();
  await page.keyboard.type('@posta.example');
  await press(invite(page));
  await expect(dialog(page).getByRole('alert')).toHaveText('Scegli almeno un gruppo');
  await dialog(page).getByLabel('Ospiti').focus();
  await page.keyboard.press('Space');
  await press(invite(page));

  await expect(dialog(page)).toHaveCount(0);
  await expect(pending(page)).toHaveCount(before + 3);
  const [{ body }] = (await service.requests('context/1/invitations')).filter(
    ({ method }) => method === 'POST',
  );
  expect(body).toMatchObject({
    to_name: 'NA',
    to_mail: [
      { name: 'Irene Sala', email: 'irene@vontrel.example' },
      { name: 'Zia Pina', email: 'pina@posta.example', image: false },
      { name: 'ugo@posta.example', email: 'ugo@posta.example', image: false },
    ],
  });
});

test('refuses more than 15 addresses at once, and keeps them for editing', async ({ page }) => {
  await enter(page, 'anna', PEOPLE);
  await begin(page);
  await paste(page, many(16).join('\n'));
  await expect(dialog(page).getByText('Puoi invitare solo 15 persone alla volta.')).toBeVisible();
  // The limit applies to the paste as a whole: of 16 addresses none becomes a chip, rather than
  // the first 15.
  await expect(invited(page)).toHaveCount(0);
  await expect(addresses(page)).toHaveValue(many(16).join('\n'));
  await addresses(page).fill('');
  // Fifteen is the largest number allowed. This time semicolons separate the addresses, where the
  // first paste used line breaks.
  await paste(page, many(15).join('; '));
  await expect(invited(page)).toHaveCount(15);
  await expect(addresses(page)).toHaveValue('');
});

test('keeps the input if the plan has too few places, and invites only guests once it has none', async ({
  page,
  service,
}) => {
  // Read whenever the page loads the box, so the test can fill up the plan later without setting a
  // new route.
  let isFull = false;
  await page.route('**/place/update', async (route) => {
    // The same path serves other actions as well. Those are passed on unchanged.
    if (route.request().postDataJSON().action !== 'get-this') {
      return route.fallback();
    }
    const response = await route.fetch();
    const box = await response.json();
    // Starts from the real answer, and changes it only once the plan is full: the allowed number
    // then equals the used one, which leaves no place.
    await route.fulfill({ response, json: { ...box, ...(isFull && { allowed_members: box.used_members }) } });
  });
  await enter(page, 'anna', PEOPLE);
  const people = page.locator('vn-people-app li.card');
  await expect(people).toHaveCount(14);
  await begin(page);
  await paste(page, many(2).join());
  await dialog(page).getByLabel('Aggiungi un messaggio').fill('Ti aspettiamo');
  await dialog(page).getByLabel('Membri').check();
  await dialog(page).getByLabel('Ospiti').check();
  const refuse = { error: 'Non ci sono posti', error_code: 601 };
  // Refuses the first two attempts, one with places left and one without. The third goes through.
  await service.answer({ method: 'POST', path: 'context/1/invitations', times: 2, refuse });
  // Starts to wait before the click, because the response could otherwise arrive unnoticed. It is
  // awaited further down, so that "Membri" is checked against the reloaded numbers.
  const reloaded = page.waitForResponse('**/place/update');
  await invite(page).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ci sono posti');
  await reloaded;
  const members = dialog(page).getByRole('checkbox', { name: 'Membri' });
  await expect(members).toBeEnabled();
  await expect(members).toBeChecked();

  isFull = true;
  await invite(page).click();
  await expect(dialog(page).getByText('Gruppi deselezionati: Membri.')).toBeVisible();
  await expect(members).toBeDisabled();
  await expect(members).not.toBeChecked();
  await expect(invited(page)).toHaveCount(2);
  await expect(dialog(page).getByLabel('Aggiungi un messaggio')).toHaveValue('Ti aspettiamo');
  await expect(people).toHaveCount(14);
  // Two clicks, two requests: after a refusal the form must not send again by itself, even when it
  // has changed the groups.
  const sent = (await service.requests('context/1/invitations')).filter(({ method }) => method === 'POST');
  expect(sent).toHaveLength(2);

  // An address typed before the response arrives must not be lost.
  const answer = await hold(page, '**/context/1/invitations', 'invite');
  await invite(page).click();
  await addresses(page).fill('dopo@posta.example');
  await answer();
  // The people who were sent leave the form, but the new address keeps it open. It takes another
  // click to invite that one and close the dialog.
  await expect(invited(page)).toHaveCount(0);
  await expect(addresses(page)).toHaveValue('dopo@posta.example');
  await invite(page).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(pending(page).filter({ hasText: 'p1@posta.example' })).toBeVisible();
});

test('invitations whose request was lost can be sent again, even if a colleague has invited one of the people', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { groups } = await anna.ask('GET', 'context/1/groups');
  // On a narrow page, the field grows most when it loses the focus, and moves the checkbox that is being clicked.
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', PEOPLE);
  await begin(page);
  await addresses(page).fill('p1@posta.example, p2@posta.example, p3@posta.example');
  // The delay keeps the mouse button down for 100 ms, long enough for the field to lose the focus
  // and change its height between press and release. The last address has no comma after it, so it
  // is still text at that moment.
  await dialog(page).getByLabel('Ospiti').click({ delay: 100 });
  await service.answer({ method: 'POST', path: 'context/1/invitations', times: 1, drop: true });
  await invite(page).click();
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  const to_mail = [{ name: 'p2@posta.example', email: 'p2@posta.example' }];
  // Plays the colleague: p2 is invited to the fourth group while the form still holds p1, p2 and
  // p3. The retry must get p1 and p3 through although p2 is already invited.
  await anna.ask('POST', 'context/1/invitations', { to_mail, groupid: groups[3].id });
  await invite(page).click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(pending(page).filter({ hasText: 'p1@posta.example' })).toBeVisible();
  await expect(pending(page).filter({ hasText: 'p3@posta.example' })).toBeVisible();
});

test('people who turn out to be invited already leave the form, so that only the others are invited next', async ({
  page,
}) => {
  const sent: string[][] = [];
  // Records the addresses of each attempt when it starts, so one whose response is lost is
  // included too.
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('context/1/invitations')) {
      sent.push(request.postDataJSON().to_mail.map(({ email }: { email: string }) => email));
    }
  });
  await enter(page, 'anna', PEOPLE);
  await begin(page);
  // The comma at the end turns the last address into a chip as well, so no text is left in the
  // field.
  await addresses(page).fill('p1@posta.example, p2@posta.example,');
  await dialog(page).getByLabel('Ospiti').check();
  const reconnect = await breakConnection(page, /context\/1\/invitations$/, { method: 'POST' });
  await invite(page).click();
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  await reconnect();
  await addresses(page).fill('p3@posta.example,');
  // This click sends no invitations. It finds that the first attempt had reached the service,
  // removes p1 and p2 from the form and says so, leaving p3 for the next click.
  await invite(page).click();
  await expect(dialog(page).getByRole('alert')).toContainText(
    'solo il primo tentativo: p1@posta.example, p2@posta.example',
  );
  await expect(invited(page)).toHaveText([/p3@posta\.example/]);
  await invite(page).click();
  await expect(dialog(page)).toHaveCount(0);
  // Three clicks on "Invita" make two requests, and no address occurs in both.
  expect(sent).toEqual([['p1@posta.example', 'p2@posta.example'], ['p3@posta.example']]);
});

test('nobody is invited twice after a lost response because a member was among the addressees', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', PEOPLE);
  await begin(page);
  await addresses(page).fill('p1@posta.example, bruno@vontrel.example,');
  await dialog(page).getByLabel('Ospiti').check();
  const reconnect = await breakConnection(page, /context\/1\/invitations$/, { method: 'POST' });
  await invite(page).click();
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  await reconnect();
  await invite(page).click();
  await expect(dialog(page)).toHaveCount(0);
  const sent = await service.requests('context/1/invitations');
  // The record also holds requests that read the list, hence the filter. A single POST shows that
  // the second click recognised the first attempt, although Bruno as a member doesn't appear among
  // the invited.
  expect(sent.filter(({ method }) => method === 'POST')).toHaveLength(1);
});

test('an accepted invitation leads to its Oxel, and one answered elsewhere disappears with a notice', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const received: { id: number }[] = await anna.ask('GET', 'received-invitations');
  await enter(page, 'anna', 'invitations');
  const cards = page.locator('vn-invitations li');
  const bell = page.getByRole('banner').getByRole('link', { name: /Notifiche/ });
  await expect(cards).toHaveCount(3);

  // Read before accepting, because the card disappears. The name is needed again for the notice
  // and for the heading at the end.
  const name = await cards.first().locator('b').last().innerText();
  await cards.first().getByRole('button', { name: 'Accetta' }).click();
  await expect(page.getByText(`Ora fai parte di ${name}`)).toBeVisible();
  await expect(cards).toHaveCount(2);

  // The invitation was answered in another window, and this page can't reload its list.
  await page.route(/received-invitations/, (route) => route.abort());
  // Declines the second invitation received, which is the first card now that the one before it
  // has been accepted. The list must therefore have the same order as the cards.
  await anna.ask('POST', 'group/update', { action: 'decline', invid: received[1].id });
  await expect(page.getByRole('alert')).toBeVisible();
  await page.unroute(/received-invitations/);
  // The card is out of date, so accepting fails. It has to disappear with a notice, and the focus
  // has to move to the card that remains.
  await cards.first().getByRole('button', { name: 'Accetta' }).click();
  await expect(cards).toHaveCount(1);
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  await expect(cards.first()).toBeFocused();
  await cards.first().getByRole('button', { name: 'Rifiuta' }).click();
  await expect(page.getByRole('heading', { name: 'Non ci sono altri inviti in attesa' })).toBeVisible();
  await expect(bell).not.toContainText('nuovi inviti');

  await page.getByRole('link', { name: 'Apri' }).click();
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();
});

test('the bell shows new invitations, also those that arrived while the connection was broken', async ({
  page,
  request,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { groups } = await anna.ask('GET', 'context/1/groups');
  const to_mail = [{ name: 'Carla', email: 'carla@vontrel.example' }];
  const frames: string[] = [];
  // Listens before the page is entered, since sockets opened earlier wouldn't be reported.
  page.on('websocket', (socket) => {
    socket.on('framereceived', ({ payload }) => frames.push(String(payload)));
  });
  await enter(page, 'carla');
  // The connection must be live before it is dropped. Otherwise the page might subscribe only
  // afterwards, and nothing would have been broken.
  await expect.poll(() => frames.join()).toContain('subscription_succeeded');
  const bell = page.getByRole('banner').getByRole('link', { name: /Notifications/ });
  // Carla sees the interface in English. Her bell must start without new invitations, so that its
  // later text can come only from the one sent after the drop.
  await expect(bell).not.toContainText('new invitations');
  await request.post(`${service.address}/local/drop-live`);
  await anna.ask('POST', 'context/1/invitations', { to_mail, groupid: groups[0].id });
  await expect(bell).toContainText('new invitations');
});

test('everybody sees who is invited, unless the service keeps it from them', async ({ page, service }) => {
  await enter(page, 'bruno', PEOPLE);
  await pending(page).first().getByRole('button', { name: 'Ritira' }).click();
  await dialog(page).getByRole('button', { name: 'Sì' }).click();
  await expect(dialog(page).getByRole('alert')).toContainText('Solo chi ha inviato');

  await service.answer({ path: 'context/1/invitations', refuse: { error: 'Solo gli amministratori' } });
  await page.reload();
  await expect(page.locator('vn-person').first()).toBeVisible();
  // The first request stems from the page before the reload. Waiting for another one makes sure
  // that the list was asked for again; checking at once would find it empty merely because it
  // hadn't loaded.
  await expect.poll(async () => (await service.requests('context/1/invitations')).length).toBeGreaterThan(1);
  await expect(pending(page)).toHaveCount(0);
  await expect(page.getByText(/Solo gli amministratori|Inviti in attesa/)).toHaveCount(0);
});

test("an invitation accepted meanwhile can't be withdrawn, and the user is told so", async ({
  page,
  signedIn,
}) => {
  await enter(page, 'anna', PEOPLE);
  const lorenzo = pending(page).filter({ hasText: 'Lorenzo Villa' });
  // Opens the question and leaves it open while Lorenzo accepts, so the confirmation comes too
  // late.
  await lorenzo.getByRole('button', { name: 'Ritira' }).click();
  const his = await signedIn('lorenzo');
  const [{ id }] = await his.ask('GET', 'received-invitations');
  await his.ask('POST', 'group/update', { action: 'accept', invid: id });
  await dialog(page).getByRole('button', { name: 'Sì' }).click();
  await expect(dialog(page).getByRole('alert')).toContainText('non è più in attesa');
  await expect(page.getByText('Invito ritirato')).toHaveCount(0);
  await dialog(page).getByRole('button', { name: 'No' }).click();
  // The refused withdrawal must also update the list behind the dialog, where Lorenzo is no longer
  // pending.
  await expect(lorenzo).toHaveCount(0);

  await pending(page).first().getByRole('button', { name: 'Ritira' }).click();
  await dialog(page).getByRole('button', { name: 'Sì' }).click();
  // The focused entry has been removed, so the focus has to go to the one that is first now
  // instead of getting lost.
  await expect(pending(page).first()).toBeFocused();
});

test('reads people from a file, invites them and shows the result of each row', async ({ page }) => {
  await enter(page, 'davide', 'context/501/people');
  await page.getByRole('button', { name: 'Invita da un file' }).click();
  const file = dialog(page).getByRole('textbox', { name: 'Nome del file' });
  // A name that doesn't exist must leave the field usable, as the next name is entered in the same
  // dialog.
  await file.fill('altro');
  await page.keyboard.press('Enter');
  await expect(dialog(page).getByRole('alert')).toHaveText("Non c'è nessun file con questo nome.");
  await file.fill('1_2026011201');
  await page.keyboard.press('Enter');
  await expect(dialog(page).getByRole('row', { name: /Silvia Bertoli/ })).toContainText('Ufficio tecnico');
  await invite(page).click();
  // The dialog stays open after inviting and changes to the results by itself, where each person
  // can be found again by name.
  await expect(dialog(page).getByRole('tab', { name: 'Risultati' })).toHaveAttribute('aria-selected', 'true');
  await expect(dialog(page).getByRole('row', { name: /Silvia Bertoli/ })).toContainText('Invitato');
  await expect(dialog(page).getByRole('row', { name: /Ezio Burini/ })).toContainText('Falegnami esterni');
});
