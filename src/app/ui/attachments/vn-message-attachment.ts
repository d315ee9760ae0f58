import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';

import type { Attachment, ImageAttachment } from '../../../contract/attachments';
import type { Message } from '../../../contract/messages';
import { Broadcaster } from '../../core/broadcaster';
import { TranslatePipe } from '../../startup/translate-pipe';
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

/** How many are shown at first. */
const ATTACHMENT_LIMIT = 4;

/** What came with a message: pictures as tiles, everything else below each other. */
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

  readonly message = input.required<Message>();

  protected readonly viewMode = signal<'PARTIAL' | 'FULL'>('PARTIAL');
  protected readonly attachments = computed(() => this.message().attachments);
  /** The first one decides how all are shown: a message carries things of one family. */
  protected readonly typeOfAttachment = computed(() => this.attachments().at(0)?.type);
  protected readonly exceededAttachments = computed(() => this.attachments().length - ATTACHMENT_LIMIT);
  protected readonly truncatedAttachmentList = computed(() =>
    this.viewMode() === 'FULL' ? this.attachments() : this.attachments().slice(0, ATTACHMENT_LIMIT),
  );
  protected readonly images = computed(() =>
    this.typeOfAttachment()?.endsWith('image') ? this.truncatedAttachmentList().filter(isImage) : [],
  );

  protected toggleView(): void {
    this.viewMode.update((mode) => (mode === 'PARTIAL' ? 'FULL' : 'PARTIAL'));
  }

  protected showEvent(attachment: Extract<Attachment, { type: 'planner' }>): void {
    void this.dialogBoxService.open(() => import('./vn-event-dialog').then((m) => m.VnEventDialog), {
      attachment,
    });
  }

  protected showInViewer(attachment: Attachment): void {
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', viewerRequest(this.message(), attachment));
  }
}

function isImage(attachment: Attachment): attachment is ImageAttachment {
  return attachment.type.endsWith('image');
}
