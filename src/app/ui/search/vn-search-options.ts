/*
 * Shows what a search covers as two groups of checkboxes. The place and the title are ticked and
 * disabled, so they only inform; the one choice is `subLevels`, which goes back to the parent
 * through the model. No search starts here.
 */
import { ChangeDetectionStrategy, Component, input, model } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { CapitalPipe } from '../text/capital-pipe';

/** Filters of a search: which boxes and which fields it covers. */
@Component({
  selector: 'vn-search-options',
  imports: [CapitalPipe, TranslatePipe],
  template: `
    <fieldset>
      <legend>{{ 'PHRASE.LABEL_1075' | translate }}</legend>
      <label><input type="checkbox" checked disabled />{{ place() }}</label>
      @if (subLevelsLabel(); as label) {
        <label>
          <input #choice type="checkbox" [checked]="subLevels()" (change)="subLevels.set(choice.checked)" />
          <span>{{ label }}</span>
        </label>
      }
    </fieldset>
    <fieldset>
      <legend>{{ 'PHRASE.LABEL_1076' | translate }}</legend>
      <label><input type="checkbox" checked disabled />{{ 'NOUNS.TITLE' | translate | capital }}</label>
    </fieldset>
  `,
  styleUrl: './vn-search-options.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSearchOptions {
  readonly place = input.required<string>();
  /**
   * Without a label, or with an empty one, the checkbox isn't rendered, and `subLevels` keeps the
   * value that the parent gave it.
   */
  readonly subLevelsLabel = input<string>();
  readonly subLevels = model(false);
}
