import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';

import type { TextKey } from '../../startup/translations';
import { Deed, ToasterService } from '../toaster-service';
import { lastingSending } from './lasting-sending';
import { VnDeleteQuestion } from './vn-delete-question';
import { VnDialog } from './vn-dialog';

/** Somebody or something that goes once that is confirmed. */
export interface Removal {
  readonly name: string;
  /** Absent: the name. */
  readonly heading?: string;
  readonly question: string;
  readonly run: () => Promise<unknown>;
  /** What is said meanwhile, if not that it is being deleted. */
  readonly progress?: TextKey;
  readonly done: Deed;
}

/** Asks before something goes, and stays until it is gone. */
@Component({
  selector: 'vn-removal',
  imports: [VnDeleteQuestion, VnDialog],
  template: `
    @let it = removal();
    <vn-dialog #dialog closable [heading]="it.heading ?? it.name" (closed)="closed.emit($event)">
      <vn-delete-question
        [deleting]="removing"
        [progress]="it.progress"
        (confirmed)="remove(dialog)"
        (refused)="dialog.close()"
      >
        {{ it.question }}
      </vn-delete-question>
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRemoval {
  private readonly toasterService = inject(ToasterService);

  readonly removal = input.required<Removal>();
  /** Whether it is gone. */
  readonly closed = output<true | undefined>();

  protected readonly removing = lastingSending(() => this.removal().name);

  protected async remove(dialog: VnDialog<true>): Promise<void> {
    const { done, name, run } = this.removal();
    if (await this.removing.run(run)) {
      this.toasterService.done(done, name);
      dialog.close(true);
    }
  }
}
