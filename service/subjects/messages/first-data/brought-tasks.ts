import type { AnswerStatus } from '../../../../src/contract/tasks';
import { dayAt } from '../../../data/days';
import { idOf } from '../../people/first-data/people';
import type { StoredAnswer, StoredTask } from '../../tasks/data';

/** Of files and answers: above the ids of messages, and below those of all that is created later. */
let lastId = 100_000;

/** Begins again where the count stands now: every reset brings back the same ones. */
export function countingFromHere(): () => void {
  const here = lastId;
  return () => {
    lastId = here;
  };
}

/**
 * Due on a day, "3", or from one to another, "1@14:30..1@15:30"; either may be missing, "..3". Then "Title: Text",
 * perhaps with files behind it: "[Plan.pdf, Photo.jpg]".
 */
export function task(days: string, rest: string): StoredTask {
  const [, title, text, files] = /^(.+?): (.+?)(?: \[(.+)\])?$/.exec(rest)!;
  const [start, end] = days.includes('..') ? days.split('..') : [begunBefore(days), days];
  return {
    type: 'task',
    title,
    text,
    start: moment(start, '08:00'),
    end: moment(end, '18:00'),
    files: files?.split(', ').map((filename) => ({ id: (lastId += 1), filename })) ?? [],
  };
}

/** Five days ago, or as long before it was due. */
function begunBefore(end: string): string {
  return String(Math.min(-5, parseInt(end, 10) - 5));
}

function moment(told: string, usualTime: string): string {
  const [day, time = usualTime] = told.split('@');
  return day && dayAt(day, time);
}

/** Of "bruno CHECKED, sofia SUBMITTED". */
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

export const answer = (told: Omit<StoredAnswer, 'id'>): StoredAnswer => ({ id: (lastId += 1), ...told });
