/*
 * Derives the address, text and colour of a link card from its attachment. It has no output, so a
 * parent is not told about clicks.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiOpenInNew } from '@mdi/js';

import type { Attachment } from '../../../contract/attachments';
import { webAddress } from '../../core/web-address';
import { VnIcon } from '../vn-icon';
import { fileKind } from './file-kinds';
import { VnAttachmentTitle } from './vn-attachment-title';

/** Card of a link. URLs that don't lead to a web page are shown as text that can't be clicked. */
@Component({
  selector: 'vn-attachment-link',
  imports: [VnAttachmentTitle, VnIcon],
  templateUrl: './vn-attachment-link.html',
  styleUrls: ['./attachment.scss', './vn-attachment-link.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.--kind]': 'kind().colour' },
})
export class VnAttachmentLink {
  readonly attachment = input.required<Extract<Attachment, { type: 'weblink' }>>();

  protected readonly kind = computed(() => fileKind(this.attachment()));
  /**
   * A missing link becomes an empty text, so `webAddress` doesn't have to deal with undefined.
   */
  protected readonly link = computed(() => this.attachment().link ?? '');
  /**
   * Kept apart from `link`, so the original text remains available when it doesn't lead to a web
   * page.
   */
  protected readonly address = computed(() => webAddress(this.link()));
  protected readonly icon = mdiOpenInNew;
}
