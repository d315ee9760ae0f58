import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnRichText } from '../text/vn-rich-text';
import { VnAttachmentTitle } from './vn-attachment-title';

/** Card with the beginning of a note. */
@Component({
  selector: 'vn-attachment-blog',
  imports: [TranslatePipe, VnAttachmentTitle, VnRichText],
  template: `
    @let title = attachment().title || ('MISC.UNTITLED' | translate);
    <button type="button" class="vn-plain opener" [attr.aria-label]="title" (click)="opened.emit()">
      <vn-attachment-title [text]="title" />
    </button>
    <vn-rich-text isPreview [markup]="attachment().content" [links]="false" />
  `,
  styleUrls: ['./attachment.scss', './vn-attachment-blog.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentBlog {
  readonly attachment = input.required<Extract<Attachment, { type: 'blogging' }>>();
  readonly opened = output();
}
