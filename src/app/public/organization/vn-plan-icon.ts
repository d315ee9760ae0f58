import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

import type { cleanMarkup } from '../../ui/text/clean-markup';

/** The small picture of a plan. What it stands for is told beside it. */
@Component({
  selector: 'vn-plan-icon',
  template: '',
  styles: `
    vn-plan-icon {
      display: block;
      overflow: hidden;
      contain: strict;

      img {
        display: block;
        width: 100%;
        height: 100%;
        object-fit: contain;
      }
    }
  `,
  // The styles of a view don't reach what is inserted into it.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true', '[innerHTML]': 'content()' },
})
export class VnPlanIcon {
  private readonly sanitizer = inject(DomSanitizer);

  readonly markup = input.required<string>();

  /** Comes with the first plan that is shown, and nothing waits for it. */
  private readonly clean = signal<typeof cleanMarkup | undefined>(undefined);

  protected readonly content = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(this.clean()?.(withImages(this.markup()), { links: false }) ?? ''),
  );

  constructor() {
    import('../../ui/text/clean-markup').then(
      (m) => this.clean.set(m.cleanMarkup),
      // Without it there are no pictures, and all the rest.
      () => undefined,
    );
  }
}

/** Drawings become images, in which nothing runs: their ids and styles are no longer those of the page. */
function withImages(markup: string): string {
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  for (const drawing of body.querySelectorAll('svg')) {
    const image = body.ownerDocument.createElement('img');
    const source = new XMLSerializer().serializeToString(drawing);
    image.src = `data:image/svg+xml,${encodeURIComponent(source)}`;
    drawing.replaceWith(image);
  }
  return body.innerHTML;
}
