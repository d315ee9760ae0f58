import { Pipe, PipeTransform } from '@angular/core';

import type { Language } from '../../../../contract/basics';
import { formatHour } from '../job-times';
import type { OnOffRow } from './on-off-row';

/**
 * Formats when the work in a row started and ended: "08:00 - 12:15". It is a pipe, since parsing times is slow and
 * Angular runs a pipe only when its input changes.
 */
@Pipe({ name: 'onOffTimes' })
export class OnOffTimesPipe implements PipeTransform {
  transform({ records }: OnOffRow, lang: Language): string {
    return records
      .map(({ start_time, start_time_raw = start_time }) => formatHour(start_time_raw, lang) || '?')
      .join(' - ');
  }
}
