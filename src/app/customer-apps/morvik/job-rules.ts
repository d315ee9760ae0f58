import { mdiAccountOutline, mdiAlarm, mdiMarker, mdiMemory } from '@mdi/js';

import type { MorvikJob } from '../../../contract/morvik';
import type { TextKey } from '../../startup/translations';

/**
 * Icons and names that tell who has recorded a job: a machine, a robot ("pimsel") or an operator. Alarms have an icon
 * of their own.
 */
export const JOB_KINDS = {
  alarm: { icon: mdiAlarm, name: 'MORVIK.ALARM' },
  machine: { icon: mdiMemory, name: 'MORVIK.PHRASE.LABEL_17' },
  pimsel: { icon: mdiMarker, name: 'MORVIK.ROBOT' },
  user: { icon: mdiAccountOutline, name: 'MORVIK.PHRASE.LABEL_16' },
} satisfies Record<string, { icon: string; name: TextKey }>;

/** Ids of the operations that a machine records when its production starts and stops. */
export const MACHINE_ON = '62';
export const MACHINE_OFF = '69';

export const isAlarm = ({ operation_id }: Pick<MorvikJob, 'operation_id'>): boolean =>
  [81, 82].includes(Number(operation_id));

/**
 * Kinds whose icons are shown for a job. An operator's job about an alarm counts as an alarm only. Types that this
 * client doesn't know are left out.
 */
export const kindsOf = (job: MorvikJob): readonly (keyof typeof JOB_KINDS)[] => [
  ...((job.type === 'user' && isAlarm(job)) || !(job.type in JOB_KINDS) ? [] : [job.type]),
  ...(isAlarm(job) ? (['alarm'] as const) : []),
];

/**
 * Whether a job can't be verified individually. Jobs of machines, for example, are verified together with the whole day
 * of the machine. Operation ids from 7000 on stand for tests, and for the start or end of an operator's work.
 */
export const isLocked = (job: MorvikJob): boolean =>
  job.type !== 'user' || job.synch_gamma_env === 'YES' || isAlarm(job) || Number(job.operation_id) >= 7000;

/**
 * Whether a job can be changed. Records of robots and of leak tests (`test` is 1) can't, nor can jobs that the
 * customer's management system has received.
 */
export const isEditable = ({ synch_gamma_env, test, type }: Partial<MorvikJob>): boolean =>
  !synch_gamma_env && !test && type !== 'pimsel';
