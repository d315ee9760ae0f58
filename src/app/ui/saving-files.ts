import { Signal, inject } from '@angular/core';

import { Sending } from '../core/sending';
import { ToasterService } from './toaster-service';

interface SavingFiles {
  readonly underWay: Signal<boolean>;
  /** `file` hands back the name that it was saved under: none when something else has opened it. */
  save(file: () => Promise<string | undefined>): void;
}

/** For views that offer a sheet of what they show. A toast tells what became of it. */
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
