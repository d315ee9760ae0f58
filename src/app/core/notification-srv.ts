import { Injectable, inject } from '@angular/core';
import type Pusher from 'pusher-js';
import { fromEvent, merge } from 'rxjs';

import type { AppEvent } from '../../contract/live';
import { SessionEvents } from '../session/session-events';
import { inUsualForm } from '../session/usual-form';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Broadcaster } from './broadcaster';
import { answers, connect, reconnect } from './live-client';
import { MessageSyncService } from './message-sync-service';

/**
 * Milliseconds after which a returning user gets everything anew. The channel doesn't tell what others have changed or
 * deleted.
 */
const LONG_ABSENCE = 60_000;

/** Receives events from the user's live channel, and passes them on to the views that show them. */
@Injectable({ providedIn: 'root' })
export class NotificationSrv {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly broadcaster = inject(Broadcaster);
  private readonly messageSyncService = inject(MessageSyncService);

  private client?: Promise<Pusher | undefined>;
  private joined?: { readonly channel: string; client?: Pusher };
  /** Time since which the page has been hidden. */
  private hiddenSince = document.hidden ? Date.now() : undefined;

  constructor() {
    inject(SessionEvents)
      .on('ended')
      .subscribe(() => this.destroy());
    document.addEventListener('CUSTOM_PUSH_NOTIFICATION_RESUME', () => this.connectAgain());
    // Browsers freeze a page only after minutes.
    document.addEventListener('freeze', () => (this.hiddenSince = 0));
    merge(
      fromEvent(document, 'visibilitychange'),
      fromEvent(document, 'resume'),
      fromEvent(window, 'online'),
    ).subscribe(() => {
      if (document.hidden) {
        this.hiddenSince ??= Date.now();
      } else {
        void this.comeBack();
      }
    });
  }

  async init(channel: string): Promise<void> {
    if (channel === this.joined?.channel) {
      return;
    }
    this.destroy();
    const joined: typeof this.joined = (this.joined = { channel });
    if (!this.settings.PUSHER_KEY) {
      return;
    }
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

  /** Looks whether the connection is still alive. After a long absence, all views also load what they have missed. */
  private async comeBack(): Promise<void> {
    const { client } = this.joined ?? {};
    const wasLong = Date.now() - (this.hiddenSince ?? Infinity) >= LONG_ABSENCE;
    this.hiddenSince = undefined;
    if (!client) {
      this.connectAgain();
    } else if (this.isConnected()) {
      const { socket_id } = client.connection;
      const isAlive = await answers(client);
      if (!this.isConnected() || client.connection.socket_id !== socket_id) {
        // The client has noticed by itself that the connection was dead.
        return;
      }
      if (!isAlive) {
        this.connectAgain();
        return;
      }
    }
    if (wasLong && this.joined && client?.connection.state !== 'connecting') {
      this.tellMissed();
    }
  }

  /**
   * A phone that was asleep notices late that its connection is dead, so open a new one. Listeners then load what they
   * missed.
   */
  private connectAgain(): void {
    const { joined } = this;
    if (joined?.client) {
      reconnect(joined.client);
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
        if (again) {
          this.tellMissed();
        } else {
          this.messageSyncService.broadcast('listening', { again });
        }
        again = true;
      });
  }

  private tellMissed(): void {
    this.messageSyncService.broadcast('listening', { again: true });
    this.broadcaster.broadcast('PUSHER_INVITATION_EVENT');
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
