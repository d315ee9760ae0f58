import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { RequestFailure } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { focusBeside } from '../focus-beside';
import { close } from '../icons';
import { VnIcon } from '../vn-icon';

/** A file on its way to where it is wanted: how far it is, or why it did not arrive. Its picture stands inside. */
@Component({
  selector: 'vn-upload-row',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-upload-row.html',
  styleUrl: './vn-upload-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUploadRow {
  readonly name = input.required<string>();
  readonly failure = input<RequestFailure>();
  /** In hundredths. Absent when it has arrived, and nothing else is to be said of it. */
  readonly progress = input<number>();
  /** What is being done, where the figure alone does not tell. */
  readonly state = input('');
  readonly canBeRemoved = input(true);
  readonly retried = output();
  readonly removed = output();

  protected readonly cross = close;

  /** The button is gone while it goes on. */
  protected retry(button: Element): void {
    const goOn = focusBeside(button);
    this.retried.emit();
    void goOn();
  }
}
