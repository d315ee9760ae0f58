import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { focusBeside } from '../focus-beside';
import { close } from '../icons';
import { VnIcon } from '../vn-icon';

/** Row for a file with the progress or failure of its upload. The projected content is a picture or icon. */
@Component({
  selector: 'vn-upload-row',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-upload-row.html',
  styleUrl: './vn-upload-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUploadRow {
  readonly name = input.required<string>();
  /** Why the file couldn't be uploaded. */
  readonly failure = input<string>();
  /** Percentage that has been uploaded. Absent if no upload is running. */
  readonly progress = input<number>();
  /** Text beside the progress bar, such as "Submitting...". By default, it is the percentage. */
  readonly state = input('');
  readonly canBeRemoved = input(true);
  readonly retried = output();
  readonly removed = output();

  protected readonly cross = close;

  /** Retries the upload. This removes the button, so the focus moves to the element beside it. */
  protected retry(button: Element): void {
    const restoreFocus = focusBeside(button);
    this.retried.emit();
    void restoreFocus();
  }
}
