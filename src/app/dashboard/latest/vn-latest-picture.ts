/*
 * Shows one picture or video with a link to its place laid over it. The same item goes to the
 * picture, to the link and, once the picture reports that it was opened, to InFull.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';

import type { MediaItem } from '../../../contract/media';
import { InFull } from '../../ui/attachments/in-full';
import { VnMediaPicture } from '../../ui/attachments/vn-media-picture';
import { VnPlaceLink } from '../../ui/vn-place-link';

/** Card of a picture or video. A link to the box where it was shared covers the lower edge. */
@Component({
  selector: 'vn-latest-picture',
  imports: [VnMediaPicture, VnPlaceLink],
  template: `
    <vn-media-picture [item]="item()" (opened)="inFull.show(item())" />
    <vn-place-link [of]="item()" />
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
      height: 100%;
    }

    vn-place-link {
      position: absolute;
      inset: auto 0 0;
      padding: 0.25rem 0.75rem;
      border-radius: 0 0 var(--mat-sys-corner-large) var(--mat-sys-corner-large);
      font: var(--mat-sys-label-medium);
      color: white;
      background: rgb(0 0 0 / 60%);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLatestPicture {
  protected readonly inFull = inject(InFull);

  /**
   * Angular throws if a required input is read before it is bound, so don't read it in a
   * constructor or field initializer.
   */
  readonly item = input.required<MediaItem>();
}
