/*
 * Builds example recurring tasks and the messages that their latest runs would have produced, all
 * dated relative to now. `template` completes each example with the shared fields and computes its
 * last run. `plannedTasks` builds the templates again, lists their runs up to that last one, and
 * has `taskFrom` turn the remaining ones into messages with one task each. Times are strings
 * throughout and are compared as text, so they need one common format.
 */
import { wallClock } from '../../../clock';
import { dayAt } from '../../../data/days';
import type { SeedMessage } from '../../messages/first-data/conversations';
import { idOf } from '../../people/first-data/people';
import type { StoredTaskTemplate } from '../data';
import { WEEKDAYS, runsUntil } from '../runs';

/**
 * Id of the box that holds all templates and messages made here.
 */
const FERRI_ARREDI = 1;
/**
 * `to` goes into the messages and `groupIds` into the templates, so a change of readers has to
 * touch both.
 */
const READERS = { to: ['Amministratori', 'Membri'], groupIds: [10, 11] };

/**
 * Returns the task schedules, with an example of each kind of repetition. Their last runs are two or more days ago, so
 * that the tasks appear below today's messages.
 */
export function firstTemplates(): StoredTaskTemplate[] {
  // The date alone is parsed as UTC, so `getUTCDay` gives the weekday of that very date in any
  // time zone. The weekly template below repeats on this weekday, which puts its last run three
  // days back.
  const threeDaysAgo = new Date(dayAt('-3', '00:00').slice(0, 10)).getUTCDay();
  return [
    template({
      id: 4,
      authorId: idOf('bruno'),
      name: 'Sacchi dell’aspirazione',
      title: 'Svuotare i sacchi dell’aspirazione',
      content:
        'Prima che si accenda la spia. I trucioli di noce vanno a parte: li aspetta la signora dei conigli.',
      assigned_to: idOf('jacopo'),
      responsible: idOf('bruno'),
      repeats: 'DAILY',
      repeat_every: 4,
      start_on: dayAt('-30', '07:00'),
      task_end_day: 0,
    }),
    template({
      id: 3,
      authorId: idOf('andrea'),
      name: 'Ordine di ferramenta',
      title: 'Ordinare la ferramenta',
      content: 'Contare viti, cerniere e guide prima di ordinare. A occhio abbiamo già sbagliato.',
      assigned_to: idOf('nicola'),
      responsible: idOf('andrea'),
      repeats: 'WEEKDAYS',
      repeat_every: WEEKDAYS[threeDaysAgo],
      start_on: dayAt('-40', '09:30'),
      task_end_day: 1,
    }),
    template({
      id: 2,
      authorId: idOf('anna'),
      name: 'Furgoni',
      title: 'Controllare i furgoni',
      content: 'Olio, gomme, cinghie di carico. E i panini dimenticati nel cassetto.',
      assigned_to: idOf('claudio'),
      responsible: idOf('fabio'),
      repeats: 'WEEKLY',
      repeat_every: 2,
      start_on: dayAt('-33', '08:00'),
      task_end_day: 7,
    }),
    template({
      id: 1,
      authorId: idOf('anna'),
      name: 'Chiusura del mese',
      title: 'Chiudere i conti del mese',
      content: 'Fatture, ricevute e ore di tutti. Chi non ha segnato le ore riceve una telefonata da Elena.',
      assigned_to: idOf('elena'),
      responsible: idOf('anna'),
      repeats: 'MONTHLY',
      repeat_every: 1,
      start_on: dayAt('-70', '08:00'),
      task_end_day: 12,
    }),
  ];
}

/**
 * What an example has to state itself. `template` fills in the omitted fields.
 */
type TemplateRow = Omit<
  StoredTaskTemplate,
  'boxId' | 'groupIds' | 'last_run' | 'task_start_day' | 'task_start_hour' | 'task_end_hour' | 'timezone'
>;

/**
 * The `!` on the last run holds only if `start_on` lies at least one interval back, since the
 * first run comes one interval after it. Every 4 days from 30 days ago gives runs 26, 22, 18, 14,
 * 10, 6 and 2 days ago, so the last run is the one 2 days ago.
 */
const template = (row: TemplateRow): StoredTaskTemplate => ({
  ...row,
  boxId: FERRI_ARREDI,
  groupIds: READERS.groupIds,
  task_start_day: 1,
  task_start_hour: 8,
  task_end_hour: 17,
  timezone: 'Europe/Rome',
  last_run: runsUntil(row, wallClock(Date.now())).at(-1)!,
});

/**
 * Messages with the tasks of the last two runs of each template, unless these are older than three weeks. Only the
 * older task is done.
 */
export const plannedTasks = (): SeedMessage[] =>
  firstTemplates().flatMap((planned) =>
    runsUntil(planned, planned.last_run)
      .slice(-2)
      .filter((run) => run > dayAt('-21', '00:00'))
      .map((run) => taskFrom(planned, run)),
  );

/**
 * `ago` is in minutes. Both times in the subtraction are local ones read as UTC, so the offset
 * cancels out.
 */
function taskFrom(planned: StoredTaskTemplate, run: string): SeedMessage {
  const { authorId, name, title, content, assigned_to, responsible } = planned;
  // Start days count from the run, but end days count from this start. A run two days ago with
  // start day 1 and end day 0 gives a task from 08:00 to 17:00 yesterday.
  const start = later(run, planned.task_start_day, planned.task_start_hour);
  return {
    boxId: FERRI_ARREDI,
    authorId,
    ago: (instant(wallClock(Date.now())) - instant(run)) / 60_000,
    content: name,
    to: READERS.to,
    replies: [],
    items: [
      {
        type: 'task',
        title,
        text: content,
        start,
        end: later(start, planned.task_end_day, planned.task_end_hour),
        files: [],
        assignedTo: assigned_to,
        responsible,
        doneBy: run < planned.last_run ? assigned_to : undefined,
      },
    ],
  };
}

/** Milliseconds since 1970 of a local time, as if it were UTC. */
const instant = (time: string): number => Date.parse(`${time.replace(' ', 'T')}Z`);

/**
 * Keeps only the date of `time` and replaces its hour: 09:30 plus 1 day with hour 8 gives the next
 * day at 08:00:00. Days of 24 hours are exact here because `instant` reads the time as UTC, which
 * has no clock changes. Without the padding, 8 o'clock would sort after 17 o'clock as text.
 */
function later(time: string, days: number, hour: number): string {
  const day = new Date(instant(time) + days * 24 * 3600_000).toISOString().slice(0, 10);
  return `${day} ${String(hour).padStart(2, '0')}:00:00`;
}
