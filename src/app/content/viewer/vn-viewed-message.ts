import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  inject,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiArrowLeft } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnMessage } from '../../ui/message/vn-message';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { Viewing } from './viewing';

/** Of the replies to a message, until all are asked for. */
const SHOWN_REPLIES = 6;

/** The message that brought what is looked at. */
@Component({
  selector: 'vn-viewed-message',
  imports: [CapitalPipe, TranslatePipe, VnIcon, VnMessage],
  templateUrl: './vn-viewed-message.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnViewedMessage {
  private readonly injector = inject(Injector);

  /** A link of the message led elsewhere. */
  readonly left = output();

  private readonly back = viewChild<ElementRef<HTMLElement>>('back');
  private readonly card = viewChild(VnMessage, { read: ElementRef });

  protected readonly viewing = inject(Viewing);
  /** All replies are shown. */
  protected readonly isWhole = signal(false);
  protected readonly shownReplies = SHOWN_REPLIES;
  protected readonly arrow = mdiArrowLeft;

  /** With the button that was used, its focus is gone. */
  protected showWhole(isWhole: boolean): void {
    this.isWhole.set(isWhole);
    afterNextRender(() => (this.back() ?? this.card())?.nativeElement.focus(), { injector: this.injector });
  }
}
