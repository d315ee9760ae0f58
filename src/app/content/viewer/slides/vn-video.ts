import { ChangeDetectionStrategy, Component, OnInit, inject, input, signal } from '@angular/core';

import type { ContentItem } from '../../../../contract/attachments';
import { Loading } from '../../../core/loading';
import { webAddress } from '../../../core/web-address';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { refusalIn } from '../../../session/refusal-in-text';
import { sessionParam } from '../../../session/session-token';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnLoading } from '../../../ui/vn-loading';
import { VnNoPreview } from './vn-no-preview';

/** Plays an uploaded video, whether it was sent as a video or as a document. */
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
  /** Whether the video can't be played: its URL has expired, or the browser doesn't know the format. */
  protected readonly isUnplayable = signal(false);

  ngOnInit(): void {
    void this.address.ask(() => this.addressOf(this.item()));
  }

  /** Requests a new URL, since the previous one may have expired. */
  protected retry(): void {
    this.address.clear();
    this.isUnplayable.set(false);
    void this.address.retry();
  }

  private async addressOf({ type, id, preview_url }: ContentItem): Promise<string> {
    if (type !== 'video-file') {
      return preview_url;
    }
    // Without the session token in the query, the service may refuse to tell the URL.
    const query = { ...sessionParam(), isUrl: true };
    const answer = await this.httpHandler.getText(path`media/id/${id}`, query);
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
