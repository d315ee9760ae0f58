import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { mdiMessageTextOutline } from '@mdi/js';

import { Appdatasynch } from '../core/appdatasynch';
import { MESSAGES } from '../core/apps';
import { Drawing } from '../core/drawing';
import { VnMessagePanel } from '../messages/stream/vn-message-panel';
import { VnExplorerPanel } from '../navigation/explorer/vn-explorer-panel';
import { keptSignal } from '../session/kept-signal';
import { TranslatePipe } from '../startup/translate-pipe';
import { Translations } from '../startup/translations';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { VnDropArea } from '../ui/forms/vn-drop-area';
import { isWide } from '../ui/is-wide';
import { keepPlace } from '../ui/keep-place';
import { PageTitle } from '../ui/page-title';
import { say } from '../ui/say';
import { VnIcon } from '../ui/vn-icon';
import { AppOpening } from './app-opening';
import { VnAppDrawer } from './apps/vn-app-drawer';
import { VnAppList } from './apps/vn-app-list';
import { VnAppListRow } from './apps/vn-app-list-row';
import { VnAppTitle } from './apps/vn-app-title';
import { BoxDialogs } from './box-dialogs';
import { CreateDispatch } from './create-dispatch';
import { VnAppHeader } from './header/vn-app-header';
import { serveScreen } from './serve-screen';
import { TaskAddress } from './task-address';
import { VnAppPage } from './vn-app-page';

/** Frame of every app, with its page on one side and the messages on the other. */
@Component({
  selector: 'vn-layout',
  imports: [
    TranslatePipe,
    VnAppDrawer,
    VnAppHeader,
    VnAppList,
    VnAppListRow,
    VnAppPage,
    VnAppTitle,
    VnDropArea,
    VnExplorerPanel,
    VnIcon,
    VnMessagePanel,
  ],
  templateUrl: './vn-layout.html',
  styleUrl: './vn-layout.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.message-collapsed]': 'isMessageCollapsed()',
    '[class.message-fullscreen]': 'isFullscreen()',
    '[class.message-active]': 'messagesShown()',
  },
})
export class VnLayout {
  private readonly createDispatch = inject(CreateDispatch);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /** Query parameter. If 'true', a narrow window displays the messages instead of the app. */
  readonly message = input<string>();
  protected readonly messagesActive = computed(() => this.message() === 'true');

  private readonly appOpening = inject(AppOpening);
  private readonly page = this.appOpening.page;
  private readonly main = viewChild.required<ElementRef<HTMLElement>>('main');
  protected readonly isAwaited = this.appOpening.isAwaited;
  protected readonly isLeavingBox = this.appOpening.isLeavingBox;
  /**
   * Whether a narrow window displays the messages instead of the app. While the app has no page, its column is
   * displayed in any case, since it contains the progress or the failure.
   */
  protected readonly messagesShown = computed(
    () => this.messagesActive() && this.page.answer() !== undefined && !this.page.failure(),
  );
  /** Wide windows have an app bar, narrow ones a tab row. */
  protected readonly isWide = isWide();
  protected readonly isMessageCollapsed = keptSignal('messagesHidden', false);
  /** Whether the messages fill the window. Opening an app ends this. */
  protected readonly isFullscreen = linkedSignal({
    source: inject(Appdatasynch).value,
    computation: () => false,
  });
  /** Whether a dialog is open. Files can then be dropped into the dialog only. */
  protected readonly isDialogOpen = this.dialogBoxService.isOpen;
  protected readonly icon = mdiMessageTextOutline;

  /** Whether to render the messages and the drawers. The page is rendered first. */
  protected readonly hasSurroundings = signal(false);

  constructor() {
    void inject(Drawing).inTurn(() => this.hasSurroundings.set(true));
    inject(BoxDialogs);
    inject(TaskAddress);
    serveScreen();
    keepPlace(
      () => this.main().nativeElement,
      () => this.page.underWay(),
    );
    this.announceSwitch();
    this.host.addEventListener('click', (event) => this.holdBack(event), { capture: true });
    this.host.addEventListener('keydown', (event) => this.holdBack(event), { capture: true });
  }

  /** Tells screen readers when a narrow window shows the messages in place of the app, or the app again. */
  private announceSwitch(): void {
    const [pageTitle, translations] = [inject(PageTitle), inject(Translations)];
    let former = false;
    effect(() => {
      const isActive = this.messagesActive();
      // If another app is opening, it is announced when it is displayed.
      if (isActive !== former && !untracked(() => this.isWide() || this.page.underWay())) {
        if (isActive) {
          say(translations.get('PHRASE.LABEL_329'));
        } else {
          pageTitle.arrive();
        }
      }
      former = isActive;
    });
  }

  /**
   * Blocks clicks and keys in a page or box that the user is leaving: their effect would end up in the next one. The
   * attribute `inert` is set too late for that.
   */
  private holdBack(event: Event): void {
    const target = event.target as Element;
    const isLeaving =
      (this.page.underWay() && target.closest('main')) ||
      (this.isLeavingBox() && target.closest('vn-message-panel'));
    if (isLeaving) {
      event.stopImmediatePropagation();
      if (event.type === 'click') {
        event.preventDefault();
      }
    }
  }

  /**
   * Focuses the first visible element that matches the selector. Skip links use this to jump over the header, the apps
   * or a long page.
   */
  protected skipTo(selector: string): void {
    const columns = this.host.querySelectorAll<HTMLElement>(selector);
    [...columns].find((column) => column.offsetParent)?.focus();
  }

  protected toggleMessageView(): void {
    this.isMessageCollapsed.update((collapsed) => !collapsed);
    this.isFullscreen.set(false);
    // The pressed button, which hides or shows the messages, has disappeared. Focus the messages if they are visible
    // now, otherwise the button that shows them again.
    afterNextRender(() => this.skipTo('.main-right, .show-messages'), { injector: this.injector });
  }

  protected writeWith(files: readonly File[]): void {
    void this.createDispatch.statusCreate(MESSAGES, { files });
  }
}
