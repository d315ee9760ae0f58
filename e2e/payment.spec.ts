/*
 * Drives the purchase of a plan through the browser and checks both what the page shows and which
 * requests the service received. The usual path is to open the payment of a chosen plan, fill in
 * country and card, and confirm; the text 'ID transazione' marks success. Faults and delays are
 * set up before the click that should meet them, either at the service through its answers or in
 * the browser through routes and held requests. Prices on the page are in euros but payment
 * intents carry cents, so 24,39 € has to appear there as 2439.
 */
import type { Page } from '@playwright/test';

import { ASKS_OWNER, DECLINED, GOOD_CARD, choosePlan, storeCard, typeCard } from './buying';
import { Service, enter, expect, hold, signOut, test } from './fixtures';

/** Goes to the payment of a chosen plan. */
async function open(page: Page, discount = ''): Promise<void> {
  await enter(page, 'anna', 'create-organization?cluster=pallido&org=21');
  await choosePlan(page, discount);
}

/**
 * Exact matching keeps out buttons whose name merely contains the word. The locator is looked up
 * anew at each use, so it also works after a reload.
 */
const confirm = (page: Page) => page.getByRole('button', { name: 'Conferma', exact: true });

async function fillIn(page: Page, card = GOOD_CARD, country = 'Italia'): Promise<void> {
  await page.getByLabel('Scegli il Paese').selectOption(country);
  await typeCard(page, card);
}

/** Bodies of the requests that the service received, including those whose response was lost. */
const sent = async (service: Service, path: string) => (await service.requests(path)).map(({ body }) => body);

/**
 * Checks both storages, the URL and the requests recorded by the service for card numbers. It
 * proves something only after a card has been typed, so call it after that.
 */
async function expectNoDigits(page: Page, service: Service): Promise<void> {
  const stored = await page.evaluate(() => JSON.stringify([localStorage, sessionStorage, location.href]));
  const log = JSON.stringify(await service.requests(/./));
  // Each number is sought as typed and without spaces: '1234 5678' would also be sought as
  // '12345678'.
  for (const digits of [GOOD_CARD, DECLINED, ASKS_OWNER].flatMap((card) => [
    card,
    card.replaceAll(' ', ''),
  ])) {
    expect(stored + log).not.toContain(digits);
  }
}

test('keeps the input and makes one payment, whichever request fails', async ({ page, service }) => {
  const problem = page.getByRole('alert');
  // Three different requests fail once each while the payment opens. They must be set before the
  // page is opened, and each retry below uses up one fault and runs into the next, in the order of
  // the expected messages.
  await service.answer({ path: 'store/order', refuse: { error: 'Ordini chiusi' }, times: 1 });
  await service.answer({ path: 'store/payment/charge/*', drop: true, times: 1 });
  await page.route('**/pay/**', (route) => route.abort(), { times: 1 });
  await open(page);
  for (const reason of [
    'Ordini chiusi',
    'Operazione non andata',
    'I pagamenti con carta non sono disponibili',
  ]) {
    await expect(problem).toContainText(reason);
    await page.getByRole('button', { name: 'Riprova' }).click();
  }
  await fillIn(page);

  const refuse = { error: 'Un momento' };
  // Each fault applies once, so one click meets it and the next row starts without it. The two
  // rows for 'store/payment' differ on purpose: a refusal is a known result, whereas after a
  // dropped response the page can't know whether the payment went through, and so promises that
  // confirming again won't charge the card.
  for (const [path, effect, reason] of [
    ['organization/update', { refuse }, 'Un momento'],
    ['store/payment/charge/*', { drop: true }, 'Operazione non andata'],
    ['cluster/*/plans', { status: 500 }, 'Operazione non andata'],
    ['stripe/payment-intent', { refuse }, 'Un momento'],
    ['store/payment', { refuse }, 'Un momento'],
    ['store/payment', { drop: true }, 'Puoi confermare di nuovo: la carta non verrà addebitata'],
  ] as const) {
    await test.step(`${path}: ${reason}`, async () => {
      await service.answer({ path, ...effect, times: 1 });
      await confirm(page).click();
      await expect(problem).toContainText(reason);
      // The holder's name must survive every failure, or the user would have to type the card
      // again.
      await expect(page.getByLabel('Nome del titolare')).toHaveValue('Carla Bennett');
    });
  }
  await expectNoDigits(page, service);
  // A dialog raised by the reload would hold it up, so the handler has to be registered first.
  page.on('dialog', (dialog) => dialog.accept());
  await page.reload();
  // The unresolved payment outlives the reload: the notice is back, and confirming works without
  // filling in the form again.
  await expect(problem).toContainText('Puoi confermare di nuovo: la carta non verrà addebitata');
  await confirm(page).click();
  await expect(page.getByText('ID transazione')).toBeVisible();

  const intents = await sent(service, 'stripe/payment-intent');
  // The refused request had another payment method id.
  expect(new Set(intents.map(({ data }) => JSON.stringify(data))).size).toBe(2);
  // Bodies are compared as JSON text because a Set would count equal objects as different. One
  // distinct body means that the repeated requests were all for the same payment.
  const payments = await sent(service, 'store/payment');
  expect(new Set(payments.map((payment) => JSON.stringify(payment))).size).toBe(1);
  // Two, because the service refused the first order.
  expect(await service.requests('store/order')).toHaveLength(2);
  await expectNoDigits(page, service);
});

