/*
 * Checks that an interrupted purchase neither charges a card twice unasked nor loses track of
 * money already paid. Buying goes from the list of plans to the payment page, where a request to
 * `stripe/payment-intent` charges the card and one to `store/payment` then activates the plan. If
 * the first answer is lost, only an order number (ORD-) remains; if the second step fails, the
 * payment's id (pi_) is known and can be completed without a new charge. The tests break one of
 * these steps, come back in various ways, and compare the plans that `charged` reports.
 */
import type { Page } from '@playwright/test';

import { ASKS_OWNER, DECLINED, charged, choosePlan, storeCard, typeCard } from './buying';
import { Service, enter, expect, follow, hold, leaveWindow, signOut, submitLogin, test } from './fixtures';

/** Ids of the plan "Solo", and of "Squadra", paid monthly and yearly. */
const [SOLO, TEAM, TEAM_BY_YEAR] = [302, 303, 353];

/**
 * Relative, so it is resolved against the base URL of the tests. Some tests use organization 21
 * instead, whose plan the page has to tell from its quotas.
 */
const ADDRESS = 'create-organization?cluster=pallido&org=22';

/**
 * The exact name matters, since Playwright would otherwise accept any button whose name contains
 * the word.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
/**
 * A string matches part of the name, so "Solo" finds "Pallido Solo". Patterns also reach the price
 * or the mark "Attivo" in the same name.
 */
const plan = (page: Page, name: string | RegExp) => page.getByRole('radio', { name });
const receipt = (page: Page) => page.getByText('ID transazione');
/**
 * The notice about a payment that was left unfinished, with either kind of number. The `s` flag
 * lets the dot cross line breaks between the sentence and the number.
 */
const leftPayment = (page: Page) => page.getByText(/Non sappiamo come è finito un pagamento.*(pi_|ORD-)\d+/s);
const question = (page: Page) => page.getByRole('alertdialog');
/** What the page says about a payment whose end isn't known. */
const doubt = (page: Page) =>
  page
    .getByRole('alert')
    .filter({ hasText: /Non sappiamo se il (pagamento è riuscito|piano è attivo)|è stato accettato/ });

/**
 * Stops before confirming, so that a test can first prepare a fault. The country is part of it
 * because the VAT, and with it the price, depends on it.
 */
async function fillIn(page: Page): Promise<void> {
  await page.getByLabel('Scegli il Paese').selectOption('Italia');
  await typeCard(page);
}

/**
 * Ends on a filled-in payment page with nothing charged yet. Without further arguments,
 * `choosePlan` takes "Squadra" paid monthly, which is why the tests expect `TEAM`.
 */
async function goToPayment(page: Page): Promise<void> {
  await enter(page, 'anna', ADDRESS);
  await choosePlan(page);
  await fillIn(page);
}

/** Pays with a card, but the service doesn't confirm that, as `effect` tells. */
async function payInVain(page: Page, service: Service, effect: object): Promise<void> {
  await goToPayment(page);
  // Set right before the button is pressed, so that the fault hits this payment. It applies once,
  // and the next attempt reaches the service.
  await service.answer({ ...effect, times: 1 });
  await press(page, 'Conferma');
  await expect(doubt(page)).toBeVisible();
}

/** Signs out although a payment is unfinished. */
async function signOutUnpaid(page: Page): Promise<void> {
  await signOut(page);
  await question(page).getByRole('button', { name: 'Lascia la pagina' }).click();
}

/**
 * Needs a page that already shows the login, and goes nowhere itself. Where the user ends up
 * afterwards is what the tests check.
 */
const comeBack = (page: Page, name = 'anna') => submitLogin(page, name);

test('keeps the chosen plan and input across Back, reload and a new session, and charges only that plan', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', ADDRESS);
  await page.getByRole('radio', { name: 'Annuale' }).check();
  await choosePlan(page, 'BENVENUTO20');
  await page.getByLabel('Tipo di cliente').selectOption('Azienda');
  await page.getByLabel('Scegli il Paese').selectOption('Germania');
  // The company name is typed and then hidden by choosing a private customer. Much later it must
  // reappear, which proves that hidden input is kept as well.
  await page.getByLabel('Ragione sociale *').fill('Muster GmbH');
  await page.getByLabel('Tipo di cliente').selectOption('Privato');

  await page.goBack();
  // The code takes 20% off the yearly price: 199,90 × 0,8 = 159,92. The payment page then adds 22%
  // Italian VAT: 159,92 × 1,22 = 195,10.
  const expectChoice = async () => {
    await expect(plan(page, /Squadra.*199,90/)).toBeChecked();
    await expect(page.getByLabel('Codice sconto')).toHaveValue('BENVENUTO20');
    await expect(page.getByRole('status').filter({ hasText: '159,92' })).toBeVisible();
  };
  await expectChoice();
  await page.reload();
  await expectChoice();
  await press(page, 'Procedi');

  const due = page.getByRole('status').filter({ hasText: 'Da pagare ora' });
  const expectPayment = async () => {
    await expect(due).toContainText('195,10');
    await expect(page.getByLabel('Scegli il Paese')).toHaveValue('DE');
  };
  await expectPayment();
  await page.reload();
  await expectPayment();
  // Typed again after the reload and again after the login, because the data of the card isn't
  // restored, unlike the country and the kind of customer.
  await typeCard(page);
  // The session ends at the request that stores the customer, before the card is charged, so this
  // attempt must not show up among the charges.
  await service.answer({ path: 'organization/update', status: 401, times: 1 });
  await press(page, 'Conferma');
  await comeBack(page);
  await expectPayment();
  await page.getByLabel('Tipo di cliente').selectOption('Azienda');
  await expect(page.getByLabel('Ragione sociale *')).toHaveValue('Muster GmbH');
  await page.getByLabel('Tipo di cliente').selectOption('Privato');
  await typeCard(page);
  await press(page, 'Conferma');
  // The price was shown with Italian VAT, but Germany is chosen. Nothing is charged until the user confirms the new
  // price.
  await expect(page.getByRole('alert')).toContainText('Nessun addebito');
  await press(page, 'Conferma');
  await expect(receipt(page)).toBeVisible();
  expect(await charged(service)).toEqual([TEAM_BY_YEAR]);
});

