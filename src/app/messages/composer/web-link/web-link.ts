/*
 * Holds a link's address and name as typed, from the restored draft to the data that is sent. The
 * address is normalized only in `extradata`, so the field keeps the user's text.
 */
import { signal } from '@angular/core';

import { addressIn, holdsWebAddress } from '../../../core/link-address';
import type { Extradata } from '../../../stores/message-service';
import type { Attachment } from '../attachment';
import { VnLink } from './vn-link';

/** A link to a web page, with an optional name. */
export class WebLink implements Attachment {
  readonly editor = VnLink;
  readonly extracontent = 'files';
  readonly link = signal('');
  readonly name = signal('');

  constructor(kept?: Extradata) {
    // A missing entry becomes '' here, not the text 'undefined'.
    this.link.set(String(kept?.['link'] ?? ''));
    this.name.set(String(kept?.['filename'] ?? ''));
  }

  isComplete(): boolean {
    return holdsWebAddress(this.link());
  }

  /**
   * Not the opposite of `isComplete`: 'noce.it' alone is neither empty nor complete.
   */
  isEmpty(): boolean {
    return !this.link() && !this.name();
  }

  extradata(): Extradata {
    return {
      type: 'weblink',
      content: this.extracontent,
      link: addressIn(this.link()),
      filename: this.name(),
    };
  }
}
