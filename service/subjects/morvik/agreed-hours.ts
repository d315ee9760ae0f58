import { derived } from '../../data/derived';
import { StoredHours, StoredJob, hours, jobsOn } from './data';
import { isWork } from './work-time';
import { orders, userIdOf } from './workshop';

const keyOf = ({ boxId, uId, day }: Pick<StoredHours, 'boxId' | 'uId' | 'day'>) => `${boxId} ${uId} ${day}`;

const storedHours = derived([hours], () => new Map(hours.all.map((row) => [keyOf(row), row])));

/** Returns the required hours of an operator on a day, by default eight. */
export function hoursOf(boxId: number, uId: string, day: string): StoredHours {
  const barcode = orders[Number(uId) % orders.length].key;
  return storedHours().get(keyOf({ boxId, uId, day })) ?? { boxId, uId, day, hh: 8, mm: 0, barcode };
}

export function changeHours(row: StoredHours, changes: Partial<StoredHours>): void {
  if (hours.all.includes(row)) {
    hours.change(row, changes);
  } else {
    hours.add({ ...row, ...changes });
  }
}

/** Jobs of an operator on a day, sorted by start. */
export const workOf = (boxId: number, uId: string, day: string): StoredJob[] =>
  jobsOn(boxId, day).filter((job) => job.userId === userIdOf(uId) && isWork(job));