for (const { fault, effect } of [
  { fault: 'the response to the charge is lost', effect: { path: 'stripe/payment-intent', drop: 'answer' } },
  { fault: 'the plan is refused', effect: { path: 'store/payment', refuse: { error: 'Un momento' } } },
  { fault: 'the service fails', effect: { path: 'store/payment', status: 500 } },
  { fault: 'the session ends', effect: { path: 'store/payment', status: 401 } },
]) {
  test(`a charged card pays for one plan only, whatever the user does after an error: ${fault}`, async ({
    page,
    service,
  }) => {
    await goToPayment(page);
    await service.answer({ ...effect, times: 1 });
    await press(page, 'Conferma');
    // An ended session shows the login first. In the other cases the page itself reports the
    // doubt.
    if (effect.status === 401) {
      await comeBack(page);
    }
    await expect(doubt(page)).toBeVisible();

    // The user goes back and tries to buy another plan.
    // After signing in again, Back doesn't lead to the plans, so their URL is opened instead.
    await (effect.status === 401 ? follow(page, ADDRESS) : page.goBack());
    await question(page).getByRole('button', { name: 'Lascia la pagina' }).click();
    // Choosing another plan must not hide the first payment. "Procedi" raises a question, and
    // completing the payment leads back to "Squadra" although "Solo" is selected.
    await plan(page, 'Solo').check();
    await press(page, 'Procedi');
    await question(page).getByRole('button', { name: 'Completa il pagamento' }).click();
    await expect(doubt(page)).toBeVisible();

    // The unfinished payment is found without any parameters in the URL.
    page.on('dialog', (dialog) => dialog.accept());
    await page.goto(ADDRESS);
    await expect(doubt(page)).toBeVisible();
    // If only the activation failed, the payment's id is known, and confirming completes it
    // without a card. If the answer to the charge was lost, a card has to be entered again, so the
    // page must ask before it pays, and the user declines.
    if (effect.path === 'store/payment') {
      await press(page, 'Conferma');
      await expect(receipt(page)).toBeVisible();
    } else {
      await fillIn(page);
      await press(page, 'Conferma');
      await question(page).getByRole('button', { name: 'Non pagare' }).click();
    }
    // One charge for "Squadra" in all four cases: neither the choice of "Solo" nor the repeated
    // confirmation may add another.
    expect(await charged(service)).toEqual([TEAM]);
  });
}

