import type { Certificate } from '../../../../contract/training';
import { CreateOnce } from '../../../core/once';
import type { NewCertificates } from '../kmx-certificates-service';

interface Attempt {
  readonly wanted: NewCertificates;
  readonly once: CreateOnce<Certificate>;
  /** By whose and of which type they are. */
  readonly made: Map<string, Certificate>;
}

/**
 * Creates a document of each chosen type for everybody chosen. However often that is tried, and whatever is chosen
 * otherwise meanwhile, nobody gets one of them twice.
 */
export class CertificateCreation {
  private last?: Attempt;

  /** `list` finds all of the same people, types and day; some may have stood there before. `send` hands back one. */
  constructor(
    private readonly list: (wanted: NewCertificates) => Promise<readonly Certificate[]>,
    private readonly send: (wanted: NewCertificates) => Promise<Certificate>,
  ) {}

  /** One of them. */
  async run(wanted: NewCertificates): Promise<Certificate> {
    const attempt = (this.last = await this.attemptAt(wanted));
    const { made } = attempt;
    await this.finish(attempt, async (checkSession) => {
      for (const part of missingIn(attempt)) {
        checkSession();
        const answer = await this.send(part);
        keysOf(part).forEach((key) => made.set(key, answer));
      }
    });
    return made.get(keysOf(wanted)[0])!;
  }

  private async attemptAt(wanted: NewCertificates): Promise<Attempt> {
    const { last } = this;
    if (last && JSON.stringify(last.wanted) === JSON.stringify(wanted)) {
      return last;
    }
    if (last?.once.doubt) {
      // Nothing is sent, only looked for: some of what is wanted now may have come of it.
      await this.finish(last, async () => undefined);
    }
    const isAlike = last?.wanted.issued_on === wanted.issued_on && last.wanted.note === wanted.note;
    return {
      wanted,
      once: new CreateOnce(() => this.list(wanted)),
      made: new Map(isAlike ? last.made : []),
    };
  }

  /** What an earlier try has made is found before anything is sent. */
  private finish(attempt: Attempt, send: (checkSession: () => void) => Promise<unknown>): Promise<unknown> {
    const { wanted, once, made } = attempt;
    return once.run(wanted, send, (row) => {
      made.set(keyOf(row.employee_id, row.course_id), row);
      return missingIn(attempt).length === 0;
    });
  }
}

const keyOf = (employee: number, course: number): string => `${employee} ${course}`;

const keysOf = ({ employees, courses }: NewCertificates): string[] =>
  courses.flatMap((course) => employees.map(({ id }) => keyOf(id, course.id)));

/** In one piece, unless some are there already: then type by type, for those who lack it. */
function missingIn({ wanted, made }: Attempt): NewCertificates[] {
  if (!keysOf(wanted).some((key) => made.has(key))) {
    return [wanted];
  }
  return wanted.courses
    .map((course) => ({
      ...wanted,
      courses: [course],
      employees: wanted.employees.filter(({ id }) => !made.has(keyOf(id, course.id))),
    }))
    .filter(({ employees }) => employees.length > 0);
}
