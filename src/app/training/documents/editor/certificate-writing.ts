import { Injectable, inject } from '@angular/core';

import type { Certificate } from '../../../../contract/training';
import { checkLongTexts } from '../../../core/beside-others';
import { Create, deleteOnce } from '../../../core/once';
import { FIRST_CHOICE } from '../../../core/paged-list';
import { holdSession } from '../../../session/hold-session';
import { Scope, TrainingScope } from '../../training-scope';
import { KmxCertificatesService, NewCertificates } from '../kmx-certificates-service';
import { KmxCertificatesSynchService } from '../kmx-certificates-synch-service';
import type { DocumentFilters } from '../list/document-filters';
import { CertificateCreation } from './certificate-creation';
import { changesOf } from './certificate-changes';

const PER_PAGE = 200;

/** Creates, changes and deletes documents, and notifies the lists that show them. */
@Injectable({ providedIn: 'root' })
export class CertificateWriting {
  private readonly kmxCertificatesService = inject(KmxCertificatesService);
  private readonly kmxCertificatesSynchService = inject(KmxCertificatesSynchService);
  private readonly scope = inject(TrainingScope);

  /**
   * Call this once, when a form opens. The returned function creates documents and returns one of them. A retry creates
   * no duplicates.
   */
  creation(category: number): Create<NewCertificates, Certificate> {
    const scope = this.scope.hold();
    const creation = new CertificateCreation(
      ({ employees, courses, issued_on }) =>
        this.list(category, scope, {
          eid: employees.map(({ id }) => id).join(),
          cid: courses.map(({ id }) => id).join(),
          created_after: issued_on,
          created_before: issued_on,
        }),
      (wanted) => this.kmxCertificatesService.createCertificate(wanted, category, scope),
      (one, as, wanted) =>
        this.send(one, as, { ...as, issued_on: wanted.issued_on, note: wanted.note }, category),
    );
    return async (wanted) => {
      const certificate = await creation.run(wanted);
      this.kmxCertificatesSynchService.broadcast('created');
      return certificate;
    };
  }

  async change(
    certificate: Certificate,
    before: NewCertificates,
    after: NewCertificates,
    category: number,
  ): Promise<void> {
    if (after.note !== before.note) {
      const checkSession = holdSession();
      const { note } = (await this.find(certificate, category)) ?? before;
      checkSession();
      checkLongTexts(before, after, { ...before, note });
    }
    await this.send(certificate, before, after, category);
  }

  private async send(
    { id }: Certificate,
    before: NewCertificates,
    after: NewCertificates,
    category: number,
  ): Promise<void> {
    const changes = changesOf(before, after);
    const saved = await this.kmxCertificatesService.editCertificate(id, changes, category);
    this.kmxCertificatesSynchService.broadcast('changed', { ...saved, id });
  }

  async delete(certificate: Certificate, category: number): Promise<void> {
    const { id } = certificate;
    const scope = this.scope.hold();
    await deleteOnce(
      () => this.kmxCertificatesService.deleteCertificate(id, category),
      async () => !(await this.find(certificate, category, scope)),
    );
    this.kmxCertificatesSynchService.broadcast('deleted', { id });
  }

  async deleteFile(certificate: Certificate, category: number): Promise<void> {
    const { id } = certificate;
    const scope = this.scope.hold();
    // URL of the document's second file, which takes the place of the deleted one. Empty if there was only one file.
    let url = '';
    await deleteOnce(
      async () => ({ url = '' } = await this.kmxCertificatesService.deleteCertificateFile(id, category)),
      async () => !(await this.find(certificate, category, scope))?.url,
    );
    const noFile = { upload_type: '', forge_urn: '', forge_status: '' };
    this.kmxCertificatesSynchService.broadcast('changed', { id, url, ...noFile });
  }

  /**
   * Returns a document in its latest version, or `undefined` if it was deleted. The service has no lookup by id, so
   * this loads all documents of the same person.
   */
  async find(
    { id, employee_id }: Certificate,
    category: number,
    scope = this.scope.hold(),
  ): Promise<Certificate | undefined> {
    const all = await this.list(category, scope, { eid: String(employee_id) });
    return all.find((certificate) => certificate.id === id);
  }

  private async list(
    category: number,
    scope: Scope,
    filters: DocumentFilters,
  ): Promise<readonly Certificate[]> {
    const query = { ...FIRST_CHOICE, by: 'issued_on', order: 'desc', perPage: PER_PAGE, filters } as const;
    const all: Certificate[] = [];
    for (let page = 1; ; page += 1) {
      const reply = await this.kmxCertificatesService.getCertificates({ ...query, page }, category, scope);
      const rows = 'data' in reply ? reply.data : reply;
      all.push(...rows);
      if (rows.length < PER_PAGE) {
        return all;
      }
    }
  }
}
