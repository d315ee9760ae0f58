import {
  ChangeDetectionStrategy,
  Component,
  afterRenderEffect,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';

import { Drawing } from '../../../core/drawing';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { Counts, Fate, Review } from './review';
import { SheetImport } from './sheet-import';
import { VnKmxExtractedItems } from './vn-kmx-extracted-items';

const words = {
  new: { count: 'TRAINING.NEW', heading: 'TRAINING.NEW_ITEMS' },
  updated: { count: 'TRAINING.UPDATED', heading: 'TRAINING.UPDATED_ITEMS' },
  removed: { count: 'TRAINING.REMOVED', heading: 'TRAINING.REMOVED_ITEMS' },
} as const;

/** What a sheet would change, and the way to have that done. */
@Component({
  selector: 'vn-extraction',
  imports: [TranslatePipe, VnKmxExtractedItems],
  templateUrl: './vn-extraction.html',
  styleUrl: './vn-extraction.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'region', tabindex: '-1', 'aria-labelledby': 'vn-extraction' },
})
export class VnExtraction {
  private readonly translations = inject(Translations);
  protected readonly sheetImport = inject(SheetImport);

  readonly review = input.required<Review>();
  /** The registry may have changed meanwhile, and then this review can never be saved. */
  readonly readAgain = output();

  protected readonly saved = computed(() => {
    const counts = this.sheetImport.saved();
    return (
      counts &&
      figuresIn(counts)
        .map(({ fate, count }) => `${count} ${this.translations.get(words[fate].count)}`)
        .join(', ')
    );
  });
  protected readonly figures = computed(() => {
    const things = this.translations.get(
      ['artpiece', 'project'].includes(this.sheetImport.form.kind().id)
        ? 'TRAINING.ARTWORKS'
        : 'TRAINING.ITEMS',
    );
    return figuresIn(this.review().counts).map(({ fate, count }) => {
      const word = this.translations.get(words[fate].count);
      return { fate, count, text: fate === 'new' ? `${word} ${things}` : `${things} ${word}` };
    });
  });
  private readonly parts = computed(() => this.review().parts.filter(({ rows }) => rows.length > 0));
  /** The first part fills the screen. A slow device shows it at once, and draws what lies below it after that. */
  private readonly isWhole = linkedSignal({ source: this.parts, computation: () => false });
  protected readonly drawn = computed(() => (this.isWhole() ? this.parts() : this.parts().slice(0, 1)));
  protected readonly words = words;

  constructor() {
    const drawing = inject(Drawing);
    afterRenderEffect(() => {
      if (!this.isWhole()) {
        void drawing.inTurn(() => this.isWhole.set(true));
      }
    });
  }
}

const figuresIn = (counts: Counts) =>
  Object.entries(counts).map(([fate, count]) => ({ fate: fate as Fate, count }));
