import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiOpenInNew } from '@mdi/js';

import type { Attachment } from '../../../contract/attachments';
import { webAddress } from '../../core/web-address';
import { VnIcon } from '../vn-icon';
import { fileKind } from './file-kinds';
import { VnAttachmentTitle } from './vn-attachment-title';

/** A page of the web. An address that leads elsewhere can be read, but not opened. */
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
  protected readonly link = computed(() => this.attachment().link ?? '');
  protected readonly address = computed(() => webAddress(this.link()));
  protected readonly icon = mdiOpenInNew;
}
