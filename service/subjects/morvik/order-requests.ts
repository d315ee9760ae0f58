/*
 * Reports the progress of orders on a day and lists the records behind it. Time comes from two
 * sources that are kept apart: jobs accepted by `isWork`, and machine runs, which are derived from
 * "on" records. Pieces are counted by `goodPieces`, for the day itself and for everything up to
 * it.
 */
import type { MorvikOrder, MorvikOrderJob } from '../../../src/contract/morvik';
import { wallClock } from '../../clock';
import { groupedBy } from '../../data/grouped-by';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { StoredJob, jobs, jobsOn } from './data';
import { machineSpans, runOf } from './machine-time';
import { Span, isWork, lengthText, sum } from './work-time';
import { operationWith, operations, operatorWith, orderWith, stationWith } from './workshop';

/** Progress of orders. */
export const orderRequests: Requests<AskingApp> = {
  signedIn: {
    'GET list/orders/:day': ({ box, params: { day } }): MorvikOrder[] => {
      // `byOrder` has the records of the day and decides which orders are listed, while `produced`
      // reaches back over earlier days. Days are compared as text, which works for dates written
      // as year, month and day.
      const byOrder = groupedBy(jobsOn(box.id, day), ({ orderKey }) => orderKey);
      const produced = groupedBy(
        jobs.all.filter((job) => job.boxId === box.id && job.day <= day && goodPieces(job) > 0),
        ({ orderKey }) => orderKey,
      );
      return [...byOrder]
        .flatMap(([orderKey, done]) => {
          const order = orderWith.get(orderKey);
          const work = done.filter(isWork);
          const runs = machineSpans(done);
          // An empty array vanishes in `flatMap`. This drops unknown orders and those that have
          // neither work nor a finished machine run on the day.
          if (!order || (work.length === 0 && runs.length === 0)) {
            return [];
          }
          // With 200 requested and 150 made, this leads to 75 percent and 50 remaining; with 230
          // made, to 100 and 0. Rounding down keeps 199 of 200 at 99, so 100 means complete.
          const overall = sum((produced.get(orderKey) ?? []).map(goodPieces));
          return {
            orderKey,
            articolo: order.article,
            articolo_desc: order.descr,
            completed_order_percentage: Math.min(100, Math.floor((100 * overall) / order.requested)),
            request_order_count: order.requested,
            overall_count_pieces: overall,
            today_count_pieces: sum(work.map(goodPieces)),
            remaining_order_count: Math.max(0, order.requested - overall),
            total_duration: lengthText(sum(work.map(({ duration }) => duration))),
            total_duration_mc: lengthText(sum(runs.map(secondsOf))),
          };
        })
        .sort((one, other) => (one.orderKey < other.orderKey ? -1 : 1));
    },

    'GET list/orders/:orderKey/:day': ({ box, params }): MorvikOrderJob[] =>
      jobsOn(box.id, params.day)
        .filter(({ orderKey }) => orderKey === params.orderKey)
        .flatMap((job) => {
          // A machine's "on" record is listed with the length of its run, an operator's job with
          // its own duration. "Off" records and machines still running have neither and are left
          // out.
          const run = runOf(job);
          return isWork(job) || run ? orderJob(job, run ? secondsOf(run) : job.duration) : [];
        }),
  },
};

/**
 * Spans are in milliseconds, durations in seconds.
 */
const secondsOf = ({ start, end }: Span): number => (end - start) / 1000;

/** Pieces of an "off" record count only once a job has been made from it, so that they aren't counted twice. */
const goodPieces = (job: StoredJob): number => (job.extra && isWork(job) ? Number(job.extra[6] ?? 0) : 0);

/**
 * `sequenza` follows the position in `operations`: 10 for the first, 20 for the second. Reordering
 * that list changes it. An unknown operator or station gives an empty name, but an unknown
 * operation throws.
 */
const orderJob = ({ userId, stationId, type, operationId, start }: StoredJob, duration: number) => {
  const operation = operationWith.get(operationId)!;
  return {
    user_name: operatorWith.get(userId)?.name ?? '',
    station_name: stationWith.get(stationId)?.name ?? '',
    type,
    operation_name: operation.name,
    sequenza: 10 * (operations.indexOf(operation) + 1),
    duration,
    start_time: wallClock(start),
  };
};
