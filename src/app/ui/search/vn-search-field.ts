import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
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

/**
 * Search field with suggestions. `text` changes with every letter, `searched` fires only when the user submits the
 * text.
 */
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
  /** Description of what is searched, such as "In this Oxel". */
  readonly scope = input<string>();
  /** Whether the search has a button of its own, beside the one to clear the text. By default, one button does either. */
  readonly bothButtons = input(false, { transform: booleanAttribute });
  /** Earlier searches that match the typed text. */
  readonly suggestions = input<readonly string[]>([]);
  /** Fires on Enter and on a click on the search icon. */
  readonly searched = output();
  readonly cleared = output();
  /** Fires when the user clicks `scope` to change what is searched. */
  readonly scopeChosen = output();
  /** Fires when the user has chosen a suggestion. `text` already contains it. */
  readonly recalled = output();

  private readonly application = inject(ApplicationRef);
  protected readonly id = `vn-search-field-${++fields}`;
  protected readonly icons = { clear: mdiClose, recall: mdiHistory, search: mdiMagnify };
  protected readonly isTyping = signal(false);
  protected readonly offered = computed(() => (this.isTyping() ? this.suggestions() : []));
  /** Index of the suggestion that Enter chooses, or -1 for the typed text. */
  protected readonly active = linkedSignal({ source: this.offered, computation: () => -1 });

  focus(): void {
    this.control().nativeElement.focus();
  }

  /**
   * Focuses the field after its text was cleared. The empty field is rendered first, or the next letter would be added
   * to the old text.
   */
  typeOn(): void {
    this.application.tick();
    this.focus();
  }

  protected type(text: string): void {
    this.text.set(text);
    this.isTyping.set(true);
  }

  clear(): void {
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

  /** Moves the highlight through the suggestions. Past either end, it returns to the typed text. */
  protected step(event: Event, by: 1 | -1): void {
    // Render first: only then does the parent component pass in the suggestions for the last typed letter.
    this.application.tick();
    const places = this.offered().length + 1;
    if (places > 1) {
      event.preventDefault();
      this.active.update((active) => ((active + 1 + by + places) % places) - 1);
    }
  }

  /**
   * Closes the suggestions. If there are none, the browser handles Escape: it clears the text or closes the surrounding
   * dialog.
   */
  protected escape(event: Event): void {
    if (this.offered().length > 0) {
      event.preventDefault();
      event.stopPropagation();
      this.isTyping.set(false);
    }
  }
}
