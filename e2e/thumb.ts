import type { Page } from '@playwright/test';

/**
 * Lists the controls whose touch target is smaller than 44 x 44 pixels, with its size. A touch target can be larger
 * than the visible control, and is smaller where a neighbour covers it. Links within a text may be as low as its lines.
 *
 * Also lists the fields whose letters are smaller than 16 pixels, since iPhones zoom in on them.
 */
export function tooSmall(page: Page, within = 'body'): Promise<string[]> {
  return page.evaluate((within) => {
    const needed = 44;
    // Allows for edges that lie between two pixels.
    const enough = needed - 1.3;
    const roles = ['button', 'checkbox', 'link', 'menuitem', 'option', 'radio', 'switch', 'tab'];
    const controls = [
      ...['a[href]', 'button', 'input', 'select', 'summary', 'textarea', '[contenteditable=true]'],
      ...roles.map((role) => `[role=${role}]`),
      '[tabindex="0"]',
    ].join();
    type Point = [x: number, y: number];

    /** Whether a touch at this point activates the control, or another link with the same URL. */
    const leadsTo = (control: Element, [x, y]: Point) => {
      const touched = document.elementFromPoint(x, y)?.closest(`${controls}, label`);
      const hit = touched instanceof HTMLLabelElement ? touched.control : touched;
      const isLink = hit instanceof HTMLAnchorElement && control instanceof HTMLAnchorElement;
      return hit === control || (isLink && hit.href === control.href);
    };

    /** Distance from the point at which a touch in this direction misses the control, at most `needed`. */
    const reach = (control: Element, [x, y]: Point, right: number, down: number) => {
      let [hit, missed] = [0, needed];
      while (missed - hit > 0.1) {
        const middle = (hit + missed) / 2;
        if (leadsTo(control, [x + right * middle, y + down * middle])) {
          hit = middle;
        } else {
          missed = middle;
        }
      }
      return hit;
    };

    const sizeAround = (control: Element, [x, y]: Point) => {
      const [up, down] = [reach(control, [x, y], 0, -1), reach(control, [x, y], 0, 1)];
      const middle: Point = [x, y + (down - up) / 2];
      return [reach(control, middle, -1, 0) + reach(control, middle, 1, 0), up + down];
    };

    /**
     * Size of the largest touch target found. Several points are tried, as another control may lie in the middle of a
     * clickable card.
     */
    const sizeOf = (control: HTMLElement, labels: readonly Element[]) => {
      let largest: number[] | undefined;
      for (const { left, top, width, height } of [control, ...labels].map((part) =>
        part.getBoundingClientRect(),
      )) {
        for (const down of [0.5, 0.1, 0.9]) {
          for (const right of [0.5, 0.1, 0.9]) {
            const point: Point = [left + width * right, top + height * down];
            const size = leadsTo(control, point) ? sizeAround(control, point) : [0, 0];
            if (Math.min(...size) > Math.min(...(largest ?? [0]))) {
              largest = size;
            }
            if (largest && Math.min(...largest) >= enough) {
              return largest;
            }
          }
        }
      }
      return largest;
    };

    const isWithinText = (control: Element) => {
      let block = control;
      while (getComputedStyle(block).display === 'inline' && block.parentElement) {
        block = block.parentElement;
      }
      const isOther = (part: Node) =>
        part instanceof Element && (part.matches(controls) || part.querySelector(controls));
      const words = Array.from(block.childNodes, (part) => (isOther(part) ? '' : part.textContent));
      return block !== control && /\p{L}{2}/u.test(words.join(' '));
    };

    const isZoomedIn = (control: Element) =>
      control.matches(
        'input:not([type=checkbox], [type=file], [type=radio]), [contenteditable], select, textarea',
      ) && parseFloat(getComputedStyle(control).fontSize) < 16;

    const isUsable = (control: Element) =>
      !control.matches(':disabled, [aria-disabled=true]') &&
      control.checkVisibility({ visibilityProperty: true });

    // The scroll positions are restored before the browser draws again, so that the page never visibly moves.
    const scrolled = Array.from(document.querySelectorAll('*'), (element) => {
      const { scrollLeft: left, scrollTop: top } = element;
      return { element, left, top };
    });
    const found = new Set<string>();
    for (const control of document.querySelectorAll<HTMLElement>(`:is(${within}) :is(${controls})`)) {
      if (isUsable(control)) {
        control.scrollIntoView({ behavior: 'instant', block: 'center', inline: 'center' });
        const labels = control instanceof HTMLInputElement ? [...(control.labels ?? [])] : [];
        const size = sizeOf(control, labels);
        const [name] = [control.ariaLabel, control.innerText, labels[0]?.innerText, control.title].filter(
          Boolean,
        );
        const shown = `${control.localName} "${name?.replace(/\s+/g, ' ').slice(0, 40)}"`;
        if (size && Math.min(...size) < enough && !isWithinText(control)) {
          const [width, height] = size.map((length) => Math.round(length));
          found.add(`${shown} is ${width} x ${height}`);
        }
        if (isZoomedIn(control)) {
          found.add(`${shown} has letters below 16 pixels`);
        }
      }
    }
    for (const { element, left, top } of scrolled) {
      if (element.scrollLeft !== left || element.scrollTop !== top) {
        element.scrollTo({ behavior: 'instant', left, top });
      }
    }
    return [...found];
  }, within);
}
