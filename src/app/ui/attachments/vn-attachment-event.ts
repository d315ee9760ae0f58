import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import { shortDate } from '../../core/dates';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnAttachmentTitle } from './vn-attachment-title';

/** When something takes place. */
@Component({
  selector: 'vn-attachment-event',
  imports: [TranslatePipe, VnAttachmentTitle],
  templateUrl: './vn-attachment-event.html',
  styleUrls: ['./attachment.scss', './vn-attachment-event.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentEvent {
  private readonly translations = inject(Translations);

  readonly attachment = input.required<Extract<Attachment, { type: 'planner' }>>();
  readonly opened = output();

  protected readonly start = computed(() => shortDate(this.attachment().start, this.translations.lang()));
  protected readonly end = computed(() => shortDate(this.attachment().end, this.translations.lang()));
}
