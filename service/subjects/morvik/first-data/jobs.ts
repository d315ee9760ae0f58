import { once } from '../../../data/once';
import type { StoredJob } from '../data';
import { busyDay, lastWorkDay, workDays } from './calendar';
import { machinesOn } from './machines';
import { shiftsOn } from './shifts';
import { ELIA, PIERO, SARA, lastWorkDayJobs, shortJobs } from './special-days';
import type { Draft } from './work';

const FIRST_ID = 50_000;
const BUSY = 2000;

/** Up to now: nothing is told before it is over. */
export const firstJobs = once((): StoredJob[] => {
  const now = Date.now();
  const drafts = workDays()
    .flatMap(draftsOn)
    .filter(({ end }) => end <= now);
  const ids = new Map(drafts.map((draft, index) => [draft, FIRST_ID + index]));
  return drafts.map((draft) => ({
    ...draft,
    id: ids.get(draft)!,
    pair: draft.pair?.map((switched) => ids.get(switched)!),
  }));
});

function draftsOn(day: string, dayIndex: number): Draft[] {
  const machines = machinesOn(day, dayIndex);
  if (day === busyDay()) {
    return [...machines, ...shortJobs(day, dayIndex, BUSY - machines.length)];
  }
  const isLast = day === lastWorkDay();
  const isAway = (uId: string) => isLast && [ELIA, SARA, PIERO].includes(uId);
  return [...machines, ...shiftsOn(day, dayIndex, isAway), ...(isLast ? lastWorkDayJobs(day) : [])];
}
