import type { CertificateChange, NewCertificates } from '../kmx-certificates-service';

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