test('a payment waits for the card field, which can be loaded again if nothing arrives', async ({ page }) => {
  // The clock must be replaced before the page opens, so that the page's timers run on it and the
  // 30 seconds below pass without real waiting.
  await page.clock.install();
  const arrive = await hold(page, '**/pay/**');
  await open(page);
  await page.getByLabel('Scegli il Paese').selectOption('Italia');
  await page.getByLabel('Nome del titolare').fill('Carla Bennett');
  const problem = page.getByRole('alert');
  await page.clock.runFor(30_000);
  await expect(problem).toContainText('I pagamenti con carta non sono disponibili');
  await page.getByRole('button', { name: 'Riprova' }).click();

  // The wait starts before the click, since the response could otherwise arrive unnoticed. Once
  // the price is checked, the confirmation has only the held card field to wait for. The message
  // about the incomplete number then shows that the earlier click was carried on and not lost.
  const priceChecked = page.waitForResponse('**/store/payment/charge/*');
  await confirm(page).click();
  await priceChecked;
  await arrive();
  await expect(problem).toHaveText('Il numero della carta non è completo.');
  await fillIn(page);
  await confirm(page).click();
  await expect(page.getByText('ID transazione')).toBeVisible();
});

test("a declined or unconfirmed card isn't charged, and the next one is charged once", async ({
  page,
  service,
}) => {
  await open(page, 'BENVENUTO20');
  await fillIn(page, DECLINED);
  await confirm(page).click();
  await expect(page.getByRole('alert')).toHaveText('La carta è stata rifiutata.');
  await fillIn(page, ASKS_OWNER);
  await confirm(page).click();
  const bank = page.getByRole('dialog', { name: 'La tua banca' });
  await bank.getByRole('button', { name: 'Rifiuta' }).click();
  await expect(page.getByRole('alert')).toContainText('Il pagamento non è stato confermato');
  // Neither the declined card nor the one rejected in the bank's dialog may get as far as the
  // payment itself.
  expect(await service.requests('store/payment')).toEqual([]);

  // The delay keeps the first click's work running when the second click of the double click
  // arrives. The card from the rejected attempt is still in the form and is confirmed this time.
  await service.answer({ path: 'organization/update', delay: 300 });
  await confirm(page).dblclick();
  await bank.getByRole('button', { name: 'Conferma' }).click();
  await expect(page.getByText('ID transazione')).toBeVisible();
  expect(await service.requests('store/order')).toHaveLength(1);
  expect(await sent(service, 'store/payment')).toEqual([
    expect.objectContaining({
      billing: expect.arrayContaining([{ name: 'discount_code', value: 'BENVENUTO20' }]),
    }),
  ]);
  // One intent for each attempt: declined, rejected, confirmed. A double click that counted twice
  // would add a fourth. The amount is the discounted price, 24,39 € × 0.8 = 19,51 €.
  expect((await sent(service, 'stripe/payment-intent')).map(({ amount }) => amount)).toEqual([
    1951, 1951, 1951,
  ]);
  await expectNoDigits(page, service);
});

test('choosing another country changes the price, which is charged only after it was shown', async ({
  page,
  service,
}) => {
  await open(page);
  const due = page.getByRole('status').filter({ hasText: 'Da pagare ora' });
  await expect(due).toContainText('24,39 €');
  // The other country lowers the price from 24,39 € to 23,79 €. The first confirmation therefore
  // only shows the new price, and it takes a second one to charge it.
  await fillIn(page, GOOD_CARD, 'Germania');
  await confirm(page).click();
  await expect(page.getByRole('alert')).toContainText('Nessun addebito');
  await expect(due).toContainText('23,79 €');
  expect(await service.requests('stripe/payment-intent')).toEqual([]);
  await confirm(page).click();
  await expect(page.getByText('ID transazione')).toBeVisible();
  expect(await sent(service, 'stripe/payment-intent')).toEqual([expect.objectContaining({ amount: 2379 })]);
});

