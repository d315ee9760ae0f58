import { DestroyRef, Injector, effect, inject } from '@angular/core';

import { DialogBoxService, Discarding } from './dialog-box-service';
import { Leaving } from './leaving';
import { TakenWords } from './taken-words';

/**
 * What somebody writes into a dialog: lost neither by a slip, nor on the way elsewhere, nor with the session. Its form
 * says so by `vnUnsaved`.
 */
export class UnsavedWords<Words extends object> {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly injector = inject(Injector);
  private readonly takenWords = inject(TakenWords);
  private kept?: { form: string; words: Words };

  /**
   * `form` tells it from other dialogs; `words` are none while there is nothing to save. Whoever closes the dialog while
   * `isSent` loses nothing. `question` is for what is no text.
   */
  constructor(
    private readonly form: () => string,
    private readonly words: () => Words | undefined,
    private readonly around: { isSent?: () => boolean; question?: Discarding } = {},
  ) {
    inject(DestroyRef).onDestroy(inject(Leaving).hold(() => this.words() !== undefined));
  }

  /** Whether they may go, with the dialog that is `over` then. Once they are saved there is nothing left to ask. */
  async mayDiscard(over: AbortSignal): Promise<boolean> {
    const { isSent, question } = this.around;
    if (!this.words() || isSent?.()) {
      return true;
    }
    const settled = new AbortController();
    over.addEventListener('abort', () => settled.abort());
    const saved = effect(() => !this.words() && settled.abort(), { injector: this.injector });
    const isDiscarded = await this.dialogBoxService.mayDiscard(settled.signal, question);
    saved.destroy();
    return isDiscarded;
  }

  /** Once, for whoever opens the same form again after their session ran out. */
  keep(outliveReload = false): void {
    const words = this.words();
    if (words && !this.kept) {
      this.kept = { words, form: this.form() };
      this.takenWords.keep(this.kept.form, words, outliveReload);
    }
  }

  /** The words that were kept have arrived at the service after all. */
  forget(): void {
    if (this.kept) {
      this.takenWords.drop(this.kept.form, this.kept.words);
    }
  }

  /** Whether the last session has left any behind. */
  areKept(): boolean {
    return this.takenWords.has(this.form());
  }

  /** What it has left behind, once. */
  giveBack(): Words | undefined {
    return this.takenWords.giveBack(this.form());
  }
}
