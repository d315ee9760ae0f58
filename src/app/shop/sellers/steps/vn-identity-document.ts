import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { mdiFileUploadOutline, mdiPlus } from '@mdi/js';

import { ObjectStorage } from '../../../core/uploads/object-storage';
import { path } from '../../../session/path';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { ProtectedFiles } from '../../../ui/attachments/protected-files';
import { VnUploadRow } from '../../../ui/attachments/vn-upload-row';
import { noticedSending } from '../../../ui/dialogs/noticed-sending';
import { focusBeside } from '../../../ui/focus-beside';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { VnFileButton } from '../../../ui/forms/vn-file-button';
import { say, withNames } from '../../../ui/say';
import { VnIcon } from '../../../ui/vn-icon';
import type { SellerFields } from '../seller-values';
import { IdentityScan } from './identity-scan';

/** Fields for a person's identity document, with an upload of its scan. */
@Component({
  selector: 'vn-identity-document',
  imports: [TranslatePipe, VnControl, VnField, VnFileButton, VnIcon, VnUploadRow],
  templateUrl: './vn-identity-document.html',
  styleUrls: ['./steps.scss', './vn-identity-document.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnIdentityDocument {
  private readonly objectStorage = inject(ObjectStorage);
  private readonly protectedFiles = inject(ProtectedFiles);
  private readonly translations = inject(Translations);

  readonly fields = input.required<SellerFields>();
  /** Id of the seller, if it was saved before. */
  readonly sellerId = input<number>();
  /** URL of the saved scan, '' if there is none. */
  readonly stored = input('');

  protected readonly scan = inject(IdentityScan);
  protected readonly opening = noticedSending();
  protected readonly icons = { add: mdiPlus, file: mdiFileUploadOutline };

  protected choose(file: File): void {
    // The name of the file replaces the button.
    const restoreFocus = focusBeside();
    void this.scan.choose(file, this.fields());
    void restoreFocus();
    say(withNames(this.translations.get('MISC.YOU_CHOSE'), [file.name]));
  }

  protected remove(): void {
    const restoreFocus = focusBeside();
    this.scan.remove(this.fields(), this.stored());
    void restoreFocus();
  }

  protected open(): void {
    const key = this.fields().filekey();
    if (key) {
      // Request a new URL of the scan, since the one in `id_url` may have expired.
      void this.opening.run(() => this.protectedFiles.openRequested(this.objectStorage.readAddress(key)));
    } else {
      const named = { title: this.translations.get('PHRASE.LABEL_32'), filename: '' };
      void this.protectedFiles.onFileDownload(path`service-provider/${this.sellerId()!}/document`, named);
    }
  }
}
