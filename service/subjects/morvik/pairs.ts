import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import { StoredJob, jobs } from './data';
import { Switch, machineSwitch, userSwitches } from './workshop';

export interface Pair {
  readonly kind: Switch;
  readonly on: StoredJob;
  readonly off: StoredJob;
}

/** In milliseconds. If more time passes between "on" and "off", the operator forgot to record the end. */
export const LONGEST_PAIR = 16 * 3_600_000;

const kinds = new Map(
  [machineSwitch, ...userSwitches].flatMap((kind) => [[kind.on, kind] as const, [kind.off, kind] as const]),
);

export const switchOf = ({ operationId }: Pick<StoredJob, 'operationId'>): Switch | undefined =>
  kinds.get(operationId);

export const pairSeconds = ({ on, off }: Pair): number => (off.start - on.start) / 1000;

/**
 * Combines each "on" record with the next "off" record of the same kind, operator and station, even on the next day.
 * For machines the operator doesn't matter.
 */
const matched = derived([jobs], () => {
  const pairs: Pair[] = [];
  const unmatched: StoredJob[] = [];
  const switches = jobs.all.filter(switchOf);
  const groups = groupedBy(switches, (job) =>
    [job.boxId, job.stationId, switchOf(job)!.on, job.type === 'machine' || job.userId].join(' '),
  );
  for (const group of groups.values()) {
    let begun: StoredJob | undefined;
    for (const job of group.toSorted((one, other) => one.start - other.start || one.id - other.id)) {
      const kind = switchOf(job)!;
      if (job.operationId === kind.off && begun && job.start - begun.start <= LONGEST_PAIR) {
        pairs.push({ kind, on: begun, off: job });
        begun = undefined;
        continue;
      }
      if (begun) {
        unmatched.push(begun);
      }
      begun = job.operationId === kind.on ? job : undefined;
      if (!begun) {
        unmatched.push(job);
      }
    }
    if (begun) {
      unmatched.push(begun);
    }
  }
  return {
    pairs: groupedBy(pairs, ({ on }) => `${on.boxId} ${on.day}`),
    unmatched: groupedBy(unmatched, ({ boxId, day }) => `${boxId} ${day}`),
  };
});

/** Pairs whose "on" record is of this day. */
export const pairsOn = (boxId: number, day: string): readonly Pair[] =>
  matched().pairs.get(`${boxId} ${day}`) ?? [];

/** "On" records without an "off", and the other way round. */
export const unmatchedOn = (boxId: number, day: string): readonly StoredJob[] =>
  matched().unmatched.get(`${boxId} ${day}`) ?? [];

const validated = derived([jobs], () => new Set(jobs.all.flatMap(({ pair = [] }) => pair)));

/** Whether a job has been made from the record. If that job is deleted, the record can be validated again. */
export const isValidated = ({ id }: StoredJob): boolean => validated().has(id);
