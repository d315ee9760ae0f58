import { mdiAccountOutline, mdiAlarm, mdiMarker, mdiMemory } from '@mdi/js';

import type { MorvikJob } from '../../../contract/morvik';
import type { TextKey } from '../../startup/translations';

/** Who or what has done a job, and whether it was about an alarm. */
export const JOB_KINDS = {
  alarm: { icon: mdiAlarm, name: 'MORVIK.ALARM' },
  machine: { icon: mdiMemory, name: 'MORVIK.PHRASE.LABEL_17' },
  pimsel: { icon: mdiMarker, name: 'MORVIK.ROBOT' },
  user: { icon: mdiAccountOutline, name: 'MORVIK.PHRASE.LABEL_16' },
} satisfies Record<string, { icon: string; name: TextKey }>;

/** The operations by which machines tell that they run, and that they have stopped. */
export const MACHINE_ON = '62';
export const MACHINE_OFF = '69';

export const isAlarm = ({ operation_id }: Pick<MorvikJob, 'operation_id'>): boolean =>
  [81, 82].includes(Number(operation_id));

/** Somebody who sees to an alarm does no other work. A newer service may know of kinds that have no sign here. */
export const kindsOf = (job: MorvikJob): readonly (keyof typeof JOB_KINDS)[] => [
  ...((job.type === 'user' && isAlarm(job)) || !(job.type in JOB_KINDS) ? [] : [job.type]),
  ...(isAlarm(job) ? (['alarm'] as const) : []),
];

/** Nobody can verify it by itself. */
export const isLocked = (job: MorvikJob): boolean =>
  job.type !== 'user' || job.synch_gamma_env === 'YES' || isAlarm(job) || Number(job.operation_id) >= 7000;

/**
 * Nothing that the management system has can be changed, and nothing that a robot or a test has recorded. Not every list
 * tells of tests.
 */
export const isEditable = ({ synch_gamma_env, test, type }: MorvikJob): boolean =>
  !synch_gamma_env && !Number(test) && type !== 'pimsel';
