import type { Locator, Page } from '@playwright/test';

/** How long people look before they press the same spot again, in milliseconds. */
const LOOK = 420;

let lastClick = 0;

/**
 * Lets a moment pass before a test clicks the same spot again. The client ignores what nobody could have seen yet, and
 * tests see faster than people.
 */
export async function clickCalmly(page: Page): Promise<void> {
  await page.addInitScript(() =>
    addEventListener('pointerdown', (press) => Object.assign(window, { press }), { capture: true }),
  );
  const locators = Object.getPrototypeOf(page.locator('body')) as Locator & { isCalm?: true };
  if (!locators.isCalm) {
    locators.isCalm = true;
    for (const action of ['click', 'dblclick', 'check', 'uncheck'] as const) {
      const act = locators[action];
      locators[action] = async function (this: Locator, options) {
        if (Date.now() - lastClick < LOOK) {
          await this.page().waitForTimeout(Math.max(0, LOOK - (await this.evaluate(sincePressed))));
        }
        await act.call(this, options);
        lastClick = Date.now();
      };
    }
  }
}

/** Time since the latest press, in milliseconds, if this control was there or may still slide there. */
function sincePressed(control: Element): number {
  const { press } = window as { press?: PointerEvent };
  // What lies outside of the window is scrolled to its middle before it is clicked.
  (control as Element & { scrollIntoViewIfNeeded: () => void }).scrollIntoViewIfNeeded();
  const { left, right, top, bottom } = control.getBoundingClientRect();
  const row = 60;
  const isHere =
    press &&
    press.x >= left - row &&
    press.x <= right + row &&
    press.y >= top - row &&
    press.y <= bottom + row;
  return isHere ? performance.now() - press.timeStamp : Infinity;
}
