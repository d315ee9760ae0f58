import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { BoxSyncService } from '../core/box-sync-service';
import { noWriting } from '../core/open-box';
import { TranslatePipe } from '../startup/translate-pipe';

/** Says why there is no way to add something to the open box, where that is so. */
@Component({
  selector: 'vn-no-writing',
  imports: [TranslatePipe],
  template: `
    @if (reason(); as reason) {
      <p>{{ (reason === 'GUEST' ? 'MISC.NO_WRITING_GUEST' : 'MISC.NO_WRITING_CROWDED') | translate }}</p>
    }
  `,
  styles: `
    p {
      margin: 0;
      font: var(--mat-sys-body-medium);
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoWriting {
  private readonly box = inject(BoxSyncService).value;

  protected readonly reason = computed(() => {
    const box = this.box();
    return box && noWriting(box);
  });
}
