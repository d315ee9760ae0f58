/*
 * Goes through the choice of a plan by keyboard on a narrow screen, from comparing prices and
 * trying an expired and a valid discount code to the payment page, and then checks the order the
 * service received.
 */
import { enter, expect, test } from './fixtures';

test('compares plans and chooses one with a discount code on a phone, by keyboard', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'create-organization?cluster=pallido&org=22');
  const plan = (name: RegExp) => page.getByRole('radio', { name });
  await expect(plan(/Base/)).toBeChecked();
  // Above 0 when the page is wider than the screen and can be scrolled sideways.
  const sideways = () => page.evaluate(() => document.documentElement.scrollWidth - innerWidth);
  expect(await sideways()).toBe(0);

  await page.getByRole('radio', { name: 'Mensile' }).focus();
  await page.keyboard.press('ArrowRight');
  await expect(plan(/Squadra.*199,90/)).toBeVisible();
  await page.keyboard.press('Tab');
  await expect(plan(/Base/)).toBeFocused();
  // Skips the plan without a price, and continues with the first plan after the last.
  for (const name of [/Solo/, /Squadra/, /Studio/, /Base/, /Solo/]) {
    await page.keyboard.press('ArrowDown');
    await expect(plan(name)).toBeChecked();
  }

  // The discount field appears with the first plan that isn't free.
  await expect(page.getByLabel('Codice sconto')).toBeVisible();
  await page.keyboard.press('Tab');
  await page.keyboard.type('ESTATE30');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert').filter({ hasText: 'scaduto' })).toBeVisible();
  // The refused code stays in the field, which keeps the focus, so it is selected and typed over.
  await page.keyboard.press('ControlOrMeta+a');
  await page.keyboard.type('BENVENUTO20');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('status').filter({ hasText: '39,20' })).toBeVisible();
  expect(await sideways()).toBe(0);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: 'Fatturazione e pagamento' })).toBeVisible();
  // Retries until exactly one order has arrived, so the body below can be read without waiting.
  await expect.poll(() => service.requests('store/order')).toHaveLength(1);
  const [{ body }] = await service.requests('store/order');
  expect(body).toMatchObject({ product_ref_id: 352, organization_id: 22 });
});
