import { instantOf, wallClock } from '../../clock';
import { required } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { StoredBox } from '../boxes/data';
import { StoredJob, jobs } from './data';
import { isValidated } from './pairs';
import { operationWith, operators, operatorWith, stationWith } from './workshop';

type Fields = Record<string, unknown>;

export function askedJob({ id: boxId }: StoredBox, id: unknown): StoredJob {
  return (
    jobs.all.find((job) => job.id === Number(id) && job.boxId === boxId) ??
    refuse('Questa attività non esiste più.', 'This activity no longer exists.')
  );
}

/** Refuses jobs that the management system has received or is receiving, and records that have become a job. */
export function changeableJob(box: StoredBox, id: unknown): StoredJob {
  const job = askedJob(box, id);
  if (job.handedOver !== undefined) {
    refuse(
      'Questa attività è già stata sincronizzata con il gestionale e non si può più modificare.',
      'This activity has already been synchronised with the management system and can no longer be changed.',
    );
  }
  if (isValidated(job)) {
    refuse(
      'Questa registrazione fa parte di una coppia già convalidata e non si può più modificare.',
      'This record belongs to a pair that has already been validated, and can no longer be changed.',
    );
  }
  return job;
}

/** Reads the order, station, operator and operation of a job from a request. */
export function givenWork(
  fields: Fields,
): Pick<StoredJob, 'orderKey' | 'stationId' | 'userId' | 'operationId'> {
  const known = (name: string, ids: ReadonlyMap<string, unknown>, it: string, en: string) => {
    const id = String(fields[name] ?? '');
    return ids.has(id) ? id : refuse(it, en);
  };
  return {
    orderKey: required(fields['order_key'], 'Inserisci il barcode.', 'Enter the barcode.'),
    stationId: known('station_id', stationWith, 'Scegli una stazione.', 'Choose a station.'),
    userId: known('user_id', operatorWith, 'Scegli un operatore.', 'Choose an operator.'),
    operationId: known('operation_id', operationWith, "Scegli un'operazione.", 'Choose an operation.'),
  };
}

export function givenTimes(fields: Fields): Pick<StoredJob, 'start' | 'end' | 'day'> {
  const [start, end] = ['start_time', 'end_time'].map((name) => {
    const text = String(fields[name] ?? '');
    const time = /Z|[+-]\d\d:?\d\d$/.test(text) ? Date.parse(text) : readClock(text);
    return Number.isNaN(time)
      ? refuse("Inserisci l'inizio e la fine.", 'Enter the start and the end.')
      : time;
  });
  return end >= start
    ? { start, end, day: wallClock(start).slice(0, 10) }
    : refuse("La fine non può venire prima dell'inizio.", "The end can't come before the start.");
}

const readClock = (text: string): number => (/^\d{4}-\d\d-\d\d \d\d:\d\d/.test(text) ? instantOf(text) : NaN);

/** URLs identify an operator by `userId`. */
export const operatorByKey = (key: string) =>
  operators.find(({ userId }) => userId === key) ??
  refuse('Questo operatore non esiste.', "This operator doesn't exist.");
