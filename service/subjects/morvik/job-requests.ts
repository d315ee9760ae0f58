/*
 * Handles single job records of a box: reads them, saves corrections, deletes them, and adds jobs
 * by hand or from a pair of "on" and "off" records. Existing records are looked up through
 * `askedJob` or `changeableJob` with the box of the request. The operation read by `givenWork`
 * decides which extra entries `givenExtra` accepts. Input is read in full before `jobs` is
 * changed, so a refusal stores nothing.
 */
import type { MorvikExtraEntry, MorvikJobInfo } from '../../../src/contract/morvik';
import { newId } from '../../data/kept';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import type { StoredBox } from '../boxes/data';
import { askedJob, changeableJob, givenTimes, givenWork } from './asked';
import { Extra, StoredJob, jobs } from './data';
import { isValidated, pairSeconds, switchOf } from './pairs';
import { extraInfo, unnamedJobRecord } from './records';
import { operationWith } from './workshop';

type Fields = Record<string, unknown>;

/** Reads, creates, changes and deletes single jobs. */
export const jobRequests: Requests<AskingApp> = {
  signedIn: {
    'GET extrainfo/:id': ({ box, params }): MorvikExtraEntry[] =>
      Object.entries(askedJob(box, params.id).extra ?? {})
        .filter(([, value]) => value !== '')
        .map(([id, value]) => ({ id, value })),

    'GET job/:id': ({ box, params, language }): MorvikJobInfo => {
      const job = askedJob(box, params.id);
      return { data: unnamedJobRecord(job, language), extraInfo: extraInfo(job) };
    },

    'POST job/:id': ({ box, params, fields }) => {
      const job = changeableJob(box, params.id);
      if (job.type === 'pimsel' || operationWith.get(job.operationId)?.isTest) {
        refuse('Questa registrazione non si può modificare.', "This record can't be changed.");
      }
      // `Object` turns a missing `data` into an empty object, so the reads below find undefined
      // instead of throwing.
      const data: Fields = Object(fields['data']);
      const work = givenWork(data);
      // Without `start_time` the times and the duration stay out of the change. `checked` is
      // written in either case: a request that omits it takes the verification back.
      jobs.change(job, {
        ...work,
        ...(data['start_time'] !== undefined && changedTimes(job, data)),
        checked: Number(data['checked']) === 1,
        ...givenExtra(work, fields['extra'], job.extra),
      });
    },

    'DELETE job/:id': ({ box, params }) => {
      const job = changeableJob(box, params.id);
      // Removes by identity, so `changeableJob` has to return the stored object and not a copy.
      jobs.remove((row) => row === job);
    },

    'POST alpha-job': ({ box, fields }) => {
      // With `jobIds` the duration comes from the two records, and a `duration` in the request is
      // ignored. Without them the duration must be given.
      const pair = fields['jobIds'] === undefined ? undefined : openPair(box, fields['jobIds']);
      const work = givenWork(fields);
      // `id` and `boxId` follow the spread input, so the values set here win.
      jobs.add({
        ...work,
        ...givenTimes(fields),
        id: newId(),
        boxId: box.id,
        type: fields['type'] === 'machine' ? 'machine' : 'user',
        duration: pair ? pairSeconds(pair) : givenDuration(fields),
        checked: Number(fields['checked']) === 1,
        ...(pair && { pair: [pair.on.id, pair.off.id] }),
        ...givenExtra(work, fields['extra']),
      });
    },
  },
};

/**
 * Refuses negative numbers and, because NaN fails the comparison, words and a missing value. 0 is
 * accepted.
 */
function givenDuration({ duration }: Fields): number {
  const seconds = Number(duration);
  return seconds >= 0 ? seconds : refuse('Inserisci la durata in secondi.', 'Enter the duration in seconds.');
}

/**
 * If the user corrected the times only, the duration is recalculated. If the user corrected the duration, it is kept.
 */
function changedTimes(job: StoredJob, data: Fields): Partial<StoredJob> {
  const times = givenTimes(data);
  const duration = givenDuration(data);
  // Example: a job from 8:00 to 9:00 has 3600 seconds. Moving its end to 9:30 while still sending
  // 3600 stores 5400; sending 5000 stores 5000. Machine records and "on" and "off" records keep
  // the duration that was sent.
  const isMoved = times.start !== job.start || times.end !== job.end;
  const follows = isMoved && duration === job.duration && job.type === 'user' && !switchOf(job);
  return { ...times, duration: follows ? (times.end - times.start) / 1000 : duration };
}

/**
 * Reads the details of a job from a request. An entry may contain further ones as `data`: that of a class barcode has
 * the counts of its classes there. Entries that the operation doesn't ask for are ignored.
 */
function givenExtra(
  { operationId }: Pick<StoredJob, 'operationId'>,
  given: unknown,
  known: Extra = {},
): Pick<StoredJob, 'extra'> {
  // `operationId` must be one that `operationWith` knows, otherwise this throws.
  const { entries } = operationWith.get(operationId)!;
  const givenEntries = (Array.isArray(given) ? given : [])
    .map(Object)
    .flatMap(({ data, ...entry }: Fields) => [entry, ...(Array.isArray(data) ? data.map(Object) : [])])
    .map(
      (entry: Fields) => [String(entry['extra_info_id'] ?? entry['id']), entry['value'] as string] as const,
    )
    .filter(([id]) => entries.includes(id));
  // Entries given now replace known ones with the same id, and known ones that weren't sent
  // remain. If an id is given twice, the later entry wins; nested ones follow the entry that
  // contains them.
  const extra: Extra = { ...known, ...Object.fromEntries(givenEntries) };
  // The counts are compared as numbers, because as text "10" sorts before "9". If either is
  // missing, NaN makes the comparison false and nothing is refused.
  if (Number(extra[6]) > Number(extra[1])) {
    refuse(
      'I pezzi buoni non possono essere più del totale.',
      "There can't be more good pieces than pieces in total.",
    );
  }
  return Object.keys(extra).length > 0 ? { extra } : {};
}

/**
 * Expects the id of the "on" record first and that of the "off" record second. If no list is
 * given, `on` is undefined, which is refused like a wrong pair.
 */
function openPair(box: StoredBox, ids: unknown) {
  const [on, off] = (Array.isArray(ids) ? ids : []).map((id) => askedJob(box, id));
  const kind = on && switchOf(on);
  // The first record determines the kind, and both must have the matching role in it. The end has
  // to be strictly later, so two records with the same start are refused.
  if (!kind || !off || on.operationId !== kind.on || off.operationId !== kind.off || off.start <= on.start) {
    return refuse(
      'Queste registrazioni non formano una coppia: servono un inizio e la sua fine.',
      "These records don't form a pair: a start and its end are needed.",
    );
  }
  // One validated record is enough to refuse, so that no record goes into two jobs.
  return isValidated(on) || isValidated(off)
    ? refuse('Questa coppia è già stata convalidata.', 'This pair has already been validated.')
    : { kind, on, off };
}
