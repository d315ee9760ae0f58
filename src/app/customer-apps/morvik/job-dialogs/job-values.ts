import type {
  MorvikExtraInfoEntry,
  MorvikGivenExtra,
  MorvikJob,
  MorvikJobChange,
  MorvikJobInfo,
  MorvikUnnamedJob,
} from '../../../../contract/morvik';
import { readTime, toIsoText, toMinute } from '../../../core/dates';
import { Normalizers, changesIn, mergeChanges } from '../../../core/merge-changes';
import { plainNumber } from '../../../core/typed-values';
import { EXTRA_IDS } from '../extra-entries';

export type ExtraName = keyof typeof EXTRA_IDS;
type ExtraValues = Record<ExtraName, string>;

/** The values of the form of a job. Its times are ISO strings with seconds, although the fields show only minutes. */
export interface JobValues
  extends
    ExtraValues,
    Record<'start_time' | 'end_time' | 'order_key' | 'station_id' | 'user_id' | 'operation_id', string> {
  checked: boolean;
  /** In seconds. */
  duration: string;
}

export type JobTime = 'start_time' | 'end_time';

const NAMES = Object.keys(EXTRA_IDS) as ExtraName[];
const CLASSES = ['classA', 'classB', 'classC'] as const;
const TEXT_EXTRAS: readonly ExtraName[] = ['comment', 'classBarcode'];

/** Value of the quality check if nobody has done it. */
export const UNCHECKED = '-1';
/** Fields with numbers. The service may write "13" as "13.00". */
const NORMALIZERS: Normalizers<JobValues> = Object.fromEntries(
  ['duration', ...NAMES.filter((name) => !TEXT_EXTRAS.includes(name))].map((name) => [name, plainNumber]),
);
const EMPTY_EXTRAS = {
  ...(Object.fromEntries(NAMES.map((name) => [name, ''])) as ExtraValues),
  quality: UNCHECKED,
};

export const newValues = (given: Partial<JobValues>): JobValues => ({
  start_time: '',
  end_time: '',
  order_key: '',
  station_id: '',
  user_id: '',
  operation_id: '',
  checked: false,
  duration: '0',
  ...EMPTY_EXTRAS,
  ...given,
});

export const valuesOf = ({ data, extraInfo }: MorvikJobInfo): JobValues => ({
  start_time: instantOf(data.start_time),
  end_time: instantOf(data.end_time),
  order_key: data.order_key ?? '',
  station_id: String(data.station_id ?? ''),
  user_id: String(data.user_id ?? ''),
  operation_id: String(data.operation_id ?? ''),
  checked: data.checked === '1',
  duration: String(data.duration ?? 0),
  ...extraValuesOf(extraInfo),
});

/**
 * What people have set in a job. Fields that the response doesn't contain are `undefined`. The duration counts only if
 * somebody has typed it, since it follows the times otherwise.
 */
export function listedValues(job: Partial<MorvikJob>) {
  const [start_time, end_time] = [job.start_time, job.end_time].map(instantOf);
  const isTyped = String(job.duration) !== lengthOf({ start_time, end_time });
  const hasDuration = start_time && end_time && job.duration !== undefined;
  return {
    start_time: start_time || undefined,
    end_time: end_time || undefined,
    order_key: job.order_key,
    // A question shows the names, but some responses contain only the ids.
    station_id: job.station_name,
    user_id: job.user_name,
    operation_id: job.operation_name,
    station: job.station_id,
    user: job.user_id,
    operation: job.operation_id,
    duration: hasDuration ? (isTyped ? String(job.duration) : '') : undefined,
  };
}

/**
 * What people have set in several jobs, as a single field. With a field for each job, `StaleCheck` would ignore a job that
 * somebody has just added, removed or moved elsewhere.
 */
export const listedTogether = (jobs: readonly (Partial<MorvikJob> & Pick<MorvikJob, 'id'>)[]) => ({
  jobs: Object.fromEntries(jobs.map((job) => [job.id, listedValues(job)])),
});

