/*
 * Prepares the date and times of a calendar event for its card. The start and end of the
 * attachment are read into one period, from which both the parts of the start date and the list of
 * times are derived, in the current language.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import { dateParts, formatDateTime, readPeriod } from '../../core/dates';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { AboutPipe } from '../text/about-pipe';
import { VnAttachmentTitle } from './vn-attachment-title';

/** Card of a calendar event with its date and times. */
@Component({
  selector: 'vn-attachment-event',
  imports: [AboutPipe, TranslatePipe, VnAttachmentTitle],
  templateUrl: './vn-attachment-event.html',
  styleUrls: ['./attachment.scss', './vn-attachment-event.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentEvent {
  private readonly translations = inject(Translations);

  readonly attachment = input.required<Extract<Attachment, { type: 'planner' }>>();
  readonly opened = output();

  /**
   * Shared by `start` and `times`, so both work with the same reading of the dates.
   */
  private readonly period = computed(() => readPeriod(this.attachment().start, this.attachment().end));
  protected readonly start = computed(() => dateParts(this.period().start, this.translations.lang()));
  protected readonly times = computed(() => {
    const { start, end } = this.period();
    // Times that format to an empty text are dropped, so the list holds two, one or no entries.
    return [start, end].map((time) => formatDateTime(time, this.translations.lang())).filter(Boolean);
  });
}
