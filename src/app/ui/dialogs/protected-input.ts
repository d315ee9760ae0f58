import { Injector, effect, inject } from '@angular/core';

import { DialogBoxService, Discarding } from './dialog-box-service';
import { FormDrafts } from './form-drafts';
import { Unsaved, UnsavedInput } from './unsaved-input';

/**
 * Protects the unsaved input of a form. In a dialog, `vnUnsaved` on the form asks the user before the input is
 * discarded, and keeps it if the session expires. Outside of dialogs, the page has to call `askBeforeLeaving` and
 * `keep` itself.
 */
export class ProtectedInput<Values extends object> {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly formDrafts = inject(FormDrafts);
  private readonly injector = inject(Injector);
  protected kept?: Values;

  /**
   * `form` identifies the form. It returns `''` if no form could restore the input, which is then never kept. `values`
   * returns `undefined` while there is nothing to save. As long as `isSent` returns `true`, the form closes without a
   * question. `question` replaces the texts of the usual question, and `name` names the input in the question before
   * signing out. `isStorable` input is stored while the page is hidden, see `draft` of `Unsaved`.
   */
  constructor(
    private readonly form: () => string,
    private readonly values: () => Values | undefined,
    private readonly options: {
      isSent?: () => boolean;
      question?: Discarding;
      name?: () => string | undefined;
      isStorable?: () => boolean;
    } = {},
  ) {
    inject(UnsavedInput).add(() => (this.isUnsaved() ? [this.unsaved()] : []));
  }

  /**
   * Returns whether the input may be discarded, and asks the user if necessary. The question disappears when `over` is
   * aborted or the input has been saved.
   */
  async mayDiscard(over: AbortSignal): Promise<boolean> {
    if (!this.isUnsaved()) {
      return true;
    }
    const settled = new AbortController();
    over.addEventListener('abort', () => settled.abort());
    const saved = effect(() => !this.values() && settled.abort(), { injector: this.injector });
    const isDiscarded = await this.dialogBoxService.mayDiscard(settled.signal, this.options.question);
    saved.destroy();
    return isDiscarded;
  }

  /**
   * Stores the input until the same form opens again, for example after the session has expired. Only the first call
   * has an effect.
   */
  keep(outliveReload = false): void {
    const [form, values] = [this.form(), this.values()];
    if (form && values && !this.kept) {
      this.kept = values;
      this.formDrafts.keep(form, values, this.unsaved(), outliveReload);
    }
  }

  /** Removes the stored input, because the service has saved it in the meantime. */
  forget(): void {
    if (this.kept) {
      this.formDrafts.drop(this.kept);
    }
  }

  /** Whether there is stored input for this form. */
  areKept(): boolean {
    return this.formDrafts.has(this.form());
  }

  giveBack(): Values | undefined {
    return this.formDrafts.giveBack(this.form());
  }

  private unsaved(): Unsaved {
    const [form, values] = [this.form(), this.values()];
    const draft = this.options.isStorable?.() && form && values ? { form, values } : undefined;
    return { kind: 'MISC.UNSAVED_TITLE', name: this.options.name?.(), draft };
  }

  /** Whether there is input that isn't being saved. */
  private isUnsaved(): boolean {
    return !!this.values() && !this.options.isSent?.();
  }
}
