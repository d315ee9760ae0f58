import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';

import type { Attachment, ContentItem, ImageAttachment } from '../../../contract/attachments';
import type { Message } from '../../../contract/messages';
import { Broadcaster } from '../../core/broadcaster';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { DialogBoxService } from '../dialogs/dialog-box-service';
import { CapitalPipe } from '../text/capital-pipe';
import { viewerRequest } from './viewer-request';
import { VnAttachmentBlog } from './vn-attachment-blog';
import { VnAttachmentEvent } from './vn-attachment-event';
import { VnAttachmentFile } from './vn-attachment-file';
import { VnAttachmentLink } from './vn-attachment-link';
import { VnAttachmentPicture } from './vn-attachment-picture';
import { VnAttachmentTask } from './vn-attachment-task';
import { VnAttachmentVideo } from './vn-attachment-video';
import { VnAttachmentVimeo } from './vn-attachment-vimeo';
import { VnAttachmentYoutube } from './vn-attachment-youtube';

/** How many pictures, and how many other attachments, a message shows at first. */
const ATTACHMENT_LIMIT = 4;

/** Attachments of a message: pictures as tiles, everything else in a list below them. */
@Component({
  selector: 'vn-message-attachment',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnAttachmentBlog,
    VnAttachmentEvent,
    VnAttachmentFile,
    VnAttachmentLink,
    VnAttachmentPicture,
    VnAttachmentTask,
    VnAttachmentVideo,
    VnAttachmentVimeo,
    VnAttachmentYoutube,
  ],
  templateUrl: './vn-message-attachment.html',
  styleUrl: './vn-message-attachment.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageAttachment {
  private readonly broadcaster = inject(Broadcaster);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly translations = inject(Translations);

  readonly message = input.required<Message>();

  protected readonly viewMode = signal<'PARTIAL' | 'FULL'>('PARTIAL');
  private readonly attachments = computed(() => this.message().attachments);
  protected readonly images = computed(() => this.attachments().filter(isImage));
  protected readonly shownImages = computed(() => this.images().slice(0, ATTACHMENT_LIMIT));
  private readonly others = computed(() => this.attachments().filter((item) => !isImage(item)));
  protected readonly shownOthers = computed(() =>
    this.viewMode() === 'FULL' ? this.others() : this.others().slice(0, ATTACHMENT_LIMIT),
  );
  /**
   * Number of further attachments that "Show more" reveals. 0 if the attachments are tasks: the message shows at most
   * four of them, and the app "Tasks" lists all.
   */
  protected readonly exceededAttachments = computed(() =>
    this.others()[0]?.type === 'task' ? 0 : this.others().length - ATTACHMENT_LIMIT,
  );

  protected toggleView(): void {
    this.viewMode.update((mode) => (mode === 'PARTIAL' ? 'FULL' : 'PARTIAL'));
  }

  protected showEvent(attachment: Extract<Attachment, { type: 'planner' }>): void {
    void this.dialogBoxService.open(() => import('./vn-event-dialog').then((m) => m.VnEventDialog), {
      attachment,
    });
  }

  /**
   * Turns an attachment of a type that this client does not know into a link with the name and URL from the service.
   */
  protected plain(unknown: unknown): WebLink {
    const { title, filename, link = '' } = unknown as Partial<ContentItem>;
    return { type: 'weblink', filename: title || filename || this.translations.get('MISC.UNTITLED'), link };
  }

  protected showInViewer(attachment: Attachment): void {
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', viewerRequest(this.message(), attachment));
  }
}

type WebLink = Extract<Attachment, { type: 'weblink' }>;

const isImage = (attachment: Attachment): attachment is ImageAttachment =>
  String(attachment.type).endsWith('image');
