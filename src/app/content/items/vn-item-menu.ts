/*
 * Offers the actions for an item and opens the matching dialog for each. Notes have an editor of
 * their own, and all other types share one. The dialogs are imported dynamically, so that lists of
 * cards don't load their code up front.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { NoteValues, noteValues } from '../../../contract/notes';
import { updated } from '../../session/with-defaults';
import { Translations } from '../../startup/translations';
import { noteDefaults } from '../../stores/note-fields';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnOptionsMenu } from '../../ui/lists/vn-options-menu';
import type { ItemValues, SharedItem } from '../content-service';

/** An item with its texts. Only notes need those of `NoteValues`. */
type KnownItem = SharedItem & ItemValues & Partial<NoteValues>;

/**
 * Menu for changing, sharing and deleting an item. It doesn't check permissions, so show it only to users who have
 * them.
 */
@Component({
  selector: 'vn-item-menu',
  imports: [VnOptionsMenu],
  template: ` <vn-options-menu [name]="name()" (edited)="edit()" (othersWanted)="showOptions()" /> `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnItemMenu {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly translations = inject(Translations);

  readonly item = input.required<KnownItem>();

  /**
   * Falls back from the title to the file name and then to a general text, skipping empty strings
   * too. The dialog with the options gets the same name.
   */
  protected readonly name = computed(() => {
    const { title, filename } = this.item();
    return title || filename || this.translations.get('MISC.UNTITLED');
  });

  protected edit(): void {
    const item = this.item();
    if (item.type === 'blogging') {
      const load = () => import('../notes/vn-notes-edit').then((m) => m.VnNotesEdit);
      // The note's texts are combined with `noteDefaults` and spread last, so that they win over
      // the fields of the same name in the item, which may lack some of them.
      void this.dialogBoxService.open(load, {
        note: { ...item, ...updated(noteDefaults, noteValues(item)) },
      });
    } else {
      const load = () => import('./vn-item-edit').then((m) => m.VnItemEdit);
      void this.dialogBoxService.open(load, { item });
    }
  }

  /**
   * Passes the item as it is at the time of the click. Later changes of the input don't alter this
   * object.
   */
  protected showOptions(): void {
    const load = () => import('./vn-item-options').then((m) => m.VnItemOptions);
    void this.dialogBoxService.open(load, { item: this.item(), name: this.name() });
  }
}
