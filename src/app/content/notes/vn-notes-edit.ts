import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { Editing } from '../../ui/forms/editing';
import { VnControl } from '../../ui/forms/vn-control';
import { VnEditing } from '../../ui/forms/vn-editing';
import { VnField } from '../../ui/forms/vn-field';
import { VnRichEditor } from '../../ui/rich-editor/vn-rich-editor';
import { ContentService, NoteWords, SharedItem, noteLabels } from '../content-service';

/** Dialog for editing a note that has been sent. */
@Component({
  selector: 'vn-notes-edit',
  imports: [TranslatePipe, VnControl, VnDialog, VnEditing, VnField, VnRichEditor],
  templateUrl: './vn-notes-edit.html',
  styleUrl: './vn-notes-edit.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNotesEdit {
  private readonly contentService = inject(ContentService);

  readonly note = input.required<SharedItem & NoteWords>();
  readonly closed = output<unknown>();

  protected readonly editing = new Editing<NoteWords, SharedItem & NoteWords>({
    key: ({ id }) => `note ${id}`,
    thing: this.note,
    words: ({ title, content }) => ({ title, content }),
    name: ({ title }) => title,
    labels: noteLabels,
    find: (note) => this.contentService.find(note),
    isGone: (note) => this.contentService.dropIfGone(note),
    change: (before, after) => this.contentService.rewrite({ ...this.note(), ...before }, after),
  });
}