for (const { fault, effect } of [
  { fault: 'the plan is refused', effect: { path: 'store/payment', refuse: { error: 'Un momento' } } },
  { fault: 'the payment never arrives', effect: { path: 'store/payment', drop: true } },
  {
    fault: 'the response to the charge is lost',
    effect: { path: 'stripe/payment-intent', drop: 'answer' },
  },
]) {
  // Two ways to leave for each of the three faults make six tests.
  for (const end of ['closes the window', 'signs out'] as const) {
    test(`a user who ${end} is led back to a charged payment: ${fault}`, async ({ page, service }) => {
      await payInVain(page, service, effect);
      // A new window doesn't share the `sessionStorage` of the first one, so the payment has to be
      // remembered in a place that both can read.
      const later = end === 'signs out' ? page : await page.context().newPage();
      if (end === 'signs out') {
        await signOutUnpaid(page);
        await comeBack(page);
      } else {
        // Playwright closes a page without running its `beforeunload` handlers by default, so no
        // question about leaving needs an answer here.
        await page.close();
        await later.goto(ADDRESS);
      }

      await expect(doubt(later)).toBeVisible();
      if (effect.path === 'store/payment') {
        // No card is entered before this: the payment's id is known, and confirming again
        // completes it.
        await press(later, 'Conferma');
        await press(later, 'Torna a Vontrel');
        await expect(later.getByRole('heading', { name: 'Anna' })).toBeVisible();
        await follow(later, ADDRESS);
        await expect(plan(later, /Squadra/)).toHaveAccessibleName(/Attivo/);
      } else {
        // The id of the payment is lost, so that only the number of the order tells what the card was charged for.
        await fillIn(later);
        await press(later, 'Conferma');
        await question(later).getByRole('button', { name: 'Non pagare' }).click();
        // The number of the order stays on the page after the user declined to pay again, since it
        // is the one thing that identifies the charge.
        await expect(doubt(later)).toContainText(/numero dell'ordine.*: ORD-\d+/s);
      }
      expect(await charged(service)).toEqual([TEAM]);
    });
  }
}

/** Goes on after a payment that the service hasn't confirmed, as a user would who comes back to it. */
const waysBack: Record<string, (page: Page) => Promise<Page>> = {
  'presses the button again': async (page) => {
    // The page still shows the payment, so the same button repeats the activation without typing
    // the card again.
    await press(page, 'Conferma');
    return page;
  },
  'signs in again': async (page) => {
    await signOutUnpaid(page);
    await comeBack(page);
    return page;
  },
  'opens another window': async (page) => {
    // The new window is returned because the first one is closed. Callers must go on with the
    // returned page, not with the one they passed in.
    const later = await page.context().newPage();
    await page.close();
    await later.goto(ADDRESS);
    return later;
  },
};

// With `isLost`, the service activates the plan but its answer is dropped. Without it, the request
// doesn't arrive at all, and another browser buys the plan instead.
for (const { way, isLost } of [
  { way: 'presses the button again', isLost: true },
  { way: 'opens another window', isLost: true },
  { way: 'presses the button again', isLost: false },
  { way: 'signs in again', isLost: false },
]) {
  const by = isLost ? 'it, though its receipt was lost' : 'another browser';
  test(`a payment is over once the plan was activated by ${by}, for a user who ${way}`, async ({
    page,
    service,
    elsewhere,
  }) => {
    await payInVain(page, service, { path: 'store/payment', drop: isLost ? 'answer' : true });
    if (!isLost) {
      // The other browser knows nothing of the first payment.
      await goToPayment(elsewhere);
      await press(elsewhere, 'Conferma');
      await expect(receipt(elsewhere)).toBeVisible();
    }

    // Coming back must discover that the organization has the plan by now, and end the payment
    // instead of asking for it again.
    const later = await waysBack[way](page);
    const notice = later.getByText('inviaci questo numero');
    await expect(notice).toContainText(/Contattaci\s*: pi_\d+/);
    await expect(later.getByRole('heading', { name: "L'organizzazione ha il piano" })).toBeVisible();
    await press(later, 'Torna a Vontrel');
    await expect(later.getByRole('heading', { name: 'Anna' })).toBeVisible();
    await signOut(later);
    // A second login shows that the payment is really over: it leads to the start page and no
    // longer to the payment.
    await comeBack(later);
    await expect(later.getByRole('heading', { name: 'Anna' })).toBeVisible();
    // With the lost receipt there was one charge. In the other case, both browsers have charged a
    // card, which is why the page shows the number to send in.
    expect(await charged(service)).toEqual(isLost ? [TEAM] : [TEAM, TEAM]);
  });
}

test('a plan counts as bought although the organization has more places than it allows', async ({
  page,
  service,
  elsewhere,
}) => {
  const address = 'create-organization?cluster=pallido&org=21';
  // Goes as far as the filled-in payment page. Both browsers reach it before either of them pays,
  // so each has seen the organization without the plan.
  const buy = async (window: Page) => {
    await enter(window, 'anna', address);
    await plan(window, 'Solo').check();
    await press(window, 'Procedi');
    await fillIn(window);
  };
  await buy(elsewhere);
  await buy(page);
  // The plan gets activated, but the page doesn't learn that. Pressing the button again must
  // recognize the plan as bought, even though the organization exceeds its limits.
  await service.answer({ path: 'store/payment', drop: 'answer', times: 1 });
  await press(page, 'Conferma');
  await expect(doubt(page)).toBeVisible();
  await press(page, 'Conferma');
  await expect(
    page.getByRole('heading', { name: "L'organizzazione ha il piano Pallido Solo" }),
  ).toBeVisible();

  await press(elsewhere, 'Conferma');
  await expect(question(elsewhere)).toContainText("C'è già un piano attivo");
  // The question comes before the payment.
  await expect(elsewhere.getByText('Pagamento in corso...')).toHaveCount(0);
  await question(elsewhere).getByRole('button', { name: 'Non pagare' }).click();
  await press(page, 'Torna a Vontrel');
  await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();
  await page.goto(address);
  await expect(plan(page, 'Solo')).toHaveAccessibleName(/Attivo/);
  // One charge: the first browser recognized its own plan on the second attempt, and the other one
  // was asked and declined.
  expect(await charged(service)).toEqual([SOLO]);
});

test('signing out asks about a payment in another window', async ({ page }) => {
  await goToPayment(page);
  const other = await page.context().newPage();
  await other.goto('');
  // Keeps the payment in progress until `answer()` is called, so that signing out in the other
  // window falls into the middle of it.
  const answer = await hold(page, '**/store/payment');
  await press(page, 'Conferma');
  await expect(page.getByText('Pagamento in corso...')).toBeVisible();
  await leaveWindow(page);
  await signOut(other);
  await expect(question(other)).toContainText("Pagamento non completato (in un'altra finestra)");
  await question(other).getByRole('button', { name: 'Resta qui' }).click();
  await answer();
  await expect(receipt(page)).toBeVisible();
  // The same step as before, but now it leads straight to the login, because the payment in the
  // first window has its receipt.
  await signOut(other);
  await expect(other.getByLabel('La tua email')).toBeVisible();
});

test('a login leads to the unfinished payment first, then to the requested page', async ({
  page,
  service,
}) => {
  await payInVain(page, service, { path: 'store/payment', drop: true });
  await signOutUnpaid(page);
  await expect(page.getByLabel('La tua email')).toBeVisible();
  // Asks for a page while signed out. The login has to remember this address, but show the
  // unfinished payment before leading there.
  await page.goto('context/110/group?view=all');
  await comeBack(page);
  await expect(doubt(page)).toBeVisible();
  // Registered before the reload, because the page asks whether to leave while a payment is
  // unfinished, and the reload waits for the answer. The requested page must survive this reload
  // too.
  page.once('dialog', (dialog) => dialog.accept());
  await page.reload();
  await press(page, 'Conferma');
  await press(page, 'Torna a Vontrel');
  await expect(page.getByRole('button', { name: 'Nuovo Gruppo' })).toBeVisible();
  await expect(page).toHaveURL(/context\/110\/group/);
  // Only that login was meant to lead there.
  await follow(page, ADDRESS);
  await plan(page, 'Base').check();
  // Ends the session while the plans are loaded, so that a second login follows. Afterwards "Torna
  // a Vontrel" must lead to the start page instead of the groups requested earlier.
  await service.answer({ path: 'cluster/*/plans', status: 401, times: 1 });
  await press(page, 'Procedi');
  await comeBack(page);
  await press(page, 'Procedi');
  await press(page, 'Torna a Vontrel');
  await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();
});

test('after a lost answer, another card is charged only if the user agrees to that', async ({
  page,
  service,
}) => {
  await payInVain(page, service, { path: 'stripe/payment-intent', drop: 'answer' });
  // The card was charged, but the page can't tell. Pressing the button again therefore asks first,
  // and declining leaves a single charge.
  await press(page, 'Conferma');
  await question(page).getByRole('button', { name: 'Non pagare' }).click();
  await expect(doubt(page)).toContainText(/: ORD-\d+/);
  expect(await charged(service)).toEqual([TEAM]);

  // That the next card is refused says nothing about the first one.
  await typeCard(page, DECLINED);
  await press(page, 'Conferma');
  // Agreeing to pay again ends in a refusal. The message must report that and still name the
  // earlier order, whose outcome is as unclear as before.
  await question(page).getByRole('button', { name: 'Paga comunque' }).click();
  await expect(doubt(page)).toContainText(/La carta è stata rifiutata.*: ORD-\d+/s);
  await typeCard(page);
  // This time the charge succeeds and the activation fails. The page now knows of an accepted
  // payment, which the confirmation after the reload completes without a card.
  await service.answer({ path: 'store/payment', status: 500, times: 1 });
  await press(page, 'Conferma');
  await question(page).getByRole('button', { name: 'Paga comunque' }).click();
  await expect(doubt(page)).toContainText('è stato accettato');
  page.once('dialog', (dialog) => dialog.accept());
  await page.reload();
  await press(page, 'Conferma');
  await expect(receipt(page)).toBeVisible();
  // The first charge, whose answer was lost, and the last one. The refused card in between adds
  // nothing.
  expect(await charged(service)).toEqual([TEAM, TEAM]);
  // The receipt is for the second payment only.
  await expect(leftPayment(page)).toContainText(/: ORD-\d+/);
});

for (const other of ['Solo', 'Base']) {
  test(`choosing the plan "${other}" instead doesn't forget a charged payment`, async ({ page, service }) => {
    await payInVain(page, service, { path: 'store/payment', refuse: { error: 'Un momento' } });
    await page.goBack();
    await question(page).getByRole('button', { name: 'Lascia la pagina' }).click();
    await plan(page, other).check();
    await press(page, 'Procedi');
    // Unlike in the tests above, the user insists on the other plan. The charged payment must
    // remain known all the same.
    await question(page).getByRole('button', { name: 'Cambia piano' }).click();
    if (other === 'Solo') {
      // The other plan isn't paid either, so the first payment can still be completed.
      await page.getByLabel('Scegli il Paese').selectOption('Italia');
      // The refused card leaves "Solo" unpaid. Returning to "Squadra" therefore brings back the
      // first payment with its id, also after a reload, and confirming completes it.
      await typeCard(page, DECLINED);
      await press(page, 'Conferma');
      await expect(page.getByRole('alert')).toContainText('La carta è stata rifiutata');
      await page.goBack();
      await plan(page, 'Squadra').check();
      await press(page, 'Procedi');
      await expect(doubt(page)).toContainText(/: pi_\d+/);
      page.once('dialog', (dialog) => dialog.accept());
      await page.reload();
      await expect(doubt(page)).toContainText(/: pi_\d+/);
      await press(page, 'Conferma');
      await expect(receipt(page)).toBeVisible();
    } else {
      await expect(
        page.getByRole('heading', { name: 'Il piano Pallido Studio resta attivo.' }),
      ).toBeVisible();
      // The free plan needs no payment, so the purchase ends here. The notice keeps the number of
      // the charge that hasn't led to a plan.
      await expect(leftPayment(page)).toBeVisible();
    }
    expect(await charged(service)).toEqual([TEAM]);
  });
}

for (const { first, second, isYearly } of [
  { first: 'a trial', second: 'its payment', isYearly: false },
  { first: 'a monthly plan', second: 'the yearly one', isYearly: true },
]) {
  test(`after ${first}, ${second} isn't taken for completed before it is`, async ({ page, service }) => {
    // The service doesn't tell which plan this organization has, only its quotas, which are the same for both.
    const address = 'create-organization?cluster=pallido&org=21';
    await enter(page, 'anna', address);
    await choosePlan(page);
    await page.getByLabel('Scegli il Paese').selectOption('Italia');
    if (isYearly) {
      await typeCard(page);
      await press(page, 'Conferma');
    } else {
      await page.getByRole('radio', { name: 'prova gratuito' }).press('Space');
      await press(page, 'Continua con il periodo di prova');
      await storeCard(page);
    }
    await press(page, 'Torna a Vontrel');
    await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();

    await page.goto(address);
    // The interval is chosen again, since the page was loaded anew after the first purchase.
    if (isYearly) {
      await page.getByRole('radio', { name: 'Annuale' }).check();
    }
    await choosePlan(page);
    // After a reload, the page pays even if it never learns the quotas.
    await expect(page.getByRole('heading', { name: 'Fatturazione e pagamento' })).toBeVisible();
    await page.reload();
    await fillIn(page);
    // The quotas can't be read, so the page doesn't know the current plan and has to ask before it
    // charges. The payment then goes through, but its activation is refused.
    await service.answer({ path: 'organization/*/resources', status: 500, times: 1 });
    await service.answer({ path: 'store/payment', refuse: { error: 'Un momento' }, times: 1 });
    await press(page, 'Conferma');
    await question(page).getByRole('button', { name: 'Paga comunque' }).click();
    await expect(doubt(page)).toBeVisible();
    const later = await page.context().newPage();
    await page.close();
    await later.goto(address);
    // The quotas already match the plan before this payment is completed. The new window must
    // still show the payment as open, instead of concluding from the quotas that it is done.
    await expect(doubt(later)).toContainText(/: pi_\d+/);
    await press(later, 'Conferma');
    await expect(receipt(later)).toBeVisible();
    // The trial charges nothing, so only its later payment counts. The monthly plan was charged
    // before the yearly one.
    expect(await charged(service)).toEqual(isYearly ? [TEAM, TEAM_BY_YEAR] : [TEAM]);
  });
}

test("a trial isn't taken for the plan that was paid before it", async ({ page, service }) => {
  const address = 'create-organization?cluster=pallido&org=21';
  await enter(page, 'anna', address);
  await page.getByRole('radio', { name: 'Annuale' }).check();
  await choosePlan(page);
  await fillIn(page);
  // The yearly plan is charged but not activated. That payment stays open while the user goes on
  // to a trial of the monthly plan.
  await service.answer({ path: 'store/payment', status: 500, times: 1 });
  await press(page, 'Conferma');
  await expect(doubt(page)).toBeVisible();
  await page.goBack();
  await question(page).getByRole('button', { name: 'Lascia la pagina' }).click();
  await page.getByRole('radio', { name: 'Mensile' }).check();
  await press(page, 'Procedi');
  await question(page).getByRole('button', { name: 'Cambia piano' }).click();
  await page.getByRole('radio', { name: 'prova gratuito' }).press('Space');
  await press(page, 'Continua con il periodo di prova');
  await storeCard(page);
  await press(page, 'Torna a Vontrel');
  await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();
  await follow(page, address);
  // The trial gives the organization the plan's quotas, yet this must not count as the end of the
  // yearly payment. The list of plans is shown, and the notice still names the payment.
  await expect(page.getByRole('heading', { name: 'Seleziona un piano' })).toBeVisible();
  await expect(leftPayment(page)).toBeVisible();
});

test('a payment that is refused for good can be set aside, and its number stays', async ({
  page,
  service,
}) => {
  await payInVain(page, service, { path: 'store/payment', refuse: { error: 'Un momento' } });
  await signOutUnpaid(page);
  await comeBack(page);
  // The retry is refused as well, for a reason that repeating won't change, so the page has to
  // offer a way on without completing the payment.
  await service.answer({ path: 'store/payment', refuse: { error: 'Pagamento rimborsato' }, times: 1 });
  await press(page, 'Conferma');
  await expect(doubt(page)).toContainText(/Pagamento rimborsato.*: pi_\d+/s);
  // Waiting begins before the click, because the new window could otherwise open unnoticed. The
  // number must appear there too, where the user writes to the support.
  const contact = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'Contattaci' }).click();
  await expect(leftPayment(await contact)).toBeVisible();
  await (await contact).close();
  await press(page, 'Prosegui senza completarlo');
  await expect(page.getByRole('heading', { name: 'Seleziona un piano' })).toBeVisible();
  await expect(leftPayment(page)).toBeVisible();

  await follow(page, '');
  await signOut(page);
  await comeBack(page);
  // A payment that was set aside no longer takes over the login, in contrast to one that is still
  // open. Its number remains on the contact page.
  await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();
  await follow(page, 'public/contact');
  await expect(leftPayment(page)).toBeVisible();
  await follow(page, ADDRESS);
  await choosePlan(page);
  await fillIn(page);
  await press(page, 'Conferma');
  // The earlier charge still calls for consent before another one. With that, the service reports
  // two charges for the same plan.
  await question(page).getByRole('button', { name: 'Paga comunque' }).click();
  await expect(receipt(page)).toBeVisible();
  expect(await charged(service)).toEqual([TEAM, TEAM]);
  await press(page, 'Chiudi');
  // Closing the notice is what finally removes the number. Until then it outlived navigation, a
  // new login and a further purchase.
  await expect(leftPayment(page)).toHaveCount(0);
});

