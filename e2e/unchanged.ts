import type { Page } from '@playwright/test';

/** Waits until the page hasn't changed for 200 ms and its last change was drawn, since layout may move after that. */
export function waitUntilUnchanged(page: Page): Promise<void> {
  return page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        let rest: number;
        const drawn = () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
        const end = async () => {
          const last = rest;
          await drawn();
          if (last === rest) {
            changes.disconnect();
            resolve();
          }
        };
        const begin = () => {
          clearTimeout(rest);
          rest = window.setTimeout(end, 200);
        };
        const changes = new MutationObserver(begin);
        changes.observe(document.body, { subtree: true, childList: true, characterData: true });
        begin();
      }),
  );
}
