import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { mdiArrowCollapse, mdiArrowExpand, mdiArrowLeft, mdiChevronDoubleRight } from '@mdi/js';

import { followBox } from '../../core/follow-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnMessage } from '../../ui/message/vn-message';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnMessageList } from './vn-message-list';

/** The column beside every app: what people write in the open box, or one message with all its replies. */
@Component({
  selector: 'vn-message-panel',
  imports: [CapitalPipe, TranslatePipe, VnIcon, VnMessage, VnMessageList],
  templateUrl: './vn-message-panel.html',
  styleUrl: './vn-message-panel.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'complementary', 'aria-labelledby': 'vn-message-panel-title' },
})
export class VnMessagePanel {
  private readonly injector = inject(Injector);

  readonly fullscreen = model.required<boolean>();
  readonly collapsed = output();

  private readonly list = viewChild.required(VnMessageList);
  private readonly back = viewChild<ElementRef<HTMLElement>>('back');
  private readonly openedId = signal<string | undefined>(undefined);
  private opener: Element | null = null;

  /** As the list holds it: gone from there, it is gone here too. */
  protected readonly single = computed(() => {
    const id = this.openedId();
    return id === undefined
      ? undefined
      : this.list()
          .messages()
          .find((message) => message.id === id);
  });

  protected readonly icons = {
    back: mdiArrowLeft,
    collapse: mdiChevronDoubleRight,
    fullscreen: mdiArrowExpand,
    endFullscreen: mdiArrowCollapse,
  };

  constructor() {
    followBox(() => this.openedId.set(undefined));
  }

  protected open(id: string): void {
    this.opener = document.activeElement;
    this.openedId.set(id);
    this.afterDrawing(() => this.back()?.nativeElement.focus());
  }

  protected close(): void {
    this.openedId.set(undefined);
    this.afterDrawing(() => (this.opener as HTMLElement | null)?.focus({ preventScroll: true }));
  }

  private afterDrawing(move: () => void): void {
    afterNextRender(move, { injector: this.injector });
  }
}
