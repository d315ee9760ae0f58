import type { StoreCategory } from '../../../src/contract/store';
import { refuse } from '../../requests/refusal';
import type { StoredBox } from '../boxes/data';
import { USUAL_FEE } from './fees';

/** Id of the cluster (brand) that sells food. */
export const FOOD_SHOP = 4;

export const courseCategories: readonly StoreCategory[] = [
  { id: 1, name: 'Course' },
  { id: 2, name: 'Event' },
  { id: 13, name: 'Call' },
  { id: 14, name: 'Membership' },
  { id: 15, name: 'Exam' },
];

export const foodCategories: readonly StoreCategory[] = [
  { id: 31, name: 'Frutta e verdura', marketing_fee: 10 },
  { id: 32, name: 'Olio e conserve', marketing_fee: 12 },
  { id: 33, name: 'Formaggi', marketing_fee: 8 },
  { id: 34, name: 'Pane e farine' },
  { id: 35, name: 'Miele e dolci', marketing_fee: 12 },
];

/**
 * Checks the category of an offer, and returns it with its fee. The available categories depend on the cluster of the
 * box.
 */
export function categoryIn(box: StoredBox, id: unknown): { category_id: number; marketing_fee: number } {
  const categories = box.cluster_id === FOOD_SHOP ? foodCategories : courseCategories;
  const { id: category_id, marketing_fee = USUAL_FEE } =
    categories.find((category) => category.id === Number(id)) ??
    refuse('Scegli una categoria.', 'Choose a category.');
  return { category_id, marketing_fee };
}