test("a payment that can't be looked up asks for no card, and can be set aside", async ({
  page,
  service,
}) => {
  await payInVain(page, service, { path: 'stripe/payment-intent', drop: 'answer' });
  // Fails twice: once when the page opens, and once more for "Riprova". Only the number of the
  // order can be shown then, and no form that could charge a card.
  await service.answer({ path: 'cluster/*/plans', status: 500, times: 2 });
  page.once('dialog', (dialog) => dialog.accept());
  await page.goto(ADDRESS);
  await press(page, 'Riprova');
  await expect(page.getByText(/: ORD-\d+/)).toBeVisible();
  await expect(page.getByLabel('Nome del titolare')).toHaveCount(0);
  await press(page, 'Prosegui senza completarlo');
  await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();
});

test('a payment for an organization without access is shown once, unless it is unclear what has happened', async ({
  page,
  service,
}) => {
  await payInVain(page, service, { path: 'store/payment', drop: true });
  await signOutUnpaid(page);
  await service.answer({ path: 'organization/22', refuse: { error: 'Non esiste' } });
  await service.answer({ path: 'organization/my-list', status: 200, body: { 21: { id: 21 } } });
  // Answers before the list set above, so the first look at the user's organizations fails, and
  // the page can merely offer to retry. The next one returns the list with organization 21 alone,
  // which proves that access to 22 is gone.
  await service.answer({ path: 'organization/my-list', status: 500, times: 1 });
  await comeBack(page);
  await press(page, 'Riprova');
  await expect(page.getByRole('heading', { name: "Hai perso l'accesso" })).toBeVisible();
  const number = page.getByText(/Contattaci\s*: pi_\d+/);
  await expect(number).toBeVisible();
  // After the session has ended, nobody sees it before the user is back.
  await service.answer({ path: 'organization/22', status: 401, times: 1 });
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Accedi' })).toBeVisible();
  // Opening the address again while signed out leads to the login, and the number must not be
  // visible there to whoever uses the browser next.
  await page.goto(ADDRESS);
  await expect(page.getByLabel('La tua email')).toBeVisible();
  await expect(number).toHaveCount(0);
  await comeBack(page);
  await expect(number).toBeVisible();
  await press(page, 'Torna a Vontrel');
  await signOut(page);
  await comeBack(page);
  // The message was shown and left, so this login leads to the start page instead of showing it
  // again.
  await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();
  expect(await charged(service)).toEqual([TEAM]);
});

