import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { mdiDotsVertical, mdiPencilOutline, mdiTrashCanOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { CapitalPipe } from '../text/capital-pipe';
import { VnIcon } from '../vn-icon';

/** What the user may do with a message or a reply. */
@Component({
  selector: 'vn-message-menu',
  imports: [CapitalPipe, MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger, TranslatePipe, VnIcon],
  template: `
    <button
      type="button"
      class="vn-icon-button"
      [attr.aria-label]="'INSIDE_PAGE.BOX_MENU.OPTIONS' | translate"
      [matMenuTriggerFor]="menu"
    >
      <vn-icon [path]="icons.more" />
    </button>
    <mat-menu #menu xPosition="before">
      <ng-template matMenuContent>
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
      </ng-template>
    </mat-menu>
  `,
  styles: `
    button:not(.mat-mdc-menu-item) {
      margin: -0.375rem -0.5rem;
      color: var(--mat-sys-on-surface-variant);

      vn-icon {
        width: 1.25rem;
        height: 1.25rem;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageMenu {
  readonly canEdit = input.required<boolean>();
  readonly canDelete = input.required<boolean>();
  readonly edited = output();
  readonly deleted = output();

  protected readonly icons = { delete: mdiTrashCanOutline, edit: mdiPencilOutline, more: mdiDotsVertical };
}
