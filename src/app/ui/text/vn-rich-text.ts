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

/** Shows formatted text that users have written. Scripts in it never run. */
@Component({
  selector: 'vn-rich-text',
  template: '',
  styleUrl: './vn-rich-text.scss',
  // Scoped styles would not apply to inserted HTML.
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
  /** Whether links can be clicked. `false` if a tap on the text has another purpose, such as opening a card. */
  readonly links = input(true);
  /** Whether the text is a short preview below a title. */
  readonly isPreview = input(false, { transform: booleanAttribute });

  protected readonly content = computed(() =>
    // `cleanMarkup` replaces Angular's own sanitiser, which would remove colours and alignment.
    this.sanitizer.bypassSecurityTrustHtml(cleanMarkup(this.markup(), { links: this.links() })),
  );

  /** Scrolls to an anchor of the text. By default, the browser would look for the anchor in the whole page. */
  protected follow(event: Event): void {
    const address = (event.target as Element).closest('a')?.getAttribute('href') ?? '';
    if (address.startsWith('#')) {
      event.preventDefault();
      const anchors = this.host.querySelectorAll<HTMLAnchorElement>('a[name]');
      [...anchors].find(({ name }) => name === address.slice(1))?.scrollIntoView({ block: 'nearest' });
    }
  }
}
