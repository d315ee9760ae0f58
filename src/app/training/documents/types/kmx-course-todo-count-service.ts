import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';

import type { DocType } from '../../../../contract/training';
import { CDownloadService } from '../../../core/downloads/c-download-service';
import { clockOf } from '../../../core/dates';
import { TrainingServer } from '../../../core/training-server';
import { Turns } from '../../../core/turns';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { TrainingScope } from '../../training-scope';

type Counted = Pick<DocType, 'id' | 'type'>;

/** Until then a document has to hold. Who counts is the service, whose year may have begun already. */
export const endOfYear = (): string => `${clockOf(new Date()).getFullYear()}-12-31`;

/** What the people are looked for by who still need one. */
export const todoKind = ({ type }: Counted): string =>
  type === 'PRIMO CORSO' ? 'coursetodonew' : 'coursetodoupdate';

/** How many people still need a document of one type, and who they are. */
@Injectable({ providedIn: 'root' })
export class KmxCourseTodoCountService {
  private readonly cDownloadService = inject(CDownloadService);
  private readonly scope = inject(TrainingScope);
  private readonly trainingServer = inject(TrainingServer);

  /** A browser has few connections to a server. While a whole page is counted, some stay free for all else. */
  private readonly turns = new Turns(4);
  /** Somebody asks again for a count that failed: the others that did are wanted as well. */
  readonly again = new Subject<void>();

  /** Once it is `left`, nobody looks at the answer, and it is not asked for any more. */
  async getUpdateCount({ id: course_id, type }: Counted, left: AbortSignal): Promise<number> {
    const { context_id, place_id, app_uid } = this.scope;
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      course_id,
      place_id,
      type,
      app_uid,
    });
    const done = await this.turns.take();
    try {
      if (left.aborted) {
        return 0;
      }
      const reply = await this.trainingServer.get<{ course_todo?: number }>(`courses-todo?${query}`);
      const count = Number(reply.course_todo ?? NaN);
      if (Number.isNaN(count)) {
        // Shown as nobody it would be a lie.
        throw new Error('An answer without a count');
      }
      return count;
    } finally {
      done();
    }
  }

  /** `token` comes with the doc types, and opens reports to whoever has it. Hands back the name of the saved file. */
  saveReport(docType: Counted, category: number, token: string): Promise<string | undefined> {
    const { context_id, place_id, app_uid } = this.scope;
    const query = queryStringGenerator({
      env: 'production',
      access_token_for_download: token,
      context_id,
      sort: 'id',
      order: 'asc',
      // It has none, and the server wants this word.
      page: 'asc',
      app_uid_for_download: app_uid,
      search_course_to_do: todoKind(docType),
      search_course_to_do_course_id: docType.id,
      open_search_type_value: undefined,
      open_search: undefined,
      expiry_on: endOfYear(),
      doc_category_id: category,
    });
    const report = path`report/by-user/${place_id}` + `?${query}`;
    return this.cDownloadService.downloadReport(report, 'kmxdata_report.csv');
  }
}
