/*
 * Checks that a count of 0 resolves while a reply without a count rejects, so that a missing
 * number can't pass for "nobody needs this document".
 */
import { TestBed } from '@angular/core/testing';

import { TrainingServer } from '../../../core/training-server';
import { TrainingScope } from '../../training-scope';
import { KmxCourseTodoCountService } from './kmx-course-todo-count-service';

it('returns 0 only if the service has sent it, and fails without a count', async () => {
  // The replies are used up in this order, so the calls of `ask` must follow it.
  const get = vi.fn().mockResolvedValueOnce({ course_todo: 0 }).mockResolvedValueOnce({ ok: true });
  TestBed.configureTestingModule({
    providers: [
      { provide: TrainingScope, useValue: {} },
      { provide: TrainingServer, useValue: { patiently: { get } } },
    ],
  });
  const ask = () =>
    TestBed.inject(KmxCourseTodoCountService).getUpdateCount(
      { id: 3, type: 'PRIMO CORSO' },
      new AbortController().signal,
    );
  expect(await ask()).toBe(0);
  await expect(ask()).rejects.toThrow();
});
