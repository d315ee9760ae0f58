/*
 * Lets the user pick a device file, a library file or a link, and sends it without a further
 * confirmation. Device files pass through `take`, which can refuse them; whatever is accepted goes
 * on to `attach` and from there to `FileAttaching`. That object holds the chosen item, the
 * progress and the failure as signals, and the texts here are computed from them. The dialog
 * itself keeps only the refusal and whether the link field is open.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { mdiFileUploadOutline, mdiLink } from '@mdi/js';

import type { Certificate } from '../../../../contract/training';
import { holdsWebAddress } from '../../../core/link-address';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { MayDismiss, VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnUnsaved } from '../../../ui/dialogs/vn-unsaved';
import type { Outcome } from '../../../ui/forms/editing';
import { VnAddressField } from '../../../ui/forms/vn-address-field';
import { VnDropArea } from '../../../ui/forms/vn-drop-area';
import { VnFileButton } from '../../../ui/forms/vn-file-button';
import { VnForm } from '../../../ui/forms/vn-form';
import { VnOutcome } from '../../../ui/forms/vn-outcome';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { documentName } from '../document-name';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { refusalOf, withLowerCaseExtension } from './accepted-file';
import { Attachable, CLOSE_UNATTACHED_QUESTION, FileAttaching, nameOf } from './file-attaching';
import { VnLibraryFiles } from './vn-library-files';

/** Attaches a file to one or several documents as soon as the user has chosen it. */
@Component({
  selector: 'vn-kmx-certificate-upload-dialog',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnAddressField,
    VnDialog,
    VnDropArea,
    VnFileButton,
    VnForm,
    VnIcon,
    VnLibraryFiles,
    VnOutcome,
    VnUnsaved,
  ],
  templateUrl: './vn-kmx-certificate-upload-dialog.html',
  styleUrl: './vn-kmx-certificate-upload-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCertificateUploadDialog implements OnInit {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly registryType = inject(KmxCoursesSynchService).registryType;
  private readonly translations = inject(Translations);

  /** Documents that get the uploaded file. */
  readonly certificates = input.required<readonly Certificate[]>();
  readonly type = input.required<'single' | 'multiple'>();
  readonly closed = output<unknown>();

  protected readonly isOne = computed(() => this.type() === 'single');
  /**
   * Counts the documents that `attaching` still holds, not those of the input, so the number drops
   * when deleted ones are left out. With three documents `others` has two entries and the text
   * ends in 3; a single one is shown by name.
   */
  protected readonly about = computed(() => {
    const [first, ...others] = this.attaching.certificates();
    return others.length > 0
      ? `${this.translations.get('TRAINING.DOCUMENTS')}: ${others.length + 1}`
      : documentName(first);
  });
  /**
   * Must be created in a field initializer, because `FileAttaching` calls `inject`. It gets the
   * signals themselves, not their values: required inputs have no value yet at this point. `isOne`
   * has to be declared above.
   */
  protected readonly attaching = new FileAttaching(this.certificates, this.isOne);
  protected readonly refusal = signal<TextKey | undefined>(undefined);
  protected readonly isLinkOpen = signal(false);

  /** Texts for the progress and the result. They replace the buttons to choose a file. */
  protected readonly outcome = computed<Outcome | undefined>(() => {
    // `progress` becomes `undefined` once the upload has its file key, so a device file goes from
    // the uploading text to the saving text. Library files and links have no upload and show the
    // saving text from the start.
    const { chosen, isAttached, progress, sending } = this.attaching;
    return sending.underWay() || sending.failure() || isAttached()
      ? {
          underWay: progress() === undefined ? 'TRAINING.SAVING_FILE' : 'PICTURE.UPLOADING',
          done: doneText(chosen()!),
        }
      : undefined;
  });
  /**
   * Read this only after something was chosen: `nameOf` uses `in`, which throws on `undefined`.
   */
  protected readonly name = computed(() => nameOf(this.attaching.chosen()!));
  /** Asks before the dialog is closed during an upload, since closing cancels it. */
  protected readonly mayDismiss: MayDismiss = (_, over) =>
    !this.attaching.sending.underWay() ||
    this.attaching.progress() === undefined ||
    this.attaching.mayStop(this.dialogBoxService.mayDiscard(over, CLOSE_UNATTACHED_QUESTION));

  protected readonly holdsWebAddress = holdsWebAddress;
  protected readonly icons = { file: mdiFileUploadOutline, link: mdiLink };

  ngOnInit(): void {
    this.attaching.begin();
    // Has to follow `begin`, which puts back the link of an earlier attempt. The field then opens
    // with that link in it.
    this.isLinkOpen.set(this.attaching.link() !== '');
  }

  protected take([file, ...others]: readonly File[]): void {
    if (file) {
      // Several files are refused as a whole, before any name is checked: with two files, neither
      // is attached.
      this.refusal.set(others.length > 0 ? 'TRAINING.ONE_FILE' : refusalOf(file.name, this.registryType()));
      if (!this.refusal()) {
        this.attach({ device: withLowerCaseExtension(file) });
      }
    }
  }

  protected attach(chosen: Attachable): void {
    // Also removes the message about a refused device file when the user takes a library file or a
    // link instead.
    this.refusal.set(undefined);
    void this.attaching.attach(chosen);
  }
}

function doneText(attached: Attachable): TextKey {
  if ('device' in attached) {
    return 'TRAINING.UPLOADED';
  }
  return 'link' in attached ? 'PHRASE.LABEL_8046' : 'TRAINING.LIBRARY_ATTACHED';
}
