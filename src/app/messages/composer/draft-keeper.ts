import { Injectable, inject } from '@angular/core';

import { Auth } from '../../session/auth';
import { SessionScope } from '../../session/session-scope';
import { readStored } from '../../session/stored';
import type { KeptAttachment } from './attachment-slot';
import type { Doubt } from './delivery';
import type { Destination } from './recipients';

/** What was written and not sent. */
export interface MessageDraft extends Partial<KeptAttachment> {
  content?: string;
  sendEmail: true | '';
  /** Whom it was meant for. They are remembered where it was written, and nowhere else. */
  recipients: { from: number | ''; destination: Destination; groups: readonly number[] };
  doubt?: Doubt;
}

/** Ends with its session, also when that ends in another window. */
type Stored = MessageDraft & { session: string };

const KEY = 'newdraft';

/** Keeps one message for as long as this tab of the browser is there, until it has been sent. */
@Injectable({ providedIn: 'root' })
export class DraftKeeper {
  private readonly auth = inject(Auth);

  /** The end of a delivery, good or bad. Only then can the next message begin: this one may come back. */
  underWay?: Promise<void>;

  constructor() {
    inject(SessionScope).join(() => (this.underWay = undefined));
  }

  read(): MessageDraft | undefined {
    const draft = readStored<Stored>(KEY, sessionStorage);
    return draft?.session === this.session() ? draft : undefined;
  }

  /** One without words or attachment takes the place of the former all the same. */
  keep(draft: MessageDraft): void {
    const session = this.session();
    if (session && (draft.content || draft.activeTab)) {
      sessionStorage.setItem(KEY, JSON.stringify({ ...draft, session } satisfies Stored));
    } else {
      sessionStorage.removeItem(KEY);
    }
  }

  /** What was kept last is on its way, and forgotten once it has arrived. */
  async follow(delivery: Promise<void>): Promise<void> {
    const underWay = delivery.then(
      () => {
        // The next user of the page keeps his own.
        if (this.underWay === underWay) {
          sessionStorage.removeItem(KEY);
        }
      },
      () => undefined,
    );
    this.underWay = underWay;
    await underWay;
    if (this.underWay === underWay) {
      this.underWay = undefined;
    }
    await delivery;
  }

  /**
   * Of whom this window shows: somebody else may have signed in beside it. Enough of the token to tell it from
   * others, and too little to use it.
   */
  private session(): string | undefined {
    const token = this.auth.user()?.authToken.join(',');
    return token === this.auth.getAuthToken() ? token?.slice(-12) : undefined;
  }
}
