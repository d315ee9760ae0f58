import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiAlertCircleOutline, mdiCancel, mdiCheck, mdiCheckCircle } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import { VnIcon } from '../../ui/vn-icon';

interface Mark {
  readonly icon: string;
  readonly text: TextKey;
  readonly colour?: 'green' | 'red';
  /**
   * Whether `text` is too long for a column. Wide tables show it only as a tooltip of the icon, narrow ones beside the
   * icon.
   */
  readonly isLong?: boolean;
}

/** Shows whether jobs or hours were verified, and whether the management system has received them. */
@Component({
  selector: 'vn-morvik-state',
  imports: [TranslatePipe, VnIcon],
  template: `
    @for (mark of marks(); track mark.text) {
      <span [class]="mark.colour" [title]="mark.text | translate">
        <vn-icon [path]="mark.icon" />
        <span [class.meaning]="mark.isLong">{{ mark.text | translate }}</span>
      </span>
    }
  `,
  styleUrls: ['../../ui/table/meaning.scss', './vn-morvik-state.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikState {
  /** Selects the icon for "verified" or "not verified". `undefined` shows neither. */
  readonly verified = input<boolean>();
  /** Selects the icon for "received by the management system" or "not received". `undefined` shows neither. */
  readonly synced = input<boolean>();

  protected readonly marks = computed(() => {
    const verified: Mark = this.verified()
      ? { icon: mdiCheck, text: 'MORVIK.PHRASE.LABEL_50', colour: 'green' }
      : { icon: mdiAlertCircleOutline, text: 'MORVIK.UNVERIFIED', colour: 'red' };
    const synced: Mark = this.synced()
      ? { icon: mdiCheckCircle, text: 'MORVIK.PHRASE.LABEL_14', colour: 'green', isLong: true }
      : { icon: mdiCancel, text: 'MORVIK.PHRASE.LABEL_15', isLong: true };
    return [
      ...(this.verified() === undefined ? [] : [verified]),
      ...(this.synced() === undefined ? [] : [synced]),
    ];
  });
}
