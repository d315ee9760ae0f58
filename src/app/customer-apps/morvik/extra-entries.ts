import type { TextKey } from '../../startup/translations';

/** Names of the additional details that a job can have, such as the number of good pieces, by the id of the detail. */
export const extraEntries: Readonly<Partial<Record<number | string, TextKey>>> = {
  1: 'MORVIK.PHRASE.EXTRA_1',
  2: 'MORVIK.PHRASE.EXTRA_2',
  3: 'MORVIK.PHRASE.EXTRA_3',
  4: 'MORVIK.PHRASE.EXTRA_4',
  5: 'MORVIK.PHRASE.EXTRA_5',
  6: 'MORVIK.PHRASE.EXTRA_6',
  7: 'MORVIK.PHRASE.EXTRA_7',
  8: 'MORVIK.PHRASE.EXTRA_8',
  9: 'MORVIK.PHRASE.EXTRA_9',
  10: 'MORVIK.PHRASE.EXTRA_10',
  11: 'MORVIK.PHRASE.EXTRA_11',
  12: 'MORVIK.COMPONENT',
  13: 'MORVIK.USED_PIECES',
};

/** Ids of the additional details that the form of a job edits or calculates. */
export const EXTRA_IDS = {
  total: 1,
  quality: 2,
  comment: 3,
  classBarcode: 4,
  good: 6,
  bad: 7,
  classA: 8,
  classB: 9,
  classC: 10,
  remaining: 11,
} as const;
