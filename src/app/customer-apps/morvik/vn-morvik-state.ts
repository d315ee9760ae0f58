import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiCancel, mdiCheck, mdiCheckCircle, mdiClose } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import { VnIcon } from '../../ui/vn-icon';

interface Mark {
  readonly icon: string;
  readonly text: TextKey;
  readonly colour?: 'green' | 'red';
}

/** Whether somebody has verified it, and whether the management system has it. */
@Component({
  selector: 'vn-morvik-state',
  imports: [TranslatePipe, VnIcon],
  template: `
    @for (mark of marks(); track mark.text) {
      <span [class]="mark.colour" [title]="mark.text | translate">
        <vn-icon [path]="mark.icon" />
        <span class="vn-unseen">{{ mark.text | translate }}</span>
      </span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      gap: 0.25rem;
      vertical-align: middle;
    }

    span {
      display: inline-flex;
      color: var(--mat-sys-on-surface-variant);
    }

    // No heavier than the figures beside it.
    vn-icon {
      width: 1.25rem;
      height: 1.25rem;
    }

    .green {
      color: var(--vn-file-green);
    }

    .red {
      color: var(--mat-sys-error);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikState {
  /** Absent: nothing is said of it. */
  readonly verified = input<boolean>();
  /** The same. */
  readonly synced = input<boolean>();

  protected readonly marks = computed(() => {
    const verified: Mark = this.verified()
      ? { icon: mdiCheck, text: 'MORVIK.PHRASE.LABEL_50', colour: 'green' }
      : { icon: mdiClose, text: 'MORVIK.UNVERIFIED', colour: 'red' };
    const synced: Mark = this.synced()
      ? { icon: mdiCheckCircle, text: 'MORVIK.PHRASE.LABEL_14', colour: 'green' }
      : { icon: mdiCancel, text: 'MORVIK.PHRASE.LABEL_15' };
    return [
      ...(this.verified() === undefined ? [] : [verified]),
      ...(this.synced() === undefined ? [] : [synced]),
    ];
  });
}