test('a window that was open all along continues the payment of a closed one, for whatever plan', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', ADDRESS);
  const others = await Promise.all([page.context().newPage(), page.context().newPage()]);
  // The first two windows choose "Squadra" and the third "Solo". All are ready to pay before the
  // payment starts, so none has learned of it while loading.
  for (const [index, one] of [page, ...others].entries()) {
    await one.goto(ADDRESS);
    await plan(one, index === 2 ? 'Solo' : 'Squadra').check();
    await press(one, 'Procedi');
    await fillIn(one);
  }
  await service.answer({ path: 'store/payment', drop: true, times: 1 });
  await press(page, 'Conferma');
  await expect(doubt(page)).toBeVisible();
  await page.close();
  // Without a price, the payment can be completed all the same.
  await service.answer({ path: 'store/payment/charge/*', refuse: { error: 'Il codice è scaduto' } });
  for (const other of others) {
    await press(other, 'Conferma');
    // Confirming in another window finds the payment of the closed one and shows it instead of
    // charging. That holds for the window with "Solo" too, and the expired code must not get in
    // the way.
    await expect(other.getByRole('alert')).toContainText(/è stato accettato.*: pi_\d+/s);
    await expect(other.getByRole('alert')).not.toContainText('scaduto');
    await expect(other.getByRole('heading', { name: 'Fatturazione e pagamento' })).toBeFocused();
    await other.reload();
    await expect(other.getByRole('alert')).toContainText('è stato accettato');
    // Closing this window as well means that the last one has to take over a payment that has
    // already passed through two closed windows.
    if (other === others[0]) {
      await other.close();
    }
  }
  await press(others[1], 'Conferma');
  await expect(receipt(others[1])).toBeVisible();
  // Three windows have confirmed, but one charge was made: the last window completed the payment
  // of the first.
  expect(await charged(service)).toEqual([TEAM]);
});

