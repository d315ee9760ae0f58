/*
 * Derives from the fields of a job which icons and texts represent it, whether it is locked and
 * whether it can be edited. `kindsOf` and `isLocked` share the same test for alarms.
 */
import { mdiAccount, mdiAlarm, mdiDeveloperBoard, mdiMarker } from '@mdi/js';

import type { MorvikJob } from '../../../../contract/morvik';
import type { TextKey } from '../../../startup/translations';

interface JobKind {
  readonly icon: string;
  readonly text: TextKey;
}

const kinds = {
  alarm: { icon: mdiAlarm, text: 'MORVIK.ALARM' },
  machine: { icon: mdiDeveloperBoard, text: 'MORVIK.PHRASE.LABEL_17' },
  pimsel: { icon: mdiMarker, text: 'MORVIK.ROBOT' },
  user: { icon: mdiAccount, text: 'MORVIK.PHRASE.LABEL_16' },
} satisfies Record<string, JobKind>;

/**
 * Ids are strings, and `includes` compares strictly, so "82" has to become 82 first.
 */
const isAlarm = ({ operation_id }: MorvikJob): boolean => [81, 82].includes(Number(operation_id));

/** Those of a machine are its own, also when they tell of an alarm. */
export function kindsOf(job: MorvikJob): readonly JobKind[] {
  // An operator's job with operation 82 yields the alarm alone, a machine's with 81 yields machine
  // and alarm. A type missing from `kinds` adds nothing.
  const kind = job.type === 'user' && isAlarm(job) ? undefined : kinds[job.type];
  return [...(kind ? [kind] : []), ...(isAlarm(job) ? [kinds.alarm] : [])];
}

/** Nobody can verify it here. */
export const isLocked = (job: MorvikJob): boolean =>
  job.type !== 'user' || job.synch_gamma_env === 'YES' || isAlarm(job) || Number(job.operation_id) >= 7000;

export const isEditable = ({ synch_gamma_env, test, type }: MorvikJob): boolean =>
  !synch_gamma_env && Number(test) === 0 && type !== 'pimsel';
