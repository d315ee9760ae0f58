import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
  viewChildren,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiChevronRight } from '@mdi/js';

import type { Box } from '../../../contract/boxes';
import { appAddress } from '../../core/app-address';
import { AppNamePipe } from '../../core/app-name-pipe';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxApps } from '../../stores/box-apps';
import type { AnyBox } from '../../stores/box-levels';
import { MessageStream } from '../../stores/message-stream';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { ReplySynchronizer } from '../../ui/message/reply-synchronizer';
import { READING_TIME, SeenMarking } from '../../ui/message/seen-marking';
import { VnMessage } from '../../ui/message/vn-message';
import { VnMoreMessages } from '../../ui/message/vn-more-messages';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';

/** The latest messages in a box, and links to its apps. */
@Component({
  selector: 'vn-navigation-preview',
  imports: [AppNamePipe, RouterLink, TranslatePipe, VnIcon, VnLoading, VnMessage, VnMoreMessages],
  templateUrl: './vn-navigation-preview.html',
  styleUrl: './vn-navigation-preview.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNavigationPreview {
  private readonly boxApps = inject(BoxApps);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly plcsExplSrv = inject(PlcsExplSrv);
  private readonly replies = inject(ReplySynchronizer);

  /** Path from the Oxel to the box. */
  readonly path = input.required<readonly AnyBox[]>();
  /** Emits a box in the path when the user clicks it. */
  readonly chosen = output<AnyBox>();
  /** Emits when the user follows a link into the box. */
  readonly left = output();

  protected readonly id = computed(() => this.path().at(-1)!.id);
  protected readonly box = new Loading<Box>();
  protected readonly apps = computed(() => {
    const box = this.box.answer();
    return box && this.boxApps.of(box);
  });
  protected readonly stream = new MessageStream(undefined, (rows) => this.replies.loadAhead(rows));
  /** Id of the message whose replies are all shown. */
  protected readonly whole = linkedSignal<number | string, string | undefined>({
    source: this.id,
    computation: () => undefined,
  });
  private readonly rows = viewChildren<ElementRef<HTMLElement>>('row');
  private readonly seenMarking = new SeenMarking(() => {
    const end = this.host.getBoundingClientRect().bottom;
    // On phones the preview is hidden and all its sizes are 0, so that no message counts as seen.
    const passed = this.rows().filter(({ nativeElement: row }) => row.getBoundingClientRect().bottom < end);
    return this.stream.rows().slice(0, passed.length);
  });
  protected readonly next = mdiChevronRight;

  constructor() {
    afterNextRender(() => this.seenMarking.watch(this.host));
    effect(() => {
      this.stream.rows();
      this.seenMarking.look(READING_TIME);
    });
    effect(() => {
      const id = this.id();
      untracked(() => {
        this.box.clear();
        void this.box.ask(() => this.plcsExplSrv.getBox(id));
        this.stream.open({ id });
      });
    });
  }

  protected address(uri: string): (string | number)[] {
    return appAddress(this.id(), uri);
  }
}
