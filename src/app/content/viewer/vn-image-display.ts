import { OverlayContainer } from '@angular/cdk/overlay';
import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  afterRenderEffect,
  computed,
  effect,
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
import { MessageSyncService } from '../../core/message-sync-service';
import { webAddress } from '../../core/web-address';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { ProtectedFiles } from '../../ui/attachments/protected-files';
import { DialogOverlays } from '../../ui/dialogs/dialog-overlays';
import { UnsavedInput } from '../../ui/dialogs/unsaved-input';
import { VisibleWindow } from '../../ui/dialogs/visible-window';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { say } from '../../ui/say';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { ItemDownloads, fileOf } from '../items/item-downloads';
import { Viewing } from './viewing';
import { VnItemDetails } from './vn-item-details';
import { VnViewedMessage } from './vn-viewed-message';

/** Headings for items without a title, if the name of their box isn't known either. */
const fallbackHeadings: Partial<Record<ViewerRequest['type'], TextKey>> = {
  'forge-viewer': 'MISC.MODEL',
  list: 'MISC.UNTITLED',
};

/** Viewer for the attachments of a message. It shows one at a time, with the message beside it. */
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
  protected readonly protectedFiles = inject(ProtectedFiles);
  protected readonly fileOf = fileOf;
  protected readonly viewing = inject(Viewing);
  /** Whether there is a "Details" button, which opens title and description. A note shows both itself. */
  protected readonly isDescribed = computed(
    () => this.viewing.current() !== undefined && this.request().type !== 'note',
  );
  protected readonly hasDetails = signal(false);
  /** Whether there is a message beside the item, or one is still loading. A task is mostly loaded without its message. */
  protected readonly hasMessage = computed(() => {
    const isLoading = this.viewing.area.underWay() && this.request().type !== 'task';
    return !this.viewing.isAlone() && (this.viewing.message() !== undefined || isLoading);
  });
  /** URL for opening a picture in a new tab. Absent if the item is shown with its message. */
  protected readonly address = computed(() => {
    const item = this.viewing.current();
    // `fileOf` excludes videos of other hosts, whose `res_link` is only a still image.
    return this.viewing.isAlone() && item && fileOf(item) ? webAddress(item.res_link) : undefined;
  });
  protected readonly isEditing = computed(() => this.details()?.isEditing() ?? false);
  protected readonly itemTitle = computed(() => {
    const item = this.viewing.current();
    return this.viewing.task()?.task.title || item?.title || item?.filename;
  });
  protected readonly title = computed((): string => {
    const item = this.viewing.current();
    const { type } = this.request();
    // The view of a note contains its title, so the heading is the name of the box. Only screen readers get both.
    const title = type === 'note' ? '' : item?.title || item?.filename;
    const key = this.viewing.task() ? 'MISC.TASK_DETAIL' : fallbackHeadings[type];
    return title || this.viewing.message()?.objname || (key ? this.translations.get(key) : '');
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
        if (id === this.viewing.message()?.id) {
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
    let before: string | undefined;
    effect(() => {
      const title = this.title();
      // While the item was loading, the dialog had no name that screen readers could read.
      if (before === '' && title) {
        say(this.itemTitle() || title);
      }
      before = title;
    });
    const unsavedInput = inject(UnsavedInput);
    effect((onCleanup) => {
      // The user may still be writing a reply, or changing the title.
      if (this.viewing.isGone() && !unsavedInput.isUnderWay()) {
        // Closing destroys this component, which isn't possible while one of its effects is running.
        const closing = setTimeout(() => this.dialog().close());
        onCleanup(() => clearTimeout(closing));
      }
    });
    const visible = inject(VisibleWindow).value;
    const height = computed(() => visible().height);
    afterRenderEffect(() => {
      // Scroll to the focused field when the keyboard of a phone covers a part of the window.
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

  /** Arrow keys change the item, even if the page has no focused element: a clicked button may have disappeared. */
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
