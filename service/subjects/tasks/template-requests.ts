/*
 * Creates, changes and removes plans for recurring tasks. `planned` checks and converts the sent
 * fields for both creating and changing, and it refuses bad input before anything is stored.
 * Changing and removing start with `templateFor`, which finds the plan and checks the user's right
 * to it. The id, box, author and last run never come out of `planned`: they are set on creation,
 * and a change leaves them out.
 */
import { wallClock } from '../../clock';
import { newId } from '../../data/kept';
import { required } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import type { StoredBox } from '../boxes/data';
import { boxWithId } from '../boxes/tree';
import { moment, recipient } from '../content/companions';
import { recipients } from '../messages/writing-rules';
import type { Person } from '../people/data';
import { StoredTaskTemplate, taskTemplates } from './data';
import { WEEKDAYS } from './runs';
import { mayChangeTemplate, savedTemplate } from './template-records';

/** Planning recurring tasks. The local service stores the plans, but creates no tasks from them. */
export const templateRequests: Requests = {
  signedIn: {
    'POST tasktemplates': ({ user, fields }) => {
      const box = boxFor(user, fields.box_id);
      // The empty `last_run` stands for a plan that hasn't run yet.
      const template: StoredTaskTemplate = {
        ...planned(fields, box),
        id: newId(),
        boxId: box.id,
        authorId: user.id,
        last_run: '',
      };
      taskTemplates.addFirst(template);
      return [savedTemplate(template)];
    },

    'PUT tasktemplates/:id': ({ user, params, fields }) => {
      const before = templateFor(user, params.id);
      // Expects the full set of fields, because missing ones are not taken from `before`: without
      // `start_on` the plan starts now, and without `timezone` it goes back to Europe/Rome. The
      // box comes from the stored plan, so a `box_id` in the request has no effect.
      const after = taskTemplates.change(before, planned(fields, boxWithId(before.boxId)!));
      return [savedTemplate(after)];
    },

    'DELETE tasktemplates/:id': ({ user, params }) => {
      // The removal below compares by identity, which works because this is the very object from
      // `taskTemplates.all`.
      const gone = templateFor(user, params.id);
      taskTemplates.remove((template) => template === gone);
      return [[{ id: gone.id }]];
    },
  },
};

function templateFor(user: Person, id: unknown): StoredTaskTemplate {
  // Existence is checked before the right to edit, so the two cases get different messages.
  const template =
    taskTemplates.all.find((candidate) => candidate.id === Number(id)) ??
    refuse('Questo Task Scheduler non esiste più.', 'This task scheduler no longer exists.');
  return mayChangeTemplate(user, template)
    ? template
    : refuse(
        'Solo chi ha creato questo Task Scheduler o un amministratore può modificarlo.',
        'Only the person who created this task scheduler or an administrator can edit it.',
      );
}

type Planned = Omit<StoredTaskTemplate, 'id' | 'boxId' | 'authorId' | 'last_run'>;

/**
 * Largest `repeat_every` for each kind. `WEEKDAYS` has no entry, because its value is the name of
 * a day.
 */
const LONGEST_STEPS = { DAILY: 10, WEEKLY: 4, MONTHLY: 12 };

/**
 * The groups are settled first, because both people are then checked against them.
 */
function planned(fields: SignedInAsk['fields'], box: StoredBox): Planned {
  const groups = recipients(box, fields.groups);
  // Both people are required here, so a null or undefined result of `recipient` becomes a refusal.
  const person = (id: unknown) =>
    recipient(id, { groups }) ??
    refuse(
      'Scegli chi svolge il task e chi ne è responsabile.',
      'Choose who will do the task and who is responsible for it.',
    );
  const text = (value: unknown) =>
    required(
      value,
      'Inserisci un nome, e per i task un titolo e una descrizione.',
      'Enter a name, and a title and a description for the tasks.',
    ).trim();
  return {
    name: text(fields.name),
    title: text(fields.title),
    content: text(fields.content),
    groupIds: groups.map(({ id }) => id),
    assigned_to: person(fields.assigned_to),
    responsible: person(fields.responsible),
    ...rhythm(fields),
    start_on: moment(fields.start_on) || wallClock(Date.now()),
    ...range(fields),
    timezone: String(fields.timezone || 'Europe/Rome'),
  };
}

/**
 * Returns a day name for `WEEKDAYS` and a number for the other kinds. `DAILY` with "4" gives 4,
 * while 0, 2.5 and 11 are refused.
 */
function rhythm({ repeats, repeat_every }: SignedInAsk['fields']): Pick<Planned, 'repeats' | 'repeat_every'> {
  if (repeats === 'WEEKDAYS' && WEEKDAYS.includes(String(repeat_every))) {
    return { repeats, repeat_every: String(repeat_every) };
  }
  const step = Number(repeat_every);
  if (
    (repeats === 'DAILY' || repeats === 'WEEKLY' || repeats === 'MONTHLY') &&
    isWhole(step, 1, LONGEST_STEPS[repeats])
  ) {
    return { repeats, repeat_every: step };
  }
  return refuse('Scegli ogni quanto si ripete il task.', 'Choose how often the task repeats.');
}

/**
 * Missing fields become NaN, which `isWhole` rejects, so they end in the same refusal as values
 * out of range.
 */
function range(fields: SignedInAsk['fields']) {
  const [task_start_day, task_start_hour, task_end_day, task_end_hour] = [
    fields.task_start_day,
    fields.task_start_hour,
    fields.task_end_day,
    fields.task_end_hour,
  ].map(Number);
  const exists =
    isWhole(task_start_day, 1, 31) &&
    isWhole(task_start_hour, 0, 23) &&
    isWhole(task_end_day, 0, 31) &&
    isWhole(task_end_hour, 0, 23);
  // The end day counts from the start day, so the hours matter only when it is 0. From 8 to 17 on
  // the same day passes and from 8 to 8 doesn't, but with end day 1 an end at 7 is fine.
  if (!exists || (task_end_day === 0 && task_end_hour <= task_start_hour)) {
    refuse('Il task deve iniziare prima della scadenza.', 'The task has to start before its deadline.');
  }
  return { task_start_day, task_start_hour, task_end_day, task_end_hour };
}

/**
 * Both limits are included. NaN and fractions fail at `Number.isInteger`.
 */
const isWhole = (value: number, from: number, to: number): boolean =>
  Number.isInteger(value) && value >= from && value <= to;
