import { Pipe, PipeTransform, inject } from '@angular/core';

import { WindowWidth } from './window-width';

/** Letters that a narrow window has room for. */
const FEW = 15;

/** Shortens a text for a narrow place. Impure, as the width of the window counts too. */
@Pipe({ name: 'truncate', pure: false })
export class TruncatePipe implements PipeTransform {
  private readonly windowWidth = inject(WindowWidth);

  transform(text: string | null | undefined, length: number | string = 0, force = false): string {
    const whole = text ?? '';
    const wanted = Number.parseInt(String(length || 10), 10);
    const room = !force && wanted > FEW && this.windowWidth.value() < 600 ? FEW : wanted;
    if (!(whole.length > room)) {
      return whole;
    }
    // Half of an emoji would be no sign at all.
    const start = whole.slice(0, /[\uDC00-\uDFFF]/.test(whole[room]) ? room + 1 : room);
    return start + (room === 1 ? '.' : '...');
  }
}

/** How long a title may be in a window of that width. */
export function getTruncateLimit(width: number): number {
  if (width > 1300 && width < 1600) {
    return 30;
  }
  if (width > 600 && width < 1300) {
    return 25;
  }
  return width > 1900 ? 90 : 50;
}
