import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  ViewEncapsulation,
  booleanAttribute,
  computed,
  inject,
  input,
} from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

import { cleanMarkup } from './clean-markup';

/** Formatted text that somebody wrote: it shows its form, and runs nothing. */
@Component({
  selector: 'vn-rich-text',
  template: '',
  styleUrl: './vn-rich-text.scss',
  // The styles of a view don't reach what is inserted into it.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'vn-rich-text',
    '[class.preview]': 'isPreview()',
    '[innerHTML]': 'content()',
    '(click)': 'follow($event)',
  },
})
export class VnRichText {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly sanitizer = inject(DomSanitizer);

  readonly markup = input.required<string>();
  /** False where a tap on the text means something else. */
  readonly links = input(true);
  /** The beginning of a text, below its title. */
  readonly isPreview = input(false, { transform: booleanAttribute });

  protected readonly content = computed(() =>
    // Angular's own cleaning would take colours and alignment away.
    this.sanitizer.bypassSecurityTrustHtml(cleanMarkup(this.markup(), { links: this.links() })),
  );

  /** Its own anchors are no places of this page. */
  protected follow(event: Event): void {
    const address = (event.target as Element).closest('a')?.getAttribute('href') ?? '';
    if (address.startsWith('#')) {
      event.preventDefault();
      const anchors = this.host.querySelectorAll<HTMLAnchorElement>('a[name]');
      [...anchors].find(({ name }) => name === address.slice(1))?.scrollIntoView({ block: 'nearest' });
    }
  }
}
