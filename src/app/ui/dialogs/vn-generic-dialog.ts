import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { information } from '../icons';
import { VnIcon } from '../vn-icon';
import { VnDialog } from './vn-dialog';

export interface GenericDialogData {
  /** Plain text, never interpreted as HTML. */
  message: string;
  title: string;
  hideCancel?: boolean;
  cancelLabel?: string;
  okLabel?: string;
  buttonAlign?: 'start' | 'center' | 'end';
  showIcon?: boolean;
  /** Whether "OK" deletes something. It then has the warning colour, and counts as final. */
  destructive?: boolean;
  /** Whether "OK" can't be undone. The focus then starts on the cancel button, so that a second Enter does no harm. */
  isFinal?: boolean;
}

/** `true` for "OK", `''` for "Cancel", `undefined` if the user dismissed the dialog. */
export type GenericDialogResult = true | '' | undefined;

@Component({
  selector: 'vn-generic-dialog',
  imports: [TranslatePipe, VnDialog, VnIcon],
  templateUrl: './vn-generic-dialog.html',
  styleUrl: './vn-generic-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGenericDialog {
  readonly data = input.required<GenericDialogData>();
  readonly closed = output<GenericDialogResult>();

  protected readonly isFinal = computed(() => this.data().isFinal || this.data().destructive);
  protected readonly information = information;
}
