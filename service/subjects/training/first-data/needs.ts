import type { StoredAttribute, StoredNeed } from '../data';

export const firstAttributes = (): StoredAttribute[] => [];
export const firstNeeds = (): StoredNeed[] => [];
