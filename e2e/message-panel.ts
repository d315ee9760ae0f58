import type { Locator, Page } from '@playwright/test';

import { enter, expect } from './fixtures';

/** The messages beside the open page, or in place of it. */
export const panel = (page: Page): Locator =>
  page.getByRole('complementary', { name: 'Messaggi' }).or(page.getByRole('main', { name: 'Messaggi' }));
export const cards = (page: Page): Locator =>
  panel(page)
    .getByRole('listitem')
    .filter({ has: page.locator('vn-message') });
export const card = (page: Page, text: string): Locator => cards(page).filter({ hasText: text });
export const banner = (page: Page): Locator =>
  panel(page).getByRole('button', { name: 'Vedi nuovi messaggi' });

/** Opens an address with messages, and waits until the page hears what happens elsewhere. */
export async function listen(page: Page, name: string, address: string): Promise<void> {
  let isListening = false;
  // Whoever signs in first was heard by another page, whose connection may end without a word.
  page.on('domcontentloaded', () => (isListening = false));
  page.on('websocket', (socket) => {
    socket.on('framereceived', ({ payload }) => {
      isListening ||= String(payload).includes('subscription_succeeded');
    });
    socket.on('close', () => (isListening = false));
  });
  await enter(page, name, address);
  await expect(cards(page).first()).toBeVisible();
  await expect.poll(() => isListening).toBe(true);
}
