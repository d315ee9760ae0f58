/*
 * Gives its template the user's record and today's date as text in the current language.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { formatDay } from '../../core/dates';
import { Auth } from '../../session/auth';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnPlaceApp } from '../lists/vn-place-app';

@Component({
  selector: 'vn-welcome',
  imports: [TranslatePipe, VnPlaceApp],
  templateUrl: './vn-welcome.html',
  styleUrl: './vn-welcome.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnWelcome {
  private readonly translations = inject(Translations);

  protected readonly user = inject(Auth).user;
  /**
   * Recomputed when the language changes. The clock isn't a signal, so the passing of time alone
   * doesn't update the text.
   */
  protected readonly today = computed(() => formatDay(new Date(), this.translations.lang()));
}
