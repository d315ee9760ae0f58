import type { DocType, EmployeeSchemaView } from '../../../../contract/training';
import { clockOf, isDayString } from '../../../core/dates';
import { sameId } from '../../../core/ids';
import type { ListChoice } from '../../../core/paged-list';

/** What people lack: a document that is issued for the first time, or the renewal of one. */
type TodoKind = 'coursetodonew' | 'coursetodoupdate';

/** Filters of the statistics, as named in the URL. Empty values don't filter. */
export interface StatsSearch {
  /** Search by name, by role, or for those who lack a document of one type. */
  readonly search_type: 'employee' | 'mansione' | 'coursetodo';
  readonly q: string;
  readonly role: string;
  /** '1' finds consultants, '2' employees, '1and2' people who are both, and '0' all. */
  readonly contract: string;
  readonly filter_course_todo: TodoKind | '';
  readonly filter_course_id: string;
  /** Day such as "2026-12-31". Documents that expire by then need a renewal. */
  readonly expiry_by: string;
}

type Filter = Exclude<keyof StatsSearch, 'q'>;

/** The data that decides which filters the statistics have. `docTypes` is `undefined` until they are loaded. */
export interface Searchable extends Pick<EmployeeSchemaView, 'listMansione' | 'modules' | 'registryType'> {
  readonly docTypes?: readonly DocType[];
  /**
   * Ids from the app's configuration: doc types for first documents that aren't offered in the search for missing
   * renewals.
   */
  readonly excluded: readonly (number | string)[];
}

export const CONTRACTS = ['0', '1', '2', '1and2'];

export const searchFilters: readonly Filter[] = [
  'search_type',
  'role',
  'contract',
  'filter_course_todo',
  'filter_course_id',
  'expiry_by',
];

/** Default for the filter by expiry date: the last day of the current year in the service's time zone. */
export const endOfYear = (): string => `${clockOf(new Date()).getFullYear()}-12-31`;

/** Filters that apply to each type of search. */
const FILTERS_BY_SEARCH_TYPE = {
  employee: ['q', 'contract'],
  mansione: ['role'],
  coursetodo: ['contract', 'filter_course_todo', 'filter_course_id', 'expiry_by'],
} as const;

/**
 * Returns a search of the given type, with those filters of `chosen` that the page displays for it. A hidden filter
 * could leave out people without the user noticing.
 */
export function searchBy(
  search_type: StatsSearch['search_type'],
  chosen: Partial<StatsSearch> = {},
): StatsSearch {
  const names = FILTERS_BY_SEARCH_TYPE[search_type].filter((name) => chosen[name]);
  return {
    search_type,
    q: '',
    role: '',
    // A search for missing documents includes everybody by default, other searches only employees.
    contract: search_type === 'coursetodo' ? '0' : '2',
    filter_course_todo: '',
    filter_course_id: '',
    expiry_by: endOfYear(),
    ...Object.fromEntries(names.map((name) => [name, chosen[name]])),
  };
}

/** Returns the search for everybody who still needs a document of this type. */
export const searchFor = ({ id, type }: Pick<DocType, 'id' | 'type'>): StatsSearch =>
  searchBy('coursetodo', {
    filter_course_todo: type === 'PRIMO CORSO' ? 'coursetodonew' : 'coursetodoupdate',
    filter_course_id: String(id),
  });

/** Changes a search, and resets the filters that no longer apply. */
export function changedSearch(search: StatsSearch, change: Partial<StatsSearch>): StatsSearch {
  // Reset the doc type, since most types are either for first documents or for renewals.
  const reset = change.filter_course_todo ? { filter_course_id: '' } : {};
  const changed = { ...search, ...reset, ...change };
  return searchBy(changed.search_type, changed);
}

/** Whether the search can be sent. A search for missing documents needs a doc type. */
export const isComplete = ({ search_type, filter_course_id }: StatsSearch): boolean =>
  search_type !== 'coursetodo' || filter_course_id !== '';

/** Converts a search into the values for the URL, which leaves out defaults. */
export function choiceOf(search: StatsSearch): Pick<ListChoice, 'search' | 'filters'> {
  // A doc type in the URL already implies a search for missing documents, so `search_type` is left out.
  const defaults = searchBy(search.search_type === 'coursetodo' ? 'coursetodo' : 'employee');
  const names = searchFilters.filter((name) => search[name] !== defaults[name]);
  return {
    search: search.q.trim(),
    filters: names.length > 0 ? Object.fromEntries(names.map((name) => [name, search[name]])) : undefined,
  };
}

/** Reads a search from the URL. Filters that don't apply here are ignored, such as a doc type of another category. */
export function searchOf(
  { search: q = '', filters = {} }: Partial<ListChoice>,
  here: Searchable,
): StatsSearch {
  const chosen: Partial<StatsSearch> = filters;
  const { contract = '', expiry_by = '', filter_course_id, filter_course_todo, role } = chosen;
  const isKind = filter_course_todo === 'coursetodonew' || filter_course_todo === 'coursetodoupdate';
  const docTypes = here.docTypes && docTypesFor(filter_course_todo, here);
  const hasType = !docTypes || docTypes.some(({ id }) => sameId(id, filter_course_id));
  const isByRole = chosen.search_type === 'mansione' && here.modules.includes('mansione');
  return searchBy(isKind && filter_course_id && hasType ? 'coursetodo' : isByRole ? 'mansione' : 'employee', {
    ...chosen,
    q,
    role: here.listMansione.some(({ id }) => sameId(id, role)) ? role : '',
    contract: CONTRACTS.includes(contract) ? contract : '',
    expiry_by: isDayString(expiry_by) ? expiry_by : '',
  });
}

/**
 * Returns the doc types to choose from when searching for people who lack a first document or a renewal. A type for
 * first documents is also offered for renewals if no other type renews it.
 */
export function docTypesFor(
  kind: StatsSearch['filter_course_todo'] | undefined,
  { docTypes = [], excluded }: Searchable,
): readonly DocType[] {
  const firstIssues = docTypes.filter(({ type }) => type === 'PRIMO CORSO');
  if (kind !== 'coursetodoupdate') {
    return firstIssues;
  }
  const renewals = docTypes.filter(({ type }) => type !== 'PRIMO CORSO');
  const renewed = renewals.flatMap(({ parent_course_id, parents = [] }) => [
    parent_course_id,
    ...parents.map(({ id }) => id),
  ]);
  const isLeftOut = ({ id }: DocType) => [...renewed, ...excluded].some((other) => sameId(id, other));
  return [...renewals, ...firstIssues.filter((docType) => !isLeftOut(docType))];
}

/** The search as query parameters of the service. */
export type AskedSearch = ReturnType<typeof askedSearch>;

export const askedSearch = (search: StatsSearch, modules: Searchable['modules'] = []) => ({
  open_search_type_value: search.role || undefined,
  open_search: search.q || undefined,
  ...(modules.includes('contract_types') &&
    search.contract !== '0' && { search_contact_type_value: search.contract }),
  ...(search.search_type === 'coursetodo' && {
    search_course_to_do: search.filter_course_todo,
    search_course_to_do_course_id: search.filter_course_id,
    ...(search.filter_course_todo === 'coursetodoupdate' && { expiry_on: search.expiry_by }),
  }),
});
