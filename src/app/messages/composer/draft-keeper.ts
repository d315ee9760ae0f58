import { Injectable, inject } from '@angular/core';

import { sameId } from '../../core/ids';
import { Auth } from '../../session/auth';
import { readStored } from '../../session/stored';
import type { KeptAttachment } from './attachment-slot';
import type { Destination } from './recipients';

/** What was written and not sent. */
export interface MessageDraft extends Partial<KeptAttachment> {
  content?: string;
  sendEmail: true | '';
  /** Whom it was meant for. They are remembered where it was written, and nowhere else. */
  recipients: { from: number | ''; destination: Destination; groups: readonly number[] };
}

/** Another window of this browser may have signed somebody else in. */
type Stored = MessageDraft & { user: number };

const KEY = 'newdraft';

/** Keeps one message for as long as this tab of the browser is there, until it has been sent. */
@Injectable({ providedIn: 'root' })
export class DraftKeeper {
  private readonly user = inject(Auth).user;

  read(): MessageDraft | undefined {
    const draft = readStored<Stored>(KEY, sessionStorage);
    return sameId(draft?.user, this.user()?.id) ? draft : undefined;
  }

  /** One without words or attachment takes the place of the former all the same. */
  keep(draft: MessageDraft): void {
    const user = this.user()?.id;
    if (user && (draft.content || draft.activeTab)) {
      sessionStorage.setItem(KEY, JSON.stringify({ ...draft, user } satisfies Stored));
    } else {
      this.clear();
    }
  }

  clear(): void {
    sessionStorage.removeItem(KEY);
  }
}