const NAMED = ['user', 'station', 'operation'] as const;

/** Adds the names from a list, unless somebody has chosen another operator, station or operation since. */
export function withNames(job: MorvikUnnamedJob, listed: Partial<MorvikJob> = {}): MorvikUnnamedJob {
  const names = NAMED.filter((what) => isSameOne(job, listed, what)).map((what) => `${what}_name` as const);
  return { ...job, ...Object.fromEntries(names.map((name) => [name, job[name] ?? listed[name]])) };
}

export const hasSameNames = (job: MorvikUnnamedJob, listed: Partial<MorvikJob>): boolean =>
  NAMED.every((what) => isSameOne(job, listed, what));

const isSameOne = (job: MorvikUnnamedJob, listed: Partial<MorvikJob>, what: (typeof NAMED)[number]) =>
  [undefined, job[`${what}_id`]].includes(listed[`${what}_id`]);

const instantOf = (text: string | undefined): string => toIsoText(readTime(text));

function extraValuesOf(entries: readonly MorvikExtraInfoEntry[]): ExtraValues {
  const pairs = NAMES.map((name) => [
    name,
    String(entryOf(entries, name)?.value ?? '') || EMPTY_EXTRAS[name],
  ]);
  return Object.fromEntries(pairs) as ExtraValues;
}

const entryOf = (entries: readonly MorvikExtraInfoEntry[], name: ExtraName) =>
  entries.find(({ extra_info_id }) => Number(extra_info_id) === EXTRA_IDS[name]);

/**
 * Names of the additional details that can be edited. The numbers of pieces in the classes A, B and C are saved within
 * the detail "class barcode", so they can't be edited without it.
 */
export function writableExtras({ extraInfo }: MorvikJobInfo): ReadonlySet<ExtraName> {
  const isOpen = (name: ExtraName) => entryOf(extraInfo, name)?.extraInfoExist === 1;
  const isOfClass = (name: ExtraName) => (CLASSES as readonly ExtraName[]).includes(name);
  return new Set(NAMES.filter((name) => isOpen(name) && (!isOfClass(name) || isOpen('classBarcode'))));
}

const minuteOf = (instant: string): string => instant.slice(0, 16);

/**
 * Duration in seconds. It is the time that has really passed, even if daylight saving time begins or ends in between.
 */
const lengthOf = ({ start_time, end_time }: Record<JobTime, string>): string =>
  String(Math.max(0, Math.floor((Date.parse(end_time) - Date.parse(start_time)) / 1000)));

/**
 * Returns the fields to change when the user picks a start or an end: both times and the duration. With `isMoment` the
 * job has a single time.
 */
export function withTime(
  before: JobValues,
  values: JobValues,
  name: JobTime,
  picked: Date | undefined,
  isMoment: boolean,
): Partial<JobValues> {
  // Picked times have no seconds. If the user picks the original minute again, restore its seconds.
  const isAsBefore = before[name] !== '' && toMinute(new Date(before[name])).getTime() === picked?.getTime();
  const time = isAsBefore ? before[name] : toIsoText(picked);
  if (isMoment) {
    return { start_time: time, end_time: isAsBefore ? before.end_time : time };
  }
  // If start and end were equal originally, a new start moves the end as well, until the user picks another end.
  const wereEqual = before.start_time !== '' && before.start_time === before.end_time;
  const isEndMoved = name === 'start_time' && wereEqual && values.start_time === values.end_time;
  const moved: JobValues = { ...values, [name]: time };
  const start_time = moved.start_time;
  // If the end is earlier than the start but in the same minute, set it to the start. This happens because picked times
  // have no seconds.
  const isTooEarly = minuteOf(moved.end_time) === minuteOf(start_time) && moved.end_time < start_time;
  const end_time = isEndMoved || isTooEarly ? start_time : moved.end_time;
  const times = { start_time, end_time };
  if (start_time === before.start_time && end_time === before.end_time) {
    return { ...times, duration: before.duration };
  }
  return start_time && end_time ? { ...times, duration: lengthOf(times) } : times;
}