test("going forward to another plan's payment leads to the one that was started meanwhile", async ({
  page,
  service,
}) => {
  await enter(page, 'anna', ADDRESS);
  await plan(page, 'Solo').check();
  await press(page, 'Procedi');
  await expect(page.getByText('Pallido Solo').first()).toBeVisible();
  await page.goBack();
  await expect(plan(page, 'Solo')).toBeChecked();
  const other = await page.context().newPage();
  // While the first window is back at the list of plans, another one pays for "Squadra" and is
  // closed with the payment unfinished.
  await payInVain(other, service, { path: 'store/payment', drop: true });
  await other.close();

  // This entry of the history belongs to the payment for "Solo". The page must show the open
  // payment for "Squadra" instead, and complete that one.
  await page.goForward();
  await expect(page.getByRole('alert')).toContainText('è stato accettato');
  await expect(page.getByText('Pallido Squadra')).toBeVisible();
  await press(page, 'Conferma');
  await expect(page.getByRole('heading', { name: 'Pallido Squadra' })).toBeVisible();
  expect(await charged(service)).toEqual([TEAM]);
});

test('a new window completes a payment that the bank had to confirm', async ({ page, service }) => {
  await enter(page, 'anna', ADDRESS);
  await choosePlan(page);
  await page.getByLabel('Scegli il Paese').selectOption('Italia');
  // This card makes the bank ask its owner, so the charge takes a detour through a dialog before
  // the activation, which then fails once.
  await typeCard(page, ASKS_OWNER);
  await service.answer({ path: 'store/payment', status: 500, times: 1 });
  await press(page, 'Conferma');
  const bank = page.getByRole('dialog', { name: 'La tua banca' });
  await bank.getByRole('button', { name: 'Conferma' }).click();
  await expect(page.getByRole('alert')).toContainText('è stato accettato');
  const later = await page.context().newPage();
  await page.close();
  await later.goto(ADDRESS);
  await expect(later.getByRole('alert')).toContainText('è stato accettato');
  // A refusal leaves open whether the payment was accepted.
  await service.answer({ path: 'store/payment', refuse: { error: 'La carta è stata rifiutata' }, times: 1 });
  await press(later, 'Conferma');
  await expect(later.getByRole('alert')).toContainText(
    /La carta è stata rifiutata.*confermare di nuovo.*: pi_\d+/s,
  );
  // The refusal withdraws what the page said before: it may no longer claim that the payment was
  // accepted. The reload below checks that this changed state is remembered, not just displayed.
  await expect(later.getByRole('alert')).not.toContainText('accettato');
  later.once('dialog', (dialog) => dialog.accept());
  await later.reload();
  await expect(later.getByRole('alert')).toContainText(/confermare di nuovo.*: pi_\d+/s);
  await press(later, 'Conferma');
  await expect(receipt(later)).toBeVisible();
  expect(await charged(service)).toEqual([TEAM]);
});

