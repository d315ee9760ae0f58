import { ChangeDetectionStrategy, Component, OnInit, inject, input, output, viewChild } from '@angular/core';

import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { LazyCode } from '../lazy-code';
import { VnLoading } from '../vn-loading';
import type { EarlyTyping } from './early-typing';
import { MayDismiss, VnDialog } from './vn-dialog';

/**
 * Stands in for a dialog that takes long to load, and shows what the user has already typed for it. Emits the code of
 * that dialog, or `undefined` if the user no longer wants it.
 */
@Component({
  selector: 'vn-loading-dialog',
  imports: [TranslatePipe, VnDialog, VnLoading],
  template: `
    <vn-dialog
      closable
      [heading]="(loading.failure() ? 'NOUNS.ERROR' : 'VERBS.LOADING') | translate"
      [mayDismiss]="mayDismiss()"
      (closed)="closed.emit($event)"
    >
      <!-- Has the focus, since Enter would press the close button. -->
      <vn-loading autofocus [of]="loading" />
      @if (typed().text(); as text) {
        <p>{{ text }}</p>
      }
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  // A new release may have replaced the code, so that the user has to reload the page. A frozen page keeps the text
  // itself.
  host: { '(window:pagehide)': '$event.persisted || typed().keep()' },
})
export class VnLoadingDialog<Code> implements OnInit {
  private readonly lazyCode = inject(LazyCode);
  private readonly dialog = viewChild.required<VnDialog<Code>>(VnDialog);

  readonly load = input.required<() => Promise<Code>>();
  readonly typed = input.required<EarlyTyping>();
  readonly mayDismiss = input.required<MayDismiss>();
  readonly closed = output<Code | undefined>();

  protected readonly loading = new Loading<Code>();

  ngOnInit(): void {
    void this.loading.ask(async () => {
      const code = await this.lazyCode.load(this.load()());
      this.dialog().close(code);
      return code;
    });
  }
}
