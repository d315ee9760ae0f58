import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  input,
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
  styleUrls: ['./suggestions.scss', './vn-search-field.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'search', '(focusout)': 'fold()' },
})
export class VnSearchField {
  private readonly control = viewChild.required<ElementRef<HTMLInputElement>>('control');

  readonly text = model('');
  readonly placeholder = input.required<string>();
  /** Earlier searches that fit what is typed. */
  readonly suggestions = input<readonly string[]>([]);
  /** With Enter or the lens. */
  readonly searched = output();
  readonly cleared = output();
  /** A suggestion has become the text. */
  readonly recalled = output();

  protected readonly id = `vn-search-field-${++fields}`;
  protected readonly icons = { clear: mdiClose, recall: mdiHistory, search: mdiMagnify };
  private readonly isTyping = signal(false);
  /** Only typing brings the suggestions up. */
  protected readonly offered = computed(() => (this.isTyping() ? this.suggestions() : []));
  /** The suggestion that Enter would take; the arrow keys reach it. */
  protected readonly active = signal(-1);

  focus(): void {
    this.control().nativeElement.focus();
  }

  protected type(text: string): void {
    this.text.set(text);
    this.active.set(-1);
    this.isTyping.set(true);
  }

  protected clear(): void {
    this.text.set('');
    this.cleared.emit();
    this.focus();
  }

  protected search(): void {
    this.fold();
    this.searched.emit();
  }

  protected recall(text: string): void {
    this.text.set(text);
    this.fold();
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

  protected step(event: Event, by: 1 | -1): void {
    const places = this.offered().length + 1;
    if (places > 1) {
      event.preventDefault();
      this.active.update((active) => ((active + 1 + by + places) % places) - 1);
    }
  }

  /** The first Escape is for the suggestions, not for the text or for what the field stands in. */
  protected escape(event: Event): void {
    if (this.offered().length > 0) {
      event.preventDefault();
      event.stopPropagation();
      this.fold();
    }
  }

  protected fold(): void {
    this.isTyping.set(false);
  }
}
