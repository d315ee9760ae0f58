import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { MatMenu, MatMenuItem } from '@angular/material/menu';
import { mdiDotsVertical, mdiFolderMoveOutline, mdiPencilOutline, mdiTuneVariant } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { VnMenuButton } from '../vn-menu-button';

/** What those who may do so can do with a box, or with a thing that came with a message, from its card. */
@Component({
  selector: 'vn-options-menu',
  imports: [MatMenu, MatMenuItem, TranslatePipe, VnIcon, VnMenuButton],
  template: `
    <vn-menu-button
      #options
      [label]="('INSIDE_PAGE.BOX_MENU.OPTIONS' | translate) + ': ' + name()"
      [icon]="icons.more"
      [menu]="menu()"
    />
    @if (options.isWanted()) {
      <mat-menu #menu xPosition="before">
        <button mat-menu-item (click)="edited.emit()">
          <vn-icon matMenuItemIcon [path]="icons.edit" />
          {{ 'INSIDE_PAGE.BOX_MENU.EDIT' | translate }}
        </button>
        @if (isMovable()) {
          <button mat-menu-item (click)="moveWanted.emit()">
            <vn-icon matMenuItemIcon [path]="icons.move" />
            {{ 'PHRASE.LABEL_1116' | translate }}
          </button>
        }
        <button mat-menu-item (click)="othersWanted.emit()">
          <vn-icon matMenuItemIcon [path]="icons.others" />
          {{ 'INSIDE_PAGE.BOX_MENU.OTHER_OPTIONS' | translate }}
        </button>
      </mat-menu>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOptionsMenu {
  /** Of what the menu belongs to. */
  readonly name = input.required<string>();
  /** A context stands in another box, and can go elsewhere. */
  readonly isMovable = input(false);
  readonly edited = output();
  readonly moveWanted = output();
  /** The dialog with everything else. */
  readonly othersWanted = output();

  protected readonly menu = viewChild<MatMenu>('menu');
  protected readonly icons = {
    edit: mdiPencilOutline,
    more: mdiDotsVertical,
    move: mdiFolderMoveOutline,
    others: mdiTuneVariant,
  };
}
