import { instantShown } from '../../../clock';
import { pickAt } from '../../../data/many';
import type { StoredJob } from '../data';
import { orders, userIdOf } from '../workshop';
import type { WorkDay } from './calendar';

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

/** A machine's day is verified as a whole. Two of them always are at once, and one still waits to be handed over. */
function stateAt(
  { isClosed, isToday }: WorkDay,
  stationId: string,
): Pick<StoredJob, 'checked' | 'handedOver'> {
  if (isClosed || (!isToday && Number(stationId) <= 12)) {
    return { checked: true, handedOver: 0 };
  }
  return { checked: !isToday && stationId === '13' };
}

/** From when until when: minutes after midnight, by the clock on the wall. */
export function work(day: WorkDay, from: number, to: number, { uId, type = 'user', ...told }: Told): Draft {
  const [begun, ended] = [from, to].map((minutes) => Date.parse(day.date) + minutes * 60_000);
  const [start, end] = [instantShown(begun), instantShown(ended)];
  return {
    boxId: HALL,
    type,
    userId: userIdOf(uId),
    ...told,
    start,
    end,
    duration: (end - start) / 1000,
    // Whoever works through the night begins some of it on the next one.
    day: from < 24 * 60 ? day.date : new Date(begun).toISOString().slice(0, 10),
    ...stateAt(day, told.stationId),
  };
}

export const moment = (day: WorkDay, at: number, told: Told): Draft => work(day, at, at, told);

/** What somebody told by an "on" and an "off". Where all is verified, it has become a job. */
export function switched(
  day: WorkDay,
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
export const orderAt = ({ index }: WorkDay, stationId: string, part = 0): string =>
  pickAt(Math.floor(index / 4) + Number(stationId) + part)(orders).key;
