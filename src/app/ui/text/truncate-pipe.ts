import { Pipe, PipeTransform, inject } from '@angular/core';

import { capital } from './capital-pipe';
import { WindowWidth } from './window-width';

/** Maximum number of characters in a narrow window. */
const NARROW_LIMIT = 15;

/** Shortens a text. Impure, since the result also depends on the width of the window. */
@Pipe({ name: 'truncate', pure: false })
export class TruncatePipe implements PipeTransform {
  private readonly windowWidth = inject(WindowWidth);

  transform(text: string | null | undefined, length: number | string = 0, force = false): string {
    const whole = text ?? '';
    const requested = Number.parseInt(String(length || 10), 10);
    const limit =
      !force && requested > NARROW_LIMIT && this.windowWidth.value() < 600 ? NARROW_LIMIT : requested;
    return truncated(whole, limit);
  }
}

export function truncated(whole: string, limit: number): string {
  if (!(whole.length > limit)) {
    return whole;
  }
  // Don't cut an emoji in half.
  const start = whole.slice(0, /[\uDC00-\uDFFF]/.test(whole[limit]) ? limit + 1 : limit);
  return start + (limit === 1 ? '.' : '...');
}

/** The beginning of a text, by which the user recognizes it. */
export const firstWords = (text: string): string => truncated(text.trim(), 40);

/** Tells which text is meant: "Reply: «I'll bring it tomorrow»". */
export const named = (kind: string, text = ''): string =>
  capital(text ? `${kind}: «${firstWords(text)}»` : kind);

/** Returns the maximum length of a title for a window of the given width in pixels. */
export function getTruncateLimit(width: number): number {
  if (width > 1300 && width < 1600) {
    return 30;
  }
  if (width > 600 && width < 1300) {
    return 25;
  }
  return width > 1900 ? 90 : 50;
}
