import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { BoxSyncService } from '../core/box-sync-service';
import { OpenBox, noWriting } from '../core/open-box';
import { TranslatePipe } from '../startup/translate-pipe';

/** Explains why the user can't add anything to a box. Empty if the user can. */
@Component({
  selector: 'vn-no-writing',
  imports: [TranslatePipe],
  template: `
    @if (reason(); as reason) {
      <p>{{ (reason === 'GUEST' ? 'MISC.NO_WRITING_GUEST' : 'MISC.NO_WRITING_CROWDED') | translate }}</p>
    }
  `,
  styles: `
    :host(:empty) {
      display: none;
    }

    p {
      margin: 0;
      font: var(--mat-sys-body-medium);
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoWriting {
  private readonly openBox = inject(BoxSyncService).value;

  /** The box to which the user wants to add something. Default: the open box. */
  readonly box = input<Partial<OpenBox>>();

  protected readonly reason = computed(() => {
    const box = this.box() ?? this.openBox();
    return box && noWriting(box);
  });
}
