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
import { TextKey, Translations } from '../../../startup/translations';
import { Counts, Fate, Review } from './review';
import { SheetImport } from './sheet-import';
import { VnKmxExtractedItems } from './vn-kmx-extracted-items';

const texts = {
  new: { one: 'TRAINING.NEW_ONE', many: 'TRAINING.NEW', heading: 'TRAINING.NEW_ITEMS' },
  updated: { one: 'TRAINING.UPDATED_ONE', many: 'TRAINING.UPDATED', heading: 'TRAINING.UPDATED_ITEMS' },
  removed: { one: 'TRAINING.REMOVED_ONE', many: 'TRAINING.REMOVED', heading: 'TRAINING.REMOVED_ITEMS' },
} as const;

const artworks = { one: 'TRAINING.ARTWORK', many: 'TRAINING.ARTWORKS' } as const;
const items = { one: 'TRAINING.ITEM', many: 'TRAINING.ITEMS' } as const;

/** Shows what an import would change, with the button that saves it. */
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
  /**
   * Emits when the user wants to read the spreadsheet again after saving has failed: the service may refuse this review,
   * or have saved it although its response got lost.
   */
  readonly readAgain = output();

  protected readonly saved = computed(() => {
    const counts = this.sheetImport.saved();
    return (
      counts &&
      figuresIn(counts)
        .map(({ fate, count }) => `${count} ${this.wordFor(count, texts[fate])}`)
        .join(', ')
    );
  });
  protected readonly figures = computed(() => {
    const nouns = ['artpiece', 'project'].includes(this.sheetImport.form.kind().id) ? artworks : items;
    return figuresIn(this.review().counts).map(({ fate, count }) => {
      const [word, noun] = [texts[fate], nouns].map((forms) => this.wordFor(count, forms));
      return { fate, count, text: fate === 'new' ? `${word} ${noun}` : `${noun} ${word}` };
    });
  });
  private readonly parts = computed(() => this.review().parts.filter(({ rows }) => rows.length > 0));
  /**
   * Whether all tables of the preview are rendered. At first only one table is, which fills the screen: the others take
   * long on slow devices.
   */
  private readonly isWhole = linkedSignal({ source: this.parts, computation: () => false });
  protected readonly drawn = computed(() => (this.isWhole() ? this.parts() : this.parts().slice(0, 1)));
  protected readonly texts = texts;

  constructor() {
    const drawing = inject(Drawing);
    afterRenderEffect(() => {
      if (!this.isWhole()) {
        void drawing.inTurn(() => this.isWhole.set(true));
      }
    });
  }

  private wordFor(count: number, { one, many }: Record<'one' | 'many', TextKey>): string {
    return this.translations.get(count === 1 ? one : many);
  }
}

const figuresIn = (counts: Counts) =>
  Object.entries(counts).map(([fate, count]) => ({ fate: fate as Fate, count }));
