import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuItem } from '@angular/material/menu';
import { RouterLink } from '@angular/router';
import { mdiApps, mdiDotsHorizontal } from '@mdi/js';

import { appAddress } from '../../core/app-address';
import { AppNamePipe } from '../../core/app-name-pipe';
import { BoxDialogRequest, Broadcaster } from '../../core/broadcaster';
import { hasCreatePermission } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxApps } from '../../stores/box-apps';
import type { BoxRow } from '../../stores/boxes-synchronizer';
import { VnOptionsMenu } from '../lists/vn-options-menu';
import { AboutPipe } from '../text/about-pipe';
import { VnAvatar } from '../vn-avatar';
import { VnIcon } from '../vn-icon';
import { VnMenuButton } from '../vn-menu-button';

/** Tile or row of an Oxel or context in a list. The whole card is a link to the box, except for its menus. */
@Component({
  selector: 'vn-box-card',
  imports: [
    AboutPipe,
    AppNamePipe,
    MatMenu,
    MatMenuItem,
    RouterLink,
    TranslatePipe,
    VnAvatar,
    VnIcon,
    VnMenuButton,
    VnOptionsMenu,
  ],
  templateUrl: './vn-box-card.html',
  styleUrl: './vn-box-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.row]': 'isRow()', '[class.chosen]': 'isChosen()' },
})
export class VnBoxCard {
  private readonly boxApps = inject(BoxApps);
  private readonly broadcaster = inject(Broadcaster);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly box = input.required<BoxRow>();
  readonly isRow = input(false);
  /** Whether to show where the box is. Unnecessary if all boxes of the list are in the same place. */
  readonly hasWhere = input(true);
  /** URL segment of the app that opens in the box. Default: the home page of the box. */
  readonly app = input<string>();
  /**
   * Whether the page shows a preview of this box. The first tap on a card chooses the box for the preview, the next one
   * opens the box. Absent on pages without a preview.
   */
  readonly isChosen = input<boolean>();
  readonly chosen = output();

  protected readonly appsMenu = viewChild<MatMenu>('appsMenu');
  protected readonly address = computed(() => appAddress(this.box().id, this.app()));
  protected readonly home = computed(() => appAddress(this.box().id));
  protected readonly where = computed(() => {
    const box = this.box();
    if (!this.hasWhere()) {
      return undefined;
    }
    return box.placetype === 'place' ? box.groupname : box.parentname;
  });
  protected readonly appsTitle = computed(() =>
    this.box().placetype === 'place' ? 'PHRASE.LABEL_354' : 'PHRASE.LABEL_355',
  );
  protected readonly mayArrange = computed(() => hasCreatePermission(this.box()));
  protected readonly links = computed(() => {
    const { basic, content, extra } = this.boxApps.of(this.box());
    return [...basic, ...content, ...extra].map((app) => ({
      app,
      address: appAddress(this.box().id, app.uri),
    }));
  });
  protected readonly icons = {
    apps: mdiApps,
    others: mdiDotsHorizontal,
  };

  constructor() {
    // Handle the click before `RouterLink` opens the box.
    this.element.addEventListener('click', (event) => this.chooseFirst(event), { capture: true });
  }

  protected ask(dialog: BoxDialogRequest['dialog']): void {
    this.broadcaster.broadcast('BOX_DIALOG', { dialog, box: this.box() });
  }

  /**
   * Chooses the box on the first click. Activation by keyboard and clicks that open a new tab follow the link instead.
   */
  private chooseFirst(event: MouseEvent): void {
    const isTap = event.detail > 0 && !event.ctrlKey && !event.metaKey && !event.shiftKey && !event.altKey;
    if (isTap && this.isChosen() === false && (event.target as Element).closest('.names')) {
      event.preventDefault();
      event.stopPropagation();
      this.chosen.emit();
    }
  }
}
