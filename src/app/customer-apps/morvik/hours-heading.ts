import { Signal, computed, inject } from '@angular/core';

import type { MorvikUserHours } from '../../../contract/morvik';
import { Translations } from '../../startup/translations';

/** Heading of the dialogs about the working hours of an operator. */
export function hoursHeading(user: () => MorvikUserHours): Signal<string> {
  const translations = inject(Translations);
  return computed(() => `${translations.get('MORVIK.PHRASE.LABEL_23')} (${user().userName})`);
}
