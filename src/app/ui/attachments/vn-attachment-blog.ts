/*
 * Shows the title of a note above a preview of its content. The title is both the visible text and
 * the label of the button, whose click only emits `opened`; what happens then is up to the parent.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import { Translations } from '../../startup/translations';
import type { NoteView } from '../../stores/note-fields';
import { VnRichText } from '../text/vn-rich-text';
import { VnAttachmentTitle } from './vn-attachment-title';

/** Card with the beginning of a note. */
@Component({
  selector: 'vn-attachment-blog',
  imports: [VnAttachmentTitle, VnRichText],
  template: `
    <button type="button" class="vn-plain opener" [attr.aria-label]="title()" (click)="opened.emit()">
      <vn-attachment-title [text]="title()" />
    </button>
    <vn-rich-text isPreview [markup]="content()" [links]="false" />
  `,
  styleUrls: ['./attachment.scss', './vn-attachment-blog.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentBlog implements NoteView {
  private readonly translations = inject(Translations);

  /**
   * A required input throws if it is read before the parent has bound it, so the fields below read
   * it inside `computed`.
   */
  readonly attachment = input.required<Extract<Attachment, { type: 'blogging' }>>();
  readonly opened = output();

  /**
   * `||` replaces an empty title as well as a missing one.
   */
  readonly title = computed(() => this.attachment().title || this.translations.get('MISC.UNTITLED'));
  readonly content = computed(() => this.attachment().content);
}
