import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { information } from '../icons';
import { VnIcon } from '../vn-icon';
import { VnDialog } from './vn-dialog';

export interface GenericDialogData {
  /** Shown as text, never as markup. */
  message: string;
  title: string;
  hideCancel?: boolean;
  cancelLabel?: string;
  okLabel?: string;
  buttonAlign?: 'start' | 'center' | 'end';
  showIcon?: boolean;
  /** Something is lost with OK: the focus begins on the way out. */
  destructive?: boolean;
}

/** True for OK, an empty text for Cancel, nothing when it was dismissed. */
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

  protected readonly information = information;
}
