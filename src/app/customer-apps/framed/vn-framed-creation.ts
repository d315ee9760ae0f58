import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnFrame } from '../../ui/vn-frame';

/**
 * Where a page of an app that runs elsewhere creates something. What it does there nobody tells us: closed by its button, the
 * dialog says that there may be something new.
 */
@Component({
  selector: 'vn-framed-creation',
  imports: [TranslatePipe, VnDialog, VnFrame],
  template: `
    <vn-dialog #dialog large [heading]="heading()" (closed)="closed.emit($event)">
      <vn-frame [address]="address()" [name]="heading()" />
      <button type="button" class="vn-button" autofocus (click)="dialog.close(true)">
        {{ 'VERBS.CLOSE' | translate }}
      </button>
    </vn-dialog>
  `,
  styleUrl: './vn-framed-creation.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFramedCreation {
  readonly heading = input.required<string>();
  readonly address = input.required<string>();
  readonly closed = output<unknown>();
}
