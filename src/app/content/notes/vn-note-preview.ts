import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import type { ContentItem } from '../../../contract/attachments';
import { TranslatePipe } from '../../startup/translate-pipe';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnMessageMenu } from '../../ui/message/vn-message-menu';
import { VnRichText } from '../../ui/text/vn-rich-text';

/** A note to be read: a sheet of paper, as wide as lines should be. */
@Component({
  selector: 'vn-note-preview',
  imports: [TranslatePipe, VnMessageMenu, VnRichText],
  template: `
    <article>
      <header>
        <h2>{{ item().title || ('MISC.UNTITLED' | translate) }}</h2>
        @if (canEdit()) {
          <vn-message-menu [canEdit]="true" [canDelete]="false" (edited)="edit()" />
        }
      </header>
      <div class="text" tabindex="0">
        <vn-rich-text [markup]="item().content" />
      </div>
    </article>
  `,
  styleUrl: './vn-note-preview.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNotePreview {
  private readonly dialogBoxService = inject(DialogBoxService);

  readonly item = input.required<ContentItem>();
  /** The box that it was shared in. */
  readonly objid = input<number>();
  readonly canEdit = input(false);

  protected edit(): void {
    void this.dialogBoxService.open(() => import('./vn-notes-edit').then((m) => m.VnNotesEdit), {
      note: { ...this.item(), objid: this.objid() },
    });
  }
}
