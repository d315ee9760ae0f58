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

/** Icon of a plan, hidden from screen readers since the plan's name is displayed beside it. */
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
  // Encapsulated styles don't apply to elements that `innerHTML` inserts.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { 'aria-hidden': 'true', '[innerHTML]': 'content()' },
})
export class VnPlanIcon {
  private readonly sanitizer = inject(DomSanitizer);

  readonly markup = input.required<string>();

  /** Sanitizer, loaded lazily with the first icon. Icons stay empty until then. */
  private readonly clean = signal<typeof cleanMarkup | undefined>(undefined);

  protected readonly content = computed(() =>
    this.sanitizer.bypassSecurityTrustHtml(this.clean()?.(withImages(this.markup()), { links: false }) ?? ''),
  );

  constructor() {
    import('../../ui/text/clean-markup').then(
      (m) => this.clean.set(m.cleanMarkup),
      // If the sanitizer fails to load, only the icons are missing.
      () => undefined,
    );
  }
}

/**
 * Converts inline SVGs into images, which can't run scripts. Their ids and styles then don't affect the page either.
 */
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
