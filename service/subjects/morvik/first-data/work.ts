import { instantShown } from '../../../clock';
import { pickAt } from '../../../data/many';
import type { StoredJob } from '../data';
import { orders, userIdOf } from '../workshop';
import type { WorkDay } from './calendar';

/** Id of the context "Produzione". */
export const PRODUCTION = 102;

export type Draft = Omit<StoredJob, 'id' | 'pair'> & {
  /** The "on" and the "off" record from which the job was made. They get their ids later. */
  readonly pair?: readonly Draft[];
};

interface JobDetails {
  readonly uId: string;
  readonly stationId: string;
  readonly operationId: string;
  readonly orderKey: string;
  readonly type?: StoredJob['type'];
  readonly extra?: StoredJob['extra'];
}

/**
 * Whether the records of a station on a day are verified and synchronised. On past days that aren't closed yet, two
 * stations are synchronised and a third is only verified.
 */
function stateAt(
  { isClosed, isToday }: WorkDay,
  stationId: string,
): Pick<StoredJob, 'checked' | 'handedOver'> {
  if (isClosed || (!isToday && Number(stationId) <= 12)) {
    return { checked: true, handedOver: 0 };
  }
  return { checked: !isToday && stationId === '13' };
}

/** `from` and `to` are minutes after midnight by the wall clock. A night shift counts on beyond 24 hours. */
export function work(
  day: WorkDay,
  from: number,
  to: number,
  { uId, type = 'user', ...details }: JobDetails,
): Draft {
  const [begun, ended] = [from, to].map((minutes) => Date.parse(day.date) + minutes * 60_000);
  const [start, end] = [instantShown(begun), instantShown(ended)];
  return {
    boxId: PRODUCTION,
    type,
    userId: userIdOf(uId),
    ...details,
    start,
    end,
    duration: (end - start) / 1000,
    // Jobs of a night shift that start after midnight belong to the next day.
    day: from < 24 * 60 ? day.date : new Date(begun).toISOString().slice(0, 10),
    ...stateAt(day, details.stationId),
  };
}

export const recordAt = (day: WorkDay, at: number, details: JobDetails): Draft => work(day, at, at, details);

/**
 * Returns the "on" and the "off" record of an operator's job and, if they are already verified, the job made from them.
 */
export function switchRecords(
  day: WorkDay,
  [from, to]: readonly [number, number],
  { on, off, becomes }: { on: string; off: string; becomes: string },
  { extra, ...details }: Omit<JobDetails, 'operationId'>,
): Draft[] {
  const pair = [
    recordAt(day, from, { ...details, operationId: on }),
    recordAt(day, to, { ...details, operationId: off, extra }),
  ];
  const [{ checked }] = pair;
  return checked
    ? [...pair, { ...work(day, from, to, { ...details, operationId: becomes, extra }), pair }]
    : pair;
}

/** Each station works on one order after the other, for four work days each. */
export const orderAt = ({ index }: WorkDay, stationId: string, part = 0): string =>
  pickAt(Math.floor(index / 4) + Number(stationId) + part)(orders).key;
