import { Injectable, inject } from '@angular/core';

import type {
  EmployeeStatsDetail,
  EmployeeStatsReply,
  EmployeeStatsRow,
} from '../../../../contract/training';
import { CDownloadService } from '../../../core/downloads/c-download-service';
import type { ListQuery } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { Defaults, withDefaults } from '../../../session/with-defaults';
import { OpenTrainingIds } from '../../open-training-ids';
import type { AskedSearch } from './stats-search';

/** Defaults for fields that the service may leave out. */
const detailDefaults: Defaults<EmployeeStatsDetail> = {
  certificate: [{ title: '', issued_on: '', expires_on: '', is_expired: false, url: '' }],
  remaining_courses: [{ title: '', required_by_law: 0, is_expired: false }],
  mansioni: [{ role_title: '', title: '' }],
  designation: [{ designation_title: '', title: '' }],
  excluded_courses: [{ title: '' }],
};

const rowDefaults: Defaults<EmployeeStatsRow> = {
  first_name: '',
  last_name: '',
  total_roles: 0,
  total_designations: 0,
  total_todo_primo_courses: 0,
  total_certificates: 0,
  total_required_certificates: 0,
  total_required_not_expired_certificates: 0,
  total_expired_certificates: 0,
  total_upload_need: 0,
  remaining_courses: 0,
};

/** The search that a report covers. */
export interface Reportable {
  readonly search: AskedSearch;
  readonly category: number;
  /** Download token that the service has sent with the list. */
  readonly token: string;
  /**
   * Number of matches. Reports send it only if the list shows a later page than the first, since requests for later
   * pages contain it too.
   */
  readonly total?: number;
  /** Whether this is the report of a doc type's count. The service sorts it by id, and needs no page size. */
  readonly isOfCount?: boolean;
}

/** Requests for the statistics: who has which documents, and who lacks some. */
@Injectable({ providedIn: 'root' })
export class KmxUserReportService {
  private readonly cDownloadService = inject(CDownloadService);
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenTrainingIds);

  /**
   * Returns a page of the statistics. For further pages, `total` is the number of matches that came with the first one:
   * the service then doesn't count them again, and needn't repeat it.
   */
  getStats(
    { page, perPage: per_page }: Pick<ListQuery, 'page' | 'perPage'>,
    search: AskedSearch,
    doc_category_id: number,
    total?: number,
  ): Promise<EmployeeStatsReply> {
    const { context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      sort: 'user_name',
      order: 'asc',
      doc_category_id,
      page,
      per_page,
      app_uid,
      ...(total !== undefined && { total }),
      ...search,
    });
    return withDefaults(this.httpHandler.withLongTimeout.get(`kmxdata/report/by-user?${query}`), {
      data: [rowDefaults],
      total: Number,
    });
  }

  /** Downloads a CSV report of everybody who matches, and returns the name of the saved file. */
  saveReport({ search, category, token, total, isOfCount }: Reportable): Promise<string | undefined> {
    const { context_id, place_id, app_uid } = this.appIds;
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      sort: isOfCount ? 'id' : 'user_name',
      order: 'asc',
      // The value is no mistake: a report has no pages, but the service expects exactly this text.
      page: 'asc',
      app_uid_for_download: app_uid,
      ...(!isOfCount && { per_page: 50, is_download: 'true' }),
      ...search,
      doc_category_id: category,
      ...(total !== undefined && { total }),
      access_token_for_download: token,
    });
    const report = path`report/by-user/${place_id}` + `?${query}`;
    return this.cDownloadService.downloadReport(report, 'kmxdata_report.csv');
  }

  /** With `expiry_on`, such as "2026-03-05", documents that expire by that day count as missing. */
  getUserStats(userId: number, doc_category_id: number, expiry_on?: string): Promise<EmployeeStatsDetail> {
    const { context_id, place_id, app_uid } = this.appIds;
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      place_id,
      doc_category_id,
      app_uid,
      ...(expiry_on && { expiry_on }),
    });
    return withDefaults(
      this.httpHandler.withLongTimeout.get(path`kmxdata/single-report/by-user/${userId}` + `?${query}`),
      detailDefaults,
    );
  }
}
