import { inject, signal } from '@angular/core';

import type { PlanWords } from '../core/plan-words';
import { Sending } from '../core/sending';
import { UnsavedWords } from '../ui/dialogs/unsaved-words';
import { ToasterService } from '../ui/toaster-service';
import type { PlanForm } from './plan-form';

interface Planned {
  /** Tells it from whatever else has a form. */
  name: () => string;
  /** As it is shown. */
  words: () => PlanWords;
  /** As it is now. */
  find: () => Promise<PlanWords | undefined>;
  form: new (read: PlanWords, unsaved?: Partial<PlanWords>) => PlanForm;
  change: (before: PlanWords, after: PlanWords) => Promise<void>;
}

/** Changes what was planned, right where it is read. */
export class PlanEditing {
  private readonly toasterService = inject(ToasterService);

  /** As long as somebody writes. */
  readonly form = signal<PlanForm | undefined>(undefined);
  readonly saving = new Sending();
  readonly unsaved = new UnsavedWords(
    () => this.planned.name(),
    () => this.form()?.changes(),
  );

  constructor(private readonly planned: Planned) {}

  /** With the words that the last session has left behind, if any. */
  goOn(): void {
    const kept = this.unsaved.giveBack();
    if (kept) {
      this.begin(kept);
    }
  }

  begin(unsaved?: Partial<PlanWords>): void {
    this.saving.forgive();
    const form = new this.planned.form(this.planned.words(), unsaved);
    this.form.set(form);
    void this.readAnew(form);
  }

  /** Whoever has begun to write already goes on with what was there. */
  private async readAnew(form: PlanForm): Promise<void> {
    const now = await this.planned.find().catch(() => undefined);
    if (now && this.form() === form && !form.changes()) {
      this.form.set(new this.planned.form(now));
    }
  }

  /** Whether nothing is left to be saved: somebody may have gone on writing meanwhile. */
  async save(form: PlanForm): Promise<boolean> {
    const words = form.words();
    if (!(await this.saving.run(() => this.planned.change(form.before(), words)))) {
      return false;
    }
    form.before.set(words);
    this.toasterService.done('MISC.SAVED', words.title);
    return !form.changes();
  }
}
