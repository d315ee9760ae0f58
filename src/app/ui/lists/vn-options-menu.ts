import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { MatMenu, MatMenuItem } from '@angular/material/menu';
import { mdiDotsVertical, mdiFolderMoveOutline, mdiPencilOutline, mdiTuneVariant } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { VnMenuButton } from '../vn-menu-button';

/** Menu on the card of a box, or of an item shared by a message, for users who may edit it. */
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
  /** Name of the box or item. */
  readonly name = input.required<string>();
  /** Whether the menu offers to move the box into another one. Only contexts can be moved. */
  readonly isMovable = input(false);
  readonly edited = output();
  readonly moveWanted = output();
  /** Fires on a click on "Other options", such as sharing and deleting. The parent then opens a dialog for them. */
  readonly othersWanted = output();

  protected readonly menu = viewChild<MatMenu>('menu');
  protected readonly icons = {
    edit: mdiPencilOutline,
    more: mdiDotsVertical,
    move: mdiFolderMoveOutline,
    others: mdiTuneVariant,
  };
}