/** Pairs of fields that may contradict each other if two users change one of them each. */
const PAIRS: readonly { names: readonly (keyof JobValues)[]; fit: (values: JobValues) => boolean }[] = [
  { names: ['start_time', 'end_time'], fit: ({ start_time, end_time }) => start_time < end_time },
  { names: ['total', 'good'], fit: ({ total, good }) => total === '' || Number(good) <= Number(total) },
];

/**
 * Merges the user's changes with those of other users. If one user has moved the start and another one the end, the
 * duration is calculated from both, unless one of them has typed it. Changes that contradict each other, such as an end
 * before the start, are a conflict.
 */
export function mergeJobChanges(before: JobValues, after: JobValues, now: JobValues): JobValues {
  const isMoved = before.start_time !== after.start_time || before.end_time !== after.end_time;
  const isCalculated = isMoved && after.duration === lengthOf(after);
  const isTheirsTyped = now.duration !== before.duration && now.duration !== lengthOf(now);
  // Two calculated durations are no conflict, since the times are compared already.
  const own = isCalculated && !isTheirsTyped ? { ...after, duration: now.duration } : after;
  const joined = { ...now, ...changesIn(before, own) };
  // A pair that the user alone has set contradicts nobody, such as the single time of a machine's job.
  const isMixed = (names: readonly (keyof JobValues)[]) => names.some((name) => joined[name] !== after[name]);
  const units = PAIRS.filter(({ names, fit }) => isMixed(names) && !fit(joined)).map(({ names }) => names);
  const values = mergeChanges(before, own, now, units, NORMALIZERS);
  return isCalculated ? { ...values, duration: lengthOf(values) } : values;
}

/** The record to send. The order of its fields matters, since the request is signed. */
export const jobRecord = (
  values: JobValues,
  modified_by: number,
  type?: MorvikJob['type'],
): MorvikJobChange => ({
  start_time: values.start_time,
  end_time: values.end_time || values.start_time,
  order_key: values.order_key,
  station_id: values.station_id,
  user_id: values.user_id,
  operation_id: values.operation_id,
  checked: values.checked ? 1 : 0,
  modified_by,
  duration: Number(values.duration),
  ...(type && { type }),
});

/**
 * The additional details to send, including emptied ones, whose old values the server would keep otherwise. With
 * `countsBad`, the number of bad pieces is calculated even if the job doesn't contain that number yet.
 */
export function extraList(values: JobValues, info: MorvikJobInfo, countsBad: boolean): MorvikGivenExtra[] {
  const stored = extraValuesOf(info.extraInfo);
  const writable = writableExtras(info);
  const isOrWasFilled = (name: ExtraName) =>
    values[name] !== EMPTY_EXTRAS[name] || stored[name] !== EMPTY_EXTRAS[name];
  const isWritten = (name: ExtraName) => writable.has(name) && isOrWasFilled(name);
  const entry = (name: ExtraName, value = values[name]) => ({
    extra_info_id: EXTRA_IDS[name],
    value: value === '' || TEXT_EXTRAS.includes(name) ? value : Number(value),
  });

  const data = CLASSES.filter(isWritten).map((name) => entry(name));
  const hasBarcode = isWritten('classBarcode') || data.length > 0;
  const isCounted = values.total !== '' && values.good !== '';
  const bad = isCounted ? String(Number(values.total) - Number(values.good)) : values.bad;
  const hasBad = (values.bad !== '' && writable.has('bad')) || (countsBad && isCounted);
  return [
    ...(['total', 'quality', 'comment'] as const).filter(isOrWasFilled).map((name) => entry(name)),
    ...(hasBarcode ? [{ ...entry('classBarcode'), data }] : []),
    ...(isWritten('good') ? [entry('good')] : []),
    ...(hasBad ? [entry('bad', bad)] : []),
    ...(isWritten('remaining') ? [entry('remaining')] : []),
  ];
}
