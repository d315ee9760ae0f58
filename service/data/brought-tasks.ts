import type { AnswerStatus } from '../../src/contract/tasks';
import type { StoredAnswer, StoredTask } from './model';
import { dayAt } from './days';
import { idOf } from './people';

/** Of files and answers: above the ids of messages, and below those of all that is created later. */
const FIRST_ID = 100_000;
let lastId = FIRST_ID;

/** Every reset brings back the same ones. */
export function countAnew(): void {
  lastId = FIRST_ID;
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
