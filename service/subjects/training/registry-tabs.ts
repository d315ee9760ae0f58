/*
 * Derives the tab titles, the kind name and the import type of a registry from its `registryType`.
 * All of them read the first tab from one table, so a changed entry there affects the tabs and the
 * import alike. The table is a `Record` over `RegistryType`, so a new type doesn't compile until
 * it has an entry.
 */
import type { RegistryTabs, RegistryType } from '../../../src/contract/training';
import type { StoredRegistry } from './data';

/** First tab of the Records app. Its `id` is also the `import_type` of a sheet of items. */
const firstTabs: Record<RegistryType, RegistryTabs['tabs']['tab1']> = {
  EMPLOYEE: { id: 'employee', title: 'Persone' },
  ARTPIECE: { id: 'artpiece', title: "Opere d'arte" },
  PROJECT: { id: 'project', title: 'Parti di edifici' },
  SEDE: { id: 'sede', title: 'Sedi' },
  SOCIETA: { id: 'societa', title: 'Società' },
  FORNITORI: { id: 'fornitori', title: 'Fornitori' },
};

export const kindOf = ({ registryType }: StoredRegistry): string => firstTabs[registryType].title;

export const importTypeOf = ({ registryType }: StoredRegistry): string => firstTabs[registryType].id;

/**
 * Only the first tab depends on the type. The headers contain HTML tags, so any text added to them
 * is markup as well.
 */
export const registryTabs = ({ registryType }: StoredRegistry): RegistryTabs => ({
  tabs: {
    tab1: firstTabs[registryType],
    tab2: {
      title: 'Gruppi',
      page_header: 'Solo chi è in un gruppo <strong>attivo</strong> partecipa alla formazione.',
    },
    tab3: {
      title: 'Importa',
      page_header:
        "Ogni riga del foglio è una voce dell'archivio. La prima riga contiene le <strong>intestazioni</strong>. " +
        'Prima vedi che cosa cambierà, <em>poi</em> decidi se salvare.',
    },
  },
  registry_type: registryType,
});
