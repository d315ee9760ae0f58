/*
 * Prepares the three standard groups of a new box, one for each role, and leaves it to the caller
 * to store them.
 */
import { ADMINISTRATORS, GUESTS, MEMBERS, StoredGroup } from './data';

export interface PeopleByRole {
  administrators: readonly number[];
  members?: readonly number[];
  guests?: readonly number[];
}

/** Creates the three groups that every new box has. */
export function newGroups(
  boxId: number,
  { administrators, members = [], guests = [] }: PeopleByRole,
): StoredGroup[] {
  const groups = [
    {
      category: ADMINISTRATORS,
      name: 'Amministratori',
      descr: 'Gestiscono contenuti e persone',
      members: administrators,
    },
    { category: MEMBERS, name: 'Membri', descr: 'Leggono e scrivono', members },
    { category: GUESTS, name: 'Ospiti', descr: 'Leggono ciò che è condiviso con loro', members: guests },
  ] as const;
  // Box 106 gets the ids 1060, 1061 and 1062. The last digit equals the category, as long as the
  // order above stays the same.
  return groups.map((group, index) => ({ id: boxId * 10 + index, boxId, active: true, ...group }));
}
