import { ChangeDetectionStrategy, Component, ElementRef, inject, input, viewChild } from '@angular/core';
import { MatMenu, MatMenuItem } from '@angular/material/menu';
import { mdiDeleteOutline, mdiDotsVertical, mdiPencilOutline } from '@mdi/js';

import type { DocType } from '../../../../contract/training';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { VnMenuButton } from '../../../ui/vn-menu-button';
import { DocTypeDialogs } from './doc-type-dialogs';

/** What can be done with one doc type, for whoever may change it. */
@Component({
  selector: 'vn-doc-type-menu',
  imports: [CapitalPipe, MatMenu, MatMenuItem, TranslatePipe, VnIcon, VnMenuButton],
  template: `
    <vn-menu-button
      #options
      [label]="('INSIDE_PAGE.BOX_MENU.OPTIONS' | translate) + ': ' + docType().title"
      [icon]="icons.more"
      [menu]="menu()"
      [of]="docType().id"
    />
    @if (options.isWanted()) {
      <mat-menu #menu xPosition="before">
        <button mat-menu-item (click)="dialogs.showCourseDialog(docType())">
          <vn-icon matMenuItemIcon [path]="icons.edit" />
          {{ 'VERBS.EDIT' | translate | capital }}
        </button>
        <button mat-menu-item (click)="dialogs.showCourseDeleteDialog(docType(), host)">
          <vn-icon matMenuItemIcon [path]="icons.delete" />
          {{ 'VERBS.DELETE' | translate | capital }}
        </button>
      </mat-menu>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDocTypeMenu {
  readonly docType = input.required<DocType>();

  /**
   * Passed to the delete dialog together with the doc type, as the element from which deletion was
   * requested.
   */
  protected readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  protected readonly dialogs = inject(DocTypeDialogs);
  protected readonly menu = viewChild<MatMenu>('menu');
  protected readonly icons = { delete: mdiDeleteOutline, edit: mdiPencilOutline, more: mdiDotsVertical };
}
