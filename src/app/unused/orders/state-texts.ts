import type { TextKey } from '../../startup/translations';

/** Prefix of the translation keys for the states of an order or of an ordered item. */
type Kind = 'ORDER' | 'ORDER_ITEM';

export const stateName = (kind: Kind, state: string) => `${kind}_STATUS.${state}` as TextKey;
export const stateMeaning = (kind: Kind, state: string) => `${kind}_STATUS_INFO.${state}` as TextKey;
