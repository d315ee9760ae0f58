import { OverlayContainer } from '@angular/cdk/overlay';
import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  mdiChevronLeft,
  mdiChevronRight,
  mdiDownload,
  mdiFullscreen,
  mdiFullscreenExit,
  mdiInformationOutline,
  mdiOpenInNew,
} from '@mdi/js';

import type { ViewerRequest } from '../../core/broadcaster';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { sameId } from '../../core/ids';
import { MessageSyncService } from '../../core/message-sync-service';
import { webAddress } from '../../core/web-address';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { DialogOverlays } from '../../ui/dialogs/dialog-overlays';
import { VisibleWindow } from '../../ui/dialogs/visible-window';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { ItemDownloads, fileOf } from '../items/item-downloads';
import { Viewing } from './viewing';
import { VnItemDetails } from './vn-item-details';
import { VnViewedMessage } from './vn-viewed-message';

/** What is said of something that has neither a title nor a place. */
const unnamed: Partial<Record<ViewerRequest['type'], TextKey>> = {
  'forge-viewer': 'MISC.MODEL',
  list: 'MISC.UNTITLED',
};

/** Shows what came with a message in full, one thing at a time, with the message beside it. */
@Component({
  selector: 'vn-image-display',
  imports: [
    CapitalPipe,
    NgComponentOutlet,
    TranslatePipe,
    VnDialog,
    VnIcon,
    VnItemDetails,
    VnLoading,
    VnViewedMessage,
  ],
  providers: [Viewing, { provide: OverlayContainer, useClass: DialogOverlays }],
  templateUrl: './vn-image-display.html',
  styleUrl: './vn-image-display.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.wide]': 'viewing.isWide()',
    '[class.full]': 'viewing.isFull()',
    '[class.alone]': 'viewing.isAlone()',
    '(document:keydown.arrowleft)': 'stepByKey($event, -1)',
    '(document:keydown.arrowright)': 'stepByKey($event, 1)',
  },
})
export class VnImageDisplay implements OnInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly translations = inject(Translations);

  readonly request = input.required<ViewerRequest>();
  readonly closed = output<unknown>();

  private readonly dialog = viewChild.required<VnDialog<unknown>>('dialog');
  private readonly opener = viewChild<ElementRef<HTMLElement>>('opener');
  protected readonly details = viewChild(VnItemDetails);

  protected readonly downloads = inject(ItemDownloads);
  protected readonly fileOf = fileOf;
  protected readonly viewing = inject(Viewing);
  /** What is looked at has a title and a description. A note shows its own. */
  protected readonly isDescribed = computed(
    () => this.viewing.current() !== undefined && this.request().type !== 'note',
  );
  protected readonly hasDetails = signal(false);
  /** Beside the item, while its message is on its way or there. */
  protected readonly hasMessage = computed(
    () => !this.viewing.isAlone() && (this.viewing.message() !== undefined || this.viewing.area.underWay()),
  );
  /** Of a picture that stands alone: it opens in a window that knows nothing of this one. */
  protected readonly address = computed(() => {
    const item = this.viewing.current();
    // Films of other hosts have that of a still there.
    return this.viewing.isAlone() && item && fileOf(item) ? webAddress(item.res_link) : undefined;
  });
  protected readonly isEditing = computed(() => this.details()?.isEditing() ?? false);
  protected readonly title = computed(() => {
    const item = this.viewing.current();
    const { type } = this.request();
    // Notes and tasks have their title on their own sheet.
    const named = type === 'note' ? '' : item?.title || item?.filename;
    const key = unnamed[type];
    return named || this.viewing.message()?.objname || (key ? this.translations.get(key) : '');
  });
  protected readonly icons = {
    details: mdiInformationOutline,
    download: mdiDownload,
    endFull: mdiFullscreenExit,
    full: mdiFullscreen,
    newTab: mdiOpenInNew,
    next: mdiChevronRight,
    previous: mdiChevronLeft,
  };

  constructor() {
    inject(MessageSyncService)
      .on('messageDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => {
        if (sameId(id, this.viewing.message()?.id)) {
          this.dialog().close();
        }
      });
    inject(ContentSynchronizer)
      .on('itemDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe((item) => {
        if (!this.viewing.leaveOut(item)) {
          this.dialog().close();
        }
      });
    const visible = inject(VisibleWindow).value;
    const height = computed(() => visible().height);
    afterRenderEffect(() => {
      // A phone's keyboard takes the room of what is being written.
      if (height()) {
        this.host.querySelector('input:focus, textarea:focus')?.scrollIntoView({ block: 'center' });
      }
    });
  }

  ngOnInit(): void {
    this.viewing.show(this.request());
  }

  protected closeDetails(): void {
    this.hasDetails.set(false);
    this.opener()?.nativeElement.focus();
  }

  /** Also when a button took the focus with it, and nothing has it. */
  protected stepByKey(event: Event, by: 1 | -1): void {
    const target = event.target as Element;
    const isHere = target === document.body || this.host.contains(target);
    const isTyping = target.closest('input, textarea, video, [contenteditable], [role=menu]');
    if (isHere && !isTyping && !this.isEditing() && this.viewing.items().length > 1) {
      event.preventDefault();
      this.viewing.step(by);
    }
  }
}
