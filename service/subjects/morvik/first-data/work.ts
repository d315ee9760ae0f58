import { instantOf, wallClock } from '../../../clock';
import { pickAt } from '../../../data/many';
import type { StoredJob } from '../data';
import { orders, stations, userIdOf } from '../workshop';
import { isClosed } from './calendar';

/** "Produzione" */
export const HALL = 102;

export type Draft = Omit<StoredJob, 'id' | 'pair'> & {
  /** Its "on" and "off", which are told with it. */
  readonly pair?: readonly Draft[];
};

interface Told {
  readonly uId: string;
  readonly stationId: string;
  readonly operationId: string;
  readonly orderKey: string;
  readonly type?: StoredJob['type'];
  readonly extra?: StoredJob['extra'];
}

const DAY = 24 * 60;

/** So many minutes after midnight, by the clock on the wall. */
export function timeOn(day: string, minutes: number): number {
  const date = new Date(Date.parse(day) + Math.floor(minutes / DAY) * DAY * 60_000);
  const rest = minutes % DAY;
  const clock = [Math.floor(rest / 60), Math.floor(rest) % 60, Math.round((rest % 1) * 60)];
  return instantOf(
    `${date.toISOString().slice(0, 10)} ${clock.map((part) => String(part).padStart(2, '0')).join(':')}`,
  );
}

/** A machine's day is verified as a whole. Two of them always are at once, and one still waits to be handed over. */
function stateAt(day: string, stationId: string): Pick<StoredJob, 'checked' | 'handedOver'> {
  const isToday = day === wallClock(Date.now()).slice(0, 10);
  if (isClosed(day) || (!isToday && Number(stationId) <= 12)) {
    return { checked: true, handedOver: 0 };
  }
  return { checked: !isToday && stationId === '13' };
}

export function work(day: string, from: number, to: number, { uId, type = 'user', ...told }: Told): Draft {
  const [start, end] = [timeOn(day, from), timeOn(day, to)];
  const duration = (end - start) / 1000;
  return {
    boxId: HALL,
    type,
    userId: userIdOf(uId),
    ...told,
    start,
    end,
    duration,
    day,
    ...stateAt(day, told.stationId),
  };
}

export const moment = (day: string, at: number, told: Told): Draft => work(day, at, at, told);

/** What somebody told by an "on" and an "off". Where all is verified, it has become a job. */
export function switched(
  day: string,
  [from, to]: readonly [number, number],
  { on, off, becomes }: { on: string; off: string; becomes: string },
  { extra, ...told }: Omit<Told, 'operationId'>,
): Draft[] {
  const pair = [
    moment(day, from, { ...told, operationId: on }),
    moment(day, to, { ...told, operationId: off, extra }),
  ];
  const [{ checked }] = pair;
  return checked
    ? [...pair, { ...work(day, from, to, { ...told, operationId: becomes, extra }), pair }]
    : pair;
}

/** Orders come one after the other at each station. */
export const orderAt = (dayIndex: number, stationId: string, part = 0): string =>
  pickAt(Math.floor(dayIndex / 4) + Number(stationId) + part)(orders).key;

export const stationOf = (operatorIndex: number): string => pickAt(operatorIndex)(stations).id;
