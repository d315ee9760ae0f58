import type { Employee, EmployeeSchemaView, RegistryTexts } from '../../../../contract/training';
import type { FilterOption } from '../../../ui/filters/vn-filter';
import type { EmployeeFilters } from '../kmx-employees-service';

/**
 * Filters for the list of the Records app, as named in the URL. `search_type` is "employee" to search by name, or
 * "mansione" to search by `role`.
 */
export type ItemFilters = Readonly<Record<'search_type' | 'role' | 'status' | 'contract', string>>;

export const FIRST_FILTERS: ItemFilters = {
  search_type: 'employee',
  role: '',
  status: 'ACTIVE',
  contract: '0',
};

export const askedFilters = ({ role, status, contract }: ItemFilters): EmployeeFilters => ({
  role: role || undefined,
  status: status as Employee['status'],
  contract: contract === FIRST_FILTERS.contract ? undefined : contract,
});

export const isByRole = ({ modules }: EmployeeSchemaView, { search_type }: ItemFilters): boolean =>
  modules.includes('mansione') && search_type !== FIRST_FILTERS.search_type;

export interface FilterChoice {
  readonly filter: keyof ItemFilters;
  readonly header: string;
  readonly options: readonly FilterOption[];
}

/** Returns the filters that the current search offers. Filters for which the service has sent no texts are left out. */
export function choicesFor(schema: EmployeeSchemaView, filters: ItemFilters): FilterChoice[] {
  const texts: Partial<RegistryTexts> = schema.registryView.it;
  const byRole = isByRole(schema, filters);
  const choices = [
    { filter: 'search_type', ...texts.search_type, isOffered: schema.modules.includes('mansione') },
    {
      filter: 'role',
      ...texts.search_mansione,
      options: [{ id: '', title: '–' }, ...schema.listMansione],
      isOffered: byRole,
    },
    // Every search offers this filter, even a search by role.
    { filter: 'status', ...texts.search_registry_status, isOffered: true },
    {
      filter: 'contract',
      ...texts.search_contract_type,
      isOffered: !byRole && schema.modules.includes('contract_types'),
    },
  ] as const;
  return choices.flatMap(({ filter, header, options, isOffered }) =>
    isOffered && header !== undefined && options
      ? [{ filter, header, options: options.map(({ id, title }) => ({ id: String(id), title })) }]
      : [],
  );
}
