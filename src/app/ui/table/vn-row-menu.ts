import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuItem } from '@angular/material/menu';
import { mdiDeleteOutline, mdiDotsVertical, mdiPencilOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { CapitalPipe } from '../text/capital-pipe';
import { VnIcon } from '../vn-icon';
import { VnMenuButton } from '../vn-menu-button';

/** Menu to edit or delete a row of a table, for users who may do so. */
@Component({
  selector: 'vn-row-menu',
  imports: [CapitalPipe, MatMenu, MatMenuItem, TranslatePipe, VnIcon, VnMenuButton],
  template: `
    <vn-menu-button
      #options
      [label]="('INSIDE_PAGE.BOX_MENU.OPTIONS' | translate) + ': ' + name()"
      [icon]="icons.more"
      [menu]="menu()"
      [of]="of()"
    />
    @if (options.isWanted()) {
      <mat-menu #menu xPosition="before">
        <button mat-menu-item (click)="editWanted.emit()">
          <vn-icon matMenuItemIcon [path]="icons.edit" />
          {{ 'VERBS.EDIT' | translate | capital }}
        </button>
        <button mat-menu-item (click)="removalWanted.emit(host)">
          <vn-icon matMenuItemIcon [path]="icons.delete" />
          {{ 'VERBS.DELETE' | translate | capital }}
        </button>
      </mat-menu>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRowMenu {
  readonly name = input.required<string>();
  /** Id of the row. */
  readonly of = input.required<number | string>();
  readonly editWanted = output();
  /**
   * Asks the parent to delete the row. Emits the element of this menu, so that the focus can move beside it afterwards.
   */
  readonly removalWanted = output<Element>();

  protected readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  protected readonly menu = viewChild<MatMenu>('menu');
  protected readonly icons = { delete: mdiDeleteOutline, edit: mdiPencilOutline, more: mdiDotsVertical };
}
