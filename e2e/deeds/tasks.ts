import type { Page } from '@playwright/test';

import type { Task, TaskAnswer } from '../../src/contract/tasks';
import type { Caller } from '../callers';
import type { Deed } from '../faults.spec';
import { dialog, expect, showTab } from '../fixtures';
import { placeOf } from './faults';
import { BOX, beginToWrite, choose, describe, edit, listed, save, yes } from './steps';

const addTask = (caller: Caller, title: string) => {
  const now = new Date().toISOString();
  return caller.write(BOX, 'Ecco', 'task', { type: 'tasks', title, text: 'Noce', start: now, end: now });
};
const openTasks = async (anna: Caller) => {
  const rows: Task[] = await anna.ask('POST', 'task/taskUpdate', { action: 'get', objid: BOX });
  return rows.filter(({ done }) => done === '0').map(({ title }) => ({ name: title }));
};
const ofTasks = { address: `context/${BOX}/tasks`, list: listed('task/taskUpdate') };

/** Opened in the showcase, since only that panel has a menu for each task. */
const ofPanel = {
  ...ofTasks,
  address: `../development/context/${BOX}/showcase`,
  prepare: addTask,
  shown: (page: Page) => page.locator(PANEL_CARD),
};
const PANEL_CARD = 'vn-task-panel li.card';

const addTemplate = async (anna: Caller, name: string) => {
  const { groups } = await anna.ask('GET', `context/${BOX}/groups?active=true`);
  const made = await anna.ask('POST', 'tasktemplates', {
    box_id: BOX,
    name,
    title: 'Per prova',
    content: 'Per prova',
    assigned_to: anna.user.id,
    responsible: anna.user.id,
    repeats: 'DAILY',
    repeat_every: 1,
    groups,
    task_start_day: 1,
    task_start_hour: 9,
    task_end_day: 1,
    task_end_hour: 9,
  });
  expect(made).not.toHaveProperty('error');
};
const templateNames = async (anna: Caller) => {
  const asked = { action: 'get', objid: BOX, page_number: 1 };
  const { templates } = await anna.ask('POST', 'task/taskUpdate', asked);
  return templates.map(({ name }: { name: string }) => ({ name }));
};
const openScheduler = (page: Page) => showTab(page, 'Task Scheduler');
const ofTemplates = { address: `context/${BOX}/tasks`, list: templateNames };

/**
 * Id of the context "Lezione 4, la sedia", where Anna is the teacher. Each fault changes the answer of another student.
 */
const LECTURE = 3701;
const answers = async (anna: Caller): Promise<TaskAnswer[]> => {
  const [{ id }] = await anna.ask('POST', 'task/taskUpdate', { action: 'get', objid: LECTURE });
  const reply = await anna.ask('GET', `tasks/homework/${id}/answer?context_id=${LECTURE}&per_page=200`);
  return reply.items;
};

export const taskDeeds: Deed[] = [
  {
    name: 'renaming a task in its details',
    ...ofTasks,
    prepare: addTask,
    open: async (page, before) => {
      await page.locator('li.card').getByRole('button', { name: before }).first().click();
      await beginToWrite(page, 'Modifica', 'Nome Attività');
    },
    field: (page) => dialog(page).getByLabel('Nome Attività'),
    send: save,
    request: { path: 'task/taskUpdate', action: 'update' },
  },
  {
    name: 'completing a task',
    ...ofTasks,
    list: openTasks,
    prepare: addTask,
    open: async () => undefined,
    send: (page, before) => page.locator('vn-task-details').getByRole('checkbox', { name: before }),
    gone: (page, before) => page.getByRole('checkbox', { name: before, checked: false }),
    request: { path: 'task/taskUpdate', action: 'update' },
  },
  {
    name: 'renaming a task in its editor',
    ...ofPanel,
    open: (page, before) => choose(page, PANEL_CARD, before, 'Modifica'),
    field: (page) => dialog(page).getByLabel('Nome Attività'),
    send: save,
    request: { path: 'task/taskUpdate', action: 'update' },
  },
  {
    name: 'deleting a task',
    ...ofPanel,
    open: (page, before) => choose(page, PANEL_CARD, before, 'Elimina'),
    send: yes,
    request: { path: 'task/taskUpdate', action: 'delete-blg' },
  },
  {
    name: 'creating a task schedule',
    ...ofTemplates,
    open: async (page) => {
      await openScheduler(page);
      await page.getByRole('button', { name: 'Aggiungi Task Scheduler' }).click();
    },
    field: (page) => dialog(page).getByLabel('Nome del Task Scheduler'),
    complete: async (page) => {
      await dialog(page).getByLabel('Titolo').fill('Per prova');
      await describe(page);
      await dialog(page).getByLabel('Membri').check();
      await dialog(page).getByLabel('Amministratori').check();
      for (const part of ['Assegnato a', 'Responsabile']) {
        await dialog(page).getByLabel(part).selectOption('Anna Ferri');
      }
    },
    send: save,
    request: { method: 'POST', path: 'tasktemplates' },
  },
  {
    name: 'renaming a task schedule',
    ...ofTemplates,
    prepare: addTemplate,
    open: async (page, before) => {
      await openScheduler(page);
      await edit(page, before);
    },
    field: (page) => dialog(page).getByLabel('Nome del Task Scheduler'),
    send: save,
    request: { method: 'PUT', path: 'tasktemplates/*' },
  },
  {
    name: 'deleting a task schedule',
    ...ofTemplates,
    prepare: addTemplate,
    open: async (page, before) => {
      await openScheduler(page);
      await choose(page, 'li.card', before, 'Altre opzioni');
    },
    send: yes,
    request: { method: 'DELETE', path: 'tasktemplates/*' },
  },
  {
    name: 'changing the comment on a homework',
    address: `context/${LECTURE}`,
    prepare: async (anna, comment) => {
      const { id } = (await answers(anna))[placeOf(comment)];
      await anna.ask('PUT', `tasks/homework/answer/${id}`, { status: 'SUBMITTED', comment });
    },
    open: async (page, before) => {
      await page.getByRole('button', { name: ': Ritratto di una sedia' }).click();
      const student = page.locator('vn-submissions tbody tr').nth(placeOf(before));
      await student.getByRole('button').click();
      await page.getByRole('row', { name: before }).getByRole('button', { name: 'Controlla' }).click();
    },
    field: (page) => dialog(page).getByLabel('Lascia un breve commento'),
    send: save,
    leave: (page) => page.keyboard.press('Escape'),
    request: { method: 'PUT', path: 'tasks/homework/answer/*' },
    list: async (anna) => (await answers(anna)).map(({ comment }) => ({ name: comment })),
  },
];
