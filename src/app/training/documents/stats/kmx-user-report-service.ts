import { Injectable, inject } from '@angular/core';

import type { EmployeeStatsDetail, EmployeeStatsReply } from '../../../../contract/training';
import { CDownloadService } from '../../../core/downloads/c-download-service';
import type { ListQuery } from '../../../core/paged-list';
import { Blank, filled } from '../../../session/filled';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { TrainingScope } from '../../training-scope';
import type { AskedSearch } from './stats-search';

/** Defaults for fields that the service may leave out. */
const blankDetail: Blank<EmployeeStatsDetail> = {
  certificate: [{ title: '', issued_on: '', expires_on: '', is_expired: false, url: '' }],
  remaining_courses: [{ title: '', required_by_law: 0, is_expired: false }],
  mansioni: [{ role_title: '', title: '' }],
  designation: [{ designation_title: '', title: '' }],
  excluded_courses: [{ title: '' }],
};

/** What a report tells of. */
export interface Reportable {
  readonly search: AskedSearch;
  readonly category: number;
  /** Came with a list, and opens the report. */
  readonly token: string;
  /** How many there are, once somebody has turned to a further page. */
  readonly total?: number;
}

/** Who has which documents, and who lacks some. */
@Injectable({ providedIn: 'root' })
export class KmxUserReportService {
  private readonly cDownloadService = inject(CDownloadService);
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);

  /** `total` is what the first page told: it goes with every further one. */
  getStats(
    { page, perPage: per_page }: Pick<ListQuery, 'page' | 'perPage'>,
    search: AskedSearch,
    doc_category_id: number,
    total?: number,
  ): Promise<EmployeeStatsReply> {
    const { context_id, app_uid } = this.scope;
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
    return filled(this.httpHandler.patiently.get(`kmxdata/report/by-user?${query}`), {
      data: [{ first_name: '', last_name: '' }],
      total: 0,
    });
  }

  /** All who are found, on one sheet. Hands back the name of the saved file. */
  saveReport({ search, category, token, total }: Reportable): Promise<string | undefined> {
    const { context_id, place_id, app_uid } = this.scope;
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      sort: 'user_name',
      order: 'asc',
      // It has none, and the server wants this word.
      page: 'asc',
      per_page: 50,
      app_uid_for_download: app_uid,
      is_download: 'true',
      ...search,
      doc_category_id: category,
      ...(total !== undefined && { total }),
      access_token_for_download: token,
    });
    const report = path`report/by-user/${place_id}` + `?${query}`;
    return this.cDownloadService.downloadReport(report, 'kmxdata_report.csv');
  }

  /** With a day it tells what is still needed by then. */
  getUserStats(userId: number, doc_category_id: number, expiry_on?: string): Promise<EmployeeStatsDetail> {
    const { context_id, place_id, app_uid } = this.scope;
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      place_id,
      doc_category_id,
      app_uid,
      ...(expiry_on && { expiry_on }),
    });
    return filled(
      this.httpHandler.patiently.get(path`kmxdata/single-report/by-user/${userId}` + `?${query}`),
      blankDetail,
    );
  }
}
