/*
 * Supplies the initial clusters and organizations. Each call builds new arrays and objects, so
 * changes to one result don't show up in the next.
 */
import type { Cluster } from '../../src/contract/tenant';
import { brand } from '../pictures/addresses';
import type { StoredOrganization } from './model';

export const clusters = (): Cluster[] => [
  { id: 1, shortname: 'vontrel', title: 'Vontrel', image: brand('vontrel') },
  { id: 2, shortname: 'kestrano', title: 'Kestrano', image: brand('kestrano') },
  { id: 3, shortname: 'pallido', title: 'Pallido', image: brand('pallido') },
  { id: 4, shortname: 'frandoli', title: 'Frandoli', image: brand('frandoli') },
];

/**
 * `cluster` holds the `shortname` of a cluster, not its id: "pallido" is the one with id 3. The
 * same number may stand in `people` of several organizations.
 */
export const organizations = (): StoredOrganization[] => [
  {
    id: 21,
    name: 'ferri-legno',
    title: 'Ferri Legno S.r.l.',
    billing_email: 'amministrazione@ferrilegno.example',
    cluster: 'pallido',
    people: [1],
  },
  {
    id: 22,
    name: 'studio-moretti',
    title: 'Studio Moretti',
    billing_email: 'giulia@vontrel.example',
    cluster: 'pallido',
    people: [1, 7],
  },
];
