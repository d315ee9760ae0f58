import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { Attachment } from '../../../contract/attachments';
import { shortDate } from '../../core/dates';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnDialog } from '../dialogs/vn-dialog';

/** Something that takes place: when, and what it is. */
@Component({
  selector: 'vn-event-dialog',
  imports: [TranslatePipe, VnDialog],
  templateUrl: './vn-event-dialog.html',
  styleUrl: './vn-event-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEventDialog {
  private readonly translations = inject(Translations);

  readonly attachment = input.required<Extract<Attachment, { type: 'planner' }>>();
  readonly closed = output<unknown>();

  protected readonly times = computed(() => {
    const { start, end } = this.attachment();
    const lang = this.translations.lang();
    return [
      { label: 'PHRASE.STARTS_ON', at: shortDate(start, lang) },
      { label: 'PHRASE.ENDS_ON', at: shortDate(end, lang) },
    ] as const;
  });
}
