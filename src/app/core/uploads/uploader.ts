import { Injectable, inject } from '@angular/core';

import { Translations } from '../../startup/translations';
import { Naming, ownName } from './object-names';
import { ObjectStorage } from './object-storage';
import { Upload } from './upload';

/** Uploads files to the object storage, from which the service takes them over. */
@Injectable({ providedIn: 'root' })
export class Uploader {
  private readonly storage = inject(ObjectStorage);
  private readonly translations = inject(Translations);

  start(file: File, naming: Naming = ownName): Upload {
    const upload = this.prepare(file, naming);
    void upload.run();
    return upload;
  }

  /** Creates an upload without starting it. The caller calls `run` and waits for the end. */
  prepare(file: File, naming: Naming): Upload {
    return new Upload(file, naming, this.storage, this.translations);
  }
}