for (const [how, confirm] of Object.entries({
  'Enter twice': async (page: Page) => {
    await page.keyboard.press('Enter');
    // Waiting for the message makes sure that the new price has arrived. The second key press thus
    // tests the delay after it, not a double press before it.
    await expect(page.getByRole('alert')).toContainText('Nessun addebito');
    await page.keyboard.press('Enter');
  },
  'Enter held': async (page: Page) => {
    await page.keyboard.down('Enter');
    await expect(page.getByRole('alert')).toContainText('Nessun addebito');
    // Advances the page's clock beyond the pause in which the button is blocked, so that only the
    // repetition of the key can tell these presses from deliberate ones.
    await page.clock.runFor(3000);
    // Pressing a key again without releasing it repeats it.
    await page.keyboard.down('Enter');
    await page.keyboard.down('Enter');
  },
  'a second click after 600 ms': async (page: Page) => {
    const button = page.getByRole('button', { name: 'Conferma', exact: true });
    await button.click();
    await expect(page.getByRole('alert')).toContainText('Nessun addebito');
    await page.clock.runFor(600);
    // Without `force`, Playwright would wait until the button is enabled, and the click would no
    // longer fall into the pause.
    await button.click({ force: true });
  },
})) {
  test(`nobody pays a new price before it can be read: ${how}`, async ({ page, service }) => {
    await enter(page, 'anna', ADDRESS);
    await choosePlan(page);
    // Hungary has a different VAT rate than the one in the price shown first, so the first
    // confirmation changes the price instead of paying.
    await page.getByLabel('Scegli il Paese').selectOption('Ungheria');
    await typeCard(page);
    // Installed before the first press, so that the page's pause runs on a clock that `runFor` can
    // advance.
    await page.clock.install();
    const button = page.getByRole('button', { name: 'Conferma', exact: true });
    await button.focus();
    await confirm(page);
    await page.clock.runFor(3000);
    await expect(button).toBeEnabled();
    // The button is enabled again, yet nothing was charged: the early press was dropped, not
    // postponed.
    expect(await charged(service)).toEqual([]);
    // Releases the key in the case where it is held. The click after it is a fresh decision and
    // has to pay.
    await page.keyboard.up('Enter');
    await button.click();
    await expect(receipt(page)).toBeVisible();
  });
}

test("reloading or leaving the page while paying doesn't lose the payment or its result", async ({
  page,
  service,
}) => {
  await goToPayment(page);
  // `route.fetch()` sends the request on to the service, but the page gets no response. Awaiting
  // this promise means that the card is charged while the page still waits.
  const isCharged = new Promise((resolve) =>
    page.route('**/stripe/payment-intent', (route) => route.fetch().then(resolve), { times: 1 }),
  );
  await press(page, 'Conferma');
  await isCharged;
  page.once('dialog', (dialog) => dialog.accept());
  await page.reload();
  await expect(doubt(page)).toBeVisible();

  await typeCard(page);
  const answer = await hold(page, '**/store/payment');
  await press(page, 'Conferma');
  await question(page).getByRole('button', { name: 'Paga comunque' }).click();
  await page.goBack();
  await question(page).getByRole('button', { name: 'Lascia la pagina' }).click();
  await plan(page, 'Solo').check();
  // The answer arrives when the user has already returned to the plans and selected "Solo". The
  // page must report the activated plan there, and "Procedi" must lead to its receipt instead of a
  // new payment.
  await answer();
  await expect(page.getByText('Hai attivato il piano Squadra')).toBeVisible();
  await press(page, 'Procedi');
  await expect(receipt(page)).toBeVisible();
  expect(await charged(service)).toEqual([TEAM, TEAM]);
});

test('an unfinished payment is continued by the same user only', async ({ page, service }) => {
  await goToPayment(page);
  await service.answer({ path: 'store/payment', refuse: { error: 'Un momento' }, times: 1 });
  await press(page, 'Conferma');
  await expect(doubt(page)).toBeVisible();
  // The session has expired overnight.
  page.once('dialog', (dialog) => dialog.accept());
  // Moves the page's clock 13 hours ahead, so that the reload finds the stored session expired
  // without any 401 from the service.
  await page.clock.setSystemTime(Date.now() + 13 * 60 * 60 * 1000);
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Accedi' })).toBeVisible();
  // Back to the present before the login, so that the new session starts with the real time.
  await page.clock.setSystemTime(Date.now());
  await comeBack(page);
  await expect(doubt(page)).toBeVisible();

  await service.answer({ path: 'store/payment', status: 401, times: 1 });
  await press(page, 'Conferma');
  await expect(page).toHaveURL(/login/);
  await comeBack(page, 'bruno');
  await expect(page.getByRole('heading', { name: 'Bruno' })).toBeVisible();
  // Another user has signed in within the same window. The cluster's name from the address stands
  // for whatever the purchase had stored there. This is read once, without retrying, so the
  // heading is awaited first.
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('pallido');
});

