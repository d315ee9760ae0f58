/*
 * Hands the message to its template, along with a text for its age. That text is derived from the
 * message's date and the current language.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Message } from '../../contract/records';
import { formatAge, readTime } from '../core/dates';
import { Translations } from '../startup/translations';
import { VnAvatar } from './vn-avatar';

/** A message in short: who wrote it, where, when and what. */
@Component({
  selector: 'vn-message-row',
  imports: [VnAvatar],
  templateUrl: './vn-message-row.html',
  styleUrl: './vn-message-row.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageRow {
  private readonly translations = inject(Translations);

  readonly message = input.required<Message>();

  /**
   * `readTime` parses the date before `formatAge` turns it into words. Reading `lang()` in here
   * ties the text to the language too.
   */
  protected readonly age = computed(() => formatAge(readTime(this.message().date), this.translations.lang()));
}
