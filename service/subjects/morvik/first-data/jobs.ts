import { once } from '../../../data/once';
import type { StoredJob } from '../data';
import { workDays } from './calendar';
import { machinesOn } from './machines';
import { shiftsOn } from './shifts';
import { lastWorkDayJobs, shortJobs, withoutShift } from './special-days';
import type { Draft } from './work';

const FIRST_ID = 50_000;
const BUSY = 2000;

/** Leaves out jobs that end in the future: a job is recorded when it is over. */
export const firstJobs = once((): StoredJob[] => {
  const now = Date.now();
  const drafts = allDrafts().filter(({ end }) => end <= now);
  const ids = new Map(drafts.map((draft, index) => [draft, FIRST_ID + index]));
  return drafts.map((draft) => ({
    ...draft,
    id: ids.get(draft)!,
    pair: draft.pair?.map((switched) => ids.get(switched)!),
  }));
});

function allDrafts(): Draft[] {
  const drafts: Draft[] = [];
  for (const day of workDays) {
    drafts.push(...machinesOn(day));
    if (day.isBusy) {
      // Includes jobs after midnight, which belong to shifts of the day before.
      const others = drafts.filter((draft) => draft.day === day.date).length;
      drafts.push(...shortJobs(day, BUSY - others));
    } else {
      const isAway = (uId: string) => day.isLast && withoutShift.includes(uId);
      drafts.push(...shiftsOn(day, isAway), ...(day.isLast ? lastWorkDayJobs(day) : []));
    }
  }
  return drafts;
}
