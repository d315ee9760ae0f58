import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { ContentItem } from '../../../../contract/attachments';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';
import { VnFrame } from '../../../ui/vn-frame';
import { viewerOf } from './viewer-of';
import { VnNoPreview } from './vn-no-preview';

/**
 * Placeholder in the URL of a viewer, such as `{address}`. It is replaced by the URL of the document or the id of the
 * video.
 */
const PLACEHOLDER = /\{\w+\}/;

/** A document or a video in an external viewer. If none is configured, the item has no preview. */
@Component({
  selector: 'vn-framed',
  imports: [VnFrame, VnNoPreview],
  template: `
    @if (address(); as address) {
      <vn-frame [address]="address" [name]="item().title || item().filename || item().type" />
    } @else {
      <vn-no-preview [item]="item()" />
    }
  `,
  styleUrls: ['./slide.scss', './vn-framed.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFramed {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);

  readonly item = input.required<ContentItem>();

  protected readonly address = computed(() => {
    const { setting, key } = viewerOf(this.item());
    const viewer = this.settings[setting];
    return key && PLACEHOLDER.test(viewer) ? viewer.replace(PLACEHOLDER, encodeURIComponent(key)) : undefined;
  });
}