for (const when of ['the list of plans', 'the payment']) {
  test(`a discount code that expires during ${when} leads to the full price`, async ({ page, service }) => {
    // The code is accepted until this is called. From then on the browser itself answers requests
    // that apply the code or carry it in their URL, for the rest of the test.
    const expire = () =>
      page.route(/store\/discount\/apply|discount_code=/, (route) =>
        route.fulfill({ json: { error: 'Codice scaduto' } }),
      );
    await enter(page, 'anna', 'create-organization?cluster=pallido&org=21');
    await page.getByRole('radio', { name: 'Squadra' }).press('Space');
    await page.getByLabel('Codice sconto').fill('BENVENUTO20');
    await page.getByRole('button', { name: 'Applica' }).click();
    await expect(page.getByText('Il nuovo prezzo scontato')).toBeVisible();
    const due = page.getByRole('status').filter({ hasText: 'Da pagare ora' });
    const next = page.getByRole('button', { name: 'Procedi' });
    if (when === 'the payment') {
      await next.click();
      await expect(due).toContainText('19,51 €');
      await fillIn(page);
      await expire();
      await confirm(page).click();
      await expect(page.getByText('Nessun addebito')).toBeVisible();
    } else {
      await expire();
      await next.click();
    }
    await expect(page.getByRole('alert').filter({ hasText: 'Codice scaduto' })).toBeVisible();
    await expect(due).toContainText('24,39 €');

    // Going back must find the code removed. If it were still sent, the route above would refuse
    // it again.
    await page.goBack();
    await expect(page.getByLabel('Codice sconto')).toHaveValue('');
    await expect(page.getByText('Il nuovo prezzo scontato')).toHaveCount(0);
    await next.click();
    await fillIn(page);
    await confirm(page).click();
    await expect(page.getByText('ID transazione')).toBeVisible();
    // A single intent at full price also shows that the confirmation with the expired code created
    // none.
    expect(await sent(service, 'stripe/payment-intent')).toEqual([expect.objectContaining({ amount: 2439 })]);
  });
}

test('a trial asks again if another browser has bought a plan while the card was being entered', async ({
  page,
  elsewhere,
  service,
}) => {
  await open(page);
  await page.getByLabel('Scegli il Paese').selectOption('Italia');
  await page.getByRole('radio', { name: 'prova gratuito' }).press('Space');
  await page.getByRole('button', { name: 'Continua con il periodo di prova' }).click();
  await expect(page.getByRole('dialog', { name: 'Aggiungi carta di credito' })).toBeVisible();
  // The plan is bought in the second browser while the card dialog is still open in the first, so
  // the first page learns of it only after the card is entered.
  await open(elsewhere);
  await fillIn(elsewhere);
  await confirm(elsewhere).click();
  await expect(elsewhere.getByText('ID transazione')).toBeVisible();

  await storeCard(page);
  const question = page.getByRole('alertdialog', { name: "C'è già un piano attivo" });
  await question.getByRole('button', { name: 'Non pagare' }).click();
  await expect(question).toHaveCount(0);
  // The one payment is the purchase made elsewhere; the declined trial adds none.
  expect(await service.requests('store/payment')).toHaveLength(1);
});

test('a plan can be paid for even if the service tells neither its currency nor when the order expires', async ({
  page,
  service,
}) => {
  // The real response is fetched and only two fields are changed: "expiry_date":"x" becomes
  // "expiry_date":null. The pattern is anchored at the end, so longer paths pass untouched.
  await page.route(/\/(plans|store\/order)$/, async (route) => {
    const response = await route.fetch();
    const text = (await response.text()).replace(/"(plan_cost_currency|expiry_date)":"[^"]*"/g, '"$1":null');
    await route.fulfill({ response, body: text });
  });
  await open(page);
  await expect(page.getByRole('radio', { name: 'Paga subito' })).toBeChecked();
  await fillIn(page);
  await confirm(page).click();
  await expect(page.getByText('ID transazione')).toBeVisible();
  // The intent must still name a currency, although the plan no longer does.
  expect(await sent(service, 'stripe/payment-intent')).toEqual([
    expect.objectContaining({ amount: 2439, currency: 'EUR' }),
  ]);
});

