import type { MorvikUserHours } from '../../../../contract/morvik';
import type { FieldLabels } from '../../../core/field-labels';
import type { Normalizers } from '../../../core/merge-changes';
import { plainNumber } from '../../../core/typed-values';

/** The required working time of an operator on a day, and whether the operator still works there. */
export interface HoursValues {
  barcode: string;
  hh: string;
  mm: string;
  deleted_user: '0' | '1';
}

export const valuesOf = ({ workingDurationDetail, deleted_user }: MorvikUserHours): HoursValues => {
  const { barcode, hh, mm } = workingDurationDetail ?? {};
  return {
    barcode: `${barcode ?? ''}`,
    hh: withDigits(hh, 1),
    mm: withDigits(mm, 2),
    deleted_user: deleted_user === 1 ? '1' : '0',
  };
};

/** The server may send the same number as 8, "8" or "08". It must not seem changed. */
const withDigits = (part: number | string = '', count: number): string =>
  /^\d+$/.test(`${part}`) ? String(Number(part)).padStart(count, '0') : `${part}`;

/** Users may type 8 as "08". */
export const hoursNormalizers: Normalizers<HoursValues> = { hh: plainNumber, mm: plainNumber };

export const hoursLabels: FieldLabels<HoursValues> = {
  barcode: 'MORVIK.PHRASE.LABEL_34',
  hh: 'MORVIK.HOURS',
  mm: 'MORVIK.MINUTES',
  deleted_user: 'MORVIK.PHRASE.LABEL_18',
};
