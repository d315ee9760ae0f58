/*
 * Shows a button with the entry's name. A click prepares the view class and its inputs, then hands
 * both to the dialog service. The work runs inside noticedSending, whose signal decides whether
 * the dialog still opens.
 */
import { ChangeDetectionStrategy, Component, Injector, Type, computed, inject, input } from '@angular/core';

import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { noticedSending } from '../ui/dialogs/noticed-sending';
import { Shown, parted, prepare } from './shown';

/** Button that opens a dialog of the showcase. */
@Component({
  selector: 'vn-opener',
  template: `
    <button type="button" class="vn-button" aria-haspopup="dialog" (click)="open()">
      <span
        ><code>{{ name().element }}</code
        >{{ name().rest }}</span
      >
    </button>
  `,
  styleUrl: './button.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOpener {
  private readonly dialogBoxService = inject(DialogBoxService);
  /**
   * Handed to prepare, since functions that provide inputs may call inject, which needs an
   * injection context.
   */
  private readonly injector = inject(Injector);
  private readonly opening = noticedSending();

  readonly dialog = input.required<Shown>();

  protected readonly name = computed(() => parted(this.dialog().name));

  protected async open(): Promise<void> {
    await this.opening.run(async (abortSignal) => {
      const { view, inputs } = await prepare(this.dialog(), this.injector);
      // Preparing can involve requests. Without this check, a dialog could still open after the
      // run was aborted.
      if (!abortSignal.aborted) {
        // The inputs fit the view: the compiler has checked this where the showcase describes the dialog.
        void this.dialogBoxService.open(() => Promise.resolve(view as Type<never>), inputs as never);
      }
    });
  }
}
