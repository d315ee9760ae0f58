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
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxApps } from '../../stores/box-apps';
import type { BoxRow } from '../../stores/boxes-synchronizer';
import { VnOptionsMenu } from '../lists/vn-options-menu';
import { VnAvatar } from '../vn-avatar';
import { VnIcon } from '../vn-icon';
import { VnMenuButton } from '../vn-menu-button';

/** An Oxel or a context in a list, as a tile or as a row. All of it leads into the box, but for its menus. */
@Component({
  selector: 'vn-box-card',
  imports: [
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
  /** Where all cards around it lie in the same box, to say so of each tells nothing. */
  readonly hasWhere = input(true);
  /** The word of the app that opens in the box; its home, unless it is told otherwise. */
  readonly app = input<string>();
  /** Where the page shows what is in one of its boxes: whether in this one. A tap chooses it, the next opens it. */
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
    // Ahead of the link, which would leave the page.
    this.element.addEventListener('click', (event) => this.chooseFirst(event), { capture: true });
  }

  protected ask(dialog: BoxDialogRequest['dialog']): void {
    this.broadcaster.broadcast('BOX_DIALOG', { dialog, box: this.box(), card: this.element });
  }

  /** Who uses the keyboard, or wants another tab, means the link itself. */
  private chooseFirst(event: MouseEvent): void {
    const isTap = event.detail > 0 && !event.ctrlKey && !event.metaKey && !event.shiftKey && !event.altKey;
    if (isTap && this.isChosen() === false && (event.target as Element).closest('.names')) {
      event.preventDefault();
      event.stopPropagation();
      this.chosen.emit();
    }
  }
}
