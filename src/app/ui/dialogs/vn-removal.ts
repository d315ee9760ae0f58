import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';

import { TextKey, Translations } from '../../startup/translations';
import type { Outcome } from '../forms/editing';
import { VnOutcome } from '../forms/vn-outcome';
import { Deed, ToasterService } from '../toaster-service';
import { backgroundSending } from './background-sending';
import { VnDeleteQuestion } from './vn-delete-question';
import { VnDialog } from './vn-dialog';

/** A deletion, or another change, that the user has to confirm. */
export interface Removal {
  readonly name: string;
  /** Title of the dialog. Default: `name`. */
  readonly heading?: string;
  readonly question: string;
  readonly run: () => Promise<unknown>;
  /** Text during the request. Default: "Deleting". */
  readonly progress?: TextKey;
  /** Whether the change can be undone. If so, the button that confirms has no warning colour. */
  readonly isHarmless?: true;
  /** Label of the button that confirms. Default: "Yes". */
  readonly action?: TextKey;
  /**
   * Verb for a success toast such as "Deleted: Verbale.pdf", or an `Outcome`: a text that stays in the dialog until the
   * user closes it.
   */
  readonly done: Deed | Outcome;
}

/** Dialog that asks for confirmation, and stays open until the request has finished. */
@Component({
  selector: 'vn-removal',
  imports: [VnDeleteQuestion, VnDialog, VnOutcome],
  template: `
    @let it = removal();
    <vn-dialog
      #dialog
      closable
      [heading]="it.heading ?? it.name"
      (closed)="closed.emit(isGone() || undefined)"
    >
      @if ((removing.underWay() || isGone()) && outcome(); as outcome) {
        <vn-outcome [sending]="removing" [texts]="outcome" (read)="dialog.close()" />
      } @else {
        <vn-delete-question
          [deleting]="removing"
          [progress]="it.progress"
          [action]="it.action"
          [isHarmless]="!!it.isHarmless"
          (confirmed)="remove(dialog)"
          (refused)="dialog.close()"
        >
          {{ it.question }}
        </vn-delete-question>
      }
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRemoval {
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly removal = input.required<Removal>();
  /** Emits `true` if the request has succeeded, else `undefined`. */
  readonly closed = output<true | undefined>();

  protected readonly isGone = signal(false);
  protected readonly outcome = computed(() => {
    const { done } = this.removal();
    return typeof done === 'string' ? undefined : done;
  });
  protected readonly removing = backgroundSending(() => this.removal().name, {
    succeeded: (isClosed) => {
      const { done, name } = this.removal();
      if (typeof done === 'string') {
        this.toasterService.done(done, name);
      } else if (isClosed) {
        this.toasterService.success(this.translations.get(done.done));
      }
    },
  });

  protected async remove(dialog: VnDialog<unknown>): Promise<void> {
    if (await this.removing.run(this.removal().run)) {
      this.isGone.set(true);
      if (!this.outcome()) {
        dialog.close();
      }
    }
  }
}
