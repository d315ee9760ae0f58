/*
 * Shows a video through `vn-framed`, with a branch for YouTube and one for all other types, which
 * are treated as Vimeo.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import type { ContentItem } from '../../../../contract/attachments';
import { videoId } from './addresses';
import { VnFramed } from './vn-framed';

/** A video in the player of its host. */
@Component({
  selector: 'vn-framed-video',
  imports: [VnFramed],
  template: `
    @if (item().type === 'youtube') {
      <vn-framed viewer="YOUTUBE_PLAYER" [item]="item()" [value]="id()" [name]="item().title || 'YouTube'" />
    } @else {
      <vn-framed viewer="VIMEO_PLAYER" [item]="item()" [value]="id()" [name]="item().title || 'Vimeo'" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFramedVideo {
  readonly item = input.required<ContentItem>();

  protected readonly id = computed(() => videoId(this.item()) ?? '');
}
