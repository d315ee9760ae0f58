import { StoredJob, jobsOn } from './data';
import { LONGEST_PAIR, pairsOn, unmatchedOn } from './pairs';
import type { Span } from './work-time';
import { machineSwitch } from './workshop';

/**
 * Returns how long a machine ran after this "on" record. `undefined` for any other record, and as long as the machine
 * is running.
 */
export function runOf(job: StoredJob): Span | undefined {
  const pair =
    job.operationId === machineSwitch.on && pairsOn(job.boxId, job.day).find(({ on }) => on.id === job.id);
  return pair ? { start: pair.on.start, end: pair.off.start } : undefined;
}

export const machineSpans = (records: readonly StoredJob[]): Span[] =>
  records.flatMap((job) => runOf(job) ?? []);

/** Whether the machine was switched on twice, or off without being on. */
export const machineFault = (boxId: number, stationId: string, day: string): boolean =>
  unmatchedOn(boxId, day).some(
    (job) => job.type === 'machine' && job.stationId === stationId && !isRunning(job),
  );

function isRunning(job: StoredJob): boolean {
  const last = jobsOn(job.boxId, job.day).findLast(
    ({ type, stationId }) => type === 'machine' && stationId === job.stationId,
  );
  return job === last && job.operationId === machineSwitch.on && Date.now() - job.start < LONGEST_PAIR;
}
