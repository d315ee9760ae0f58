import { Directive, computed, inject, input } from '@angular/core';

import type { Message, Reply } from '../../../contract/messages';
import { formatMoment, readTime } from '../../core/dates';
import { Translations } from '../../startup/translations';
import { truncated } from '../text/truncate-pipe';

/** How many characters of a text belong to the name of its row. The whole text follows in the row. */
const NAME_LENGTH = 100;

/**
 * Names the row of a message or reply for screen readers, which read it when the row gets the focus: "Anna Ferri, today,
 * 2:30 PM: The wood has arrived."
 */
@Directive({ selector: 'li[vnRowOf]', host: { '[attr.aria-label]': 'name()' } })
export class VnRowOf {
  private readonly lang = inject(Translations).lang;

  readonly vnRowOf = input.required<Message | Reply>();

  protected readonly name = computed(() => {
    const { author, date, content } = this.vnRowOf();
    const moment = formatMoment(readTime(date), this.lang(), Date.now());
    return `${author}, ${moment}: ${truncated(content, NAME_LENGTH)}`;
  });
}
