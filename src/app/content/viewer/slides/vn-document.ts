/*
 * Shows a document through `vn-framed`, with an address derived from the item.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import type { ContentItem } from '../../../../contract/attachments';
import { documentAddress } from './addresses';
import { VnFramed } from './vn-framed';

/** A document with its pages. */
@Component({
  selector: 'vn-document',
  imports: [VnFramed],
  template: `
    <vn-framed viewer="DOCUMENT_VIEWER" [item]="item()" [value]="address()" [name]="item().filename" />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDocument {
  readonly item = input.required<ContentItem>();

  /**
   * Internal documents use `preview_url`, others `link`. Without a usable address this is an empty
   * string, not `undefined`.
   */
  protected readonly address = computed(() => documentAddress(this.item()) ?? '');
}
