/*
 * Edits the title and the formatted text of an attachment, both marked as required. The two-way
 * bindings write straight into the signals of the attachment, so there is no copy to save and no
 * event to listen to.
 */
import { ChangeDetectionStrategy, Component, WritableSignal, input } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnRichEditor } from '../../../ui/rich-editor/vn-rich-editor';

@Component({
  selector: 'vn-notes',
  imports: [TranslatePipe, VnControl, VnField, VnRichEditor],
  template: `
    <vn-field
      [label]="('PHRASE.ADD_TITLE' | translate) + ' *'"
      [words]="{ missing: 'MORVIK.PHRASE.LABEL_42' | translate }"
    >
      <input required autocomplete="off" [(vnControl)]="attachment().title" />
    </vn-field>
    <vn-rich-editor
      required
      [label]="'INSIDE_PAGE.MESSAGES.NOTES' | translate"
      [(markup)]="attachment().content"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.75rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNotes {
  /**
   * The parent has to pass the writable signals themselves, not their values.
   */
  readonly attachment = input.required<Record<'title' | 'content', WritableSignal<string>>>();
}
