import { Injectable, inject } from '@angular/core';

import { SessionScope } from '../../session/session-scope';
import { Translations } from '../../startup/translations';
import { Naming, ownName } from './object-names';
import { ObjectStorage } from './object-storage';
import { Upload } from './upload';

/** Uploads files to the object storage, from which the service takes them over. */
@Injectable({ providedIn: 'root' })
export class Uploader {
  private readonly storage = inject(ObjectStorage);
  private readonly translations = inject(Translations);
  /**
   * Unfinished uploads, which end with the session. Finished ones are removed, so that their files don't stay in
   * memory.
   */
  private readonly underWay = new Set<Upload>();

  constructor() {
    inject(SessionScope).join(() => this.underWay.forEach((upload) => upload.end()));
  }

  start(file: File, naming: Naming = ownName): Upload {
    const upload = this.prepare(file, naming);
    void upload.run();
    return upload;
  }

  /** Creates an upload without starting it. The caller calls `run` and waits for the end. */
  prepare(file: File, naming: Naming): Upload {
    const words = {
      failed: this.translations.get('NOTIFICATIONS.ON_ERROR'),
      unreadable: this.translations.get('UPLOADS.UNREADABLE'),
    };
    const upload: Upload = new Upload(file, naming, this.storage, words, () => this.underWay.delete(upload));
    this.underWay.add(upload);
    return upload;
  }
}
