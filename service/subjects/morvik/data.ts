import type { MorvikJob } from '../../../src/contract/morvik';
import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import { Rows } from '../../data/rows';
import { firstHours } from './first-data/hours';
import { firstJobs } from './first-data/jobs';

/** By the number of what is known: `src/contract/morvik.ts` tells what they stand for. */
export type Extra = Readonly<Record<string, number | string>>;

/** Whatever is told of the workshop is worked out from these. */
export interface StoredJob {
  readonly id: number;
  readonly boxId: number;
  readonly type: MorvikJob['type'];
  readonly userId: string;
  readonly stationId: string;
  readonly operationId: string;
  readonly orderKey: string;
  /** Instants: a night in which the clocks change has its true length. */
  readonly start: number;
  readonly end: number;
  /** Seconds of work, which breaks may make fewer than lie between start and end. */
  readonly duration: number;
  /** The one that it began on. All of it counts there. */
  readonly day: string;
  readonly checked?: boolean;
  /** From when on the management system knows of it. It is locked before, as soon as that is on its way. */
  readonly handedOver?: number;
  readonly extra?: Extra;
  /** The "on" and the "off" that it was made of. */
  readonly pair?: readonly number[];
}

export const jobs = new Rows<StoredJob>(firstJobs);

const byDay = derived([jobs], () =>
  groupedBy(
    jobs.all.toSorted((one, other) => one.start - other.start || one.id - other.id),
    ({ boxId, day }) => `${boxId} ${day}`,
  ),
);

/** From morning to night. */
export const jobsOn = (boxId: number, day: string): readonly StoredJob[] =>
  byDay().get(`${boxId} ${day}`) ?? [];

/** What is agreed on the hours of an operator on a day. */
export interface StoredHours {
  readonly boxId: number;
  readonly uId: string;
  readonly day: string;
  /** Required ones. */
  readonly hh: number;
  readonly mm: number;
  readonly barcode: string;
  readonly isRemoved?: boolean;
  /** Their verified jobs go along with the next synchronisation. */
  readonly isAllowed?: boolean;
  readonly isConfirmed?: boolean;
  readonly handedOver?: number;
}

export const hours = new Rows<StoredHours>(firstHours);
