import type { StoreCategory } from '../../../src/contract/store';

export const courseCategories: readonly StoreCategory[] = [
  { id: 1, name: 'Course' },
  { id: 2, name: 'Event' },
  { id: 13, name: 'Call' },
  { id: 14, name: 'Membership' },
  { id: 15, name: 'Exam' },
];

export const foodCategories: readonly StoreCategory[] = [
  { id: 31, name: 'Frutta e verdura', marketing_fee: 8 },
  { id: 32, name: 'Olio e conserve', marketing_fee: 10 },
  { id: 33, name: 'Formaggi', marketing_fee: 10 },
  { id: 34, name: 'Pane e farine' },
];
