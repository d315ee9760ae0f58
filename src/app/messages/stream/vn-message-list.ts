import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  effect,
  inject,
  output,
  viewChild,
} from '@angular/core';
import { mdiImageOutline, mdiPaperclip, mdiPencilOutline } from '@mdi/js';

import type { Message } from '../../../contract/messages';
import { followBox } from '../../core/follow-box';
import type { CreateData } from '../../core/create-data';
import { TranslatePipe } from '../../startup/translate-pipe';
import { MessageStream } from '../../stores/message-stream';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnMoreMessages } from '../../ui/message/vn-more-messages';
import { VnIcon } from '../../ui/vn-icon';
import { News } from './news';
import { SeenMarking } from './seen-marking';
import { VnMessageRows } from './vn-message-rows';

/** A page that has just opened is not read yet. */
const FIRST_LOOK = 1000;

/** The messages of the open box and of all below it: at the user's own level, of every box. */
@Component({
  selector: 'vn-message-list',
  imports: [TranslatePipe, VnIcon, VnMessageRows, VnMoreMessages],
  templateUrl: './vn-message-list.html',
  styleUrl: './vn-message-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageList {
  private readonly dialogBoxService = inject(DialogBoxService);

  /** The message that is to be shown alone. */
  readonly opened = output<Message>();

  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly banner = viewChild<ElementRef<HTMLElement>>('banner');
  protected readonly rows = viewChild(VnMessageRows);

  protected readonly stream = new MessageStream();
  /** As far as they have come. */
  readonly messages = this.stream.rows;
  protected readonly news = new News(this.stream, this.rows);
  private readonly seenMarking = new SeenMarking(() =>
    this.stream.rows().slice(0, this.rows()?.passed() ?? 0),
  );

  protected readonly icons = {
    file: mdiPaperclip,
    picture: mdiImageOutline,
    write: mdiPencilOutline,
  };

  constructor() {
    afterNextRender(() => this.seenMarking.watch(this.scroller().nativeElement));
    effect(() => {
      this.stream.rows();
      this.seenMarking.look(FIRST_LOOK);
    });
    effect(() => {
      // It fades: whoever pressed it goes on with what it has brought.
      if (this.news.isOver() && this.banner()?.nativeElement === document.activeElement) {
        this.rows()?.focus(0);
      }
    });
    followBox((objid) => {
      this.news.clear();
      if (objid === undefined) {
        this.stream.clear();
      } else {
        this.stream.open({ id: objid });
      }
    });
  }

  protected write(tab?: CreateData['tab']): void {
    void this.dialogBoxService.open(
      () => import('../composer/vn-message-compose').then((m) => m.VnMessageCompose),
      { data: { tab } },
    );
  }
}
