/*
 * Offers the actions for one document behind a button in its table row. The menu itself is created
 * only once the button's `isWanted()` is true, so a long table doesn't build a menu for each row
 * in advance. Each entry passes the document to `DocumentDialogs`, which does the rest; this
 * component changes no data itself. The upload entry first emits `uploadWanted`, so the parent's
 * handler has run before the dialog is requested.
 */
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
import {
  mdiCloudUploadOutline,
  mdiDeleteOutline,
  mdiDotsVertical,
  mdiFileRemoveOutline,
  mdiPencilOutline,
} from '@mdi/js';

import type { Certificate } from '../../../../contract/training';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { VnMenuButton } from '../../../ui/vn-menu-button';
import { DocumentDialogs } from '../document-dialogs';

/** Menu to edit or delete a document and its file. */
@Component({
  selector: 'vn-certificate-menu',
  imports: [CapitalPipe, MatMenu, MatMenuItem, TranslatePipe, VnIcon, VnMenuButton],
  template: `
    <vn-menu-button
      #options
      [label]="('INSIDE_PAGE.BOX_MENU.OPTIONS' | translate) + ': ' + about()"
      [icon]="icons.more"
      [menu]="menu()"
      [of]="certificate().id"
    />
    @if (options.isWanted()) {
      <mat-menu #menu xPosition="before">
        <button mat-menu-item (click)="dialogs.showCertificateDialog(certificate())">
          <vn-icon matMenuItemIcon [path]="icons.edit" />
          {{ 'VERBS.EDIT' | translate | capital }}
        </button>
        <button
          mat-menu-item
          (click)="uploadWanted.emit(); dialogs.showCertificateUploadDialog(certificate())"
        >
          <vn-icon matMenuItemIcon [path]="icons.upload" />
          {{ 'TRAINING.UPLOAD_DOC' | translate }}
        </button>
        <button mat-menu-item (click)="dialogs.showCertificateDeleteDialog(certificate(), host)">
          <vn-icon matMenuItemIcon [path]="icons.delete" />
          {{ 'VERBS.DELETE' | translate | capital }}
        </button>
        @if (certificate().url) {
          <button mat-menu-item (click)="dialogs.showCertificateFileDeleteDialog(certificate(), host)">
            <vn-icon matMenuItemIcon [path]="icons.deleteFile" />
            {{ 'PHRASE.LABEL_353' | translate }}
          </button>
        }
      </mat-menu>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCertificateMenu {
  /**
   * Its `url` decides whether the entry for deleting only the file is shown: without a URL, that
   * entry is absent.
   */
  readonly certificate = input.required<Certificate>();
  /** Owner and type of the document, for the accessible name of the menu. */
  readonly about = input.required<string>();
  /**
   * Emits when the user opens the upload dialog for this document. The table then clears its selection, which is for
   * uploading one file to several documents.
   */
  readonly uploadWanted = output();

  /**
   * This component's own element. Only the two delete dialogs receive it, along with the document.
   */
  protected readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  protected readonly dialogs = inject(DocumentDialogs);
  protected readonly menu = viewChild<MatMenu>('menu');
  protected readonly icons = {
    delete: mdiDeleteOutline,
    deleteFile: mdiFileRemoveOutline,
    edit: mdiPencilOutline,
    more: mdiDotsVertical,
    upload: mdiCloudUploadOutline,
  };
}
