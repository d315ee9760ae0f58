import { Injectable, inject } from '@angular/core';

import type { Certificate } from '../../../contract/training';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';

/** What can be done with documents that are there. Each is over when its dialog is closed. */
@Injectable({ providedIn: 'root' })
export class DocumentDialogs {
  private readonly dialogBoxService = inject(DialogBoxService);

  showCertificateDialog(certificate: Certificate): Promise<unknown> {
    const load = () => import('./editor/vn-certificate-dialog').then((m) => m.VnCertificateDialog);
    return this.dialogBoxService.open(load, { certificate });
  }

  showCertificateUploadDialog(certificate: Certificate): Promise<unknown> {
    return this.upload([certificate], 'single');
  }

  showMultipleCertificateUploadDialog(certificates: readonly Certificate[]): Promise<unknown> {
    return this.upload(certificates, 'multiple');
  }

  showCertificateDeleteDialog(certificate: Certificate): Promise<unknown> {
    const load = () =>
      import('./editor/vn-certificated-delete-dialog').then((m) => m.VnCertificatedDeleteDialog);
    return this.dialogBoxService.open(load, { certificate });
  }

  showCertificateFileDeleteDialog(certificate: Certificate): Promise<unknown> {
    const load = () =>
      import('./editor/vn-certificate-file-delete-dialog').then((m) => m.VnCertificateFileDeleteDialog);
    return this.dialogBoxService.open(load, { certificate });
  }

  private upload(certificates: readonly Certificate[], type: 'single' | 'multiple'): Promise<unknown> {
    const load = () =>
      import('./upload/vn-kmx-certificate-upload-dialog').then((m) => m.VnKmxCertificateUploadDialog);
    return this.dialogBoxService.open(load, { certificates, type });
  }
}
