import { DestroyRef, Injector, effect, inject } from '@angular/core';

import { DialogBoxService, Discarding } from './dialog-box-service';
import { Leaving } from './leaving';
import { TakenWords } from './taken-words';
import { UnsentWords } from './unsent-words';

/**
 * Protects the unsaved input of a form. In a dialog, `vnUnsaved` on the form asks the user before the input is
 * discarded, and keeps it if the session expires. Outside of dialogs, the page has to call `askBeforeLeaving` and
 * `keep` itself.
 */
export class UnsavedWords<Words extends object> {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly injector = inject(Injector);
  private readonly takenWords = inject(TakenWords);
  private kept?: { form: string; words: Words };

  /**
   * `form` identifies the form. `words` returns `undefined` while there is nothing to save. As long as `isSent` returns
   * `true`, the form closes without a question. `question` replaces the texts of the usual question, and `name` names the
   * input in the question before signing out.
   */
  constructor(
    private readonly form: () => string,
    private readonly words: () => Words | undefined,
    private readonly around: {
      isSent?: () => boolean;
      question?: Discarding;
      name?: () => string | undefined;
    } = {},
  ) {
    const destroyRef = inject(DestroyRef);
    destroyRef.onDestroy(inject(Leaving).hold(() => this.words() !== undefined));
    destroyRef.onDestroy(
      inject(UnsentWords).add(() => {
        const isLost = this.words() && !this.around.isSent?.();
        return isLost ? [{ kind: 'MISC.UNSAVED_TITLE', name: this.around.name?.() }] : [];
      }),
    );
  }

  /**
   * Returns whether the input may be discarded, and asks the user if necessary. The question disappears when `over` is
   * aborted or the input has been saved.
   */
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

  /**
   * Stores the input until the same form opens again, for example after the session has expired. Only the first call
   * has an effect.
   */
  keep(outliveReload = false): void {
    const words = this.words();
    if (words && !this.kept) {
      this.kept = { words, form: this.form() };
      this.takenWords.keep(this.kept.form, words, outliveReload);
    }
  }

  /** Removes the stored input, because the service has saved it in the meantime. */
  forget(): void {
    if (this.kept) {
      this.takenWords.drop(this.kept.form, this.kept.words);
    }
  }

  /** Whether there is stored input for this form. */
  areKept(): boolean {
    return this.takenWords.has(this.form());
  }

  /** Returns the stored input for this form and removes it from the store. */
  giveBack(): Words | undefined {
    return this.takenWords.giveBack(this.form());
  }
}
