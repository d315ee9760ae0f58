import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  output,
} from '@angular/core';
import { mdiMagnify } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { say } from '../say';
import { sayWhenSettled } from './saying-results';
import { VnEmpty } from './vn-empty';

/** Placeholder for a list in which nothing matches the search or the filters. */
@Component({
  selector: 'vn-nothing-found',
  imports: [TranslatePipe, VnEmpty],
  template: `
    <vn-empty [icon]="icon" [heading]="heading()" [text]="filter()">
      <button type="button" class="vn-button quiet" (click)="cleared.emit()">
        {{ (search() ? 'MISC.CLEAR_SEARCH' : 'MISC.CLEAR_FILTER') | translate }}
      </button>
    </vn-empty>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNothingFound {
  private readonly translations = inject(Translations);

  readonly search = input.required<string>();
  /** Description of the active filters, or of what the search leaves out. */
  readonly filter = input<string>();
  readonly cleared = output();

  protected readonly heading = computed(() =>
    this.search()
      ? `${this.translations.get('MISC.NO_RESULTS_FOR')} “${this.search()}”`
      : this.translations.get('PHRASE.LABEL_177').trim(),
  );
  protected readonly icon = mdiMagnify;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    sayWhenSettled(
      () => [this.heading(), this.filter()].filter(Boolean).join(', '),
      // After the deletion of the last result, the focus comes here, and the text has been read.
      (text) => host.matches(':focus, :focus *') || say(text),
    );
  }
}
