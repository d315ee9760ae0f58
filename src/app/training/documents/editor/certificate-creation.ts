import type { Certificate } from '../../../../contract/training';
import { CreateOnce } from '../../../core/once';
import { holdSession } from '../../../session/hold-session';
import type { NewCertificates } from '../kmx-certificates-service';

/**
 * Creates a document of each chosen type for everybody chosen. However often that is tried, and whatever is chosen
 * otherwise meanwhile, nobody gets one of them twice. Over once it went well: the next ones are meant to be new.
 */
export class CertificateCreation {
  private last?: { readonly wanted: NewCertificates; readonly once: CreateOnce<Certificate> };
  private readonly made = new Map<string, Certificate>();

  /** `list` finds all of the same people, types and day; some may have stood there before. `send` hands back one. */
  constructor(
    private readonly list: (wanted: NewCertificates) => Promise<readonly Certificate[]>,
    private readonly send: (wanted: NewCertificates) => Promise<Certificate>,
  ) {}

  /** One of them. */
  async run(wanted: NewCertificates): Promise<Certificate> {
    const checkSession = holdSession();
    if (JSON.stringify(this.last?.wanted) !== JSON.stringify(wanted)) {
      if (this.last?.once.doubt) {
        // Nothing is sent, only looked for: some of what is wanted now may have come of it.
        await this.finish(async () => undefined);
        checkSession();
      }
      this.last = { wanted, once: new CreateOnce(() => this.list(wanted)) };
    }
    await this.finish(async (checkSession) => {
      for (const part of this.missingIn(wanted)) {
        checkSession();
        const answer = await this.send(part);
        keysOf(part).forEach((key) => this.made.set(key, answer));
      }
    });
    return this.made.get(keysOf(wanted)[0])!;
  }

  /** What an earlier try has made is found before anything is sent. */
  private async finish(send: (checkSession: () => void) => Promise<unknown>): Promise<void> {
    const { wanted, once } = this.last!;
    await once.run(wanted, send, (row) => {
      this.made.set(keyOf(wanted, row.employee_id, row.course_id), row);
      return this.missingIn(wanted).length === 0;
    });
  }

  /** In one piece, unless some are there already: then type by type, for those who lack it. */
  private missingIn(wanted: NewCertificates): NewCertificates[] {
    if (!keysOf(wanted).some((key) => this.made.has(key))) {
      return [wanted];
    }
    return wanted.courses
      .map((course) => ({
        ...wanted,
        courses: [course],
        employees: wanted.employees.filter(({ id }) => !this.made.has(keyOf(wanted, id, course.id))),
      }))
      .filter(({ employees }) => employees.length > 0);
  }
}

/** Whoever changes the day or the note wants others. */
const keyOf = ({ issued_on, note }: NewCertificates, employee: number, course: number): string =>
  JSON.stringify([employee, course, issued_on, note]);

const keysOf = (wanted: NewCertificates): string[] =>
  wanted.courses.flatMap((course) => wanted.employees.map(({ id }) => keyOf(wanted, id, course.id)));
