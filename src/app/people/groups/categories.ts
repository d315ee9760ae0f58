/*
 * Names two group categories, whose values are strings, not numbers.
 */
import type { GroupCategory } from '../../../contract/groups';

export const ADMINISTRATORS: GroupCategory = '0';
export const GUESTS: GroupCategory = '2';
