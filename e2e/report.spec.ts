/*
 * Checks how an embedded report opens, closes and fails. Both tests enter as the same read-only
 * user and open the report by its title, which names the button as well as the frame. Changes to
 * the attachments must be in place before that, since the page reads them on loading.
 */
import { Page } from '@playwright/test';

import { changeAttachments, enter, expect, test } from './fixtures';

const TITLE = 'Visite al catalogo, mese per mese';

async function openReport(page: Page): Promise<void> {
  await enter(page, 'bruno', 'context/106');
  await page.getByRole('main').getByRole('button', { name: TITLE }).click();
}

test('shows the pages of a report, and removes it when closed', async ({ page }) => {
  await openReport(page);
  const report = page.frameLocator(`iframe[title="${TITLE}"]`);
  await expect(report.getByText('Visite al mese')).toBeVisible();
  await report.getByRole('button', { name: 'Prodotti' }).click();
  await expect(report.getByText('Tavolo Sebino')).toBeVisible();

  await page.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.locator('iframe')).toHaveCount(0);
});

test('shows an error for a report that is refused or never loads, with a retry button', async ({ page }) => {
  // Must come before the page is opened, so that its timers run on the controlled clock.
  await page.clock.install();
  await changeAttachments(page, '**/doc/updateDoc', (items) =>
    items.map((item) => ({ ...item, pbi: { ...item.pbi!, token: 'for another report' } })),
  );
  await openReport(page);
  const alert = page.getByRole('dialog').getByRole('alert');
  await expect(alert).toHaveText("L'accesso a questo report non è valido o è scaduto. Ricarica la pagina.");

  await page.route('**/viewers/report/**', (route) => route.abort());
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(alert).toBeHidden();
  // Moves the clock on by one minute and fires the timers due in it, so the error for a report
  // that doesn't load appears without a real wait.
  await page.clock.runFor('01:00');
  await expect(alert).toBeVisible();
});
