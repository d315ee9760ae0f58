/*
 * Runs `TaskTicks` against a fake `TaskSrv` whose requests stay open until the test answers them,
 * so that more taps can arrive in between. `toggle` shows the wish at once and sends it; later
 * taps only change the wish, which is compared with the sent status after each answer. A failure
 * is followed by `find`, and only a failure of the last request reaches the user.
 */
import { TestBed } from '@angular/core/testing';

import type { Bit } from '../../../contract/basics';
import type { Task } from '../../../contract/tasks';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import type { RequestFailure } from '../../session/failure-styles';
import { TaskSrv } from '../../stores/task-srv';
import { DialogBoxService } from '../dialogs/dialog-box-service';
import { TaskTicks } from './task-ticks';

/**
 * Stays '0' throughout: the first tap therefore asks for '1', and `find` reports that the service
 * still has '0'.
 */
const task = { id: 7, done: '0' } as Task;

/** Provides a fake service whose responses are sent by the test. */
function begin() {
  const answers: { resolve: (saved: Task) => void; reject: (failure: RequestFailure) => void }[] = [];
  const setDone = vi.fn<TaskSrv['setDone']>(
    () => new Promise((resolve, reject) => answers.push({ resolve, reject })),
  );
  const showError = vi.fn();
  const find = vi.fn(async () => task);
  TestBed.configureTestingModule({
    providers: [
      { provide: TaskSrv, useValue: { find, setDone } },
      { provide: DialogBoxService, useValue: { showError } },
    ],
  });
  return { answers, setDone, showError, find, ticks: TestBed.inject(TaskTicks) };
}

it.each([
  { taps: 2, first: 'saved', sent: ['1', '0'] },
  { taps: 3, first: 'saved', sent: ['1'] },
  // The second tap has already undone the change that the service refuses, so the user sees no error.
  { taps: 2, first: 'refused', sent: ['1', '0'] },
])('$taps quick taps save the last state when the first is $first', async ({ taps, first, sent }) => {
  const { answers, setDone, showError, ticks } = begin();
  const saving = ticks.toggle(task);
  for (let tap = 1; tap < taps; tap += 1) {
    void ticks.toggle(task);
  }
  expect(ticks.doneOf(task)).toBe(sent.at(-1));
  if (first === 'saved') {
    answers[0].resolve({ ...task, done: '1' });
  } else {
    answers[0].reject({ error: 'Non ora' });
  }
  // A further request goes out only after the first answer has been processed. Without this wait,
  // `answers.at(-1)` could still be the first one, and `saving` would never settle.
  await vi.waitFor(() => expect(setDone.mock.calls.map(([, done]) => done)).toEqual(sent));
  // After three taps this is the request already answered, and resolving it again does nothing.
  answers.at(-1)!.resolve({ ...task, done: sent.at(-1) as Bit });
  await saving;
  expect(showError).not.toHaveBeenCalled();
});

it('a refused change restores the task and shows the error, but does not remove the task', async () => {
  const { answers, find, showError, ticks } = begin();
  const deleted = vi.fn();
  TestBed.inject(ContentSynchronizer).on('itemDeleted').subscribe(deleted);
  // With the look-up failing too, `look` returns `undefined`, which differs from the requested
  // '1', so the refusal counts.
  find.mockRejectedValue({ error: 'Non ora' });
  const ticking = ticks.toggle(task);
  answers[0].reject({ error: 'Non ora' });
  await ticking;
  expect(ticks.doneOf(task)).toBe('0');
  expect(showError).toHaveBeenCalledWith('Non ora');
  expect(deleted).not.toHaveBeenCalled();
});
