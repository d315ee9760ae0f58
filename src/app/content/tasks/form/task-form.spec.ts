/*
 * Checks what is sent when a task is edited in `TaskForm` and saved through the real `TaskSrv`;
 * only the HTTP handler is replaced. Each case fills a form with values read earlier, changes it
 * and saves, while `get` answers with the task as it is by then. The last test holds back one
 * request to check the order of a tick and a save.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, firstValueFrom } from 'rxjs';

import type { TaskDetail } from '../../../../contract/tasks';
import { ContentSynchronizer } from '../../../core/content-synchronizer';
import { HttpHandler } from '../../../session/http-handler';
import { taskValues } from '../../../stores/task-fields';
import { TaskSrv } from '../../../stores/task-srv';
import { TaskForm } from './task-form';

/**
 * The times carry no zone. 14:30 is expected as 13:30Z below, and 18:00 in July as 16:00Z, so the
 * tests need a time zone like that of Central Europe.
 */
const read = {
  id: 7,
  title: 'Fresare',
  content: 'Quattro ante',
  start: '2026-01-15 14:30:00',
  deadline: '2026-01-15 15:30:00',
  done: '0',
  task_type: 'tasks',
  assigned_to: 2,
  responsible: 1,
} as TaskDetail;

const postChange = vi.fn();
const get = vi.fn();

beforeEach(() => {
  // Echoes the sent body as the changed item. The reset also drops calls and one-time answers left
  // by the test before.
  postChange.mockReset().mockImplementation(async (_: string, body: object) => [body]);
  get.mockReset().mockResolvedValue({ attachments: { task: read } });
  TestBed.configureTestingModule({
    providers: [{ provide: HttpHandler, useValue: { get, postChange } }],
  });
});

/**
 * `before` must be what the form began with, since the user's changes are told from those of
 * others by comparing with it.
 */
const save = (form: TaskForm, before = taskValues(read)) =>
  TestBed.inject(TaskSrv).change(read.id, before, form.values());
const rename = (form: TaskForm) => form.title.set('Forare');

/**
 * The whole body for an unchanged task, as unchanged fields are sent too. Each case overrides only
 * what differs.
 */
const asRead = {
  action: 'update',
  msgid: 7,
  title: 'Fresare',
  text: 'Quattro ante',
  start: '2026-01-15T13:30:00.000Z',
  end: '2026-01-15T14:30:00.000Z',
  done: '0',
  assigned_to: 2,
  responsible: 1,
};

it.each([
  { what: 'only the title', change: rename, sent: { title: 'Forare' } },
  {
    what: 'the title of a task without a start',
    task: { start: '' },
    change: rename,
    sent: { title: 'Forare', start: '' },
  },
  {
    what: 'the start to none',
    // A start that was removed is sent as an empty string, not left out.
    change: (form: TaskForm) => form.from.set(undefined),
    sent: { start: '' },
  },
  {
    what: 'the start but not the deadline',
    // The start moves a day back, yet `end` is still expected as in `asRead`.
    change: (form: TaskForm) => form.from.set(new Date(2026, 0, 14, 9)),
    sent: { start: '2026-01-14T08:00:00.000Z' },
  },
  {
    what: 'the deadline of a homework, while others tick it off and rename it',
    task: { task_type: 'homework', assigned_to: 0, assigned_to_group: 401 } as const,
    // The user changes only the deadline, so the title and the tick of the others must survive.
    // The group 401 is sent as `assigned_to`.
    change: (form: TaskForm) => form.until.set(new Date(2026, 6, 1, 18)),
    others: { done: '1', title: 'Forare' } as const,
    sent: { title: 'Forare', end: '2026-07-01T16:00:00.000Z', done: '1', assigned_to: 401 },
  },
  {
    what: 'the title of a task without people',
    task: { assigned_to: 0, responsible: 0 },
    change: rename,
    sent: { title: 'Forare', assigned_to: '', responsible: '' },
  },
  {
    what: 'the title of a homework whose group is unknown',
    task: { task_type: 'homework', assigned_to: 0, assigned_to_group: undefined } as const,
    change: rename,
    sent: { title: 'Forare', assigned_to: undefined },
  },
])('changes $what', async ({ task, change, others, sent }) => {
  // Only this later reading contains the changes of others; `before` below is built without them.
  get.mockResolvedValue({ attachments: { task: { ...read, ...task, ...others } } });
  const before = taskValues({ ...read, ...task });
  const form = new TaskForm(before);
  // An untouched form has to return exactly what it was given, or fields would count as changed by
  // the user.
  expect(form.values()).toEqual(before);
  change(form);
  const listener = vi.fn();
  TestBed.inject(ContentSynchronizer).on('itemChanged').subscribe(listener);
  await save(form, before);
  expect(postChange.mock.calls[0][1]).toEqual({ ...asRead, ...sent });
  // Without `others`, this matches any object and only requires that the change was announced.
  expect(listener.mock.lastCall![0]).toMatchObject(others ?? {});
});

it('saving the text does not undo a tick that is still being sent', async () => {
  const answer = new Subject<unknown>();
  // Holds back the first request, the tick, until `answer` emits.
  postChange.mockReturnValueOnce(firstValueFrom(answer));
  const ticked = TestBed.inject(TaskSrv).setDone(read.id, '1');
  const form = new TaskForm(taskValues(read));
  rename(form);
  const saved = save(form);
  await Promise.resolve();
  // Reading the task now would still give `done` as '0', and saving that would undo the tick.
  expect(get).not.toHaveBeenCalled();
  get.mockResolvedValue({ attachments: { task: { ...read, done: '1' } } });
  answer.next([{ ...read, done: '1' }]);
  await Promise.all([ticked, saved]);
  expect(postChange.mock.lastCall![1]).toMatchObject({ title: 'Forare', done: '1' });
});
