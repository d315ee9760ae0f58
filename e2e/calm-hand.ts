import type { Frame, Locator, Page } from '@playwright/test';

/** How long people look before they press the same spot again, in milliseconds. */
const LOOK = 500;

/** What was pressed last in a page or frame, where and when. */
interface Press {
  target: EventTarget | null;
  x: number;
  y: number;
  time: number;
}

const watched = new WeakSet<Page>();

/**
 * Lets a moment pass before tests press the same spot again. The client ignores what nobody could have seen yet, and
 * tests see faster than people. Takes any page, since all share the code of their locators.
 */
export async function pressCalmly(anyPage: Page): Promise<void> {
  await watch(anyPage);
  const locators = Object.getPrototypeOf(anyPage.locator('body')) as Locator & { isCalm?: true };
  if (locators.isCalm) {
    return;
  }
  locators.isCalm = true;
  for (const action of ['click', 'dblclick', 'check', 'uncheck'] as const) {
    const act = locators[action];
    locators[action] = async function (this: Locator, options) {
      await watch(this.page());
      if ((await this.evaluate(sincePressed, Infinity)) < LOOK) {
        // Wait until the control has its final place.
        await this.hover({ force: options?.force });
        await this.page().waitForTimeout(Math.max(0, LOOK - (await this.evaluate(sincePressed, 60))));
      }
      await act.call(this, options);
    };
  }
}

async function watch(page: Page): Promise<void> {
  if (!watched.has(page)) {
    watched.add(page);
    await page.addInitScript(rememberPresses);
    await Promise.all(page.frames().map((frame: Frame) => frame.evaluate(rememberPresses)));
  }
}

function rememberPresses(): void {
  const remember = ({ target, x, y, timeStamp }: PointerEvent) =>
    Object.assign(window, { press: { target, x, y, time: timeStamp } satisfies Press });
  addEventListener('pointerdown', remember, { capture: true });
}

/**
 * Time since the latest press, in milliseconds, if that was on this control, which may have moved since, or no farther from it
 * than a row of a list. A control outside of the window may be scrolled to any place before it is pressed.
 */
function sincePressed(control: Element, row: number): number {
  const { press } = window as { press?: Press };
  const { left, right, top, bottom } = control.getBoundingClientRect();
  const isNear =
    press &&
    press.x > left - row &&
    press.x < right + row &&
    ((press.y > top - row && press.y < bottom + row) || top > innerHeight || bottom < 0);
  const isSame = press?.target instanceof Node && control.contains(press.target);
  return press && (isNear || isSame) ? performance.now() - press.time : Infinity;
}
