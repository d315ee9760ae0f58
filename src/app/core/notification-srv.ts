import { Injectable, inject } from '@angular/core';
import type Pusher from 'pusher-js';

import type { AppEvent } from '../../contract/live';
import { SessionScope } from '../session/session-scope';
import { inUsualForm } from '../session/usual-form';
import { ENVIRONMENT_GLOBALS, Settings } from '../startup/environment-globals';
import { Broadcaster } from './broadcaster';
import { MessageSyncService } from './message-sync-service';

/** Receives events from the user's live channel, and passes them on to the views that show them. */
@Injectable({ providedIn: 'root' })
export class NotificationSrv {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly broadcaster = inject(Broadcaster);
  private readonly messageSyncService = inject(MessageSyncService);

  private client?: Promise<Pusher | undefined>;
  private joined?: { readonly channel: string; client?: Pusher };

  constructor() {
    inject(SessionScope).join(() => this.destroy());
    document.addEventListener('CUSTOM_PUSH_NOTIFICATION_RESUME', () => this.connectAgain());
    window.addEventListener('online', () => {
      // The channel's client reconnects by itself. Only a client whose code could not be loaded needs another try.
      if (!this.joined?.client) {
        this.connectAgain();
      }
    });
  }

  async init(channel: string): Promise<void> {
    if (!this.settings.PUSHER_KEY || channel === this.joined?.channel) {
      return;
    }
    this.destroy();
    const joined: typeof this.joined = (this.joined = { channel });
    // Ignore a failure: without live events, lists still load when they are opened.
    this.client ??= connect(this.settings).catch(() => (this.client = undefined));
    const client = await this.client;
    // The session may have ended while the code was loading.
    if (client && this.joined === joined) {
      joined.client = client;
      this.listen(client, channel);
    }
  }

  /** Whether live events arrive at the moment. */
  isConnected(): boolean {
    return this.joined?.client?.connection.state === 'connected';
  }

  /**
   * A phone that was asleep notices late that its connection is dead, so open a new one. Listeners then load what they
   * missed.
   */
  private connectAgain(): void {
    const { joined } = this;
    if (joined?.client) {
      joined.client.disconnect();
      joined.client.connect();
    } else if (joined) {
      // The client's code isn't there yet. Let `init` join the channel again, which also repeats a failed download of
      // the code.
      this.joined = undefined;
      void this.init(joined.channel);
    }
  }

  private destroy(): void {
    this.joined?.client?.unsubscribe(this.joined.channel);
    this.joined = undefined;
  }

  private listen(client: Pusher, channel: string): void {
    let again = false;
    client
      .subscribe(channel)
      .bind('app_event', (event: AppEvent) => this.tell(inUsualForm(event) as AppEvent))
      // The provider sends this event again after each reconnection.
      .bind('pusher:subscription_succeeded', () => {
        this.messageSyncService.broadcast('listening', { again });
        if (again) {
          this.broadcaster.broadcast('PUSHER_INVITATION_EVENT');
        }
        again = true;
      });
  }

  private tell(event: AppEvent): void {
    switch (event.event_type) {
      case 'new-message':
        return this.messageSyncService.broadcast('newMessage', {
          user_id: event.user_id,
          upper_contexts: event.upper_contexts?.map(Number),
        });
      case 'reply-message':
        return this.messageSyncService.broadcast('newReply', {
          user_id: event.user_id,
          message_id: String(event.message_id),
        });
      case 'invitation':
        return this.broadcaster.broadcast('PUSHER_INVITATION_EVENT');
    }
  }
}

/** Connects to the channel provider or, if `PUSHER_ADDRESS` is set, to another server with the same protocol. */
async function connect({ PUSHER_KEY, PUSHER_ADDRESS }: Settings): Promise<Pusher> {
  const { default: Client } = await import('pusher-js');
  if (!PUSHER_ADDRESS) {
    return new Client(PUSHER_KEY, { cluster: 'eu', forceTLS: true });
  }
  const { protocol, hostname, port, pathname } = new URL(PUSHER_ADDRESS);
  return new Client(PUSHER_KEY, {
    cluster: 'eu',
    forceTLS: protocol === 'wss:',
    wsHost: hostname,
    wsPort: Number(port || 80),
    wssPort: Number(port || 443),
    wsPath: pathname,
    enabledTransports: ['ws'],
  });
}
