import { ElementRef, afterRenderEffect, inject } from '@angular/core';

/** For a view that takes several steps: each begins with its heading in sight, and a screen reader reads it. */
export function beginStepsAtTop(step: () => unknown, headings = 'h1, h2'): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let shown: unknown;
  afterRenderEffect(() => {
    const next = step();
    // The first one is a page like any other.
    if (shown !== undefined && shown !== next) {
      window.scrollTo(0, 0);
      const heading = host.querySelector<HTMLElement>(headings);
      if (heading) {
        heading.tabIndex = -1;
        heading.focus({ preventScroll: true });
      }
    }
    shown = next;
  });
}
