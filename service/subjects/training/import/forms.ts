import type { SchemaField } from '../../../../src/contract/training';
import type { StoredRegistry } from '../data';

/** Fields of the form for importing a sheet of items. Parts of a building are always read from the first worksheet. */
export const itemsForm = ({ registryType, modules }: StoredRegistry): SchemaField[] => [
  ...(registryType === 'PROJECT' ? [] : [worksheet('Anagrafica')]),
  headsRow,
  missingOnes('remove'),
  ...(modules.includes('contract_types') ? [contractOfNewOnes] : []),
];

export const moduleForm = (sheet: string): SchemaField[] => [worksheet(sheet), headsRow, missingOnes('keep')];

const worksheet = (value: string): SchemaField => ({
  key: 'sheet',
  type: 'text',
  placeholder: 'Foglio di lavoro',
  value,
  disabled: false,
});

const headsRow: SchemaField = {
  key: 'heads_row',
  type: 'hidden',
  placeholder: 'Riga delle intestazioni',
  value: '1',
  disabled: false,
};

const missingOnes = (selected: 'keep' | 'remove'): SchemaField => ({
  key: 'missing',
  type: 'select',
  placeholder: 'Chi manca nel foglio',
  value: [
    { value: 'keep', label: "Resta com'è" },
    { value: 'remove', label: 'Viene rimosso' },
  ],
  selected,
  disabled: false,
});

/** Contract of the people whom the import adds. It has no default value: the user has to choose it. */
const contractOfNewOnes: SchemaField = {
  key: 'contract',
  type: 'select',
  placeholder: 'Contratto delle nuove persone',
  value: {
    consulente: { value: '1', label: 'Consulente' },
    dipendente: { value: '2', label: 'Dipendente' },
  },
  selected: '',
  disabled: false,
};
