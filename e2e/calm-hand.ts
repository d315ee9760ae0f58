import type { Locator, Page } from '@playwright/test';

/** How long people look before they press the same spot again, in milliseconds. */
const LOOK = 420;

const watched = new WeakSet<Page>();
let lastPress = 0;

/**
 * Lets a moment pass before tests press the same spot again. The client ignores what nobody could have seen yet, and
 * tests see faster than people. Takes any page, since all share the code of their locators.
 */
export function pressCalmly(anyPage: Page): void {
  const locators = Object.getPrototypeOf(anyPage.locator('body')) as Locator & { isCalm?: true };
  if (locators.isCalm) {
    return;
  }
  locators.isCalm = true;
  for (const action of ['click', 'dblclick', 'check', 'uncheck'] as const) {
    const act = locators[action];
    locators[action] = async function (this: Locator, options) {
      const page = this.page();
      if (!watched.has(page)) {
        watched.add(page);
        await page.addInitScript(rememberPresses);
        await page.evaluate(rememberPresses);
      }
      if (Date.now() - lastPress < LOOK) {
        await page.waitForTimeout(Math.max(0, Math.min(LOOK, LOOK - (await this.evaluate(sincePressed)))));
      }
      await act.call(this, options);
      lastPress = Date.now();
    };
  }
}

const rememberPresses = () =>
  addEventListener('pointerdown', (press) => Object.assign(window, { press }), { capture: true });

/** Time since the latest press, in milliseconds, if this control was there or may still slide there. */
function sincePressed(control: Element): number {
  const { press } = window as { press?: PointerEvent };
  // What lies outside of the window is scrolled to its middle before it is clicked.
  (control as Element & { scrollIntoViewIfNeeded: () => void }).scrollIntoViewIfNeeded();
  const { left, right, top, bottom } = control.getBoundingClientRect();
  const row = 60;
  const isNear =
    press && press.x > left - row && press.x < right + row && press.y > top - row && press.y < bottom + row;
  return isNear ? performance.now() - press.timeStamp : Infinity;
}
