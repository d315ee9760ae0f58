import { DestroyRef, inject } from '@angular/core';

import { Auth } from '../../session/auth';
import { DialogBoxService } from './dialog-box-service';
import { TakenWords } from './taken-words';
import type { MayDismiss } from './vn-dialog';

/** What somebody writes into a dialog: lost neither by a slip, nor on the way elsewhere, nor with the session. */
export class UnsavedWords<Words extends object> {
  private readonly auth = inject(Auth);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly takenWords = inject(TakenWords);

  /** `form` tells it from other dialogs; `words` are none while there is nothing to save. */
  constructor(
    private readonly form: () => string,
    private readonly words: () => Words | undefined,
  ) {
    const ask = (event: Event) => this.holdWindow(event);
    window.addEventListener('beforeunload', ask);
    inject(DestroyRef).onDestroy(() => window.removeEventListener('beforeunload', ask));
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

  /** Unless somebody else has signed in, whom they don't concern. */
  private holdWindow(event: Event): void {
    if (this.words() && this.auth.currentUser()?.id === this.auth.user()?.id) {
      event.preventDefault();
    }
  }
}