test('a receipt stays until the user leaves it, and the list of plans marks the active one', async ({
  page,
  service,
}) => {
  // The service marks the plan of the user's latest organization as active, not that of the organization in this URL.
  const address = 'create-organization?cluster=pallido&org=21';
  await enter(page, 'anna', address);
  // Before the purchase, the list marks the plan that the service names. Afterwards exactly one
  // other plan must be marked, the one just bought for this organization.
  await expect(plan(page, /Studio/)).toHaveAccessibleName(/Attivo/);
  await choosePlan(page);
  await fillIn(page);
  await press(page, 'Conferma');
  await expect(receipt(page)).toBeVisible();
  await page.reload();
  await expect(receipt(page)).toBeVisible();
  // The receipt must also survive the end of the session: after the login, the user sees it again
  // until leaving it by the button.
  await service.answer({ path: 'organization/21', status: 401, times: 1 });
  await page.reload();
  await comeBack(page);
  await expect(receipt(page)).toBeVisible();
  await press(page, 'Torna a Vontrel');
  await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();

  await page.goto(address);
  await expect(plan(page, /Squadra/)).toHaveAccessibleName(/Attivo/);
  await expect(plan(page, /Attivo/)).toHaveCount(1);
  expect(await charged(service)).toEqual([TEAM]);
});

test('a second window warns about a payment in the first one before it charges again', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', ADDRESS);
  const other = await page.context().newPage();
  await other.goto(page.url());
  // Both windows are ready before the payment starts, so the second one has to learn of it at the
  // moment of confirming.
  for (const one of [page, other]) {
    await choosePlan(one);
    await fillIn(one);
  }
  // While the activation is held back, the second window may not pay at all. Once the answer is
  // there, it may, but only after a question.
  const answer = await hold(page, '**/store/payment');
  await press(page, 'Conferma');
  await expect(page.getByText('Pagamento in corso...')).toBeVisible();
  await press(other, 'Conferma');
  await expect(other.getByRole('alert')).toContainText('è già in corso un pagamento');
  await answer();
  await expect(receipt(page)).toBeVisible();

  await press(other, 'Conferma');
  await question(other).getByRole('button', { name: 'Non pagare' }).click();
  await expect(question(other)).toHaveCount(0);
  // Declining leaves the one charge of the first window. Agreeing at the next attempt adds a
  // second one, as the final check shows.
  expect(await charged(service)).toEqual([TEAM]);
  await press(other, 'Conferma');
  await question(other).getByRole('button', { name: 'Paga comunque' }).click();
  await expect(receipt(other)).toBeVisible();
  expect(await charged(service)).toEqual([TEAM, TEAM]);
});

test("a second window doesn't charge again while it can't tell which plan the organization has", async ({
  page,
  service,
}) => {
  // The service marks only the plan of the user's latest organization as active. This one is told by its quotas.
  const address = 'create-organization?cluster=pallido&org=21';
  await enter(page, 'anna', address);
  const other = await page.context().newPage();
  await other.goto(address);
  for (const one of [page, other]) {
    await choosePlan(one);
    await fillIn(one);
  }
  await press(page, 'Conferma');
  await expect(receipt(page)).toBeVisible();
  // The second window was loaded before the purchase, and now it can't read the quotas either. Not
  // knowing must lead to a question, not to the assumption that there is no plan.
  await service.answer({ path: 'organization/*/resources', status: 500, times: 1 });
  await press(other, 'Conferma');
  await expect(question(other)).toContainText('non sappiamo quale piano ha questa organizzazione');
  await question(other).getByRole('button', { name: 'Non pagare' }).click();
  expect(await charged(service)).toEqual([TEAM]);
});

test("a free plan doesn't claim to replace a paid one, even if that was bought in another window", async ({
  page,
}) => {
  await enter(page, 'anna', ADDRESS);
  await expect(plan(page, 'Base')).toBeChecked();
  const other = await page.context().newPage();
  await other.goto(ADDRESS);
  await choosePlan(other);
  await fillIn(other);
  await press(other, 'Conferma');
  await expect(receipt(other)).toBeVisible();

  // This window still shows the state before the purchase, with the free plan selected. The result
  // must name "Squadra" as still active, which it can only know by asking the service again.
  await press(page, 'Procedi');
  await expect(page.getByRole('heading', { name: 'Il piano Pallido Squadra resta attivo.' })).toBeVisible();
  await press(page, 'Torna a Vontrel');
  await expect(page.getByRole('heading', { name: 'Anna' })).toBeVisible();
  await follow(page, ADDRESS);
  const notice = page.getByRole('status').filter({ hasText: 'Il piano Squadra resta attivo.' });
  await expect(notice).toBeVisible();
  await plan(page, 'Solo').check();
  // The notice belongs to the choice of the free plan, and has to go when a paid one is selected.
  await expect(notice).toHaveCount(0);
});

test("signing in again doesn't lead back to a list of plans that the user has left", async ({
  page,
  service,
}) => {
  await enter(page, 'anna', ADDRESS);
  // Makes sure that the list of plans has really been open before the user leaves it. Otherwise
  // there would be nothing that the later login could wrongly return to.
  await expect(plan(page, 'Solo')).toBeVisible();
  await page.goto('context/110/group');
  await expect(page.getByRole('button', { name: 'Nuovo Gruppo' })).toBeVisible();
  await service.answer({ path: 'context/110/groups', status: 401, times: 1 });
  await page.reload();
  await comeBack(page);
  await expect(page.getByRole('button', { name: 'Nuovo Gruppo' })).toBeVisible();
});
