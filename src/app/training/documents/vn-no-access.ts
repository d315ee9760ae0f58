import { ChangeDetectionStrategy, Component } from '@angular/core';
import { mdiLockOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnEmpty } from '../../ui/lists/vn-empty';

/** Replaces the content of a tab if the user may not edit the box. */
@Component({
  selector: 'vn-no-access',
  imports: [TranslatePipe, VnEmpty],
  template: `
    <vn-empty
      [icon]="lock"
      [heading]="'TRAINING.ACCESS_DENIED' | translate"
      [text]="'TRAINING.NO_ACCESS' | translate"
    />
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoAccess {
  protected readonly lock = mdiLockOutline;
}
