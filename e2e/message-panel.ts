import type { Locator, Page } from '@playwright/test';

import { enter, expect } from './fixtures';

/** The message panel: beside the open page, or as the page itself on a narrow screen. */
export const panel = (page: Page): Locator =>
  page.getByRole('complementary', { name: 'Messaggi' }).or(page.getByRole('main', { name: 'Messaggi' }));
export const cards = (page: Page): Locator =>
  panel(page)
    .getByRole('listitem')
    .filter({ has: page.locator('vn-message') });
export const card = (page: Page, text: string): Locator => cards(page).filter({ hasText: text });
export const banner = (page: Page): Locator =>
  panel(page).getByRole('button', { name: 'Vedi nuovi messaggi' });

/** Opens a page with messages, and waits until its live channel is connected. */
export async function listen(page: Page, name: string, address: string): Promise<void> {
  let isListening = false;
  // A user's first sign-in loads two pages one after the other, and the connection of the first may end without a
  // `close` event.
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
