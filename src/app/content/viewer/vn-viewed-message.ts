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

/** Number of replies shown until the user asks for all. */
const SHOWN_REPLIES = 6;

/** The message that brought the current item. */
@Component({
  selector: 'vn-viewed-message',
  imports: [CapitalPipe, TranslatePipe, VnIcon, VnMessage],
  templateUrl: './vn-viewed-message.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnViewedMessage {
  private readonly injector = inject(Injector);

  /** Emits when a link of the message has opened another page. */
  readonly left = output();

  private readonly back = viewChild<ElementRef<HTMLElement>>('back');
  private readonly card = viewChild(VnMessage, { read: ElementRef });

  protected readonly viewing = inject(Viewing);
  /** Whether all replies are shown. */
  protected readonly isWhole = signal(false);
  protected readonly shownReplies = SHOWN_REPLIES;
  protected readonly arrow = mdiArrowLeft;

  /**
   * Shows all replies or only the latest. The clicked button disappears, so the focus moves to "Back" or to the
   * message.
   */
  protected showWhole(isWhole: boolean): void {
    this.isWhole.set(isWhole);
    afterNextRender(() => (this.back() ?? this.card())?.nativeElement.focus(), { injector: this.injector });
  }
}
