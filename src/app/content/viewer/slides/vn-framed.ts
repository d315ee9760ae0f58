import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { ContentItem } from '../../../../contract/attachments';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';
import { VnFrame } from '../../../ui/vn-frame';
import { viewerOf } from './viewer-of';
import { VnNoPreview } from './vn-no-preview';

/** In the address of a viewer: where it is told what to show. */
const PLACE = /\{\w+\}/;

/** A document or a video in the viewer that this deployment is set up with. It may do without. */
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
    return key && PLACE.test(viewer) ? viewer.replace(PLACE, encodeURIComponent(key)) : undefined;
  });
}
