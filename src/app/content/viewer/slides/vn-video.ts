import { ChangeDetectionStrategy, Component, OnInit, inject, input, signal } from '@angular/core';

import type { ContentItem } from '../../../../contract/attachments';
import { Loading } from '../../../core/loading';
import { webAddress } from '../../../core/web-address';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { refusalIn } from '../../../session/refusal-in-text';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnLoading } from '../../../ui/vn-loading';
import { VnNoPreview } from './vn-no-preview';

/** Plays a film that somebody uploaded. */
@Component({
  selector: 'vn-video',
  imports: [TranslatePipe, VnLoading, VnNoPreview],
  templateUrl: './vn-video.html',
  styleUrls: ['./slide.scss', './vn-video.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVideo implements OnInit {
  private readonly httpHandler = inject(HttpHandler);

  readonly item = input.required<ContentItem>();

  protected readonly address = new Loading<string>();
  /** Its address has expired, or the browser cannot read it. */
  protected readonly isUnplayable = signal(false);

  ngOnInit(): void {
    void this.address.ask(() => this.addressOf(this.item()));
  }

  /** With a new address: the one before may have been good for a while only. */
  protected retry(): void {
    this.address.clear();
    this.isUnplayable.set(false);
    void this.address.retry();
  }

  private async addressOf({ type, id, preview_url }: ContentItem): Promise<string> {
    if (type !== 'video-file') {
      return preview_url;
    }
    const answer = await this.httpHandler.getText(path`media/id/${id}`, { isUrl: true });
    const refusal = refusalIn(answer);
    if (refusal) {
      throw refusal;
    }
    const address = webAddress(answer);
    if (!address) {
      throw new Error('The service told no address to play from');
    }
    return address;
  }
}
