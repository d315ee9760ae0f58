import { Pipe, PipeTransform } from '@angular/core';

import type { Language } from '../../../../contract/basics';
import type { MorvikJob } from '../../../../contract/morvik';
import { formatTime, isTime, readTime } from '../../../core/dates';

/** "08:15 - 09:40". To read the clock of the service takes long: it is done once, however often the table is looked through. */
@Pipe({ name: 'jobHours' })
export class JobHoursPipe implements PipeTransform {
  transform({ start_time, end_time }: MorvikJob, lang: Language): string {
    return [start_time, end_time]
      .map((text) => readTime(text ?? ''))
      .map((time) => (isTime(time) ? formatTime(time, lang) : ''))
      .join(' - ');
  }
}
