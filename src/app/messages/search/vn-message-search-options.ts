/*
 * Draws its checkboxes from the `selection` model and writes each change back to it, so that a
 * parent with a two-way binding has the new options at once and nothing has to be kept in step
 * here. Starting the search is left to that parent.
 */
import { ChangeDetectionStrategy, Component, model } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { MessageSearchSelection } from '../../stores/message-service';
import { searchedPlace } from '../../ui/search/searched-place';

/**
 * Options of the message search: the user selects whether to search the texts or the names of authors. The searched box
 * is displayed, but can't be changed.
 */
@Component({
  selector: 'vn-message-search-options',
  imports: [TranslatePipe],
  template: `
    <fieldset>
      <legend>{{ 'PHRASE.LABEL_1075' | translate }}</legend>
      <label><input type="checkbox" checked disabled />{{ place() }}</label>
      <label><input type="checkbox" checked disabled />{{ 'PHRASE.LABEL_1031' | translate }}</label>
    </fieldset>
    <fieldset>
      <legend>{{ 'PHRASE.LABEL_1076' | translate }}</legend>
      <label>
        <input
          #content
          type="checkbox"
          [checked]="selection().content"
          (change)="choose({ content: content.checked })"
        />{{ 'PHRASE.LABEL_1078' | translate }}
      </label>
      <label>
        <input
          #person
          type="checkbox"
          [checked]="selection().person"
          (change)="choose({ person: person.checked })"
        />{{ 'PHRASE.LABEL_1077' | translate }}
      </label>
    </fieldset>
  `,
  styleUrl: '../../ui/search/vn-search-options.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageSearchOptions {
  readonly selection = model.required<MessageSearchSelection>();

  protected readonly place = searchedPlace();

  protected choose(change: Partial<MessageSearchSelection>): void {
    // `change` is spread last so that its flag wins, while the text and the other flag stay: {
    // search: 'tax', content: true, person: true } with { person: false } keeps 'tax' and
    // `content`. The result has to be a new object, since a signal that gets the same one again
    // notifies nobody.
    this.selection.update((selection) => ({ ...selection, ...change }));
  }
}
