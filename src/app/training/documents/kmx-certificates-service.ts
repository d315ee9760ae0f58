import { Injectable, inject } from '@angular/core';

import type { Certificate, DocType, NamedItem } from '../../../contract/training';
import { ListQuery, itemsPage } from '../../core/paged-list';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { queryStringGenerator } from '../../session/query-string';
import { sessionParam } from '../../session/session-token';
import { withDefaults } from '../../session/with-defaults';
import { ProtectedFiles } from '../../ui/attachments/protected-files';
import type { TrainingIds } from '../open-training-ids';
import { attachedName, documentName } from './document-name';
import { DocumentFilters, filterPairs } from './list/document-filters';

/** Data of new documents. The service creates one for each combination of `employees` and `courses`. */
export interface NewCertificates {
  issued_on: string;
  note?: string;
  employees: readonly NamedItem[];
  courses: readonly Pick<DocType, 'id' | 'title'>[];
}

export interface CertificateChange {
  field: 'course_id' | 'issued_on' | 'note' | 'employee_id';
  value: string | number;
}

/**
 * File to attach to a document. `RIDIRER` marks a file that the box already has; uploads and links have `single`
 * instead.
 */
export type CertificateFile =
  | { file_path: string; file_name: string; type: 'single'; is_url_attachment: boolean }
  | { file_path: string; file_name: string; upload_type: 'RIDIRER' };

/** Defaults for the fields that a change can alter. The response to a change has no others. */
const changeDefaults = {
  employee_first_name: '',
  employee_last_name: '',
  course_title: '',
  issued_on: '',
  expires_on: '',
  note: '',
};

const certificateDefaults = {
  ...changeDefaults,
  shop_name: '',
  url: '',
  upload_type: '',
  forge_urn: '',
  forge_status: '',
  external_source_id: 0,
};

/** Requests for the documents of the Document app. The service calls them certificates. */
@Injectable({ providedIn: 'root' })
export class KmxCertificatesService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly protectedFiles = inject(ProtectedFiles);

  /** Without `category`, returns the documents of all categories that the user may see. */
  getCertificates(
    query: ListQuery,
    category: number | undefined,
    appIds: TrainingIds,
  ): Promise<{ data: Certificate[]; total?: number }> {
    const { page, perPage: per_page } = query;
    const queryString = this.listed(query, category, appIds, { page, per_page });
    return itemsPage(this.httpHandler.get(`kmxdata/certificates?${queryString}`), certificateDefaults);
  }

  /** Creates a report of all documents that match `query`, and returns its URL. */
  async downloadCertificatesReport(
    format: 'csv' | 'pdf',
    query: ListQuery,
    category: number,
    appIds: TrainingIds,
  ): Promise<string> {
    const queryString = this.listed(query, category, appIds, { page: 1, per_page: 200 });
    // This request needs the session's token in the URL as well as in the header.
    const download = queryStringGenerator({ download_report: 'YES', ...sessionParam() });
    const { url } = await this.httpHandler.withLongTimeout.get<{ url: string }>(
      `kmxdata/certificates/download/${format}?${queryString}&${download}`,
    );
    return url;
  }

  /** Creates a document for each chosen person and doc type. Returns one of them, which may lack any field. */
  createCertificate(
    created: NewCertificates,
    category: number,
    { context_id, app_uid }: TrainingIds,
  ): Promise<Certificate> {
    const query = queryStringGenerator({ env: 'production', doc_cat_id: category });
    const body = { ...created, context_id, app_uid };
    return withDefaults(this.httpHandler.withLongTimeout.post(`kmxdata/certificates?${query}`, body), {});
  }

  editCertificate(
    id: number,
    changes: readonly CertificateChange[],
    category: number,
    appIds: TrainingIds,
  ): Promise<Partial<Certificate>> {
    return withDefaults(
      this.httpHandler.patch(path`kmxdata/certificates/${id}` + scoped(category, appIds), changes),
      changeDefaults,
    );
  }

  /** Never repeated by itself: the service may have moved the uploaded file by then, and would refuse it. */
  updateCertificateFile(
    id: number,
    file: CertificateFile,
    category: number,
    appIds: TrainingIds,
  ): Promise<Pick<Certificate, 'url' | 'upload_type'>> {
    return this.httpHandler.post(path`kmxdata/certificates/${id}/file` + scoped(category, appIds), file);
  }

  /** Attaches one file to all `certificates`. The replies are in the same order. */
  updateCertificateFiles(
    certificates: readonly Certificate[],
    file: { file_path: string; file_name: string },
    category: number,
    appIds: TrainingIds,
  ): Promise<Pick<Certificate, 'url'>[]> {
    const body = { ...file, certificates, type: 'multiple', is_url_attachment: false };
    return this.httpHandler.withLongTimeout.post(
      'kmxdata/certificates/false/file' + scoped(category, appIds),
      body,
    );
  }

  deleteCertificate(id: number, category: number, appIds: TrainingIds): Promise<unknown> {
    return this.httpHandler.deleteItem(path`kmxdata/certificates/${id}` + scoped(category, appIds));
  }

  deleteCertificateFile(
    id: number,
    category: number,
    appIds: TrainingIds,
  ): Promise<Pick<Certificate, 'url'>> {
    return this.httpHandler.deleteItem(path`kmxdata/certificates/${id}/file` + scoped(category, appIds));
  }

  /** Opens the document's file in a new browser window, or saves it under the name of the document. */
  getCertificateFile(certificate: Certificate, { context_id, app_uid }: TrainingIds): void {
    const { id, url } = certificate;
    const query = queryStringGenerator({ env: 'production', context_id, app_uid });
    // Names in the URL are encoded already. Encoding them once more would ask for a file that doesn't exist.
    const file = String(url).replace(/[&#+]/g, encodeURIComponent);
    void this.protectedFiles.onFileDownload(path`kmxdata/certificates/${id}/file` + `?${query}&url=${file}`, {
      title: documentName(certificate),
      // Only its extension is used.
      filename: attachedName(certificate),
    });
  }

  private listed(
    { by: sort, order, filters }: ListQuery,
    doc_category_id: number | undefined,
    { context_id, app_uid }: TrainingIds,
    page: { page: number; per_page: number },
  ): string {
    const { always, whenSet } = filterPairs(filters as DocumentFilters);
    return queryStringGenerator({
      env: 'production',
      context_id,
      sort,
      order,
      ...(doc_category_id !== undefined && { doc_category_id }),
      ...page,
      ...always,
      app_uid,
      ...whenSet,
    });
  }
}

const scoped = (doc_cat_id: number, { context_id, app_uid }: TrainingIds): string =>
  `?${queryStringGenerator({ env: 'production', context_id, app_uid, doc_cat_id })}`;
