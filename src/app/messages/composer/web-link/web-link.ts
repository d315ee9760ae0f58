import { signal } from '@angular/core';

import type { Extradata } from '../../../stores/message-service';
import type { Attachment } from '../attachment';
import { VnLink } from './vn-link';

/** The address of a page elsewhere, perhaps with a name for it. */
export class WebLink implements Attachment {
  readonly editor = VnLink;
  readonly extracontent = 'files';
  readonly link = signal('');
  readonly name = signal('');

  constructor(kept?: Extradata) {
    this.link.set(String(kept?.['link'] ?? ''));
    this.name.set(String(kept?.['filename'] ?? ''));
  }

  isComplete(): boolean {
    return holdsWebAddress(this.link());
  }

  isEmpty(): boolean {
    return !this.link() && !this.name();
  }

  extradata(): Extradata {
    return {
      type: 'weblink',
      content: this.extracontent,
      link: withScheme(this.link()),
      filename: this.name(),
    };
  }
}

const host = '[a-z0-9]+(?:-+[a-z0-9]+)*';
const webAddress = new RegExp(`(?:https?://(?!www)|www\\.)${host}\\.\\S{2}`, 'i');

/** Somewhere in the text: it may be copied with words around it. */
export const holdsWebAddress = (text: string): boolean => webAddress.test(text);

export const withScheme = (link: string): string =>
  link === '' || /^https?:\/\//i.test(link) ? link : `http://${link}`;
