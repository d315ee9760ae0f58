/*
 * Offers edit and delete entries behind a button with three dots, and leaves the work to the
 * parent: a click on an entry only emits an output. The `mat-menu` and its entries are created
 * once the button's `isWanted()` is true, and the button then receives the menu through `menu`.
 */
import { ChangeDetectionStrategy, Component, input, output, viewChild } from '@angular/core';
import { MatMenu, MatMenuItem } from '@angular/material/menu';
import { mdiDotsVertical, mdiPencilOutline, mdiTrashCanOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { CapitalPipe } from '../text/capital-pipe';
import { VnIcon } from '../vn-icon';
import { VnMenuButton } from '../vn-menu-button';

/** Menu to edit or delete a message or a reply. */
@Component({
  selector: 'vn-message-menu',
  imports: [CapitalPipe, MatMenu, MatMenuItem, TranslatePipe, VnIcon, VnMenuButton],
  template: `
    <vn-menu-button
      #options
      [label]="'INSIDE_PAGE.BOX_MENU.OPTIONS' | translate"
      [icon]="icons.more"
      [menu]="menu()"
    />
    @if (options.isWanted()) {
      <mat-menu #menu xPosition="before">
        @if (canEdit()) {
          <button mat-menu-item (click)="edited.emit()">
            <vn-icon matMenuItemIcon [path]="icons.edit" />
            {{ 'VERBS.EDIT' | translate | capital }}
          </button>
        }
        @if (canDelete()) {
          <button mat-menu-item (click)="deleted.emit()">
            <vn-icon matMenuItemIcon [path]="icons.delete" />
            {{ 'VERBS.DELETE' | translate | capital }}
          </button>
        }
      </mat-menu>
    }
  `,
  styles: `
    vn-menu-button {
      margin: -0.375rem -0.5rem;
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageMenu {
  /**
   * The two flags work independently: with `canEdit` false and `canDelete` true, the menu holds
   * the delete entry alone.
   */
  readonly canEdit = input.required<boolean>();
  readonly canDelete = input.required<boolean>();
  readonly edited = output();
  readonly deleted = output();

  /**
   * `undefined` until `options.isWanted()` lets the template create the menu, so the query can't
   * be `viewChild.required`.
   */
  protected readonly menu = viewChild<MatMenu>('menu');
  protected readonly icons = { delete: mdiTrashCanOutline, edit: mdiPencilOutline, more: mdiDotsVertical };
}
