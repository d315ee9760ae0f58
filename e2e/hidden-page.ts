import type { Page } from '@playwright/test';

/** Hides the page as if it were a tab in the background, or shows it again. */
export const hide = (page: Page, isHidden = true): Promise<void> =>
  page.evaluate((isHidden) => {
    Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, isHidden);

export const storedInTab = (page: Page): Promise<string> =>
  page.evaluate(() => JSON.stringify(sessionStorage));

/** Ends a page as phones do with those in the background: it isn't told. Returns the new page when the user comes back. */
export async function endUnseen(page: Page): Promise<Page> {
  const stored = await storedInTab(page);
  const reopened = await page.context().newPage();
  // Only the first page of the new tab gets what the old one has stored.
  await reopened.addInitScript((stored) => {
    if (sessionStorage.length === 0) {
      Object.assign(sessionStorage, JSON.parse(stored));
    }
  }, stored);
  const address = page.url();
  await page.close();
  await reopened.goto(address);
  return reopened;
}
