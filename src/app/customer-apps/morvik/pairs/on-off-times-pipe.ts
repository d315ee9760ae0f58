import { Pipe, PipeTransform } from '@angular/core';

import type { Language } from '../../../../contract/basics';
import { formatHour } from '../job-times';
import type { OnOffRow } from './on-off-row';

/** "08:00 - 12:15". To read the clock of the service takes long: it is done once for each row that is drawn. */
@Pipe({ name: 'onOffTimes' })
export class OnOffTimesPipe implements PipeTransform {
  transform({ pair, records }: OnOffRow, lang: Language): string {
    return records
      .map((record) => formatHour(pair ? record.start_time_raw : record.start_time, lang) || '?')
      .join(' - ');
  }
}
