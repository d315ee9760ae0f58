/*
 * Walks the multi-step seller form from the kind of applicant to the final confirmation, using one
 * shared button to go on. The page must already show the first step of the form, since nothing
 * here navigates to it.
 */
import type { Page } from '@playwright/test';

import { expect } from './fixtures';

/** Fills in the form for sellers as a German company, with the required fields only. */
export async function becomeSeller(page: Page): Promise<void> {
  const next = page.getByRole('button', { name: 'Prossimo' });
  await page.getByRole('radio', { name: 'Organizzazione' }).check();
  await page.getByRole('checkbox', { name: /legale rappresentante/ }).check();
  await next.click();
  await page.getByLabel("Nome dell'organizzazione").fill('Holz & Söhne');
  await next.click();
  await page.getByLabel('Paese della partita IVA').selectOption('DE');
  await page.getByLabel('Partita IVA DE').fill('DE 123456789');
  const step = page.getByRole('heading', { level: 2 });
  // Waiting for each new heading keeps the next click from landing on a step that is still being
  // replaced.
  for (const name of ['Indirizzo della sede', 'Dati del rappresentante', 'Coordinate bancarie']) {
    await next.click();
    await expect(step).toHaveText(name);
  }
  await page.getByRole('button', { name: 'Crea e continua comunque' }).click();
}
