/*
 * Reports how long the machines of a box were in use on a day, and verifies chosen records. Both
 * lists start from `recordsOn` and use `spansOf` to turn records into spans of operators' work and
 * machine runs; the first groups them by station, the second groups one station's records by
 * order. Faults are looked up for a station and day as a whole. The POST handler marks records as
 * verified and synchronised in one step.
 */
import type { MorvikMachineDay, MorvikMachineJob, MorvikMachinesHours } from '../../../src/contract/morvik';
import { wallClock } from '../../clock';
import { groupedBy } from '../../data/grouped-by';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { StoredJob, jobs, jobsOn } from './data';
import { machineSpans, machineFault } from './machine-time';
import { isChecked, isHandedOver, jobRecord, namesOf, stateOf } from './records';
import { handOverTime } from './synch-requests';
import { Span, clockSeconds, isWork, lengthText, spanOf, sum } from './work-time';
import { orderWith } from './workshop';

/** Hours of machines, including those of the operators who worked at them. */
export const machineRequests: Requests<AskingApp> = {
  signedIn: {
    'GET list/machines/hours/:day': ({ box, params: { day }, language }): MorvikMachinesHours => {
      // Station ids are text, so they are sorted as numbers: "9" comes before "12".
      const stations = [...groupedBy(recordsOn(box.id, day), ({ stationId }) => stationId)].sort(
        ([one], [other]) => Number(one) - Number(other),
      );
      // `seconds` stays beside the row because the day's total is added up from numbers, not from
      // formatted texts.
      const rows = stations.map(([stationId, records]) => {
        const seconds = clockSeconds(spansOf(records));
        // Prefers the last machine record, even if operators' jobs follow it in the list. The
        // fallback finds a record because a group holds at least one.
        const last = records.findLast(({ type }) => type === 'machine') ?? records.at(-1)!;
        return {
          seconds,
          row: {
            data: records.map((job) => jobRecord(job, language)),
            'last-operation': { operation_id: last.operationId },
            'error-operation': machineFault(box.id, stationId, day) ? (1 as const) : (0 as const),
            'total-duration': lengthText(seconds),
            validated: records.every(isChecked),
            synced: records.every(isHandedOver),
          },
        };
      });
      return {
        ...(rows.length > 0 && { data: rows.map(({ row }) => row) }),
        'total-duration': lengthText(sum(rows.map(({ seconds }) => seconds))),
      };
    },

    'GET list/machines/:station/hours/:day': ({ box, params }): MorvikMachineDay => {
      const records = recordsOn(box.id, params.day).filter(({ stationId }) => stationId === params.station);
      if (records.length === 0) {
        return {};
      }
      // A run counts for the order of its "on" record: `runOf` looks for the pair among the
      // records of the whole day, so the "off" record may belong to another order.
      return {
        jobs: [...groupedBy(records, ({ orderKey }) => orderKey)].map(([orderKey, data]) => {
          // `totalDuration` adds up the lengths, so two hours of an operator and a machine run of
          // two hours give four even if they coincide. `durationFinal` leaves the count to
          // `clockSeconds`.
          const spans = spansOf(data);
          return {
            orderKey,
            articolo: orderWith.get(orderKey)?.article ?? '',
            data: {
              data: data.map(machineJob),
              totalDuration: lengthText(sum(spans.map(({ start, end }) => (end - start) / 1000))),
              durationFinal: lengthText(clockSeconds(spans)),
            },
          };
        }),
        needValidation: !records.every(isChecked),
        errorOperation: machineFault(box.id, params.station, params.day),
      };
    },

    'POST verify/all/machine/hours/:userId/:day': ({ box, fields }) => {
      // Job ids are numbers and a `Set` compares strictly, so ids sent as text are converted.
      // Anything but a list gives an empty set and ends in the refusal below.
      const ids = new Set(Array.isArray(fields['data']) ? fields['data'].map(Number) : []);
      // Holds the stored objects themselves, for the identity test in `changeEach`. Records of
      // other boxes and those already synchronised are skipped, so a mixed selection changes the
      // rest without an error.
      const open = new Set(
        jobs.all.filter((job) => job.boxId === box.id && ids.has(job.id) && job.handedOver === undefined),
      );
      if (open.size === 0) {
        refuse(
          'Queste attività sono già state sincronizzate con il gestionale e non si possono più modificare.',
          'These activities have already been synchronised with the management system and can no longer be changed.',
        );
      }
      // Called once, so that all records of the request get the same value.
      const handedOver = handOverTime();
      jobs.changeEach((job) => (open.has(job) ? { ...job, checked: true, handedOver } : job));
    },
  },
};

/**
 * Leaves out the operators' "on" and "off" records; their time counts once a job has been made
 * from them.
 */
const recordsOn = (boxId: number, day: string): StoredJob[] =>
  jobsOn(boxId, day).filter((job) => job.type === 'machine' || isWork(job));

function machineJob(job: StoredJob): MorvikMachineJob {
  const { operation_name, user_name } = namesOf(job);
  return {
    ...stateOf(job),
    operation_name,
    order_key: job.orderKey,
    user_name,
    start_time: wallClock(job.start),
  };
}

/** A machine is busy while an operator works at it, and while it is switched on. */
const spansOf = (records: readonly StoredJob[]): Span[] => [
  ...records.filter(isWork).map(spanOf),
  ...machineSpans(records),
];
