import type { NamedItem } from '../../../contract/training';
import type { Pickable } from '../../ui/picker/pickable';

/** Surname and first name of a person. A thing has only a title, which is stored as `first_name`. */
export const itemName = ({
  last_name = '',
  first_name = '',
}: Partial<Pick<NamedItem, 'last_name' | 'first_name'>>): string => `${last_name} ${first_name}`.trim();

/** A person or thing as an option of a picker. The tax code distinguishes people with the same name. */
export const pickableItem = (item: NamedItem): Pickable => ({
  id: item.id,
  name: itemName(item),
  detail: item.tax_code,
});
