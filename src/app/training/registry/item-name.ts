import type { Employee } from '../../../contract/training';
import type { Pickable } from '../../ui/picker/pickable';

/** People say their surname first. Things have a title alone. */
export const itemName = ({
  last_name = '',
  first_name = '',
}: Partial<Pick<Employee, 'last_name' | 'first_name'>>): string => `${last_name} ${first_name}`.trim();

/** As it is offered to be picked: people of one name are told apart by their tax code. */
export const pickableItem = (
  item: Pick<Employee, 'id' | 'first_name' | 'last_name' | 'tax_code'>,
): Pickable => ({ id: item.id, name: itemName(item), detail: item.tax_code });
