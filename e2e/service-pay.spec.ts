/*
 * Tests the card field and the bank's confirmation dialog that the script at `../pay/provider.js`
 * brings to a page. Both tests start with `openShop`, because `window.Stripe` exists only once
 * that script has loaded. The first then types into the field's iframe and reads the outcome from
 * the output element, and the second calls the card action directly and answers the dialog with
 * the keyboard.
 */
import type { Page } from '@playwright/test';
// Declares the type of `window.Stripe`, which the provider's script defines.
import type {} from '@stripe/stripe-js';

import { expect, test } from './fixtures';

/** Opens an empty page with the provider's card field, and a button that shows its result. */
async function openShop(page: Page): Promise<void> {
  // Loading a real page first gives the document an address, which `setContent` keeps and against
  // which the relative script URL is resolved.
  await page.goto('../legal/terms');
  await page.setContent('<div></div><button>Check</button><output></output>');
  await page.addScriptTag({ url: '../pay/provider.js' });
  await page.evaluate(() => {
    const provider = window.Stripe!('local', { locale: 'en' });
    const card = provider.elements().create('card');
    card.mount(document.querySelector('div')!);
    document.querySelector('button')!.onclick = async () => {
      const { paymentMethod, error } = await provider.createPaymentMethod({ type: 'card', card });
      document.querySelector('output')!.value = error?.message ?? paymentMethod!.id;
    };
  });
}

test('the card field validates its input, and returns an id without any digits', async ({ page }) => {
  await openShop(page);
  const field = page.frameLocator('iframe[title="Card details"]');
  // An output element has the implicit role "status", so this finds what the click handler writes.
  const status = page.getByRole('status');
  // The second number fails the Luhn check: its doubled digits give 64 and the others 17, and 81
  // isn't a multiple of 10. The last three rows show that dashes, missing spaces, a four-digit
  // year and a one-digit month are accepted.
  for (const [number, expiry, code, answer] of [
    ['4242 4242', '', '', /number is incomplete/],
    ['4242 4242 4242 4243', '12 / 99', '012', /number is not valid/],
    ['4242 4242 4242 4242', '13 / 99', '012', /expiry date of your card is incomplete/],
    ['4242 4242 4242 4242', '12 / 20', '012', /expired/],
    ['4242 4242 4242 4242', '12 / 99', '1', /security code/],
    ['4242 4242 4242 4242', '1299', '012', /^pm_ok_[\da-f-]{36}$/],
    ['4000-0000-0000-0002', '12/2099', '012', /^pm_declined_/],
    ['4000002500003155', '1 / 99', '012', /^pm_confirm_/],
  ] as const) {
    await field.getByLabel('Card number').fill(number);
    await field.getByLabel('Expiry date').fill(expiry);
    await field.getByLabel('CVC code').fill(code);
    await page.getByRole('button').click();
    await expect(status).toHaveText(answer);
  }
});

test('the bank asks to confirm a payment, and Escape refuses it', async ({ page }) => {
  await openShop(page);
  const pay = () =>
    page.evaluate(async () => {
      const answer = await window.Stripe!('local', { locale: 'en' }).handleCardAction('pi_7_secret_8');
      return answer.error?.message ?? answer.paymentIntent!.id;
    });
  const bank = page.getByRole('dialog', { name: 'Your bank' });

  // Awaiting the call here would block the test, since its promise settles only after the dialog
  // has been answered.
  const refused = pay();
  await expect(bank).toBeVisible();
  await page.keyboard.press('Escape');
  expect(await refused).toContain('not confirmed');

  const confirmed = pay();
  await bank.getByRole('button', { name: 'Confirm' }).press('Enter');
  // The answer carries the part of the secret before `_secret_`, so `pi_7_secret_8` gives `pi_7`.
  expect(await confirmed).toBe('pi_7');
  await expect(bank).toBeHidden();
});
