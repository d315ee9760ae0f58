import type { MorvikJob, MorvikOperation, MorvikUnnamedJob } from '../../../../contract/morvik';
import type { TextKey } from '../../../startup/translations';
import { MACHINE_OFF, MACHINE_ON, isAlarm } from '../job-rules';
import type { JobTask } from '../morvik-edit-detail-ctrl';
import type { MorvikSrv } from '../morvik-srv';

type Type = MorvikJob['type'];

/** Options of the form for a job. They depend on the task that the form was opened for. */
export interface JobForm {
  readonly heading: TextKey;
  readonly save: readonly TextKey[];
  readonly operations: (morvik: MorvikSrv) => Promise<readonly MorvikOperation[]>;
  /** Whether the job has a single time instead of a start and an end. */
  readonly isMoment: (type?: Type) => boolean;
  /** Whether the field for the duration can be edited, is disabled, or is absent. */
  readonly length: (type?: Type) => 'told' | 'fixed' | 'none';
  readonly canVerify: (job?: MorvikUnnamedJob) => boolean;
  readonly canRemove: (job: MorvikUnnamedJob) => boolean;
  /** Whether the form has fields for additional details, such as the number of pieces. */
  readonly hasExtra: (job: MorvikUnnamedJob) => boolean;
  /** Whether to calculate the number of bad pieces even if the job doesn't contain that number yet. */
  readonly countsBad: boolean;
  /**
   * The `type` to send with the job, which tells whether an operator or a machine has worked. `undefined` to send none.
   */
  readonly type: (
    job: Pick<MorvikJob, 'operation_id'> & Partial<Pick<MorvikJob, 'type'>>,
  ) => Type | undefined;
}

/** The operations that a machine records: start and end of production. */
const ON_OFF: readonly MorvikOperation[] = [
  { id: '47', operation_id: MACHINE_ON, name: 'PRODUZIONE ON' },
  { id: '54', operation_id: MACHINE_OFF, name: 'PRODUZIONE OFF' },
];

const isMachine = (type?: Type) => type === 'machine';
const always = () => true;
const never = () => false;

/** Settings that all forms share, except for the form that changes a job in the list of jobs. */
const shared = {
  heading: 'MORVIK.PHRASE.LABEL_67',
  save: ['MORVIK.PHRASE.SAVE'],
  operations: async (morvik: MorvikSrv) => {
    const offered = await morvik.getUserOperations();
    return offered.length > 0 ? offered : ON_OFF;
  },
  isMoment: isMachine,
  length: (type?: Type) => (isMachine(type) ? 'none' : 'told'),
  canVerify: always,
  canRemove: ({ checked }: MorvikUnnamedJob) => checked !== '1',
  hasExtra: ({ type, extraInfoExist }: MorvikUnnamedJob) => type === 'user' && extraInfoExist === 1,
  countsBad: true,
} as const;

export const JOB_FORMS: Readonly<Record<JobTask['kind'], JobForm>> = {
  change: { ...shared, heading: 'MORVIK.PHRASE.LABEL_31', type: ({ type }) => type },
  'new-machine': { ...shared, isMoment: always, length: () => 'none', type: () => 'machine' },
  'new-user': { ...shared, isMoment: always, length: () => 'fixed', type: () => 'user' },
  'change-in-list': {
    heading: 'MORVIK.PHRASE.LABEL_31',
    save: ['MORVIK.PHRASE.SAVE', 'MORVIK.PHRASE.LABEL_58', 'MORVIK.PHRASE.CANCEL'],
    operations: (morvik) => morvik.getOperations(),
    isMoment: never,
    length: () => 'told',
    canVerify: (job) => job?.type === 'user' && !isAlarm(job),
    canRemove: always,
    hasExtra: ({ extraInfoExist }) => extraInfoExist === 1,
    countsBad: false,
    type: () => undefined,
  },
  'new-in-list': {
    ...shared,
    operations: async (morvik) => {
      const [ofDay, all] = await Promise.all([
        morvik.getOperations(morvik.getFilterDate()),
        morvik.getOperations(),
      ]);
      const isOfDay = ({ operation_id }: MorvikOperation) =>
        ofDay.some((operation) => operation.operation_id === operation_id);
      // Include all other operations, since the new job may be the first of its operation on that day.
      return [...ofDay, ...all.filter((operation) => !isOfDay(operation))];
    },
    isMoment: never,
    length: () => 'none',
    canVerify: never,
    type: ({ operation_id }) =>
      ON_OFF.some((operation) => operation.operation_id === operation_id) ? 'machine' : 'user',
  },
};
