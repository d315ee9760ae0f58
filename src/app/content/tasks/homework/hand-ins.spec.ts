/*
 * Checks how `HandIns` treats a homework file whose response got lost, or whose student leaves
 * during the upload. The services around it are replaced by stubs that share the variables of the
 * `describe` block: tests set `storedAnswers`, `traits` and `isBroken` to play the service, then
 * read the waiting files with `of` and count what is stored. A file has to leave the waiting list
 * once it is settled, without being submitted twice unasked.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { TaskDetail } from '../../../../contract/tasks';
import type { Upload } from '../../../core/uploads/upload';
import { Uploader } from '../../../core/uploads/uploader';
import { Auth } from '../../../session/auth';
import { Translations } from '../../../startup/translations';
import { AttachmentsService } from '../../../stores/attachments-service';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { ToasterService } from '../../../ui/toaster-service';
import { AnswerFiles, FileTraits } from './answer-files';
import { HandIns } from './hand-ins';

describe('a file that is handed in', () => {
  const task = { id: 7, title: 'Tre etichette' } as TaskDetail;
  // What the service throws when no response comes. Its `error` is the text that the tests expect
  // in `failure`.
  const lost = { error: 'No connection', unanswered: true };
  // The content is four bytes long, which is why `lostFile` has the size 4.
  const file = (name: string) => new File(['1234'], name);
  /** Homework answers stored by the service, newest first. */
  let storedAnswers: { id: number; name: string; student: number }[];
  /** What the headers of each stored file tell. */
  let traits: FileTraits;
  /** Whether the next submission gets lost, and each lookup after it. */
  let isBroken: boolean;
  // A signal, so that tests can let the student leave and return while a file is waiting.
  let user: ReturnType<typeof signal<{ id: number } | undefined>>;
  /** Functions that finish the pending uploads, by file name. */
  let finishUpload: Record<string, () => void>;
  let startedUploads: number;
  let told: string[];
  let handIns: HandIns;

  beforeEach(() => {
    // Everything is set anew for each test, as the stubs below read these variables only when they
    // are called.
    [storedAnswers, traits, isBroken, finishUpload, startedUploads, told] = [[], {}, false, {}, 0, []];
    user = signal<{ id: number } | undefined>({ id: 3 });
    const upload = (file: File) => {
      const fileKey = signal<string | undefined>(undefined);
      const run = async () => {
        startedUploads += 1;
        // Only the file named 'slow' waits until its test finishes it. Any other upload ends at
        // once.
        await (file.name === 'slow' && new Promise<void>((resolve) => (finishUpload[file.name] = resolve)));
        fileKey.set('temporary/attachment_7.pdf');
      };
      // The second name is the one in the storage. It lets a stored 'attachment_7.pdf' be
      // recognised as the file that was sent.
      const storedNames = () => [file.name, 'attachment_7.pdf'];
      return { file, fileKey, storedNames, failure: signal(undefined), run, cancel: () => undefined };
    };
    const service = {
      getTaskAnswers: async () => {
        // While this holds, nobody can find out whether a submission has arrived.
        if (isBroken) {
          throw lost;
        }
        // Returns only the current user's answers, and none after the user has left.
        return { items: storedAnswers.filter(({ student }) => student === user()?.id) };
      },
      sumbitNewTaskAnswer: async (_: TaskDetail, { file: { name } }: Upload) => {
        // Only the first attempt gets lost. As soon as an answer is stored, a file of this name
        // goes through, which the tests of submitting again rely on.
        if (name === 'lost.pdf' && storedAnswers.length === 0) {
          isBroken = true;
          throw lost;
        }
        // Puts the new answer first, so the list stays ordered from newest to oldest.
        storedAnswers = [{ id: storedAnswers.length + 1, name, student: user()!.id }, ...storedAnswers];
      },
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: AnswerFiles, useValue: { traitsOf: async () => traits } },
        { provide: AttachmentsService, useValue: service },
        { provide: Auth, useValue: { user } },
        { provide: DialogBoxService, useValue: { showGenericDialog: async () => undefined } },
        {
          provide: ToasterService,
          useValue: { done: (text: string, name: string) => told.push(text, name) },
        },
        { provide: Translations, useValue: { get: (key: string) => key } },
        { provide: Uploader, useValue: { prepare: upload } },
      ],
    });
    handIns = TestBed.inject(HandIns);
    // Runs pending effects, so that the user with id 3 is noticed before a test changes anything.
    TestBed.tick();
  });

  const lostFile = { name: 'lost.pdf', size: 4 };

  it.each([
    { what: 'the lost file', headers: lostFile, sent: ['lost.pdf'] },
    {
      what: 'the lost file, under its name in the storage',
      headers: { ...lostFile, name: 'attachment_7.pdf' },
      sent: ['lost.pdf'],
    },
    {
      what: 'another file, from a phone',
      headers: { name: 'Foto.jpg', size: 9 },
      sent: ['lost.pdf', 'Foto.jpg'],
    },
    {
      what: 'another photo with the same name',
      headers: { ...lostFile, size: 9 },
      sent: ['lost.pdf', 'Foto.jpg'],
    },
  ])('counts as handed in after a lost response only if it is what has arrived: $what', async (arrived) => {
    // `headers` describe the file that did arrive, and `sent` lists the stored names expected at
    // the end, newest first.
    const { headers, sent } = arrived;
    handIns.add(task, 106, [file('lost.pdf')]);
    // The submission runs on after `add` returns, so the test waits for its failure to show.
    await vi.waitFor(() => expect(handIns.of(7)[0].failure()?.error).toBe('No connection'));
    // The last name in `sent` is the oldest, the one that arrived while the response was lost. For
    // the phone that is 'Foto.jpg', and 'lost.pdf' has to follow it.
    storedAnswers = [{ id: 1, name: sent.at(-1)!, student: 3 }];
    traits = headers;
    isBroken = false;
    await handIns.bring(handIns.of(7)[0]);
    // The file stops waiting in all cases; the stored names tell whether it was submitted again.
    // With a size of 9 instead of 4, the stored file is another one, so there are two names. With
    // the size 4 and a known name there is one.
    expect([handIns.of(7), storedAnswers.map(({ name }) => name)]).toEqual([[], sent]);
  });

  it.each([
    { what: 'is gone', arrived: [], after: [] },
    {
      what: 'was handed in, which the student reads',
      arrived: ['lost.pdf'],
      after: ['MISC.HANDED_IN', 'lost.pdf'],
    },
  ])('that its student removes after a lost response $what', async ({ arrived, after }) => {
    handIns.watch(7);
    handIns.add(task, 106, [file('lost.pdf')]);
    await vi.waitFor(() => expect(handIns.of(7)[0].failure()?.error).toBe('No connection'));
    // Decides, behind the lost response, whether the file has arrived after all.
    storedAnswers = arrived.map((name) => ({ id: 1, name, student: 3 }));
    traits = lostFile;
    // The lookup still fails here, so the file must stay in the list instead of vanishing with its
    // fate unknown.
    await handIns.remove(handIns.of(7)[0]);
    // Nobody can tell yet.
    expect(handIns.of(7)).toHaveLength(1);
    isBroken = false;
    await handIns.remove(handIns.of(7)[0]);
    // Removing doesn't take back an answer that has arrived, so the number of stored answers
    // stays. The student is told only in that case: the toaster stub adds a text and a name, hence
    // two items.
    expect([handIns.of(7), storedAnswers.length, told]).toEqual([[], arrived.length, after]);
  });

  it.each([
    { what: 'nothing is known about the file', headers: {} },
    { what: 'it may be another photo with the same name', headers: { name: 'lost.pdf' } },
    { what: 'it may be the same file with another name', headers: { ...lostFile, name: 'CittÃ .pdf' } },
  ])('is submitted again only by the student if $what', async ({ headers }) => {
    // None of these headers settles the matter. Without a size nothing is proved, and the size 4
    // under an unknown name may be the same file or another one.
    traits = headers;
    handIns.add(task, 106, [file('lost.pdf')]);
    await vi.waitFor(() => expect(handIns.of(7)[0].failure()?.error).toBe('No connection'));
    storedAnswers = [{ id: 1, name: '?', student: 3 }];
    isBroken = false;
    // The first attempt only finds the doubt and reports it. Nothing is submitted, so one answer
    // remains stored.
    await handIns.bring(handIns.of(7)[0]);
    // Without an answer, the page doesn't call it unsent.
    const inDoubt = { error: 'MISC.HAND_IN_IN_DOUBT', unanswered: true };
    expect([handIns.of(7)[0].failure(), storedAnswers.length]).toEqual([inDoubt, 1]);
    // Asking a second time, after the doubt was shown, counts as the student's decision, so a
    // second answer is stored.
    await handIns.bring(handIns.of(7)[0]);
    expect([handIns.of(7), storedAnswers.length]).toEqual([[], 2]);
  });

  it.each([
    { uploaded: 'before', what: 'its student returns' },
    { uploaded: 'after', what: 'its upload ends, if its student has returned by then' },
  ])('is sent once $what', async ({ uploaded }) => {
    handIns.add(task, 106, [file('slow')]);
    // A timeout runs after the promise callbacks that are already due, so a submission started too
    // early would have been stored by then.
    const later = () => new Promise((resolve) => setTimeout(resolve));
    user.set(undefined);
    // Lets effects notice that the user is gone before the upload goes on.
    TestBed.tick();
    if (uploaded === 'before') {
      finishUpload['slow']();
      await later();
      // The upload has ended, but without its student nothing may be submitted.
      expect(storedAnswers).toEqual([]);
    }
    user.set({ id: 3 });
    TestBed.tick();
    // In the first case the upload has ended already, and resolving its promise again does
    // nothing. In the second case it ends only now, with the student back.
    finishUpload['slow']();
    // The file leaves the list only after its submission, so the stored answers can be counted
    // then.
    await vi.waitFor(() => expect(handIns.of(7)).toEqual([]));
    expect(storedAnswers).toHaveLength(1);
    // Two uploads at a time would mix up the parts of a large file.
    expect(startedUploads).toBe(1);
  });
});
