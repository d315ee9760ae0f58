import type { Language } from '../../../src/contract/basics';
import type { MorvikJobs, MorvikMachine, MorvikOperation, MorvikUser } from '../../../src/contract/morvik';
import { ListRequest, pageOf } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { StoredJob, jobs, jobsOn } from './data';
import { isChecked, isHandedOver, jobRecord } from './records';
import { isWork, lengthText, sum } from './work-time';
import { Operation, ROBOT, operations, operators, stations } from './workshop';

/** Which jobs each value of the status filter keeps. */
const statuses: Record<string, (job: StoredJob) => boolean> = {
  synch: isHandedOver,
  'not-synch': (job) => !isHandedOver(job),
  user: ({ type }) => type === 'user',
  machine: ({ type }) => type === 'machine',
  verified: isChecked,
  noverified: (job) => !isChecked(job),
};

/** Lists the jobs of a day and the options of its filters, and verifies all jobs of the list at once. */
export const listRequests: Requests<AskingApp> = {
  signedIn: {
    'GET list/all/:day/pagination': ({ box, params, query, language }) =>
      answer(ofOperation(jobsOn(box.id, params.day), query), language, query),

    ...Object.fromEntries(
      Object.entries(statuses).map(([status, fits]) => [
        `GET list/${status}/:day`,
        ({ box, params, query, language }: ListAsk) =>
          answer(ofOperation(jobsOn(box.id, params.day), query).filter(fits), language),
      ]),
    ),

    'POST update/all/:value/:userId/:day': ({ box, params, query, language }) => {
      const chosen = ofOperation(jobsOn(box.id, params.day), query);
      const work = chosen.filter(isWork);
      const open = new Set(work.filter(({ handedOver }) => handedOver === undefined));
      if (chosen.length > 0 && work.length === 0) {
        refuse(
          'Queste registrazioni non si possono verificare a mano.',
          "These records can't be verified by hand.",
        );
      }
      if (work.length > 0 && open.size === 0) {
        refuse(
          'Queste attività sono già state sincronizzate con il gestionale e non si possono più modificare.',
          'These activities have already been synchronised with the management system and can no longer be changed.',
        );
      }
      const checked = params.value === '1';
      jobs.changeEach((job) => (open.has(job) ? { ...job, checked } : job));
      return answer(ofOperation(jobsOn(box.id, params.day), query), language, query);
    },

    'GET list/users': (): MorvikUser[] => operators.map(({ userId, name }) => ({ userId, userName: name })),

    'GET list/machines': (): MorvikMachine[] =>
      stations.map(({ id, name }) => ({ stationId: id, stationName: name })),

    'GET list/operations': ({ box, query }) => operationsOn(box.id, query).map(operationRecord),

    // A box without any jobs has no operations to choose from.
    'GET list/user-operations': ({ box, query }) =>
      jobs.all.some(({ boxId }) => boxId === box.id)
        ? operationsOn(box.id, query)
            .filter((operation) => !operation.isTest && operation !== ROBOT)
            .map(operationRecord)
        : [],
  },
};

interface ListAsk extends AskingApp {
  params: Record<string, string>;
  query: Record<string, string | undefined>;
  language: Language;
}

const ofOperation = (found: readonly StoredJob[], { operation_id }: ListAsk['query']) =>
  found.filter(({ operationId }) => !operation_id || operationId === operation_id);

/** Returns all operations or, if a day is given, those that were recorded on it. */
function operationsOn(boxId: number, { start_time: day }: ListAsk['query']): readonly Operation[] {
  const done = new Set(day && jobsOn(boxId, day).map(({ operationId }) => operationId));
  return operations.filter(({ id }) => !day || done.has(id));
}

function answer(found: readonly StoredJob[], language: Language, page: ListRequest = {}): MorvikJobs {
  // Only jobs can be verified in this list, not records of machines, tests or single "on" and "off" records.
  const work = found.filter(isWork);
  return {
    data: pageOf(found, page).map((job) => jobRecord(job, language)),
    total: found.length,
    allChecked: work.length > 0 && work.every(isChecked) ? 1 : 0,
    'total-duration': lengthText(sum(found.map(({ duration }) => duration))),
  };
}

/** Jobs refer to `operation_id`, while `id` identifies the row. Both are strings. */
const operationRecord = (operation: Operation): MorvikOperation => ({
  id: String(operations.indexOf(operation) + 41),
  operation_id: operation.id,
  name: operation.name,
});
