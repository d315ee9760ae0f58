import { signal } from '@angular/core';

import type { Extradata } from '../../../stores/message-service';
import type { Attachment } from '../attachment';
import type { AttachmentTab } from '../attachment-kinds';
import { VnVideoAddress } from './vn-video-address';

const hosts = {
  youtube: { name: 'YouTube', form: /^(https?:\/\/)?(www\.)?(youtube\.com|youtu\.be)\/./ },
  vimeo: { name: 'Vimeo', form: /^(https?:\/\/)?(www\.)?vimeo\.com\/\d+$/ },
};

/** A video on YouTube or Vimeo: the URL of its page. */
export class VideoAddress implements Attachment {
  readonly editor = VnVideoAddress;
  readonly extracontent = 'media';
  readonly type: keyof typeof hosts;
  readonly link = signal('');

  /** Whether the URL leads to a video. Copied URLs often end with a space or a line break. */
  readonly leadsToVideo = (link: string): boolean => hosts[this.type].form.test(link.trim());

  constructor(kept: Extradata | undefined, tab: AttachmentTab) {
    this.type = tab as keyof typeof hosts;
    this.link.set(String(kept?.['link'] ?? ''));
  }

  get host(): string {
    return hosts[this.type].name;
  }

  isComplete(): boolean {
    return this.leadsToVideo(this.link());
  }

  isEmpty(): boolean {
    return !this.link();
  }

  extradata(): Extradata {
    return { type: this.type, content: this.extracontent, link: this.address() };
  }

  /**
   * Returns the URL without surrounding spaces. If it leads to a video, a missing `https://` is added; other input
   * stays as typed.
   */
  address(): string {
    const link = this.link().trim();
    return this.isComplete() && !link.startsWith('http') ? `https://${link}` : link;
  }
}