test('a free plan asks for a card to store, and nothing is ordered without one', async ({
  page,
  service,
}) => {
  // Collects requests for the payment script from before the page opens. The list must stay empty,
  // because storing a card doesn't need that script.
  const scripts: string[] = [];
  page.on('request', (request) => request.url().includes('/pay/') && scripts.push(request.url()));
  await open(page, 'OMAGGIO100');
  await page.getByLabel('Scegli il Paese').selectOption('Italia');
  const continueButton = page.getByRole('button', { name: 'Continua con il periodo di prova' });
  await continueButton.click();
  const card = page.getByRole('dialog', { name: 'Aggiungi carta di credito' });
  await card.getByRole('button', { name: 'Annulla' }).click();
  await expect(continueButton).toBeEnabled();
  expect(await service.requests('store/payment')).toEqual([]);

  await continueButton.click();
  await storeCard(page);
  await expect(page.getByText('ID transazione')).toBeVisible();
  expect(await service.requests('store/payment')).toHaveLength(1);
  expect(scripts).toEqual([]);
  await expectNoDigits(page, service);
});

for (const { fault, refuse, toast } of [
  { fault: 'succeeds', refuse: undefined, toast: 'Salvato: Carta di credito' },
  { fault: 'is refused', refuse: { error: 'Carta scaduta' }, toast: 'Carta di credito: Carta scaduta' },
]) {
  test(`closing the form for a card starts no trial, and a notice tells that saving ${fault}`, async ({
    page,
    service,
  }) => {
    await open(page, 'OMAGGIO100');
    await page.getByLabel('Scegli il Paese').selectOption('Italia');
    await page.getByRole('button', { name: 'Continua con il periodo di prova' }).click();
    // Holding the response lets the dialog be closed while the card is still being saved, so the
    // notice has to appear without the dialog.
    const answer = await hold(page, '**/credit-card');
    await service.answer({ path: 'organization/*/credit-card', refuse, times: 1 });
    await storeCard(page);
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await answer();
    await expect(page.getByText(toast)).toBeVisible();
    await expectNoDigits(page, service);

    // The page can be left without a question, since no payment has been started.
    await page.goBack();
    await expect(page.getByRole('heading', { name: 'Seleziona un piano' })).toBeVisible();
    expect(await service.requests('store/payment')).toEqual([]);
  });
}

test('asks before leaving a running payment, and shows its result', async ({ page, service }) => {
  await open(page);
  await fillIn(page);
  await service.answer({ path: 'store/payment', delay: 1500, times: 1 });
  // Going back before the payment request is sent would not test a running payment, so the test
  // waits for it first.
  const isCharged = page.waitForRequest('**/store/payment');
  await confirm(page).click();
  await isCharged;
  await page.goBack();
  const question = page.getByRole('alertdialog', { name: 'Pagamento non completato' });
  await question.getByRole('button', { name: 'Resta qui' }).click();
  // This time the question is left unanswered, and it has to close by itself when the payment
  // succeeds.
  await page.goBack();
  await expect(question).toBeVisible();
  await expect(page.getByText('ID transazione')).toBeVisible();
  await expect(question).toHaveCount(0);
  // The second Back took effect after the payment, so the URL no longer names the plan.
  await expect(page).not.toHaveURL(/plan=/);
});

test('one question is asked before leaving a payment, about what the user has wanted last', async ({
  page,
}) => {
  await open(page);
  await fillIn(page);
  const answer = await hold(page, '**/store/payment');
  await confirm(page).click();
  const question = page.getByRole('alertdialog', { name: 'Pagamento non completato' });
  const signOutThenGoBack = async () => {
    await signOut(page);
    // A handle stays bound to one element, whereas the locator would also match the question that
    // replaces it. That makes it possible to see the first one go and a second one appear.
    const first = await question.elementHandle();
    await page.goBack();
    await first!.waitForElementState('hidden');
    await expect(question).toBeVisible();
  };
  await signOutThenGoBack();
  await page.keyboard.press('Escape');
  await expect(question).toHaveCount(0);
  await expect(page).toHaveURL(/plan=/);

  await page.goBack();
  await expect(question).toBeVisible();
  // Going forward takes back the wish to leave, so the question closes without an answer.
  await page.goForward();
  await expect(question).toHaveCount(0);

  // Going back was wanted last, so the result is shown and the earlier wish to sign out is
  // dropped.
  await signOutThenGoBack();
  await answer();
  await expect(page.getByText('ID transazione')).toBeVisible();
  await expect(question).toHaveCount(0);
});

test('a payment that succeeds behind the question before signing out ends the session', async ({ page }) => {
  await open(page);
  await fillIn(page);
  const answer = await hold(page, '**/store/payment');
  await confirm(page).click();
  await signOut(page);
  await expect(page.getByRole('alertdialog', { name: 'Pagamento non completato' })).toBeVisible();
  await answer();
  // With signing out as the last wish, success leads to the login page and not to the transaction.
  await expect(page.getByRole('heading', { name: 'Accedi' })).toBeVisible();
});
