import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { TaskDetail } from '../../../../contract/tasks';
import type { Upload } from '../../../core/uploads/upload';
import { Uploader } from '../../../core/uploads/uploader';
import { Auth } from '../../../session/auth';
import { SessionScope, WritingScope } from '../../../session/session-scope';
import { Translations } from '../../../startup/translations';
import { AttachmentsService } from '../../../stores/attachments-service';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { Leaving } from '../../../ui/dialogs/leaving';
import { ToasterService } from '../../../ui/toaster-service';
import { HandIns } from './hand-ins';

describe('a file that is handed in', () => {
  const task = { id: 7, title: 'Tre etichette' } as TaskDetail;
  const lost = { error: 'No connection', unanswered: true };
  const file = (name: string) => new File([], name);
  /** Homework answers stored by the service, newest first. */
  let storedAnswers: { id: number; name: string; student: number }[];
  let isBroken: boolean;
  let isListRefused: boolean;
  let user: ReturnType<typeof signal<{ id: number } | undefined>>;
  /** Functions that finish the pending uploads, by file name. */
  let finishUpload: Record<string, () => void>;
  let startedUploads: number;
  let handIns: HandIns;

  beforeEach(() => {
    // Session storage may still name the user of an earlier test.
    sessionStorage.clear();
    [storedAnswers, isBroken, isListRefused, finishUpload, startedUploads] = [[], false, false, {}, 0];
    user = signal<{ id: number } | undefined>({ id: 3 });
    const upload = (file: File) => {
      const fileKey = signal<string | undefined>(undefined);
      const run = async () => {
        startedUploads += 1;
        await (file.name === 'slow' && new Promise<void>((resolve) => (finishUpload[file.name] = resolve)));
        fileKey.set(file.name);
      };
      return { file, fileKey, failure: signal(undefined), run, cancel: () => undefined };
    };
    const service = {
      getTaskAnswers: async () => {
        if (isListRefused) {
          throw { error: 'Nobody may list these' };
        }
        if (isBroken) {
          throw lost;
        }
        return { items: storedAnswers.filter(({ student }) => student === user()?.id) };
      },
      sumbitNewTaskAnswer: async (_: TaskDetail, { file: { name } }: Upload) => {
        storedAnswers = [{ id: storedAnswers.length + 1, name, student: user()!.id }, ...storedAnswers];
        if (name === 'lost') {
          isBroken = true;
          throw lost;
        }
      },
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: AttachmentsService, useValue: service },
        { provide: Auth, useValue: { user } },
        { provide: DialogBoxService, useValue: { showGenericDialog: async () => undefined } },
        { provide: Leaving, useValue: { hold: () => undefined, join: () => undefined } },
        { provide: ToasterService, useValue: { done: () => undefined } },
        { provide: Translations, useValue: { get: (key: string) => key } },
        { provide: Uploader, useValue: { prepare: upload } },
      ],
    });
    handIns = TestBed.inject(HandIns);
    TestBed.tick();
  });

  it('is looked for after a lost response, before the next file is submitted', async () => {
    handIns.add(task, 106, [file('lost')]);
    await vi.waitFor(() => expect(handIns.of(7)[0].failure()?.error).toBe('No connection'));
    handIns.add(task, 106, [file('next')]);
    await vi.waitFor(() => expect(handIns.of(7)[1]?.failure()?.error).toBe('No connection'));

    isBroken = false;
    void handIns.bring(handIns.of(7)[1]);
    await vi.waitFor(() => expect(handIns.of(7)).toEqual([]));
    expect(storedAnswers.map(({ name }) => name)).toEqual(['next', 'lost']);
  });

  it('is submitted again only by the student if nobody can tell whether it has arrived', async () => {
    isListRefused = true;
    handIns.add(task, 106, [file('lost')]);
    await vi.waitFor(() => expect(handIns.of(7)[0].failure()?.error).toBe('No connection'));
    handIns.add(task, 106, [file('next')]);
    await vi.waitFor(() => expect(handIns.of(7)).toHaveLength(1));
    expect(storedAnswers.map(({ name }) => name)).toEqual(['next', 'lost']);
  });

  it.each([
    { next: 3, what: 'is sent when its student returns', found: [{ id: 1, name: 'slow', student: 3 }] },
    { next: 4, what: 'is not submitted when another student signs in', found: [] },
  ])('$what', async ({ next, found }) => {
    TestBed.inject(WritingScope).begin(3);
    handIns.add(task, 106, [file('slow')]);
    const arrive = finishUpload['slow'];
    TestBed.inject(SessionScope).end();
    user.set(undefined);
    TestBed.tick();
    TestBed.inject(WritingScope).begin(next);
    user.set({ id: next });
    TestBed.tick();
    arrive();
    finishUpload['slow']();
    await vi.waitFor(() => expect(handIns.of(7)).toEqual([]));
    // Leave time for the upload of the ended session to continue. It must not submit the file any more.
    await new Promise((resolve) => setTimeout(resolve));
    expect(storedAnswers).toEqual(found);
    // If the student has returned, the upload was started once more, not twice: two at a time would mix up the parts of
    // a large file.
    expect(startedUploads).toBe(1 + found.length);
  });
});
