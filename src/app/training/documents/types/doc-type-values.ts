import type { DocType } from '../../../../contract/training';
import type { FieldLabels } from '../../../core/field-labels';
import type { Normalizers } from '../../../core/merge-changes';
import { plainNumber } from '../../../core/typed-values';
import type { TextKey } from '../../../startup/translations';
import type { DocTypeChange } from '../kmx-courses-service';

type TextField = Exclude<keyof typeof NEW_DOC_TYPE, 'parents'>;

/** Input of the form that edits a doc type. Numbers are strings. */
export type DocTypeValues = Record<TextField, string> & Pick<DocType, 'parents'>;

/** Initial values of the form, in the order in which the service expects the fields. */
const NEW_DOC_TYPE = {
  parents: [],
  expires_in: '',
  reference: '',
  note: '',
  target_percentage: '',
  target_area: 'SHOP',
  title: '',
  type: '',
  required_by_law: '',
};

const NUMBERS: readonly string[] = ['expires_in', 'target_percentage', 'required_by_law'];

/** The service sends "01" back as 1. */
export const docTypeNormalizers: Normalizers<DocTypeValues> = Object.fromEntries(
  NUMBERS.map((name) => [name, plainNumber]),
);

/**
 * Options of the field "Target Area", each a group of people. The target percentage is the share of this group that
 * should have the document.
 */
export const AREAS: Readonly<Record<DocType['target_area'], TextKey>> = {
  AREA: 'TRAINING.TARGET_AREA_AREA',
  COMPANY: 'TRAINING.TARGET_AREA_COMPANY',
  ROLE: 'TRAINING.TARGET_AREA_ROLE',
  SHOP: 'TRAINING.TARGET_AREA_SHOP',
};

export const docTypeLabels: FieldLabels<DocTypeValues> = {
  title: 'TRAINING.TYPE_TITLE',
  expires_in: 'TRAINING.EXPIRES_IN',
  type: {
    label: 'TRAINING.DOC_TYPE',
    options: { 'PRIMO CORSO': 'PHRASE.LABEL_8044', AGGIORNAMENTO: 'PHRASE.LABEL_8045' },
  },
  parents: 'TRAINING.UPDATES',
  target_percentage: 'TRAINING.TARGET_PERCENTAGE',
  target_area: { label: 'TRAINING.TARGET_AREA', options: AREAS },
  reference: 'TRAINING.REFERENCE',
  note: 'INSIDE_PAGE.MESSAGES.NOTES',
  required_by_law: {
    label: 'TRAINING.IS_MANDATORY',
    options: { 1: 'PHRASE.LABEL_8030', 0: 'PHRASE.LABEL_8031' },
  },
};

export function valuesOf(docType?: DocType): DocTypeValues {
  if (!docType) {
    return NEW_DOC_TYPE;
  }
  const texts = Object.keys(NEW_DOC_TYPE).map((name) => [name, String(docType[name as TextField] ?? '')]);
  return { ...Object.fromEntries(texts), parents: docType.parents ?? [] };
}

/** Converts the form into a doc type, without the empty fields. */
export function docTypeOf(values: DocTypeValues): Partial<DocType> {
  const filled = namesOf(values).filter((name) => values[name].length > 0);
  return Object.fromEntries(filled.map((name) => [name, valueOf(values, name)]));
}

/** Returns the changed fields of a doc type in the format of the service. */
export const changesOf = (before: DocTypeValues, after: DocTypeValues): DocTypeChange[] =>
  namesOf(after)
    .filter((name) => JSON.stringify(after[name]) !== JSON.stringify(before[name]))
    .map((name) => {
      const value = valueOf(after, name);
      return { field: name, value: name === 'parents' ? value : { [name]: value } } as DocTypeChange;
    });

/** Names of the fields to send. Only renewals have `parents`, the doc types that they renew. */
const namesOf = ({ type }: DocTypeValues) =>
  (Object.keys(NEW_DOC_TYPE) as (keyof DocTypeValues)[]).filter(
    (name) => name !== 'parents' || type === 'AGGIORNAMENTO',
  );

function valueOf(values: DocTypeValues, name: keyof DocTypeValues): unknown {
  const value = values[name];
  return NUMBERS.includes(name) ? Number(value) : typeof value === 'string' ? value.trim() : value;
}
