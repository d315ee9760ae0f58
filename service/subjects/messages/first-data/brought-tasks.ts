import type { AnswerStatus } from '../../../../src/contract/tasks';
import { dayAt } from '../../../data/days';
import { idOf } from '../../people/first-data/people';
import type { StoredAnswer, StoredTask } from '../../tasks/data';

/** Last id of a file or answer. Their ids are higher than those of messages, and lower than those of `newId`. */
let lastId = 100_000;

/** Returns a function that sets `lastId` back to its current value, so that every reset creates the same ids. */
export function countingFromHere(): () => void {
  const here = lastId;
  return () => {
    lastId = here;
  };
}

/**
 * Reads a task of the seed data. `days` is the due day, such as "3", or start and end, such as "1@14:30..1@15:30";
 * either may be missing, as in "..3". `rest` is "Title: Text", optionally followed by files, such as "[Plan.pdf,
 * Photo.jpg]".
 */
export function task(days: string, rest: string): StoredTask {
  const [, title, text, files] = /^(.+?): (.+?)(?: \[(.+)\])?$/.exec(rest)!;
  const [start, end] = days.includes('..') ? days.split('..') : [defaultStart(days), days];
  return {
    type: 'task',
    title,
    text,
    start: moment(start, '08:00'),
    end: moment(end, '18:00'),
    files: files?.split(', ').map((filename) => ({ id: (lastId += 1), filename })) ?? [],
  };
}

/** Default start of a task: five days ago, or five days before its due day if that is earlier. */
function defaultStart(end: string): string {
  return String(Math.min(-5, parseInt(end, 10) - 5));
}

function moment(dayAndTime: string, usualTime: string): string {
  const [day, time = usualTime] = dayAndTime.split('@');
  return day && dayAt(day, time);
}

/** Reads answers such as "bruno CHECKED, sofia SUBMITTED". */
export const answersFrom = (list: string): StoredAnswer[] =>
  [...list.matchAll(/(\w+) (SUBMITTED|CHECKED)/g)].map(([, name, status]) =>
    answer({
      studentId: idOf(name),
      date: dayAt('-4', '20:15'),
      status: status as AnswerStatus,
      comment: status === 'CHECKED' ? 'Ben fatto!' : '',
      filename: 'Compito.pdf',
    }),
  );

export const answer = (fields: Omit<StoredAnswer, 'id'>): StoredAnswer => ({ id: (lastId += 1), ...fields });
