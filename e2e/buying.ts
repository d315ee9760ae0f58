import type { Page } from '@playwright/test';

import type { Service } from './fixtures';

export const GOOD_CARD = '4242 4242 4242 4242';
export const DECLINED = '4000 0000 0000 0002';
/** A card whose owner has to confirm each payment. */
export const ASKS_OWNER = '4000 0025 0000 3155';

/** Chooses a plan that has a free trial, and goes on to the payment. */
export async function choosePlan(page: Page, discountCode = ''): Promise<void> {
  await page.getByRole('radio', { name: 'Squadra' }).press('Space');
  if (discountCode) {
    await page.getByLabel('Codice sconto').fill(discountCode);
  }
  await page.getByRole('button', { name: 'Procedi' }).click();
}

export async function typeCard(page: Page, number = GOOD_CARD): Promise<void> {
  await page.getByLabel('Nome del titolare').fill('Carla Bennett');
  const field = page.frameLocator('iframe[title="Dati della carta"]');
  await field.getByLabel('Numero di carta').fill(number);
  await field.getByLabel('Scadenza').fill('12 / 99');
  await field.getByLabel('Codice CVC').fill('012');
}

/** Fills in the dialog that asks for a card to store, before a trial begins. */
export async function storeCard(page: Page): Promise<void> {
  const card = page.getByRole('dialog', { name: 'Aggiungi carta di credito' });
  await card.getByLabel('Nome del titolare').fill('Anna Ferri');
  await card.getByLabel('Numero di carta').fill(GOOD_CARD);
  await card.getByLabel('Mese').fill('12');
  await card.getByLabel('Anno').fill('2099');
  await card.getByLabel('CVC').fill('012');
  await card.getByRole('button', { name: 'Salva' }).click();
}

/** Ids of the plans for which a card was charged, in order. */
export async function charged(service: Service): Promise<number[]> {
  const reply = await fetch(`${service.address}/local/charges`);
  return ((await reply.json()) as { product_ref_id: number }[]).map((charge) => charge.product_ref_id);
}
