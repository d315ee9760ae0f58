/*
 * Lists the providers behind the offers: the ids 51, 52 and 53 are those that `offers.ts` uses as
 * `seller`, so they have to change together. `idOf` links each provider to its people.
 */
import { idOf } from '../../people/first-data/people';
import type { StoredSeller } from '../data';

const organization = (title: string) =>
  ({ type: 'ORGANIZATION', title, profile_picture: '', website: '', description: '' }) as const;

export const firstSellers = (): StoredSeller[] => [
  {
    id: 51,
    people: [idOf('anna'), idOf('hamid')],
    status: 'APPROVED',
    profile: organization('Accademia del legno'),
  },
  {
    id: 52,
    people: [idOf('anna')],
    status: 'APPROVED',
    profile: organization('Ferri Arredi, corsi per professionisti'),
  },
  {
    id: 53,
    people: [idOf('davide')],
    status: 'APPROVED',
    profile: organization('Lombardi Sicurezza'),
  },
];
