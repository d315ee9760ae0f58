import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { mdiMessageTextOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import type { MessageStream } from '../../stores/message-stream';
import { VnEmpty } from '../lists/vn-empty';
import { VnLoading } from '../vn-loading';

/** Stands below messages, and leads to the older ones. Where there are none at all, it says so. */
@Component({
  selector: 'vn-more-messages',
  imports: [TranslatePipe, VnEmpty, VnLoading],
  templateUrl: './vn-more-messages.html',
  styleUrl: './vn-more-messages.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMoreMessages {
  readonly stream = input.required<MessageStream>();
  /** Older ones have come: the first of them stands at this place. */
  readonly grown = output<number>();

  protected readonly icon = mdiMessageTextOutline;

  protected async more(): Promise<void> {
    const { length } = this.stream().rows();
    await this.stream().more();
    if (this.stream().rows().length > length) {
      this.grown.emit(length);
    }
  }
}
