import type { MorvikJob } from '../../../src/contract/morvik';
import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import { Rows } from '../../data/rows';
import { firstHours } from './first-data/hours';
import { firstJobs } from './first-data/jobs';

/**
 * Details of a job besides its hours, by number. 1 is the number of pieces, 6 that of the good ones; the client names
 * the others in `extra-entries.ts`.
 */
export type Extra = Readonly<Record<string, number | string>>;

/** A record of work in the workshop. All lists and totals are calculated from these records. */
export interface StoredJob {
  readonly id: number;
  readonly boxId: number;
  readonly type: MorvikJob['type'];
  readonly userId: string;
  readonly stationId: string;
  readonly operationId: string;
  readonly orderKey: string;
  /** In milliseconds since 1970, so that jobs have their true length in nights when the clocks change. */
  readonly start: number;
  readonly end: number;
  /** Working time in seconds. With breaks it is shorter than the time between `start` and `end`. */
  readonly duration: number;
  /** The day on which the job began. All of its hours count for that day. */
  readonly day: string;
  readonly checked?: boolean;
  /**
   * When the job reaches the management system: at most a few seconds after the synchronisation was requested. The job
   * is locked as soon as this is set.
   */
  readonly handedOver?: number;
  readonly extra?: Extra;
  /** Ids of the "on" and the "off" record from which the job was made. */
  readonly pair?: readonly number[];
}

export const jobs = new Rows<StoredJob>(firstJobs);

const byDay = derived([jobs], () =>
  groupedBy(
    jobs.all.toSorted((one, other) => one.start - other.start || one.id - other.id),
    ({ boxId, day }) => `${boxId} ${day}`,
  ),
);

/** Records of a day, sorted by start. */
export const jobsOn = (boxId: number, day: string): readonly StoredJob[] =>
  byDay().get(`${boxId} ${day}`) ?? [];

/** Required hours of an operator on a day, and whether they may be synchronised. */
export interface StoredHours {
  readonly boxId: number;
  readonly uId: string;
  readonly day: string;
  /** Required working time: hours, and minutes as `mm`. */
  readonly hh: number;
  readonly mm: number;
  readonly barcode: string;
  readonly isRemoved?: boolean;
  /** Whether the next synchronisation includes the operator's verified jobs of this day. */
  readonly isAllowed?: boolean;
  readonly isConfirmed?: boolean;
  readonly handedOver?: number;
}

export const hours = new Rows<StoredHours>(firstHours);
