import type { Certificate } from '../../../../contract/training';
import type { FieldLabels } from '../../../core/field-labels';
import { mergeChanges } from '../../../core/merge-changes';
import { plainDay } from '../../../core/typed-values';
import { attachedName } from '../document-name';
import type { CertificateChange, NewCertificates } from '../kmx-certificates-service';

/** Content of the form for documents. An existing document has one person or thing, and one doc type. */
export type CertificateValues = Required<NewCertificates>;

export function valuesOf(certificate?: Certificate): CertificateValues {
  if (!certificate) {
    return { employees: [], courses: [], issued_on: '', note: '' };
  }
  const { employee_id, employee_first_name, employee_last_name, course_id, course_title } = certificate;
  const { issued_on, note } = certificate;
  return {
    employees: [{ id: employee_id, first_name: employee_first_name, last_name: employee_last_name }],
    courses: [{ id: course_id, title: course_title }],
    issued_on,
    note: note ?? '',
  };
}

export const certificateLabels: FieldLabels<CertificateValues> = {
  employees: 'TRAINING.EMPLOYEE',
  courses: 'TRAINING.CHOOSE_DOC_TYPE',
  issued_on: 'TRAINING.ISSUE_DATE',
  note: 'INSIDE_PAGE.MESSAGES.NOTES',
};

export const fileOf = (certificate: Certificate) => ({ file: attachedName(certificate) });

export const fileLabels: FieldLabels<ReturnType<typeof fileOf>> = { file: 'NOUNS.FILENAME' };

/** Throws `ConflictError` if the user and somebody else have changed the same field of an existing document. */
export const checkCertificate = (
  before: CertificateValues,
  after: CertificateValues,
  now: Certificate,
): void =>
  void mergeChanges(before, after, valuesOf(now), [['employees'], ['courses']], { issued_on: plainDay });

/** Returns the changed fields of a document in the format of the service. */
export function changesOf(before: NewCertificates, after: NewCertificates): CertificateChange[] {
  const fieldsBefore = fieldsOf(before);
  return fieldsOf(after).filter(({ value }, index) => value !== fieldsBefore[index].value);
}

const fieldsOf = ({ courses, employees, issued_on, note = '' }: NewCertificates): CertificateChange[] => [
  { field: 'course_id', value: courses[0].id },
  { field: 'issued_on', value: issued_on },
  { field: 'note', value: note },
  { field: 'employee_id', value: employees[0].id },
];
