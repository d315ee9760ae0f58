import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import { readPeriod, shortDate } from '../../core/dates';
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

  private readonly period = computed(() => readPeriod(this.attachment().start, this.attachment().end));
  protected readonly start = computed(() => shortDate(this.period().start, this.translations.lang()));
  protected readonly end = computed(() => shortDate(this.period().end, this.translations.lang()));
}
