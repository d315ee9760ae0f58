import type { Certificate } from '../../../../contract/training';
import { isAsWritten } from '../../../core/merge-changes';
import { CreateOnce } from '../../../core/once';
import { plainDay } from '../../../core/typed-values';
import { OwnFailure } from '../../../session/failure-styles';
import { documentName } from '../document-name';
import type { NewCertificates } from '../kmx-certificates-service';

/**
 * Creates a document for each chosen person and doc type. A retry creates no duplicates, even if the user has changed
 * the form meanwhile: documents of earlier tries are kept, and get the new day and note.
 *
 * After a success, use a new instance for further documents.
 */
export class CertificateCreation {
  private readonly once = new CreateOnce<NewCertificates, Certificate>(
    async (_, wanted) => wanted && this.list(wanted),
    (one, wanted) => this.isLast(one, wanted),
  );
  /** Created documents by person and doc type, each with the values that were saved last. */
  private readonly made = new Map<string, { readonly one: Certificate; readonly as: NewCertificates }>();
  /** Created documents that turned out not to be wanted any more, once the user knows. By person and doc type. */
  private readonly unwanted = new Set<string>();

  /**
   * `list` finds the documents of the chosen people, doc types and day, even those that existed before the form was
   * opened. `send` creates documents, and returns one of them. That may lack its id.
   */
  constructor(
    private readonly list: (wanted: NewCertificates) => Promise<readonly Certificate[]>,
    private readonly send: (wanted: NewCertificates) => Promise<Certificate>,
    private readonly change: (
      one: Certificate,
      as: NewCertificates,
      wanted: NewCertificates,
    ) => Promise<void>,
  ) {}

  /** Saves a document for each chosen person and doc type, and returns one of these documents. */
  async run(wanted: NewCertificates): Promise<Certificate> {
    const create = () => this.once.run(wanted, () => this.createMissing(wanted));
    const { values } = await create();
    if (values !== wanted) {
      // An earlier try has created its documents after all. They may lack some that are wanted now.
      await create();
    }
    return this.made.get(keysOf(wanted)[0])!.one;
  }

  private async createMissing(wanted: NewCertificates): Promise<void> {
    this.tellUnwanted(wanted);
    for (const [key, { one, as }] of this.madeOtherwise(wanted)) {
      const row = one.id && keyOfRow(one) === key ? one : await this.findNewest(key, as);
      if (row) {
        await this.change(row, as, wanted);
      }
      this.made.set(key, { one: row ?? one, as: wanted });
    }
    for (const part of this.missingIn(wanted)) {
      const one = await this.send(part);
      keysOf(part).forEach((key) => this.made.set(key, { one, as: wanted }));
    }
  }

  /** Throws if the user has taken people or doc types out of the form, and their documents exist already. */
  private tellUnwanted(wanted: NewCertificates): void {
    const keys = [...keysOf(wanted), ...this.unwanted];
    const found = [...this.made].filter(([key]) => !keys.includes(key));
    found.forEach(([key]) => this.unwanted.add(key));
    if (found.length > 0) {
      // The next attempt creates what is wanted now.
      throw new OwnFailure('MISC.ONLY_FIRST', found.map(([key, { as }]) => nameOf(key, as)).join('; '));
    }
  }

  /** Remembers a document that a request without a response has created. Returns whether it was the last one missing. */
  private isLast(one: Certificate, wanted: NewCertificates): boolean {
    if (!isMadeAs(one, wanted) || !keysOf(wanted).includes(keyOfRow(one))) {
      return false;
    }
    this.made.set(keyOfRow(one), { one, as: wanted });
    return this.missingIn(wanted).length === 0 && this.madeOtherwise(wanted).length === 0;
  }

  /**
   * Looks up a created document that the response didn't contain. `undefined` if somebody has deleted or changed it since.
   */
  private async findNewest(key: string, as: NewCertificates): Promise<Certificate | undefined> {
    const rows = (await this.list(as)).filter((row) => keyOfRow(row) === key && isMadeAs(row, as));
    return rows.sort((one, other) => other.id - one.id).at(0);
  }

  private madeOtherwise({ issued_on, note, ...wanted }: NewCertificates) {
    const keys = keysOf({ issued_on, note, ...wanted });
    return [...this.made].filter(
      ([key, { as }]) => keys.includes(key) && (as.issued_on !== issued_on || as.note !== note),
    );
  }

  /** Documents still to be created: all in one request, or one request per doc type if some exist already. */
  private missingIn(wanted: NewCertificates): NewCertificates[] {
    if (!keysOf(wanted).some((key) => this.made.has(key))) {
      return [wanted];
    }
    return wanted.courses
      .map((course) => ({
        ...wanted,
        courses: [course],
        employees: wanted.employees.filter(({ id }) => !this.made.has(keyOf(id, course.id))),
      }))
      .filter(({ employees }) => employees.length > 0);
  }
}

const isMadeAs = (one: Certificate, { issued_on, note = '' }: NewCertificates): boolean =>
  isAsWritten(one, { issued_on, note }, { issued_on: plainDay });

const keyOf = (employee: number, course: number): string => `${employee} ${course}`;

const keyOfRow = ({ employee_id, course_id }: Certificate): string => keyOf(employee_id, course_id);

function nameOf(key: string, { courses, employees }: NewCertificates): string {
  const course = courses.find(({ id }) => key.endsWith(` ${id}`))!;
  const employee = employees.find(({ id }) => key === keyOf(id, course.id))!;
  return documentName({
    employee_last_name: employee.last_name,
    employee_first_name: employee.first_name,
    course_title: course.title,
  });
}

const keysOf = ({ courses, employees }: NewCertificates): string[] =>
  courses.flatMap((course) => employees.map(({ id }) => keyOf(id, course.id)));
