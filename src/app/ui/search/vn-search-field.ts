import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiClose, mdiHistory, mdiMagnify } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';

let fields = 0;

/** A text to search for. Nothing is searched while it is being typed. */
@Component({
  selector: 'vn-search-field',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-search-field.html',
  styleUrl: './vn-search-field.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'search', '[attr.aria-label]': 'placeholder()', '(focusout)': 'isTyping.set(false)' },
})
export class VnSearchField {
  private readonly control = viewChild.required<ElementRef<HTMLInputElement>>('control');

  readonly text = model('');
  readonly placeholder = input.required<string>();
  /** Where it looks, in words. */
  readonly scope = input<string>();
  /** Earlier searches that fit what is typed. */
  readonly suggestions = input<readonly string[]>([]);
  /** With Enter or the lens. */
  readonly searched = output();
  readonly cleared = output();
  /** Whoever clicks on where it looks wants that otherwise. */
  readonly scopeChosen = output();
  /** A suggestion has become the text. */
  readonly recalled = output();

  private readonly application = inject(ApplicationRef);
  protected readonly id = `vn-search-field-${++fields}`;
  protected readonly icons = { clear: mdiClose, recall: mdiHistory, search: mdiMagnify };
  protected readonly isTyping = signal(false);
  protected readonly offered = computed(() => (this.isTyping() ? this.suggestions() : []));
  /** The place of the one that Enter takes, or -1. */
  protected readonly active = linkedSignal({ source: this.offered, computation: () => -1 });

  focus(): void {
    this.control().nativeElement.focus();
  }

  /** Once its text was taken away. The next letter would stand behind it, were it not gone from the page as well. */
  typeOn(): void {
    this.application.tick();
    this.focus();
  }

  protected type(text: string): void {
    this.text.set(text);
    this.isTyping.set(true);
  }

  protected clear(): void {
    this.text.set('');
    this.cleared.emit();
    this.typeOn();
  }

  protected search(): void {
    this.isTyping.set(false);
    this.searched.emit();
  }

  protected recall(text: string): void {
    this.text.set(text);
    this.isTyping.set(false);
    this.recalled.emit();
  }

  protected enter(): void {
    const text = this.offered()[this.active()];
    if (text) {
      this.recall(text);
    } else {
      this.search();
    }
  }

  /** The arrow keys lead back to what was typed. */
  protected step(event: Event, by: 1 | -1): void {
    // Keys may be quicker than what is drawn: whoever offers something has to hear of the last letter first.
    this.application.tick();
    const places = this.offered().length + 1;
    if (places > 1) {
      event.preventDefault();
      this.active.update((active) => ((active + 1 + by + places) % places) - 1);
    }
  }

  /** The first Escape is for what is offered, not for the text or for what the field stands in. */
  protected escape(event: Event): void {
    if (this.offered().length > 0) {
      event.preventDefault();
      event.stopPropagation();
      this.isTyping.set(false);
    }
  }
}
