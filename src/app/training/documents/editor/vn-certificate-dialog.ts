import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { Certificate } from '../../../../contract/training';
import type { CreateData } from '../../../core/create-data';
import { getDateString, readTime } from '../../../core/dates';
import { membersAsBefore } from '../../../core/merge-changes';
import { TranslatePipe } from '../../../startup/translate-pipe';
import type { TextKey } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { Editing } from '../../../ui/forms/editing';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnDateTime } from '../../../ui/forms/vn-date-time';
import { VnEditing } from '../../../ui/forms/vn-editing';
import { VnField } from '../../../ui/forms/vn-field';
import { VnPicker } from '../../../ui/picker/vn-picker';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnLoading } from '../../../ui/vn-loading';
import { OpenTrainingIds } from '../../open-training-ids';
import { pickableItem } from '../../registry/item-name';
import { KmxEmployeesService } from '../../registry/kmx-employees-service';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { pickableDocType } from '../pickable-doc-type';
import { labelsFor } from '../registry-labels';
import { VnNoCategory, dialogCategory } from '../vn-no-category';
import { CertificateValues, certificateLabels, valuesOf } from './certificate-changes';
import { CertificateWriting } from './certificate-writing';

type Item = CertificateValues['employees'][number];

/** Creates documents, even of several types for many people at once, or edits one document. */
@Component({
  selector: 'vn-certificate-dialog',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnControl,
    VnDateTime,
    VnDialog,
    VnEditing,
    VnField,
    VnLoading,
    VnNoCategory,
    VnPicker,
  ],
  templateUrl: './vn-certificate-dialog.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCertificateDialog {
  private readonly appIds = inject(OpenTrainingIds).copy();
  private readonly certificateWriting = inject(CertificateWriting);
  private readonly kmxEmployeesService = inject(KmxEmployeesService);

  readonly data = input<CreateData>();
  /** The document to edit. Without one, the dialog creates documents. */
  readonly certificate = input<Certificate>();
  readonly closed = output<unknown>();

  protected readonly open = inject(KmxCoursesSynchService);
  protected readonly category = dialogCategory(this.certificate);

  protected readonly editing = new Editing<CertificateValues, Certificate | undefined>({
    key: (certificate) =>
      certificate ? `certificate ${certificate.id}` : `certificates of category ${this.category()?.id}`,
    record: this.certificate,
    values: valuesOf,
    name: ({ courses }) => courses.map(({ title }) => title).join(', '),
    labels: () => ({ ...certificateLabels, employees: this.labels().items, issued_on: this.labels().day }),
    find: (certificate) => this.certificateWriting.find(certificate, this.category()!.id, this.appIds),
    change: (before, after, certificate) =>
      this.certificateWriting.change(certificate, before, after, this.category()!.id, this.appIds),
    create: () => this.certificateWriting.creation(this.category()!.id, this.appIds),
    outcome: { underWay: 'TRAINING.SAVING', done: 'TRAINING.SAVED' },
  });

  protected readonly labels = computed<Record<'items' | 'day', TextKey>>(() => {
    const type = this.open.registryType();
    const isArt = type === 'ARTPIECE';
    const day = isArt ? 'TRAINING.CREATION_ON' : 'TRAINING.ISSUE_DATE';
    if (this.certificate()) {
      return { day, items: type === 'EMPLOYEE' ? 'TRAINING.EMPLOYEE' : 'NOUNS.TITLE' };
    }
    return { day, items: isArt ? 'TRAINING.CHOOSE_ARTWORK' : labelsFor(type).items };
  });
  protected readonly day = computed(() => {
    const day = this.editing.fields.issued_on();
    return day ? readTime(day) : undefined;
  });

  protected readonly findItems = (text: string): Promise<readonly Item[]> =>
    this.kmxEmployeesService.getEmployees(text, this.appIds);
  protected readonly item = pickableItem;
  protected readonly docType = pickableDocType;

  constructor() {
    void this.open.docTypes.load();
  }

  protected chooseItems(picked: readonly Item[]): void {
    this.editing.write({ employees: membersAsBefore(this.editing.before().employees, picked) });
  }

  protected chooseCourses(picked: CertificateValues['courses']): void {
    this.editing.write({ courses: membersAsBefore(this.editing.before().courses, picked) });
  }

  protected chooseDay(day: Date | undefined): void {
    this.editing.write({ issued_on: day ? getDateString(day) : '' });
  }
}
