import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { mdiClose, mdiHistory, mdiMagnify } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { Suggestions } from './suggestions';

let fields = 0;

/** A text to search for. Nothing is searched while it is being typed. */
@Component({
  selector: 'vn-search-field',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-search-field.html',
  styleUrls: ['./suggestions.scss', './vn-search-field.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'search', '(focusout)': 'offer.fold()' },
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
  protected readonly offer = new Suggestions(this.suggestions);

  focus(): void {
    this.control().nativeElement.focus();
  }

  protected type(text: string): void {
    this.text.set(text);
    this.offer.open();
  }

  protected clear(): void {
    this.text.set('');
    this.cleared.emit();
    this.focus();
  }

  protected search(): void {
    this.offer.fold();
    this.searched.emit();
  }

  protected recall(text: string): void {
    this.text.set(text);
    this.offer.fold();
    this.recalled.emit();
  }

  protected enter(): void {
    const text = this.offer.chosen();
    if (text) {
      this.recall(text);
    } else {
      this.search();
    }
  }
}
