/*
 * Connects the general `Editing` form with the requests of `ContentService` for a note. The form
 * works on the note's values alone, while finding, checking and saving use the whole item.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import { NoteValues, noteValues } from '../../../contract/notes';
import { TranslatePipe } from '../../startup/translate-pipe';
import { noteLabels } from '../../stores/note-fields';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { Editing } from '../../ui/forms/editing';
import { VnEditing } from '../../ui/forms/vn-editing';
import { VnNoteFields } from '../../ui/notes/vn-note-fields';
import { ContentService, SharedItem } from '../content-service';

/** Dialog for editing a note that has been sent. */
@Component({
  selector: 'vn-notes-edit',
  imports: [TranslatePipe, VnDialog, VnEditing, VnNoteFields],
  templateUrl: './vn-notes-edit.html',
  styleUrl: './vn-notes-edit.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNotesEdit {
  private readonly contentService = inject(ContentService);

  readonly note = input.required<SharedItem & NoteValues>();
  readonly closed = output<unknown>();

  protected readonly editing = new Editing<NoteValues, SharedItem & NoteValues>({
    // Identifies the edit by the note, for example "note 12", so that the values of different
    // notes don't get mixed up.
    key: ({ id }) => `note ${id}`,
    record: this.note,
    values: noteValues,
    name: ({ title }) => title,
    labels: noteLabels,
    find: (note) => this.contentService.find(note),
    isGone: (note) => this.contentService.dropIfGone(note),
    // Lays the values from before the edit over the note, so that `rewrite` gets the state that
    // the user started from, even if the input has other texts by now.
    change: (before, after) => this.contentService.rewrite({ ...this.note(), ...before }, after),
    isStorable: true,
  });
}
