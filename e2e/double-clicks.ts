import type { Locator, Page } from '@playwright/test';

import { expect } from './fixtures';

/** How a user double clicks: with a thumb or a mouse, and with how many milliseconds and pixels between the clicks. */
export interface Hand {
  isThumb: boolean;
  gap: number;
  shift: number;
}

export const hands: readonly Hand[] = [
  { isThumb: false, gap: 80, shift: 0 },
  { isThumb: true, gap: 80, shift: 0 },
  { isThumb: false, gap: 150, shift: 2 },
  { isThumb: true, gap: 150, shift: 10 },
  { isThumb: false, gap: 250, shift: 3 },
  { isThumb: true, gap: 250, shift: 18 },
];

interface Point {
  x: number;
  y: number;
}

/**
 * Time of the latest press, in seconds. The browser takes it from here: a busy machine must not make a hand slower, and
 * the next one must not follow before anybody could see the result.
 */
let now = 0;

/**
 * Presses several points one after the other. Taps need a browser context with `hasTouch`. With `slip`, the first finger
 * moves down by that many pixels before it leaves the screen. With `between`, the later presses wait for it, but seem as
 * quick to the page.
 */
export async function pressQuickly(
  page: Page,
  {
    isThumb,
    gap,
    slip = 0,
    between = () => page.waitForTimeout(gap),
  }: Pick<Hand, 'isThumb' | 'gap'> & { slip?: number; between?: () => Promise<void> },
  points: readonly Point[],
): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  now = Math.max(now + 1, Date.now() / 1000);
  for (const [index, { x, y }] of points.entries()) {
    if (index > 0) {
      await between();
      now += gap / 1000;
    }
    if (isThumb) {
      const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Point[]) =>
        devtools.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: now });
      await touch('touchStart', [{ x, y }]);
      for (let moved = 10; index === 0 && moved <= slip; moved += 10) {
        await touch('touchMove', [{ x, y: y + moved }]);
      }
      await touch('touchEnd', []);
    } else {
      for (const type of ['mousePressed', 'mouseReleased'] as const) {
        const press = { x, y, button: 'left', clickCount: index + 1 } as const;
        await devtools.send('Input.dispatchMouseEvent', { type, ...press, timestamp: now });
      }
    }
  }
  await devtools.detach();
}

export async function middleOf(locator: Locator): Promise<Point> {
  const { x, y, width, height } = (await locator.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/**
 * While `act` runs, every `click` is a double click, as some people do it everywhere. The second one lands where the
 * first one was, whatever is there by then.
 */
export async function doubleClicking(page: Page, hand: Hand, act: () => Promise<void>): Promise<void> {
  const locators = Object.getPrototypeOf(page.locator('body')) as Pick<Locator, 'click'>;
  const { click } = locators;
  locators.click = async function (this: Locator, { position } = {}) {
    await expect(this).toBeEnabled();
    await this.hover({ position });
    const { x, y } = (await this.boundingBox())!;
    const point = position ? { x: x + position.x, y: y + position.y } : await middleOf(this);
    await pressQuickly(page, hand, [point, { x: point.x + hand.shift, y: point.y }]);
  };
  try {
    await act();
  } finally {
    locators.click = click;
  }
}
