import type { Certificate } from '../../../../contract/training';
import { CreateOnce } from '../../../core/once';
import { holdSession } from '../../../session/hold-session';
import type { NewCertificates } from '../kmx-certificates-service';

/**
 * Creates a document of each chosen type for everybody chosen. However often that is tried, and whatever is chosen
 * otherwise meanwhile, nobody gets one of them twice: those that are there already are changed. Over once it went well: the
 * next ones are meant to be new.
 */
export class CertificateCreation {
  private last?: { readonly wanted: NewCertificates; readonly once: CreateOnce<Certificate> };
  /** By person and type: what has been made, and with which day and note. */
  private readonly made = new Map<string, { readonly one: Certificate; readonly as: NewCertificates }>();

  /** `list` finds all of the same people, types and day; some may have stood there before. `send` hands back one. */
  constructor(
    private readonly list: (wanted: NewCertificates) => Promise<readonly Certificate[]>,
    private readonly send: (wanted: NewCertificates) => Promise<Certificate>,
    private readonly change: (
      one: Certificate,
      as: NewCertificates,
      wanted: NewCertificates,
    ) => Promise<void>,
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
      for (const [key, { one, as }] of this.madeOtherwise(wanted)) {
        checkSession();
        await this.change(one, as, wanted);
        this.made.set(key, { one, as: wanted });
      }
      for (const part of this.missingIn(wanted)) {
        checkSession();
        const one = await this.send(part);
        keysOf(part).forEach((key) => this.made.set(key, { one, as: wanted }));
      }
    });
    return this.made.get(keysOf(wanted)[0])!.one;
  }

  /** What an earlier try has made is found before anything is sent. */
  private async finish(send: (checkSession: () => void) => Promise<unknown>): Promise<void> {
    const { wanted, once } = this.last!;
    await once.run(wanted, send, (one) => {
      this.made.set(keyOf(one.employee_id, one.course_id), { one, as: wanted });
      return this.missingIn(wanted).length === 0 && this.madeOtherwise(wanted).length === 0;
    });
  }

  private madeOtherwise({ issued_on, note, ...wanted }: NewCertificates) {
    const keys = keysOf({ issued_on, note, ...wanted });
    return [...this.made].filter(
      ([key, { as }]) => keys.includes(key) && (as.issued_on !== issued_on || as.note !== note),
    );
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
        employees: wanted.employees.filter(({ id }) => !this.made.has(keyOf(id, course.id))),
      }))
      .filter(({ employees }) => employees.length > 0);
  }
}

const keyOf = (employee: number, course: number): string => `${employee} ${course}`;

const keysOf = ({ courses, employees }: NewCertificates): string[] =>
  courses.flatMap((course) => employees.map(({ id }) => keyOf(id, course.id)));
