import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  ViewEncapsulation,
  booleanAttribute,
  effect,
  inject,
  input,
} from '@angular/core';

import { frameByFrame } from '../../core/frame-by-frame';
import { beginningOf } from './beginning-of';
import { cleanBody } from './clean-markup';

/** Number of blocks, such as paragraphs, that are rendered at once. They are more than fit on the screen. */
const RENDERED_AT_ONCE = 50;

/** Length of a preview. It is more than fits there. */
const PREVIEW_LENGTH = 2000;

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
    '(click)': 'follow($event)',
  },
})
export class VnRichText {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly markup = input.required<string>();
  /** Whether links can be clicked. `false` if a tap on the text has another purpose, such as opening a card. */
  readonly links = input(true);
  /** Whether only the beginning of the text is shown, as a short preview below a title. */
  readonly isPreview = input(false, { transform: booleanAttribute });

  constructor() {
    effect((onCleanup) => {
      const markup = this.isPreview() ? beginningOf(this.markup(), PREVIEW_LENGTH) : this.markup();
      // Angular's own sanitiser would remove colours and alignment.
      const blocks = [...cleanBody(markup, { links: this.links() }).childNodes];
      // If the text has changed, render as much as before, so that readers don't lose their place.
      const first = Math.max(this.host.childNodes.length, RENDERED_AT_ONCE);
      this.host.replaceChildren(...blocks.slice(0, first));
      const replaced = new AbortController();
      onCleanup(() => replaced.abort());
      // The browser would take seconds to lay out a long text at once.
      const add = (some: readonly Node[]) => this.host.append(...some);
      void frameByFrame(blocks.slice(first), RENDERED_AT_ONCE, add, replaced.signal);
    });
  }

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
