import { ElementRef, afterRenderEffect, inject } from '@angular/core';

import { say } from './say';

/**
 * For a view with several steps: scrolls to the top of each new step and focuses its heading, so that a screen reader
 * announces the step.
 */
export function beginStepsAtTop(step: () => unknown, headings = 'h1, h2'): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let previous: unknown;
  afterRenderEffect(() => {
    const current = step();
    // Don't scroll or move the focus for the first step: it opens together with its page.
    if (previous !== undefined && previous !== current) {
      window.scrollTo(0, 0);
      const heading = host.querySelector<HTMLElement>(headings);
      if (heading?.matches(':focus')) {
        // The steps share this heading. Screen readers don't notice that its text has changed.
        say(heading.textContent.trim());
      } else if (heading) {
        heading.tabIndex = -1;
        heading.focus({ preventScroll: true });
      }
    }
    previous = current;
  });
}
