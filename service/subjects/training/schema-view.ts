/*
 * Builds the description that a client needs to show a registry: columns, labels, forms, search
 * options and import forms. Nearly all of it is derived from the fields that `fieldsOf` returns,
 * so a field added there appears in the columns and in the form for new items without a change
 * here. Wording and the hidden id depend on whether the registry holds people and whether it has
 * tax codes.
 */
import type {
  ContractTypeOption,
  EmployeeField,
  EmployeeSchemaView,
  RegistryTexts,
} from '../../../src/contract/training';
import type { StoredRegistry } from './data';
import { moduleForm } from './import/forms';
import { ItemField, fieldsOf, hasTaxCodes, isOfPeople } from './item-fields';

/**
 * Describes how a registry is shown, searched, edited and imported. The caller adds `listDesignation`, which depends on
 * the user's rights.
 */
export function schemaView(registry: StoredRegistry): Omit<EmployeeSchemaView, 'listDesignation'> {
  const { registryType, modules, listMansione, lastImport } = registry;
  // The lists below select from these fields differently. `listCol` omits hidden fields,
  // `updateCol` and `updateView` keep all of them, and `listProfile` takes only those without a
  // `type` whose model is a key of `registry.fields`.
  const fields = fieldsOf(registry);
  return {
    registryType,
    modules,
    listCol: fields.filter(({ type }) => type !== 'hidden').map(({ model }) => model),
    updateCol: fields.map(({ model }) => model),
    updateView: fields.map(labelled),
    updateRoleCol: [
      { key: 'tax_code', label: hasTaxCodes(registry) ? 'Codice fiscale' : 'Id' },
      { key: 'user_name', label: isOfPeople(registry) ? 'Nome' : 'Titolo' },
      { key: 'role_list_title', label: 'mansione' },
    ],
    listProfile: fields.filter(({ model, type }) => !type && model in registry.fields).map(labelled),
    listMansione: listMansione.map(({ id, title, type }) => ({ id, title, type })),
    lastImport,
    module_schema: { mansione: moduleForm('Mansioni'), group: moduleForm('Gruppi') },
    newEmployeeSchema: {
      users: [...fields.map(formField), ...hiddenId(registry)],
      contact_types: { type: 'checkbox', value: modules.includes('contract_types') ? contractTypes : [] },
      status: 'ACTIVE',
    },
    registryView: { it: textsOf(registry) },
  };
}

const labelled = ({ model, label }: ItemField) => ({ model, label });

/**
 * The default `text` is applied only here. `listProfile` recognizes plain fields by their missing
 * `type`, so setting the default earlier would empty that list.
 */
const formField = ({ model, label, type, required = false }: ItemField): EmployeeField => ({
  key: model,
  model,
  placeholder: label,
  required,
  type: type ?? 'text',
  value: '',
});

/** Hidden field with the id of the item to change. Registries with tax codes don't need it. */
const hiddenId = (registry: StoredRegistry): EmployeeField[] =>
  hasTaxCodes(registry)
    ? []
    : [{ key: 'id', model: 'id', placeholder: '', required: false, type: 'hidden', value: '' }];

/**
 * Offered only if the registry has the `contract_types` module. Without it, the form still gets
 * the checkbox entry, but with no options.
 */
const contractTypes: ContractTypeOption[] = [
  { key: 'consulente', value: 'consulente', label: 'Consulente', selected: 1 },
  { key: 'dipendente', value: 'dipendente', label: 'Dipendente', selected: 1 },
];

function textsOf(registry: StoredRegistry): RegistryTexts {
  // `one` is the word for a single item and `role` the word for its role. The search texts below
  // reuse them, so that both search headers and options agree.
  const [one, role] = isOfPeople(registry) ? ['Persona', 'Mansione'] : ['Titolo', 'Tipo'];
  // The ids are values to search by, unlike the titles. In `GET employees`, the status `REMOVED`
  // selects items that have left, and the contract `0` lets all items through, even those without
  // contracts.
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
        { id: 'REMOVED', title: 'Rimossi' },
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
    create_new_registry: { lable: registry.newItemLabel },
  };
}
