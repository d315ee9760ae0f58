/*
 * Loads the latest messages together with their replies, and hands a chosen message to the viewer.
 * Other parts of the client are reached only by broadcasts: one says that the user has looked at
 * the news, the other asks for the viewer. The result is kept in a Loading, which is emptied and
 * filled again on each request.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { RouterLink } from '@angular/router';
import { mdiMessageTextOutline } from '@mdi/js';

import type { Message, Reply } from '../../../contract/messages';
import { Broadcaster } from '../../core/broadcaster';
import { Loading } from '../../core/loading';
import { AddressPipe } from '../../session/address-pipe';
import { TranslatePipe } from '../../startup/translate-pipe';
import { MessageService } from '../../stores/message-service';
import { viewerRequest } from '../../ui/attachments/viewer-request';
import { VnLoading } from '../../ui/vn-loading';
import { VnMenuPanel } from '../../ui/vn-menu-panel';
import { VnPushOffer } from '../push/vn-push-offer';
import { VnHeaderItem } from './vn-header-item';
import { VnNotificationItem } from './vn-notification-item';

interface Thread {
  message: Message;
  replies: readonly Reply[];
}

/**
 * Number of messages to request. The replies take one more request per message, so five messages
 * cost six requests.
 */
const SHOWN = 5;

/** Menu with the latest messages of all boxes. */
@Component({
  selector: 'vn-last-messages',
  imports: [
    AddressPipe,
    MatMenu,
    MatMenuContent,
    MatMenuItem,
    MatMenuTrigger,
    RouterLink,
    TranslatePipe,
    VnHeaderItem,
    VnLoading,
    VnMenuPanel,
    VnNotificationItem,
    VnPushOffer,
  ],
  templateUrl: './vn-last-messages.html',
  styleUrl: './vn-last-messages.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLastMessages {
  private readonly broadcaster = inject(Broadcaster);
  private readonly messageService = inject(MessageService);

  /** Whether there are new messages that the user has not looked at yet. */
  readonly news = input.required<boolean>();

  protected readonly threads = new Loading<Thread[]>();
  protected readonly icon = mdiMessageTextOutline;

  protected ask(): void {
    // VnAppHeader listens for this and sets hasNewMessages to false. It is sent before loading, so
    // the dot goes away even if the request fails.
    this.broadcaster.broadcast('NEW_MESSAGE_UPDATE');
    // Drop the former threads first, so that they don't pass for the latest ones while the new
    // ones load.
    this.threads.clear();
    void this.threads.ask(async () => {
      const messages = await this.messageService.get({ per_page: SHOWN });
      // The replies load in parallel, and the threads keep the order of the messages. One failure
      // would reject them all, which is why threadOf catches its own.
      return Promise.all(messages.map((message) => this.threadOf(message)));
    });
  }

  protected show({ message }: Thread): void {
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', viewerRequest(message));
  }

  /** Adds the replies to a message. If they fail to load, the message is displayed without them. */
  private async threadOf(message: Message): Promise<Thread> {
    return { message, replies: await this.messageService.getReplies(message.id).catch(() => []) };
  }
}
