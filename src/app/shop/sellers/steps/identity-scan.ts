import { DestroyRef, Injectable, inject, signal } from '@angular/core';

import { Loading } from '../../../core/loading';
import { Naming, timedName } from '../../../core/uploads/object-names';
import { ObjectStorage } from '../../../core/uploads/object-storage';
import type { Upload } from '../../../core/uploads/upload';
import { Uploader } from '../../../core/uploads/uploader';
import { OwnFailure } from '../../../session/failure-styles';
import { Translations } from '../../../startup/translations';
import type { SellerFields } from '../seller-values';

const inOwnFolder: Naming = (file, ownFolder) => timedName(`${ownFolder}/`)(file, ownFolder);

/**
 * Upload of a scanned identity document. The seller wizard provides this class, so that the upload continues when the
 * user goes to another step.
 */
@Injectable()
export class IdentityScan {
  private readonly objectStorage = inject(ObjectStorage);
  private readonly translations = inject(Translations);
  private readonly uploader = inject(Uploader);
  private readonly chosen = signal<Upload | undefined>(undefined);

  /** `undefined` if no scan was chosen, or if it was removed. */
  readonly upload = this.chosen.asReadonly();
  readonly arriving = new Loading<void>();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.chosen()?.cancel());
  }

  async choose(file: File, fields: SellerFields): Promise<void> {
    const upload = this.uploader.prepare(file, inOwnFolder);
    this.chosen.set(upload);
    // Set the file name before the upload, so that the scan counts as an unsaved change from the start.
    fields.filename.set(file.name);
    await this.arriving.ask(async (abortSignal) => {
      if (file.size === 0) {
        throw new OwnFailure('UPLOADS.UNREADABLE');
      }
      if (!upload.fileKey()) {
        await upload.run();
      }
      const [key, failure] = [upload.fileKey(), upload.failure()];
      if (failure) {
        throw failure.unanswered ? { ...failure, error: this.translations.get('UPLOADS.FAILED') } : failure;
      }
      const address = key && (await this.objectStorage.readAddress(key));
      if (address && !abortSignal.aborted) {
        fields.filekey.set(key);
        fields.id_url.set(address);
      }
    });
  }

  /** Waits for a running upload, and returns whether it has failed. Returns false if none was running. */
  async breaks(): Promise<boolean> {
    const isComing = this.arriving.underWay();
    await this.arriving.settled();
    return isComing && this.arriving.failure() !== undefined;
  }

  /** Removes the new scan, and restores `stored`, the URL of the saved one. */
  remove(fields: SellerFields, stored: string): void {
    this.arriving.drop();
    this.chosen()?.cancel();
    this.chosen.set(undefined);
    fields.filekey.set('');
    fields.filename.set('');
    fields.id_url.set(stored);
  }
}
