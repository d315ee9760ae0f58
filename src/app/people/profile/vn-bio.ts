import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnRichText } from '../../ui/text/vn-rich-text';
import { cutMarkup } from './cut-markup';

/** Number of characters of a long bio that are shown at first. */
const SHOWN = 400;

/** The bio of a person. A long text is cut until the user expands it. */
@Component({
  selector: 'vn-bio',
  imports: [TranslatePipe, VnRichText],
  template: `
    <vn-rich-text [markup]="isWhole() ? text() : beginning()" />
    @if (beginning() !== text()) {
      <button
        type="button"
        class="vn-link"
        [attr.aria-expanded]="isWhole()"
        (click)="isWhole.set(!isWhole())"
      >
        {{ (isWhole() ? 'PHRASE.LABEL_173' : 'PHRASE.LABEL_174') | translate }}
      </button>
    }
  `,
  styles: `
    @use 'thumb' as *;

    :host {
      display: block;
      font: var(--mat-sys-body-medium);
    }

    // Keep line breaks, since most bios are plain text.
    vn-rich-text {
      white-space: pre-line;
    }

    button {
      @include thumb-sized;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBio {
  readonly text = input.required<string>();

  protected readonly beginning = computed(() => cutMarkup(this.text(), SHOWN));
  protected readonly isWhole = linkedSignal({ source: this.text, computation: () => false });
}
