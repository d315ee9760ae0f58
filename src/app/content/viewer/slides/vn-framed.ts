import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

import type { ContentItem } from '../../../../contract/attachments';
import { Loading } from '../../../core/loading';
import { ENVIRONMENT_GLOBALS } from '../../../startup/environment-globals';
import { VnLoading } from '../../../ui/vn-loading';
import { VnNoPreview } from './vn-no-preview';

/** In the address of a viewer: where it is told what to show. */
const PLACE = /\{\w+\}/;

/** A frame that shows nothing but the viewers that this deployment is set up with. */
@Component({
  selector: 'vn-framed',
  imports: [VnLoading, VnNoPreview],
  templateUrl: './vn-framed.html',
  styleUrl: './vn-framed.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFramed implements OnInit {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly sanitizer = inject(DomSanitizer);

  readonly viewer = input.required<'DOCUMENT_VIEWER' | 'YOUTUBE_PLAYER' | 'VIMEO_PLAYER'>();
  readonly item = input.required<ContentItem>();
  /** Takes its place in the viewer's address. */
  readonly value = input.required<string>();
  readonly name = input.required<string>();

  private readonly address = computed(() =>
    this.settings[this.viewer()].replace(PLACE, encodeURIComponent(this.value())),
  );
  protected readonly trusted = computed(() => this.sanitizer.bypassSecurityTrustResourceUrl(this.address()));
  /** A deployment may do without. */
  protected readonly hasViewer = computed(() => PLACE.test(this.settings[this.viewer()]));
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
