/*
 * Opens the upload and edit dialogs through `DialogBoxService`, and describes each deletion as a
 * `Removal`, with its texts and a `run` function that calls `CertificateWriting`. The lists learn
 * of a deletion from `CertificateWriting`, so nothing here has to update them. No state is kept
 * between two calls.
 */
import { Injectable, inject } from '@angular/core';

import type { Certificate } from '../../../contract/training';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { removing } from '../../ui/dialogs/removing';
import type { Removal } from '../../ui/dialogs/vn-removal';
import { OpenTrainingIds } from '../open-training-ids';
import { documentName } from './document-name';
import { CertificateWriting } from './editor/certificate-writing';
import { KmxCoursesSynchService } from './kmx-courses-synch-service';

/** Opens the dialogs that edit or delete an existing document. Each promise resolves when its dialog is closed. */
@Injectable({ providedIn: 'root' })
export class DocumentDialogs {
  private readonly appIds = inject(OpenTrainingIds);
  private readonly certificateWriting = inject(CertificateWriting);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly kmxCoursesSynchService = inject(KmxCoursesSynchService);
  private readonly translations = inject(Translations);
  private readonly remove = removing();

  showCertificateDialog(certificate: Certificate): Promise<unknown> {
    // The import sits in a function, so the dialog's code is first requested when `load` is
    // called.
    const load = () => import('./editor/vn-certificate-dialog').then((m) => m.VnCertificateDialog);
    return this.dialogBoxService.open(load, { certificate });
  }

  showCertificateUploadDialog(certificate: Certificate): Promise<unknown> {
    return this.upload([certificate], 'single');
  }

  showMultipleCertificateUploadDialog(certificates: readonly Certificate[]): Promise<unknown> {
    return this.upload(certificates, 'multiple');
  }

  /** `row` is the element that disappears together with the document. The focus then moves to its neighbour. */
  showCertificateDeleteDialog(certificate: Certificate, row: Element): Promise<unknown> {
    // Read here and not in `run`, so that the deletion goes to the category and apps that were
    // open when the user asked for it.
    const [category, appIds] = [this.openCategory(), this.appIds.copy()];
    const name = documentName(certificate);
    // The question mark is added after the id and name, as in "12 (Rossi Anna, Primo soccorso)?",
    // so the translated question has to lead up to them without one of its own.
    const [question, warning] = [this.text('TRAINING.DELETE_QUESTION'), this.text('TRAINING.NO_UNDO')];
    const removal: Removal = {
      name,
      heading: this.text('TRAINING.DELETE_TITLE'),
      question: `${question} ${certificate.id} (${name})? ${warning}`,
      // Pass the document as the row shows it, not a fresh copy: `delete` hands it to the stale
      // check together with a lookup of the latest version.
      run: () => this.certificateWriting.delete(certificate, category, appIds),
      action: 'TRAINING.DELETE_CERTIFICATE',
      done: { underWay: 'TRAINING.DELETING', done: 'TRAINING.DELETED' },
    };
    return this.remove(removal, row);
  }

  /** Deletes only the attached file, not the document. */
  showCertificateFileDeleteDialog(certificate: Certificate, row: Element): Promise<unknown> {
    const [category, appIds] = [this.openCategory(), this.appIds.copy()];
    const name = documentName(certificate);
    const removal: Removal = {
      name,
      heading: this.text('TRAINING.DELETE_FILE_TITLE'),
      question: `${name}\n${this.text('TRAINING.DELETE_FILE_QUESTION')}`,
      // The stale check gets just the name of the file here, not the note or day. The lists
      // receive `changed` instead of `deleted`, since the document stays.
      run: () => this.certificateWriting.deleteFile(certificate, category, appIds),
      action: 'MORVIK.PHRASE.DELETE',
      done: { underWay: 'TRAINING.DELETING_FILE', done: 'TRAINING.DELETED_FILE' },
    };
    return this.remove(removal, row);
  }

  /**
   * A category has to be open. Without one this throws at once, before a dialog appears, and not
   * as a rejected promise.
   */
  private openCategory(): number {
    return this.kmxCoursesSynchService.category()!.id;
  }

  private text(key: TextKey): string {
    return this.translations.get(key);
  }

  private upload(certificates: readonly Certificate[], type: 'single' | 'multiple'): Promise<unknown> {
    const load = () =>
      import('./upload/vn-kmx-certificate-upload-dialog').then((m) => m.VnKmxCertificateUploadDialog);
    return this.dialogBoxService.open(load, { certificates, type });
  }
}
