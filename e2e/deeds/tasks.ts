/*
 * Describes changes to tasks, task schedules and homework comments as data, pairing API calls that
 * prepare and list entries with the controls a user works with on the page. Tasks and schedules
 * belong to `BOX`, and `addTask` or `addTemplate` creates one when a deed needs something to
 * change or delete. Homework differs: it reuses answers that are already in `LECTURE`, and the
 * index of the fault picks the answer, both through the API and in the table.
 */
import type { Page } from '@playwright/test';

import type { Task, TaskAnswer } from '../../src/contract/tasks';
import type { Caller } from '../callers';
import { dayFromNow } from '../factory-days';
import { dialog, expect, showTab } from '../fixtures';
import type { Deed } from './deed';
import { faultIndex } from './faults';
import {
  BOX,
  startEditing,
  chooseFromMenu,
  fillDescription,
  openEditor,
  titlesFrom,
  saveButton,
  yesButton,
} from './steps';

const addTask = (caller: Caller, title: string) => {
  const today = dayFromNow(0);
  const times = { start: `${today}T11:00:00.000Z`, end: `${today}T11:00:00.000Z` };
  return caller.write(BOX, 'Ecco', 'task', { type: 'tasks', title, text: 'Noce', ...times });
};
/**
 * Keeps tasks whose `done` is the string '0', so a completed task drops out, while `titlesFrom`
 * doesn't look at `done` at all.
 */
const openTasks = async (anna: Caller) => {
  const rows: Task[] = await anna.ask('POST', 'task/taskUpdate', { action: 'get', objid: BOX });
  return rows.filter(({ done }) => done === '0').map(({ title }) => ({ name: title }));
};
const ofTasks = { address: `context/${BOX}/tasks`, list: titlesFrom('task/taskUpdate') };

/** Opened in the showcase, since only its task panel has a menu for each task. */
const ofPanel = {
  ...ofTasks,
  address: `../development/context/${BOX}/showcase`,
  prepare: addTask,
  // The arrow function puts off reading `PANEL_CARD`, a `const` declared further down, until the
  // module has loaded. Reading it directly in this object would throw a ReferenceError.
  shown: (page: Page) => page.locator(PANEL_CARD),
};
const PANEL_CARD = 'vn-task-panel li.card';

const addTemplate = async (anna: Caller, name: string) => {
  const { groups } = await anna.ask('GET', `context/${BOX}/groups?active=true`);
  const created = await anna.ask('POST', 'tasktemplates', {
    box_id: BOX,
    name,
    title: 'Per prova',
    content: 'Per prova',
    assigned_to: anna.user.id,
    responsible: anna.user.id,
    repeats: 'DAILY',
    repeat_every: 1,
    start_on: '2027-01-04T08:00:00.000Z',
    groups,
    task_start_day: 1,
    task_start_hour: 9,
    task_end_day: 1,
    task_end_hour: 9,
  });
  // An error can come back as a property of the answer, so it is checked here; otherwise the deed
  // would fail later on a card that isn't there.
  expect(created).not.toHaveProperty('error');
};
const templateNames = async (anna: Caller) => {
  // With `page_number`, the same path answers with an object that holds `templates`, not with the
  // array of tasks that `openTasks` gets. Only the first page is read.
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
/**
 * Takes the first task of the lecture, so there must be at least one. The order of the answers
 * matters, since `prepare` picks one by its index.
 */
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
    open: async (page, oldName) => {
      await page.locator('li.card').getByRole('button', { name: oldName }).first().click();
      await startEditing(page, 'Modifica', 'Nome Attività');
    },
    field: (page) => dialog(page).getByLabel('Nome Attività'),
    send: saveButton,
    request: { path: 'task/taskUpdate', action: 'update' },
  },
  {
    name: 'completing a task',
    ...ofTasks,
    list: openTasks,
    prepare: addTask,
    open: async () => undefined,
    // The checkbox is taken from the details, while `gone` searches the whole page, so an
    // unchecked box of that name elsewhere counts too.
    send: (page, oldName) => page.locator('vn-task-details').getByRole('checkbox', { name: oldName }),
    gone: (page, oldName) => page.getByRole('checkbox', { name: oldName, checked: false }),
    request: { path: 'task/taskUpdate', action: 'update' },
  },
  {
    name: 'renaming a task in its editor',
    ...ofPanel,
    open: (page, oldName) => chooseFromMenu(page, PANEL_CARD, oldName, 'Modifica'),
    field: (page) => dialog(page).getByLabel('Nome Attività'),
    send: saveButton,
    request: { path: 'task/taskUpdate', action: 'update' },
  },
  {
    name: 'deleting a task',
    ...ofPanel,
    open: (page, oldName) => chooseFromMenu(page, PANEL_CARD, oldName, 'Elimina'),
    send: yesButton,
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
      await fillDescription(page);
      await dialog(page).getByLabel('Membri').check();
      await dialog(page).getByLabel('Amministratori').check();
      for (const part of ['Assegnato a', 'Responsabile']) {
        const field = dialog(page).getByLabel(part);
        // The surname may be missing.
        const anna = await field.getByRole('option', { name: /^Anna/ }).getAttribute('value');
        // `selectOption` needs the value or the full label of an option, so the value is read from
        // the matching option first.
        await field.selectOption(anna);
      }
    },
    send: saveButton,
    request: { method: 'POST', path: 'tasktemplates' },
  },
  {
    name: 'renaming a task schedule',
    ...ofTemplates,
    prepare: addTemplate,
    // The address leads to the tasks, so the scheduler's tab must be shown before its cards can be
    // found.
    open: async (page, oldName) => {
      await openScheduler(page);
      await openEditor(page, oldName);
    },
    field: (page) => dialog(page).getByLabel('Nome del Task Scheduler'),
    send: saveButton,
    request: { method: 'PUT', path: 'tasktemplates/*' },
  },
  {
    name: 'deleting a task schedule',
    ...ofTemplates,
    prepare: addTemplate,
    open: async (page, oldName) => {
      await openScheduler(page);
      await chooseFromMenu(page, 'li.card', oldName, 'Altre opzioni');
    },
    send: yesButton,
    request: { method: 'DELETE', path: 'tasktemplates/*' },
  },
  {
    name: 'changing the comment on homework',
    address: `context/${LECTURE}`,
    // Changes an existing answer rather than creating one. A comment whose fault has index 2 goes
    // to the third answer, so that deeds for different faults don't touch the same student.
    prepare: async (anna, comment) => {
      const { id } = (await answers(anna))[faultIndex(comment)];
      await anna.ask('PUT', `tasks/homework/answer/${id}`, { status: 'SUBMITTED', comment });
    },
    open: async (page, oldName) => {
      await page.getByRole('button', { name: ': Ritratto di una sedia' }).click();
      // Uses the same index as `prepare`, so the rows of the table must be in the order in which
      // the API lists the answers.
      const student = page.locator('vn-submissions tbody tr').nth(faultIndex(oldName));
      await student.getByRole('button').click();
      await page.getByRole('row', { name: oldName }).getByRole('button', { name: 'Controlla' }).click();
    },
    field: (page) => dialog(page).getByLabel('Lascia un breve commento'),
    send: saveButton,
    close: (page) => page.keyboard.press('Escape'),
    request: { method: 'PUT', path: 'tasks/homework/answer/*' },
    list: async (anna) => (await answers(anna)).map(({ comment }) => ({ name: comment })),
  },
];
