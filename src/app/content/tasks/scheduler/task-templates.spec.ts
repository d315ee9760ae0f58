/*
 * Checks that `listTasks` drops a response whose request began before the user deleted a template,
 * while a later request is accepted again.
 */
import { TestBed } from '@angular/core/testing';

import type { TaskTemplate } from '../../../../contract/tasks';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { OpenBox } from '../../../core/open-box';
import { FIRST_CHOICE } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { TaskTemplates } from './task-templates';

it('a late response does not restore a template that the user has deleted', async () => {
  const reply = { data: [], total: 0, templates: [{ id: 1 }, { id: 2 }] as TaskTemplate[] };
  TestBed.configureTestingModule({
    providers: [{ provide: HttpHandler, useValue: { post: async () => reply } }],
  });
  // Without an open box with the same `objid`, `listTasks` would ignore the reply and `all()`
  // would stay `undefined`.
  TestBed.inject(BoxSyncService).set({ objid: 7 } as OpenBox);
  const taskTemplates = TestBed.inject(TaskTemplates);
  const ask = () => taskTemplates.listTasks(7, { ...FIRST_CHOICE, page: 1 });
  await ask();
  // Not awaited on purpose: this call has already noted the current list, which `remove` then
  // replaces, so the comparison in `listTasks` fails.
  const late = ask();
  taskTemplates.remove(1);
  await late;
  expect(taskTemplates.all()).toMatchObject([{ id: 2 }]);
  // This request starts after the deletion, so its reply counts, and the stub still sends both
  // templates.
  await ask();
  expect(taskTemplates.all()).toHaveLength(2);
});
