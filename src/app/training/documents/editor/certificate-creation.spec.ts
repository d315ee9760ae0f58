/*
 * Runs `CertificateCreation` against a fake service whose documents and faults are variables of
 * this module, reset before each test. A test sets a fault, runs the creation, and compares the
 * stored documents with those expected. Retries have to use the same `CertificateCreation`, since
 * it remembers what earlier tries have made; a new one stands for a separate save.
 */
import type { Certificate } from '../../../../contract/training';
import type { NewCertificates } from '../kmx-certificates-service';
import { CertificateCreation } from './certificate-creation';

/**
 * A request without a response: its documents may exist or not. Tests compare this very object, to
 * see that the failure is passed on unchanged.
 */
const lost = { error: 'Nessuna risposta', unanswered: true };

/** Documents of the fake service. The first one exists before each test. */
let stored: (Pick<Certificate, 'id' | 'employee_id' | 'course_id' | 'issued_on'> & { note?: string })[];
/** How the next request fails: number of documents created before the failure, and whether later lookups fail too. */
let fault: { made: number; failure: object; isOffline?: true } | undefined;
/** Doc type whose documents the service refuses to create. */
let refused: number | undefined;
/**
 * While true, lookups fail, but creating still works. It stays true until the test resets it.
 */
let isOffline: boolean;
/**
 * Ids and notes in turn, in the order of the change requests. The stored rows themselves stay as
 * they were.
 */
let changed: (number | string | undefined)[];

const wanted = (people: number[], types: number[], note?: string): NewCertificates => ({
  employees: people.map((id) => ({ id, first_name: '', last_name: '' })),
  courses: types.map((id) => ({ id, title: '' })),
  issued_on: '2026-03-05',
  note,
});

const creation = () =>
  new CertificateCreation(
    async ({ employees, courses }) => {
      if (isOffline) {
        throw lost;
      }
      // Day and note are ignored, so documents that the creation hasn't made are returned too,
      // such as 1-7 from `beforeEach`.
      const isAsked = (row: (typeof stored)[0]) =>
        employees.some(({ id }) => id === row.employee_id) && courses.some(({ id }) => id === row.course_id);
      return stored.filter(isAsked) as Certificate[];
    },
    async ({ employees, courses, issued_on, note }) => {
      // Refuses the whole request if one of its doc types is refused, before anything is stored.
      if (courses.some(({ id }) => id === refused)) {
        throw { error: 'Non ora' };
      }
      // Goes person by person: for people 1 and 2 and types 7 and 8 it makes 1-7, 1-8, 2-7, 2-8.
      // With `made: 3`, 2-8 is therefore the missing one.
      const made = employees.flatMap((employee) =>
        courses.map((course) => ({ employee_id: employee.id, course_id: course.id, issued_on, note })),
      );
      const happened = fault;
      // A fault hits one request only, so the retry can succeed.
      fault = undefined;
      // Without a fault the end is undefined, and `slice` keeps all rows.
      for (const row of made.slice(0, happened?.made)) {
        stored.push({ ...row, id: stored.length + 1 });
      }
      if (happened) {
        isOffline = Boolean(happened.isOffline);
        throw happened.failure;
      }
      // Has no id, so a later change must first look up the document.
      return {} as Certificate;
    },
    async ({ id }, _, { note }) => void changed.push(id, note),
  );

/**
 * Repeated pairs are kept, so that a duplicate shows up.
 */
const storedDocuments = () =>
  stored.map(({ employee_id, course_id }) => `${employee_id}-${course_id}`).sort();

beforeEach(() => {
  stored = [{ id: 1, employee_id: 1, course_id: 7, issued_on: '2026-03-05' }];
  fault = undefined;
  refused = undefined;
  isOffline = false;
  changed = [];
});

it('creates all documents again for a second, deliberate save', async () => {
  await creation().run(wanted([1, 2], [7, 8]));
  await creation().run(wanted([1, 2], [7, 8]));
  expect(storedDocuments()).toEqual(['1-7', '1-7', '1-7', '1-8', '1-8', '2-7', '2-7', '2-8', '2-8']);
});

