/*
 * Follows tasks and task schedules through their life: listing with filters, completing, editing,
 * deleting and planning repeats. `list` and the small helpers in each test send the requests, so
 * that the same request can be repeated by users with different rights. The later steps depend on
 * the earlier ones, since they reuse the id of the task or schedule created at the start. Refused
 * requests are followed by accepted ones or by a fresh read, which shows that the stored state is
 * still intact.
 */
import type { Task, TaskTemplate } from '../src/contract/tasks';
import { Caller, test } from './callers';
import { expect } from './fixtures';

/**
 * Ids of the boxes "Raccontare il lavoro" and "Casa sul lago". Anna is an administrator, Bruno a member and Carla a
 * guest.
 */
const [CLASS, HOUSE] = [106, 2];

const titles = (tasks: Task[]) => tasks.map(({ title }) => title);

/**
 * `asked` comes last, so a test can replace the defaults, such as the page number.
 */
const list = (caller: Caller, objid: number, asked = {}) =>
  caller.ask('POST', 'task/taskUpdate', { action: 'get', objid, page_number: 1, order_by: 'asc', ...asked });

test('filters tasks by their state for each reader, by people and by file names', async ({ signedIn }) => {
  const [bruno, carla] = await Promise.all(['bruno', 'carla'].map(signedIn));
  // Bruno asks unless a case names someone else. "Descrivere una sedia" is pending for Bruno but
  // completed for Carla, so the state depends on the reader. Asking for expired and completed
  // tasks together returns both kinds, which the name of the responsible person then narrows down.
  for (const { caller = bruno, asked, found } of [
    { asked: { expired: 'yes' }, found: ['Raccontare la sezionatrice'] },
    { asked: { completed: 'yes' }, found: ['Rileggere i testi', 'Tre etichette'] },
    // This homework was due three days ago, but Bruno has handed it in.
    {
      asked: { pending: 'yes', query_assignee: 'CLAS' },
      found: ['Descrivere una sedia', 'Il mio attrezzo', 'Un minuto di filmato'],
    },
    { caller: carla, asked: { completed: 'yes' }, found: ['Descrivere una sedia', 'Rileggere i testi'] },
    {
      asked: { expired: 'yes', completed: 'yes', pending: 'no', query_responsible: 'ferri' },
      found: ['Raccontare la sezionatrice', 'Rileggere i testi'],
    },
    { asked: { query_doneby: 'sofia de' }, found: ['Rileggere i testi'] },
    { asked: { open_search: 'cartellini.PDF' }, found: ['Tre etichette'] },
  ]) {
    const { data, total } = await list(caller, CLASS, asked);
    expect([titles(data), total], JSON.stringify(asked)).toEqual([found, found.length]);
  }
});

test('every reader can complete a task, but only its author can edit or delete it', async ({ signedIn }) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  const [end, later] = ['2027-07-01T12:30:00.000Z', '2027-07-01T13:30:00.000Z'];
  const task = { title: 'Chiavi', text: '', start: '', end, assigned_to: bruno.user.id, responsible: '' };
  await anna.write(HOUSE, 'Chi passa?', 'task', { type: 'tasks', content: 'task', ...task });
  // The id is looked up through Carla's list, which also shows that the task has reached her.
  const [{ id: msgid }] = (await list(carla, HOUSE, { open_search: 'Chiavi' })).data;
  const update = (caller: Caller, fields: object) =>
    caller.ask('POST', 'task/taskUpdate', { action: 'update', msgid, ...fields });

  // Carla sends nothing but `done`. Bruno, although the task is assigned to him, is refused next
  // because he sends the other fields along, even with unchanged values.
  expect(await update(carla, { done: '1' })).toMatchObject([{ done: '1', doneby_name: 'Carla Bennett' }]);
  expect(await update(bruno, { ...task, done: '1' })).toHaveProperty('error');
  const marta = await signedIn('marta');
  const changed = { title: 'Le chiavi', start: end, end: later, responsible: marta.user.id, done: '1' };
  // Times are sent in UTC and come back as local time, two hours ahead in July: 12:30 becomes
  // 14:30. Sending `done` again does not make Anna the one who completed the task.
  expect(await update(anna, { ...task, ...changed })).toMatchObject([
    {
      title: 'Le chiavi',
      start: '2027-07-01 14:30:00',
      end: '2027-07-01 15:30:00',
      assigned_to_detail: { name: 'Bruno' },
      responsible_detail: { name: 'Marta' },
      doneby_name: 'Carla Bennett',
    },
  ]);
  // Each case spoils one thing in an otherwise valid task: the order of the times, the title or
  // the assignee.
  for (const wrong of [
    { start: later, end },
    { title: ' ' },
    { assigned_to: (await signedIn('sofia')).user.id },
    { assigned_to: 0 },
  ]) {
    expect(await update(anna, { ...task, ...wrong }), JSON.stringify(wrong)).toHaveProperty('error');
  }
  // Sending the original fields empties the start again, and reopening the task clears the name of
  // whoever completed it.
  expect(await update(anna, { ...task, done: '0' })).toMatchObject([
    { start: '', done: '0', doneby_name: '' },
  ]);

  const remove = (caller: Caller) => caller.ask('POST', 'task/taskUpdate', { action: 'delete-blg', msgid });
  expect(await remove(bruno)).toHaveProperty('error');
  expect(await remove(anna)).toMatchObject([[{ id: msgid }]]);
  // Carla could complete the task before, so this answer comes from the deletion and not from a
  // lack of rights.
  expect(await update(carla, { done: '1' })).toEqual({
    error: 'This task has been deleted, or is no longer shared with you.',
  });
});

