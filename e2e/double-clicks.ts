import type { Locator, Page } from '@playwright/test';

import { expect } from './fixtures';

/** How a user double clicks: with a thumb or a mouse, and with how many milliseconds between the clicks. */
export interface Hand {
  isThumb: boolean;
  gap: number;
}

export const hands: readonly Hand[] = [80, 150, 250].flatMap((gap) => [
  { isThumb: false, gap },
  { isThumb: true, gap },
]);

/**
 * While `act` runs, every `click` is a double click, as some people do it everywhere. The second one lands where the
 * first one was, whatever is there by then. Taps need a browser context with `hasTouch`.
 */
export async function doubleClicking(
  page: Page,
  { isThumb, gap }: Hand,
  act: () => Promise<void>,
): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  /**
   * Time of the next tap, in seconds. The browser takes it from here: a busy machine must not make a double tap slower,
   * and the next one must not follow before anybody could see the result.
   */
  let now = Date.now() / 1000;
  const tap = async (x: number, y: number) => {
    await devtools.send('Input.dispatchTouchEvent', {
      type: 'touchStart',
      touchPoints: [{ x, y }],
      timestamp: now,
    });
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp: now });
  };
  const locators = Object.getPrototypeOf(page.locator('body')) as Pick<Locator, 'click'>;
  const { click } = locators;
  locators.click = async function (this: Locator, { position } = {}) {
    await expect(this).toBeEnabled();
    await this.hover({ position });
    const { x, y, width, height } = (await this.boundingBox())!;
    const point = [x + (position?.x ?? width / 2), y + (position?.y ?? height / 2)] as const;
    if (isThumb) {
      now = Math.max(now + 1, Date.now() / 1000);
      await tap(...point);
      await page.waitForTimeout(gap);
      now += gap / 1000;
      await tap(...point);
    } else {
      await page.mouse.click(...point);
      await page.waitForTimeout(gap);
      await page.mouse.down({ clickCount: 2 });
      await page.mouse.up({ clickCount: 2 });
    }
  };
  try {
    await act();
  } finally {
    locators.click = click;
    await devtools.detach();
  }
}
