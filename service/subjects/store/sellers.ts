import type { StoredBox } from '../boxes/data';
import type { Person } from '../people/data';
import { StoredSeller, sellers } from './data';

const actedForBy = (personId: number): StoredSeller[] =>
  sellers.all.filter(({ people }) => people.includes(personId));

export const sellersOf = ({ id }: Person): StoredSeller[] => actedForBy(id);

/** Returns the sellers that the owner of the box acts for. Only they can sell there. */
export const sellersIn = ({ owner_id }: StoredBox): StoredSeller[] => actedForBy(owner_id);
