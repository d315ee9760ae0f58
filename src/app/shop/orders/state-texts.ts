import type { TextKey } from '../../startup/translations';

/** States are those of an order, or of something that was ordered. */
type Kind = 'ORDER' | 'ORDER_ITEM';

export const stateName = (kind: Kind, state: string) => `${kind}_STATUS.${state}` as TextKey;
export const stateMeaning = (kind: Kind, state: string) => `${kind}_STATUS_INFO.${state}` as TextKey;