test('task schedules run at the right dates, and need valid people', async ({ signedIn }) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  const { groups } = await anna.ask('GET', `context/${HOUSE}/groups?active=true`);
  const plan = {
    box_id: HOUSE,
    name: 'Legna',
    title: 'Portare la legna',
    content: 'Due ceste.',
    assigned_to: bruno.user.id,
    responsible: anna.user.id,
    repeats: 'MONTHLY',
    repeat_every: 1,
    start_on: '2099-01-31T08:00:00.000Z',
    groups: groups.slice(0, 2),
    task_start_day: 1,
    task_start_hour: 9,
    task_end_day: 0,
    task_end_hour: 17,
    timezone: 'Europe/Rome',
  };
  const [created]: TaskTemplate[] = await bruno.ask('POST', 'tasktemplates', plan);
  // 08:00 UTC is 09:00 in Rome in January. A month after 31 January there is no such day, so the
  // run moves to 28 February, the last day of that month in 2099.
  expect(created).toMatchObject({ start_on: '2099-01-31 09:00:00', next_run: '2099-02-28 09:00:00' });
  // Each save starts from the original plan, so changes from one case do not carry over into the
  // next.
  const save = (caller: Caller, fields = {}) =>
    caller.ask('PUT', `tasktemplates/${created.id}`, { id: created.id, ...plan, ...fields });
  // The start date is a Saturday.
  for (const { repeats, repeat_every, next_run } of [
    { repeats: 'DAILY', repeat_every: 3, next_run: '2099-02-03 09:00:00' },
    { repeats: 'WEEKDAYS', repeat_every: 'saturday', next_run: '2099-02-07 09:00:00' },
    { repeats: 'WEEKDAYS', repeat_every: 'sunday', next_run: '2099-02-01 09:00:00' },
    { repeats: 'WEEKLY', repeat_every: '2', next_run: '2099-02-14 09:00:00' },
  ]) {
    // Counting from Saturday 31 January, three days lead to 3 February and two weeks to 14
    // February. "saturday" skips the start date itself and gives 7 February, while "sunday" gives
    // the very next day.
    expect(await save(anna, { repeats, repeat_every })).toMatchObject([{ repeats, next_run }]);
  }
  for (const wrong of [
    { task_end_hour: 9 },
    { repeats: 'WEEKLY', repeat_every: 5 },
    { groups: [{ id: 10 }] },
    { assigned_to: carla.user.id },
    { responsible: '' },
    { name: '' },
  ]) {
    // The first case ends at the hour it starts, and a weekly repeat of 5 is refused although 2
    // was accepted above.
    expect(await save(bruno, wrong), JSON.stringify(wrong)).toHaveProperty('error');
  }
  expect(await save(carla)).toHaveProperty('error');

  const planned = async (page_number = 1) => (await list(carla, HOUSE, { page_number })).templates;
  // Still weekly, from the last accepted save: a refused one that had been stored would mostly
  // have brought back the monthly plan. Carla sees the schedule, but `edit` tells her that she
  // cannot change it.
  expect(await planned()).toMatchObject([{ id: created.id, repeats: 'WEEKLY', edit: '0' }]);
  // Schedules come with the first page only. On later pages the field is absent, whereas a first
  // page without schedules has an empty array.
  expect(await planned(2)).toBeUndefined();
  expect(await bruno.ask('DELETE', `tasktemplates/${created.id}`)).toMatchObject([[{ id: created.id }]]);
  expect(await planned()).toEqual([]);
});
