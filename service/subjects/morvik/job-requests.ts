import type { MorvikExtraEntry, MorvikJobInfo } from '../../../src/contract/morvik';
import { newId } from '../../data/kept';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import type { StoredBox } from '../boxes/data';
import { askedJob, changeableJob, givenTimes, givenWork } from './asked';
import { Extra, StoredJob, jobs } from './data';
import { isValidated, pairSeconds, switchOf } from './pairs';
import { extraInfo, jobRecord } from './records';
import { operationWith } from './workshop';

type Fields = Record<string, unknown>;

/** One job at a time. */
export const jobRequests: Requests<AskingApp> = {
  signedIn: {
    'GET extrainfo/:id': ({ box, params }): MorvikExtraEntry[] =>
      Object.entries(askedJob(box, params.id).extra ?? {}).map(([id, value]) => ({ id, value })),

    'GET job/:id': ({ box, params, language }): MorvikJobInfo => {
      const job = askedJob(box, params.id);
      return { data: jobRecord(job, language), extraInfo: job.extra ? extraInfo(job) : [] };
    },

    'POST job/:id': ({ box, params, fields }) => {
      const job = changeableJob(box, params.id);
      if (job.type === 'pimsel' || operationWith.get(job.operationId)?.isTest) {
        refuse('Questa registrazione non si può modificare.', 'This record can’t be changed.');
      }
      const data: Fields = Object(fields['data']);
      jobs.change(job, {
        ...givenWork(data),
        ...(data['start_time'] !== undefined && changedTimes(job, data)),
        checked: Number(data['checked']) === 1,
        ...(job.extra && { extra: { ...job.extra, ...givenExtra(fields['extra'], writableOf(job)) } }),
      });
    },

    'DELETE job/:id': ({ box, params }) => {
      const job = changeableJob(box, params.id);
      jobs.remove((row) => row === job);
    },

    'POST alpha-job': ({ box, fields }) => {
      const pair = fields['jobIds'] === undefined ? undefined : openPair(box, fields['jobIds']);
      jobs.add({
        ...givenWork(fields),
        ...givenTimes(fields),
        id: newId(),
        boxId: box.id,
        type: fields['type'] === 'machine' ? 'machine' : 'user',
        duration: pair ? pairSeconds(pair) : givenDuration(fields),
        checked: Number(fields['checked']) === 1,
        ...(pair && { pair: [pair.on.id, pair.off.id] }),
        ...extraOfNew(fields),
      });
    },
  },
};

function givenDuration({ duration }: Fields): number {
  const seconds = Number(duration);
  return seconds >= 0 ? seconds : refuse('Scrivi la durata in secondi.', 'Enter the duration in seconds.');
}

/** Whoever corrects the times alone, or the duration alone, means just that: the other follows or stays. */
function changedTimes(job: StoredJob, data: Fields): Partial<StoredJob> {
  const times = givenTimes(data);
  const duration = givenDuration(data);
  const isMoved = times.start !== job.start || times.end !== job.end;
  const follows = isMoved && duration === job.duration && job.type === 'user' && !switchOf(job);
  return { ...times, duration: follows ? (times.end - times.start) / 1000 : duration };
}

const writableOf = ({ operationId }: StoredJob) => operationWith.get(operationId)?.entries ?? [];

/** Counts of classes come with the barcode that they belong to. */
function givenExtra(given: unknown, writable: readonly string[]): Extra {
  const entries: Fields[] = Array.isArray(given) ? given.map(Object) : [];
  return Object.fromEntries(
    entries
      .flatMap(({ data, ...entry }) => [entry, ...(Array.isArray(data) ? data.map(Object) : [])])
      .map((entry) => [String(entry['extra_info_id'] ?? entry['id']), entry['value'] as string])
      .filter(([id]) => writable.includes(id)),
  );
}

function extraOfNew(fields: Fields): Pick<StoredJob, 'extra'> {
  const writable = operationWith.get(String(fields['operation_id']))?.entries ?? [];
  return writable.length > 0 ? { extra: givenExtra(fields['extra'], writable) } : {};
}

function openPair(box: StoredBox, ids: unknown) {
  const [on, off] = (Array.isArray(ids) ? ids : []).map((id) => askedJob(box, id));
  const kind = on && switchOf(on);
  if (!kind || !off || on.operationId !== kind.on || off.operationId !== kind.off || off.start <= on.start) {
    return refuse('Queste registrazioni non formano una coppia.', 'These records are no pair.');
  }
  return isValidated(on) || isValidated(off)
    ? refuse('Questa coppia è già validata.', 'This pair is validated already.')
    : { kind, on, off };
}