it.each([
  { name: 'has created nothing', fault: { made: 0, failure: lost }, isTold: true },
  { name: 'has created all', fault: { made: 4, failure: lost }, isTold: false },
  { name: 'has created some', fault: { made: 3, failure: lost }, isTold: true },
  { name: 'was refused', fault: { made: 0, failure: { error: 'Non ora' } }, isTold: true },
  { name: 'the lookup fails too', fault: { made: 3, failure: lost, isOffline: true as const }, isTold: true },
])('creates each document once if a request fails and $name', async ({ fault: happened, isTold }) => {
  fault = happened;
  const documents = creation();
  const first = await documents.run(wanted([1, 2], [7, 8])).catch((failure: unknown) => failure);
  // `isTold` means that the user sees the failure. If the lookup finds all four documents, `run`
  // succeeds instead and needs no retry.
  expect(first === happened.failure).toBe(isTold);
  isOffline = false;
  if (isTold) {
    await documents.run(wanted([1, 2], [7, 8]));
  }
  expect(storedDocuments()).toEqual(['1-7', '1-7', '1-8', '2-7', '2-8']);
});

it('finds the documents of an unanswered request even if more people are chosen by then', async () => {
  fault = { made: 4, failure: lost, isOffline: true };
  const documents = creation();
  await expect(documents.run(wanted([1, 2], [7, 8]))).rejects.toBe(lost);
  // The fault is used up by now, so this failure comes from the lookup: nothing new is sent while
  // the outcome of the first request is unknown.
  await expect(documents.run(wanted([1, 2, 3], [7, 8]))).rejects.toBe(lost);
  isOffline = false;
  await documents.run(wanted([1, 2, 3], [7, 8]));
  expect(storedDocuments()).toEqual(['1-7', '1-7', '1-8', '2-7', '2-8', '3-7', '3-8']);
});

it('names documents that an unanswered request has created for people who are not chosen any more', async () => {
  const [elena, marta] = ['Elena', 'Marta'].map((first_name, id) => ({
    employees: [{ id, first_name, last_name: 'Conti' }],
    courses: [{ id: 7, title: 'Casco' }],
    issued_on: '2026-03-05',
  }));
  fault = { made: 1, failure: lost, isOffline: true };
  const documents = creation();
  await expect(documents.run(elena)).rejects.toBe(lost);
  isOffline = false;
  // Elena's document exists but isn't wanted any more. `run` reports this once, before creating
  // Marta's; the next attempt goes on and leaves Elena's in place.
  await expect(documents.run(marta)).rejects.toMatchObject({
    text: 'MISC.ONLY_FIRST',
    name: 'Conti Elena, Casco',
  });
  await documents.run(marta);
  expect(storedDocuments()).toEqual(['0-7', '1-7', '1-7']);
});

it('changes the documents of an unanswered request if the note was corrected meanwhile', async () => {
  fault = { made: 2, failure: lost, isOffline: true };
  const documents = creation();
  await expect(documents.run(wanted([2, 3], [8], 'Promoso'))).rejects.toBe(lost);
  isOffline = false;
  // Both documents were stored with ids 2 and 3, so the retry corrects their notes and creates
  // none.
  await documents.run(wanted([2, 3], [8], 'Promosso'));
  expect([storedDocuments(), changed]).toEqual([
    ['1-7', '2-8', '3-8'],
    [2, 'Promosso', 3, 'Promosso'],
  ]);
});

it("changes each own document that exists already, but not a colleague's newer one", async () => {
  fault = { made: 1, failure: lost };
  const documents = creation();
  await expect(documents.run(wanted([2, 3, 4], [7, 8], 'Promoso'))).rejects.toBe(lost);
  // The first request has stored just 2-7. This retry sends one request per doc type: type 7
  // creates 3-7 and 4-7, then type 8 is refused.
  refused = 8;
  await expect(documents.run(wanted([2, 3, 4], [7, 8], 'Promoso'))).rejects.toEqual({ error: 'Non ora' });
  refused = undefined;
  // A colleague's 3-7 with a higher id. Its note differs from the one saved last, so the lookup
  // passes over it and the change goes to id 3.
  stored.push({ ...stored.find(({ employee_id }) => employee_id === 3)!, id: 99, note: 'Assente' });
  await documents.run(wanted([2, 3, 4], [7, 8], 'Promosso'));
  expect([storedDocuments(), changed]).toEqual([
    ['1-7', '2-7', '2-8', '3-7', '3-7', '3-8', '4-7', '4-8'],
    [2, 'Promosso', 3, 'Promosso', 4, 'Promosso'],
  ]);
});
