import type { ProviderType } from '../../../contract/store';
import type { TextKey } from '../../startup/translations';

const sellerSteps: Record<ProviderType, readonly TextKey[]> = {
  PERSONAL: [
    'PHRASE.LABEL_44',
    'NOUNS.PROFILE',
    'PHRASE.LABEL_29',
    'PHRASE.LABEL_30',
    'PHRASE.LABEL_31',
    'PHRASE.LABEL_32',
  ],
  ORGANIZATION: [
    'PHRASE.LABEL_44',
    'NOUNS.PROFILE',
    'PHRASE.LABEL_22',
    'PHRASE.LABEL_23',
    'PHRASE.LABEL_25',
    'PHRASE.LABEL_28',
  ],
};

/** Titles of the wizard's steps. The URL numbers them from 1. A seller of an unknown type is edited as an organization. */
export const stepsOf = (type: ProviderType): readonly TextKey[] =>
  sellerSteps[type] ?? sellerSteps.ORGANIZATION;

export const TYPE = 1;
export const PROFILE = 2;
export const LAST = 6;
export const DONE = 7;
