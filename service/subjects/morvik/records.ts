import type { Language } from '../../../src/contract/basics';
import type { MorvikExtraInfoEntry, MorvikJob, MorvikUnnamedJob } from '../../../src/contract/morvik';
import { wallClock } from '../../clock';
import { bit } from '../../requests/bit';
import type { StoredJob } from './data';
import { isValidated } from './pairs';
import { isWork } from './work-time';
import { operationWith, operatorWith, orderWith, stationWith } from './workshop';

export const isHandedOver = ({ handedOver = Infinity }: { handedOver?: number }): boolean =>
  handedOver <= Date.now();

/** Both records of a pair count as verified once a job has been made from them. */
export const isChecked = (job: StoredJob): boolean => !!job.checked || isValidated(job);

const LONGEST_JOB = 12 * 3600;

/** Returns the error that the client shows with a job until somebody corrects it. */
function faultOf(job: StoredJob): Record<Language, string> | undefined {
  if (!orderWith.has(job.orderKey)) {
    return { it: 'Il barcode non corrisponde a nessun ordine', en: "The barcode doesn't match any order" };
  }
  return isWork(job) && job.duration > LONGEST_JOB
    ? { it: 'Dura più di 12 ore', en: 'It lasts longer than 12 hours' }
    : undefined;
}

export const stateOf = (job: StoredJob): Pick<MorvikJob, 'id' | 'checked' | 'synch_gamma_env'> => ({
  id: String(job.id),
  checked: bit(isChecked(job)),
  synch_gamma_env: isHandedOver(job) ? 'YES' : '',
});

/** Returns a job as the response for a single one, which leaves out the names. */
export function unnamedJobRecord(job: StoredJob, language: Language): MorvikUnnamedJob {
  const { type, userId, stationId, operationId, orderKey, start, end, duration } = job;
  const operation = operationWith.get(operationId);
  const order = orderWith.get(orderKey);
  const fault = faultOf(job);
  return {
    ...stateOf(job),
    type,
    user_id: userId,
    station_id: stationId,
    operation_id: operationId,
    order_key: orderKey,
    CODICE_ORDINE: order?.code ?? '',
    ARTICOLO: order?.article ?? '',
    start_time: wallClock(start),
    end_time: wallClock(end),
    duration,
    error: fault ? 1 : 0,
    error_message: fault?.[language] ?? '',
    test: operation?.isTest ? 1 : 0,
    extraInfoExist: job.extra || operation?.entries.length ? 1 : 0,
  };
}

export const namesOf = ({ userId, stationId, operationId }: StoredJob) => ({
  user_name: operatorWith.get(userId)?.name ?? '',
  station_name: stationWith.get(stationId)?.name ?? '',
  operation_name: operationWith.get(operationId)?.name ?? '',
});

export const jobRecord = (job: StoredJob, language: Language): MorvikJob => ({
  ...unnamedJobRecord(job, language),
  ...namesOf(job),
});

/** Returns the details of a job, and empty ones that its operation asks for, so that the user can enter them. */
export function extraInfo({ operationId, extra = {} }: StoredJob): MorvikExtraInfoEntry[] {
  const writable = operationWith.get(operationId)?.entries ?? [];
  return [...new Set([...writable, ...Object.keys(extra)])].map((id) => ({
    extra_info_id: id,
    value: extra[Number(id)] ?? '',
    extraInfoExist: writable.includes(id) ? 1 : 0,
  }));
}
