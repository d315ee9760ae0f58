import type {
  ContractTypeOption,
  EmployeeField,
  EmployeeSchemaView,
  RegistryTexts,
  SchemaField,
} from '../../../src/contract/training';
import { dayAt } from '../../data/days';
import type { StoredRegistry } from './data';

/** How a registry is shown, searched, filled in and imported. Attributes depend on who asks. */
export function schemaView(registry: StoredRegistry): Omit<EmployeeSchemaView, 'listDesignation'> {
  const { registryType, modules, fields, listMansione } = registry;
  const names: Record<string, string> = isOfPeople(registry)
    ? { last_name: 'Cognome', first_name: 'Nome' }
    : { first_name: 'Titolo' };
  const known = labelled(fields);
  const updateView = [...labelled(names), ...known];
  const columns = updateView.map(({ model }) => model);
  return {
    registryType,
    modules,
    listCol: columns,
    updateCol: columns,
    updateView,
    updateRoleCol: [
      { key: 'tax_code', label: 'Codice fiscale' },
      { key: 'user_name', label: 'Nome' },
      { key: 'role_list_title', label: 'mansione' },
    ],
    listProfile: known,
    listMansione: listMansione.map(({ id, title, type }) => ({ id, title, type })),
    lastImport: { file_name: 'Anagrafica.xlsx', created_on: dayAt('-12', '09:20') },
    module_schema: { mansione: sheetOf('Mansioni'), group: sheetOf('Gruppi') },
    newEmployeeSchema: {
      users: [...updateView.map((field) => formField(field, names)), ...hiddenId(registry)],
      contact_types: { type: 'checkbox', value: modules.includes('contract_types') ? contractTypes : [] },
      status: 'ACTIVE',
    },
    registryView: { it: textsOf(registry) },
  };
}

const isOfPeople = ({ registryType }: StoredRegistry): boolean => registryType === 'EMPLOYEE';

const labelled = (labels: Readonly<Record<string, string>>) =>
  Object.entries(labels).map(([model, label]) => ({ model, label }));

const formField = ({ model, label }: { model: string; label: string }, names: object): EmployeeField => ({
  key: model,
  model,
  placeholder: label,
  required: model in names || model === 'tax_code',
  type: 'text',
  value: '',
});

/** Tells which item is changed, where no tax code does. */
const hiddenId = ({ fields }: StoredRegistry): EmployeeField[] =>
  'tax_code' in fields
    ? []
    : [{ key: 'id', model: 'id', placeholder: '', required: false, type: 'hidden', value: '' }];

const contractTypes: ContractTypeOption[] = [
  { key: 'consulente', value: 'consulente', label: 'Consulente', selected: 1 },
  { key: 'dipendente', value: 'dipendente', label: 'Dipendente', selected: 1 },
];

const sheetOf = (name: string): SchemaField[] => [
  { key: 'sheet', type: 'text', placeholder: 'Foglio', value: name, disabled: false },
];

function textsOf(registry: StoredRegistry): RegistryTexts {
  const [one, role] = isOfPeople(registry) ? ['Persona', 'Mansione'] : ['Titolo', 'Tipo'];
  return {
    search_type: {
      header: 'Cerca per',
      options: [
        { id: 'employee', title: one },
        { id: 'mansione', title: role },
      ],
    },
    search_mansione: { header: role },
    search_registry_status: {
      header: 'Stato',
      options: [
        { id: 'ACTIVE', title: 'In archivio' },
        { id: 'REMOVED', title: 'Tolti' },
      ],
    },
    search_contract_type: {
      header: 'Contratto',
      options: [
        { id: '0', title: 'Tutti' },
        { id: '1', title: 'Consulenti' },
        { id: '2', title: 'Dipendenti' },
      ],
    },
    search_text: { header: isOfPeople(registry) ? 'Cerca un nome' : 'Cerca un titolo' },
    create_new_registry: { lable: registry.newItem },
  };
}
