/*
 * Shows a table of log entries, highest id first, in which a row lists its people only if it has
 * some. `PagedList` asks for a page through the function given to it, which fetches the page from
 * `KmxApiLogService` and reshapes the reply. The list is also tied to the address and to the open
 * category, although the category is not part of the request.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { mdiAccountSearchOutline } from '@mdi/js';

import type { ApiLogEntry } from '../../../../contract/training';
import { keepChoiceInAddress } from '../../../core/choice-in-address';
import { formatDateTime, readTime } from '../../../core/dates';
import { PagedList } from '../../../core/paged-list';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { KmxApiLogService } from './kmx-api-log-service';
import { VnMissingPeople } from './vn-missing-people';

/** Log of the data that an external system has sent about people who are missing in the registry. */
@Component({
  selector: 'vn-api-log',
  imports: [TranslatePipe, VnColumn, VnEmpty, VnMissingPeople, VnTable],
  template: `
    <vn-table [label]="'TRAINING.API_LOG' | translate" [list]="list">
      <span *vnColumn="let row of list; name: 'MISC.ID' | translate; by: 'id'; as: 'id'" class="id">{{
        row.id
      }}</span>
      <ng-container *vnColumn="let row of list; name: 'TRAINING.COURSE_ID' | translate; text: 'course_id'" />
      <span *vnColumn="let row of list; name: 'TRAINING.CREATED_ON' | translate; as: 'name'" class="time">{{
        time(row)
      }}</span>
      <ng-container *vnColumn="let row of list; name: 'PHRASE.LABEL_8019' | translate">
        @if (row.json_output.length > 0) {
          <vn-missing-people [people]="row.json_output" />
        }
      </ng-container>
      <vn-empty [icon]="icon" [heading]="'TRAINING.NO_DATA' | translate" />
    </vn-table>
  `,
  styleUrls: ['../../../ui/table/tab.scss', './vn-api-log.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnApiLog {
  private readonly logs = inject(KmxApiLogService);
  private readonly open = inject(KmxCoursesSynchService);
  private readonly lang = inject(Translations).lang;

  /**
   * The initial sort key `id` matches the `by` of the first column, the only column that names
   * one.
   */
  protected readonly list = new PagedList<ApiLogEntry>(
    async (query) => {
      // The service wraps the page in `error_log` and calls its rows `items`, while the list
      // expects them as `data`. If the request fails, the promise of this function rejects, so the
      // failure reaches the list instead of looking like an empty log.
      const { items, total } = (await this.logs.getAPILogs(query)).error_log;
      return { data: items, total };
    },
    { by: 'id', order: 'desc', perPage: 50 },
  );
  protected readonly icon = mdiAccountSearchOutline;

  constructor() {
    // Opening another category removes the log's page number from the URL, so load the log again from its first page,
    // although it covers all categories.
    keepChoiceInAddress(this.list, 'api', () => ({ category: this.open.categoryId() }));
  }

  /**
   * Reads the language on each call instead of keeping a formatted text, so the time follows the
   * language in use.
   */
  protected time({ created_on }: ApiLogEntry): string {
    // An empty result of `formatDateTime` is falsy, so the cell then shows `created_on` just as
    // the service sent it.
    return formatDateTime(readTime(created_on), this.lang()) || created_on;
  }
}
