import { Injectable, inject } from '@angular/core';

import type { Certificate } from '../../../../contract/training';
import type { FieldLabels } from '../../../core/field-labels';
import type { Create } from '../../../core/once';
import { readPages } from '../../../core/read-pages';
import { CheckedItem, StaleCheck } from '../../../core/stale-check';
import { plainDay } from '../../../core/typed-values';
import type { TrainingIds } from '../../open-training-ids';
import { attachedName, documentName } from '../document-name';
import { KmxCertificatesService, NewCertificates } from '../kmx-certificates-service';
import { KmxCertificatesSynchService } from '../kmx-certificates-synch-service';
import type { DocumentFilters } from '../list/document-filters';
import {
  CertificateValues,
  certificateLabels,
  changesOf,
  checkCertificate,
  fileLabels,
  fileOf,
  valuesOf,
} from './certificate-changes';
import { CertificateCreation } from './certificate-creation';

/** Creates, changes and deletes documents, and notifies the lists that show them. */
@Injectable({ providedIn: 'root' })
export class CertificateWriting {
  private readonly kmxCertificatesService = inject(KmxCertificatesService);
  private readonly kmxCertificatesSynchService = inject(KmxCertificatesSynchService);
  private readonly staleCheck = inject(StaleCheck);

  /** The returned function creates several documents, and returns one of them. */
  creation(category: number, appIds: TrainingIds): Create<CertificateValues, Certificate> {
    const creation = new CertificateCreation(
      ({ employees, courses, issued_on }) =>
        this.list(category, appIds, {
          eid: employees.map(({ id }) => id).join(),
          cid: courses.map(({ id }) => id).join(),
          created_after: issued_on,
          created_before: issued_on,
        }),
      ({ note, ...wanted }) =>
        this.kmxCertificatesService.createCertificate(
          { ...wanted, note: note || undefined },
          category,
          appIds,
        ),
      (one, as, wanted) =>
        this.send(one, as, { ...as, issued_on: wanted.issued_on, note: wanted.note }, category, appIds),
    );
    return async (values) => {
      const record = await creation.run(values);
      this.kmxCertificatesSynchService.broadcast('created');
      return { record, values };
    };
  }

  /** Saves what differs between `before` and `after`. Changes by other users are kept. */
  async change(
    certificate: Certificate,
    before: CertificateValues,
    after: CertificateValues,
    category: number,
    appIds: TrainingIds,
  ): Promise<void> {
    const now = await this.find(certificate, category, appIds);
    if (now) {
      checkCertificate(before, after, now);
    }
    await this.send(certificate, before, after, category, appIds);
  }

  private async send(
    { id }: Certificate,
    before: NewCertificates,
    after: NewCertificates,
    category: number,
    appIds: TrainingIds,
  ): Promise<void> {
    const changes = changesOf(before, after);
    const saved = await this.kmxCertificatesService.editCertificate(id, changes, category, appIds);
    this.kmxCertificatesSynchService.broadcast('changed', { ...saved, id });
  }

  async delete(certificate: Certificate, category: number, appIds: TrainingIds): Promise<void> {
    const { id } = certificate;
    const values = (one: Certificate) => ({ ...valuesOf(one), ...fileOf(one) });
    const labels = { ...certificateLabels, ...fileLabels };
    const item = this.checkedItem(certificate, category, appIds, values, labels);
    const checked = { ...item, normalizers: { issued_on: plainDay } };
    await this.staleCheck.delete(checked, {
      remove: () => this.kmxCertificatesService.deleteCertificate(id, category, appIds),
      drop: () => this.kmxCertificatesSynchService.broadcast('deleted', { id }),
    });
  }

  async deleteFile(certificate: Certificate, category: number, appIds: TrainingIds): Promise<void> {
    const { id } = certificate;
    const checked = this.checkedItem(certificate, category, appIds, fileOf, fileLabels);
    // URL of the document's second file, which takes the place of the deleted one. Empty if there was only one file.
    let url = '';
    const noFile = { upload_type: '', forge_urn: '', forge_status: '' };
    await this.staleCheck.delete(checked, {
      remove: async () =>
        ({ url = '' } = await this.kmxCertificatesService.deleteCertificateFile(id, category, appIds)),
      isGone: async () => !(await checked.find())?.url,
      drop: () => this.kmxCertificatesSynchService.broadcast('changed', { id, url, ...noFile }),
    });
  }

  /** Throws if somebody else has changed a file that the user is about to replace. `latest` is from `findAll`. */
  checkFiles(certificates: readonly Certificate[], latest: readonly Certificate[]): Promise<void> {
    return this.staleCheck.check<readonly Certificate[], Record<string, string>>({
      item: certificates,
      find: async () => latest,
      values: (all) => Object.fromEntries(all.map((one) => [one.id, attachedName(one)])),
      labels: Object.fromEntries(certificates.map((one) => [one.id, () => documentName(one)])),
      show: (latest) => latest.forEach((one) => this.kmxCertificatesSynchService.broadcast('changed', one)),
    });
  }

  /** Returns a document in its latest version, or `undefined` if it was deleted. */
  async find(
    certificate: Certificate,
    category: number,
    appIds: TrainingIds,
  ): Promise<Certificate | undefined> {
    return (await this.findAll([certificate], category, appIds))[0];
  }

  /**
   * Returns the latest versions of documents, without those that were deleted. The service has no lookup by id, so this
   * loads all documents of the same people. If one is missing, it loads all: somebody may have moved that document to
   * another person.
   */
  async findAll(
    certificates: readonly Certificate[],
    category: number,
    appIds: TrainingIds,
  ): Promise<readonly Certificate[]> {
    const ids = new Set(certificates.map(({ id }) => id));
    const people = new Set(certificates.map(({ employee_id }) => employee_id));
    const findAmong = async (filters: DocumentFilters) =>
      (await this.list(category, appIds, filters, ids)).filter(({ id }) => ids.has(id));
    const found = await findAmong({ eid: [...people].join() });
    return found.length < ids.size ? findAmong({}) : found;
  }

  private checkedItem<Values extends object>(
    item: Certificate,
    category: number,
    appIds: TrainingIds,
    values: (certificate: Certificate) => Values,
    labels: FieldLabels<Values>,
  ): CheckedItem<Certificate, Values> {
    return {
      item,
      values,
      labels,
      find: () => this.find(item, category, appIds),
      show: (latest) => this.kmxCertificatesSynchService.broadcast('changed', latest),
    };
  }

  /** Loads all documents that match, or only as many pages as have the `wanted` ids. */
  private async list(
    category: number,
    appIds: TrainingIds,
    filters: DocumentFilters,
    wanted?: ReadonlySet<number>,
  ): Promise<readonly Certificate[]> {
    const choice = { by: 'issued_on', order: 'desc', filters } as const;
    const rows = await readPages(
      (query) => this.kmxCertificatesService.getCertificates({ ...query, ...choice }, category, appIds),
      (rows) => wanted !== undefined && [...wanted].every((id) => rows.has(id)),
    );
    return [...rows.values()];
  }
}
