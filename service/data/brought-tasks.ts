import type { AnswerStatus } from '../../src/contract/tasks';
import type { StoredAnswer, StoredTask } from './model';
import { dayAt } from './days';
import { idOf } from './people';

/** Of files and answers: above the ids of messages, and below those of all that is created later. */
let lastId = 100_000;

/** Begins again where the count stands now: every reset brings back the same ones. */
export function countingFromHere(): () => void {
  const here = lastId;
  return () => {
    lastId = here;
  };
}

/** Of "Title: Text", perhaps with files behind it: "[Plan.pdf, Photo.jpg]". */
export function task(day: string, rest: string): StoredTask {
  const [, title, text, files] = /^(.+?): (.+?)(?: \[(.+)\])?$/.exec(rest)!;
  return {
    type: 'task',
    title,
    text,
    start: dayAt('-5', '08:00'),
    end: dayAt(day, '18:00'),
    files: files?.split(', ').map((filename) => ({ id: (lastId += 1), filename })) ?? [],
  };
}

/** Of "bruno CHECKED, sofia SUBMITTED". */
export const answersFrom = (list: string): StoredAnswer[] =>
  [...list.matchAll(/(\w+) (SUBMITTED|CHECKED)/g)].map(([, name, status]) => ({
    id: (lastId += 1),
    studentId: idOf(name),
    date: dayAt('-4', '20:15'),
    status: status as AnswerStatus,
    comment: status === 'CHECKED' ? 'Ben fatto!' : '',
    filename: 'Compito.pdf',
  }));
