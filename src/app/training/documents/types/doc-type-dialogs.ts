/*
 * Opens the dialogs for one existing doc type and hands the caller a promise for each. Editing
 * goes to a dialog component that is loaded on demand, whereas deleting only describes the removal
 * and leaves the confirmation to the shared `removing` helper, with `DocTypeWriting` doing the
 * actual request.
 */
import { Injectable, inject } from '@angular/core';

import type { DocType } from '../../../../contract/training';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { removing } from '../../../ui/dialogs/removing';
import type { Removal } from '../../../ui/dialogs/vn-removal';
import { OpenTrainingIds } from '../../open-training-ids';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { DocTypeWriting } from './doc-type-writing';

/** Opens the dialogs that edit or delete an existing doc type. Each promise resolves when its dialog is closed. */
@Injectable({ providedIn: 'root' })
export class DocTypeDialogs {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly docTypeWriting = inject(DocTypeWriting);
  private readonly open = inject(KmxCoursesSynchService);
  private readonly remove = removing();
  private readonly translations = inject(Translations);

  showCourseDialog(course: DocType): Promise<unknown> {
    // The dynamic import keeps the dialog's code out of the initial bundle.
    const load = () => import('./vn-kmx-course-dialog').then((m) => m.VnKmxCourseDialog);
    return this.dialogBoxService.open(load, { course });
  }

  /** `row` is the element that disappears together with the doc type. The focus then moves to its neighbour. */
  showCourseDeleteDialog(course: DocType, row: Element): Promise<unknown> {
    // Both are read before the dialog opens, so the deletion still concerns this category if
    // another one is opened meanwhile. A category must be open at this point.
    const [category, appIds] = [this.open.category()!.id, this.appIds.copy()];
    // The order of the keys must match the three names on the left.
    const [heading, question, warning] = (
      ['TRAINING.DELETE_TYPE_TITLE', 'TRAINING.DELETE_QUESTION', 'TRAINING.NO_UNDO'] as const
    ).map((key) => this.translations.get(key));
    const removal: Removal = {
      name: course.title,
      heading,
      question: `${question} ${course.title}? ${warning}`,
      run: () => this.docTypeWriting.delete(course, category, appIds),
      action: 'TRAINING.DELETE_TYPE',
      done: { underWay: 'TRAINING.DELETING_TYPE', done: 'TRAINING.DELETED_TYPE' },
    };
    return this.remove(removal, row);
  }
}
