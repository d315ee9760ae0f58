import { Injectable, inject } from '@angular/core';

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
  /** Of a delivery that may have succeeded. */
  since?: string;
}

/** Ends with its session, also when that ends in another window. */
type Stored = MessageDraft & { session?: string };

const KEY = 'newdraft';

/** Keeps one message for as long as this tab of the browser is there, until it has been sent. */
@Injectable({ providedIn: 'root' })
export class DraftKeeper {
  private readonly auth = inject(Auth);
  /** As it is stored. */
  private onItsWay?: string | null;

  read(): MessageDraft | undefined {
    const draft = readStored<Stored>(KEY, sessionStorage);
    return draft?.session === this.session() && !this.isOnItsWay() ? draft : undefined;
  }

  /** One without words or attachment takes the place of the former all the same. */
  keep(draft: MessageDraft): void {
    const session = this.session();
    if (session && (draft.content || draft.activeTab)) {
      sessionStorage.setItem(KEY, JSON.stringify({ ...draft, session } satisfies Stored));
    } else if (!this.isOnItsWay()) {
      sessionStorage.removeItem(KEY);
    }
  }

  /** What was kept last is not offered while it is being sent, and forgotten once it has arrived. */
  async follow(delivery: Promise<void>): Promise<void> {
    const draft = (this.onItsWay = sessionStorage.getItem(KEY));
    try {
      await delivery;
      // Something else may have been written meanwhile.
      if (this.isOnItsWay()) {
        sessionStorage.removeItem(KEY);
      }
    } finally {
      if (this.onItsWay === draft) {
        this.onItsWay = undefined;
      }
    }
  }

  private isOnItsWay(): boolean {
    return Boolean(this.onItsWay) && sessionStorage.getItem(KEY) === this.onItsWay;
  }

  /** Enough of its token to tell it from others, and too little to use it. */
  private session(): string | undefined {
    return this.auth.getAuthToken()?.slice(-12);
  }
}
