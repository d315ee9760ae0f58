import type { Signal } from '@angular/core';

import type { NoteValues } from '../../contract/notes';
import type { FieldLabels } from '../core/field-labels';

/** Values of a new note, in the order of its form. They also replace what a response leaves out. */
export const noteDefaults: NoteValues = { title: '', content: '' };

export const noteLabels: FieldLabels<NoteValues> = {
  title: 'PHRASE.ADD_TITLE',
  content: { label: 'INSIDE_PAGE.MESSAGES.NOTES', isMarkup: true },
};

/**
 * What a view of a note displays. All views implement this, so that the compiler names each one that lacks a new field. A
 * view that leaves out the title, for example, would implement `Omit<NoteView, 'title'>`.
 */
export type NoteView = { readonly [Name in keyof NoteValues]: Signal<NoteValues[Name]> };
