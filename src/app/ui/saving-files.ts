import { Signal, inject } from '@angular/core';

import { Sending } from '../core/sending';
import { ToasterService } from './toaster-service';

interface SavingFiles {
  readonly underWay: Signal<boolean>;
  /**
   * `file` creates and saves the file, and returns its name. `undefined` means that nothing was saved, for example
   * because a phone has opened the file in its browser instead.
   */
  save(file: () => Promise<string | undefined>): void;
}

/** For views that export their content as a file. A toast reports success or failure; `about` names the content. */
export function savingFiles(about: () => string): SavingFiles {
  const toasterService = inject(ToasterService);
  const saving = new Sending(({ error }) => toasterService.failed(about(), error));
  return {
    underWay: saving.underWay,
    save: (file) =>
      void saving.run(async () => {
        const name = await file();
        if (name) {
          toasterService.done('MISC.SAVED', name);
        }
      }),
  };
}
