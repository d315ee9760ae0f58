import type { FieldLabels } from '../../../core/field-labels';
import type { TextKey } from '../../../startup/translations';
import { formatLength } from '../job-times';
import type { ExtraName, JobValues, listedValues } from './job-values';

interface ExtraField {
  readonly name: ExtraName;
  readonly label: TextKey;
  readonly shape: 'number' | 'code' | 'text' | 'check';
}

/** Fields for the additional details of a job. The number of bad pieces has none, since it is calculated. */
export const extraFields: readonly ExtraField[] = [
  { name: 'total', label: 'MORVIK.PHRASE.LABEL_36', shape: 'number' },
  { name: 'good', label: 'MORVIK.PHRASE.LABEL_37', shape: 'number' },
  { name: 'comment', label: 'MORVIK.PHRASE.LABEL_38', shape: 'text' },
  { name: 'classBarcode', label: 'MORVIK.CLASS_BARCODE', shape: 'code' },
  { name: 'classA', label: 'MORVIK.PHRASE.EXTRA_8', shape: 'number' },
  { name: 'classB', label: 'MORVIK.PHRASE.EXTRA_9', shape: 'number' },
  { name: 'classC', label: 'MORVIK.PHRASE.EXTRA_10', shape: 'number' },
  { name: 'remaining', label: 'MORVIK.PHRASE.LABEL_40', shape: 'number' },
  { name: 'quality', label: 'MORVIK.PHRASE.LABEL_41', shape: 'check' },
];

export const jobLabels: FieldLabels<JobValues> = {
  ...(Object.fromEntries(extraFields.map(({ name, label }) => [name, label])) as Record<ExtraName, TextKey>),
  bad: false,
  start_time: 'MORVIK.PHRASE.LABEL_32',
  end_time: 'MORVIK.PHRASE.LABEL_33',
  order_key: 'MORVIK.PHRASE.LABEL_34',
  station_id: 'MORVIK.PHRASE.LABEL_6',
  user_id: 'MORVIK.PHRASE.LABEL_2',
  operation_id: 'MORVIK.PHRASE.LABEL_7',
  checked: 'MORVIK.PHRASE.LABEL_50',
  duration: {
    label: 'MORVIK.PHRASE.LABEL_11',
    textOf: (seconds) => seconds && formatLength(Number(seconds)),
  },
};

/** Labels of a job in a list. The ids are left out, since its names say the same. */
export const listedLabels: FieldLabels<JobValues & ReturnType<typeof listedValues>> = {
  ...jobLabels,
  station: false,
  user: false,
  operation: false,
};
