import type { Locator, Page } from '@playwright/test';

import { Service, expect, press } from './fixtures';

/** The dialog for writing a message. */
export const composer = (page: Page): Locator => page.locator('vn-message-compose dialog');

export const button = (page: Page, name: string): Locator =>
  composer(page).getByRole('button', { name, exact: true });

/** The text field of the message, in Italian or English. */
export const messageText = (page: Page): Locator =>
  composer(page).getByLabel(/Scrivi un messaggio in|Write a message in/);

/**
 * Opens the dialog by keyboard. Sets the focus directly, since tabbing through a long page would take too much time.
 */
export async function startWriting(page: Page, name = 'Scrivi un messaggio'): Promise<void> {
  await page.getByRole('button', { name }).focus();
  await page.keyboard.press('Enter');
}

/** Writes a message to a group of the open box by keyboard, without sending it. */
export async function compose(page: Page, text: string, group: string): Promise<void> {
  await startWriting(page);
  await expect(messageText(page)).toBeFocused();
  await page.keyboard.type(text);
  await press(composer(page).getByRole('button', { name: 'Ai gruppi' }), 'Shift+Tab');
  await press(button(page, group));
  await press(button(page, 'Fatto'));
}

/** Bodies of the requests that sent a new message. */
export async function sentMessages(service: Service) {
  const requests = await service.requests('message/messageUpdate');
  return requests.map(({ body }) => body).filter(({ action }) => action === 'insert-msg');
}
