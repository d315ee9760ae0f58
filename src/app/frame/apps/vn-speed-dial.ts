/*
 * Lists what the open app lets the user create and passes the chosen entry to `CreateDispatch`,
 * which opens the dialog. The entries, the refusal and the visibility of the button are computed
 * from the open app, box and page, so they follow navigation without being reset. The menu is a
 * popover: the browser opens it, while `fold` closes it after a choice, when the focus moves
 * elsewhere or when `outlived` emits.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mdiPlus } from '@mdi/js';

import { Appdatasynch } from '../../core/appdatasynch';
import { MESSAGES } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { CreatePermission } from '../../core/create-permission';
import type { Creation } from '../../core/creations';
import { OpenPage } from '../../core/open-page';
import { WidgetMetadataService } from '../../core/widget-metadata-service';
import { TranslatePipe } from '../../startup/translate-pipe';
import { closePopover } from '../../ui/close-popover';
import { isWide } from '../../ui/is-wide';
import { outlived } from '../../ui/outlived';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { AppOpening } from '../app-opening';
import { CreateDispatch } from '../create-dispatch';
import { VnAppItem } from './vn-app-item';

/** The "+" button of the app bar and the tab row, with a menu of what can be created in the open app. */
@Component({
  selector: 'vn-speed-dial',
  imports: [CapitalPipe, TranslatePipe, VnAppItem, VnIcon],
  templateUrl: './vn-speed-dial.html',
  styleUrl: './vn-speed-dial.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[hidden]': 'isNeedless()',
    '[inert]': 'isAwaited()',
    '(document:focusin)': 'foldBehind($event)',
  },
})
export class VnSpeedDial {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly appOpening = inject(AppOpening);
  private readonly createPermission = inject(CreatePermission);
  private readonly createDispatch = inject(CreateDispatch);
  private readonly openPage = inject(OpenPage);
  private readonly widgetMetadataService = inject(WidgetMetadataService);
  private readonly appdatasynch = inject(Appdatasynch);

  /**
   * Both queries yield `undefined` until the view has rendered these elements, hence the optional
   * chaining where they are read.
   */
  private readonly opener = viewChild<ElementRef<HTMLElement>>('opener');
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');

  protected readonly isAwaited = this.appOpening.isAwaited;
  protected readonly isWide = isWide();
  protected readonly isOpen = signal(false);
  protected readonly plus = mdiPlus;

  private readonly app = computed(() => this.appdatasynch.value()?.app);
  private readonly box = inject(BoxSyncService).value;
  /** Menu items, none while no app is open. */
  protected readonly entries = computed(() => {
    // An open app is not enough: without an open box the list is empty too.
    const app = this.app();
    return app && this.box() ? this.widgetMetadataService.getSpeedDailApps(app.id, this.openPage.tab()) : [];
  });
  /**
   * Hides the button only once it is certain that there is nothing to create: no entries, and
   * either an app is open or its page has failed to load. While neither is the case, the button
   * stays visible, so it doesn't vanish and return during loading.
   */
  protected readonly isNeedless = computed(
    () => this.entries().length === 0 && !!(this.app() ?? this.appOpening.page.failure()),
  );

  /**
   * Reason why the user may not create anything here, `undefined` for apps that don't require the
   * permission.
   */
  protected readonly refusal = computed(() =>
    this.app()?.needsCreatePermission ? this.createPermission.refusal() : undefined,
  );

  /**
   * `takeUntilDestroyed` without an argument needs an injection context, so this subscription has
   * to be set up in the constructor.
   */
  constructor() {
    outlived()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.fold());
  }

  /**
   * Messages stay enabled even if there is a refusal, which blocks the other entries.
   */
  protected isDisabled({ id }: Creation): boolean {
    return id !== MESSAGES && !!this.refusal();
  }

  protected create({ id }: Creation): void {
    // Focus the "+" button, since the pressed menu item disappears. The dialog returns the focus there when it closes.
    this.opener()?.nativeElement.focus();
    // Explicit, because the "+" button is inside this component, so `foldBehind` ignores the focus
    // that has just moved there.
    this.fold();
    void this.createDispatch.statusCreate(id);
  }

  /**
   * Closes the menu when the keyboard focus leaves it. The browser itself only reacts to Escape and to clicks outside.
   */
  protected foldBehind({ target }: Event): void {
    if (!this.element.contains(target as Node)) {
      this.fold();
    }
  }

  private fold(): void {
    closePopover(this.panel()?.nativeElement);
  }
}
