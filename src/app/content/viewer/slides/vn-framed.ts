import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

import type { ContentItem } from '../../../../contract/attachments';
import { Loading } from '../../../core/loading';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';
import { VnLoading } from '../../../ui/vn-loading';
import { viewerOf } from './viewer-of';
import { VnNoPreview } from './vn-no-preview';

/** In the address of a viewer: where it is told what to show. */
const PLACE = /\{\w+\}/;

/** A document or a video in the viewer that this deployment is set up with. It may do without. */
@Component({
  selector: 'vn-framed',
  imports: [VnLoading, VnNoPreview],
  templateUrl: './vn-framed.html',
  styleUrls: ['./slide.scss', './vn-framed.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFramed implements OnInit {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly sanitizer = inject(DomSanitizer);

  readonly item = input.required<ContentItem>();

  private readonly address = computed(() => {
    const { setting, key } = viewerOf(this.item());
    const viewer = this.settings[setting];
    return key && PLACE.test(viewer) ? viewer.replace(PLACE, encodeURIComponent(key)) : undefined;
  });
  /** The same one as long as the address is, or another title would load the frame anew. */
  protected readonly trusted = computed(() => {
    const address = this.address();
    return address && this.sanitizer.bypassSecurityTrustResourceUrl(address);
  });
  protected readonly arrival = new Loading<true>();
  private arrived?: (arrived: true) => void;

  ngOnInit(): void {
    void this.arrival.ask(() => new Promise((resolve) => (this.arrived = resolve)));
  }

  /** Browsers tell also that an empty frame is there. */
  protected onLoad({ src }: HTMLIFrameElement): void {
    if (src) {
      this.arrived?.(true);
    }
  }
}
