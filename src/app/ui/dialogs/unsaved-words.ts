import { DestroyRef, inject } from '@angular/core';

import { DialogBoxService } from './dialog-box-service';
import { Leaving } from './leaving';
import { TakenWords } from './taken-words';
import type { MayDismiss } from './vn-dialog';

/** What somebody writes into a dialog: lost neither by a slip, nor on the way elsewhere, nor with the session. */
export class UnsavedWords<Words extends object> {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly takenWords = inject(TakenWords);

  /** `form` tells it from other dialogs; `words` are none while there is nothing to save. */
  constructor(
    private readonly form: () => string,
    private readonly words: () => Words | undefined,
  ) {
    inject(DestroyRef).onDestroy(inject(Leaving).hold(() => this.words() !== undefined));
  }

  /** Both are for `vn-dialog`. */
  readonly mayDismiss: MayDismiss = async (_, over) =>
    !this.words() || (await this.dialogBoxService.mayDiscard(over));

  readonly keep = (): void => {
    const words = this.words();
    if (words) {
      this.takenWords.keep(this.form(), words);
    }
  };

  /** What was taken away with the last session, once. */
  giveBack(): Words | undefined {
    return this.takenWords.giveBack(this.form());
  }
}
