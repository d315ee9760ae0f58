import type { Locator, Page } from '@playwright/test';

import { Service, expect, press } from './fixtures';

/** The dialog in which a message is written. */
export const composer = (page: Page): Locator => page.locator('vn-message-compose dialog');

export const button = (page: Page, name: string): Locator =>
  composer(page).getByRole('button', { name, exact: true });

/** The words of the message, in either language. */
export const words = (page: Page): Locator =>
  composer(page).getByLabel(/Scrivi un messaggio in|Write a message in/);

/** By keyboard, from beside the open page: that may hold more to pass than a test has time for. */
export async function startWriting(page: Page, name = 'Scrivi un messaggio'): Promise<void> {
  await page.getByRole('button', { name }).focus();
  await page.keyboard.press('Enter');
}

/** By keyboard alone: writes something for a group of the open box. */
export async function compose(page: Page, text: string, group: string): Promise<void> {
  await startWriting(page);
  await expect(words(page)).toBeFocused();
  await page.keyboard.type(text);
  await press(composer(page).getByRole('button', { name: 'Ai gruppi' }), 'Shift+Tab');
  await press(button(page, group));
  await press(button(page, 'Fatto'));
}

/** The new messages that have reached the service. */
export async function sent(service: Service) {
  const requests = await service.requests('message/messageUpdate');
  return requests.map(({ body }) => body).filter(({ action }) => action === 'insert-msg');
}
