import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  input,
  linkedSignal,
  model,
  output,
  viewChild,
} from '@angular/core';
import { mdiClose, mdiHistory, mdiMagnify } from '@mdi/js';

import { TranslatePipe } from '../startup/translate-pipe';
import { VnIcon } from './vn-icon';

let fields = 0;

/** A text to search for. Nothing is searched while it is being typed. */
@Component({
  selector: 'vn-search-field',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-search-field.html',
  styleUrl: './vn-search-field.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'search', '(focusout)': 'suggested.set(false)' },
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
  /** Only typing brings the suggestions up. */
  protected readonly suggested = linkedSignal({ source: this.suggestions, computation: () => false });
  /** The suggestion that Enter would take; the arrow keys reach it. */
  protected readonly active = linkedSignal({ source: this.suggestions, computation: () => -1 });

  focus(): void {
    this.control().nativeElement.focus();
  }

  protected type(text: string): void {
    this.text.set(text);
    this.suggested.set(true);
  }

  protected clear(): void {
    this.text.set('');
    this.cleared.emit();
    this.focus();
  }

  protected search(): void {
    this.suggested.set(false);
    this.searched.emit();
  }

  protected recall(text: string): void {
    this.text.set(text);
    this.suggested.set(false);
    this.recalled.emit();
  }

  protected enter(): void {
    const text = this.suggested() ? this.suggestions()[this.active()] : undefined;
    if (text) {
      this.recall(text);
    } else {
      this.search();
    }
  }

  protected step(event: Event, by: 1 | -1): void {
    if (this.suggested() && this.suggestions().length > 0) {
      event.preventDefault();
      const places = this.suggestions().length + 1;
      this.active.update((active) => ((active + 1 + by + places) % places) - 1);
    }
  }
}
