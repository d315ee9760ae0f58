import type { DocType, EmployeeSchemaView } from '../../../../contract/training';
import { clockOf, isDayString } from '../../../core/dates';
import { sameId } from '../../../core/ids';
import type { ListChoice } from '../../../core/paged-list';

/** First issues, or renewals. */
type TodoKind = 'coursetodonew' | 'coursetodoupdate';

/** Who is looked for, under the names that it has in the address. What is empty narrows nothing. */
export interface StatsSearch {
  /** Everybody, all who have one role, or all who still need a document of one type. */
  readonly search_type: 'employee' | 'mansione' | 'coursetodo';
  readonly q: string;
  readonly role: string;
  /** '1' is consultants, '2' is employees, '1and2' who is both, and '0' all of them. */
  readonly contract: string;
  readonly filter_course_todo: TodoKind | '';
  readonly filter_course_id: string;
  /** The day by which a renewal is needed. */
  readonly expiry_by: string;
}

type Filter = Exclude<keyof StatsSearch, 'q'>;

/** What a registry and the open category can be searched by. Doc types may not have come yet. */
export interface Searchable extends Pick<EmployeeSchemaView, 'listMansione' | 'modules' | 'registryType'> {
  readonly docTypes?: readonly DocType[];
  /** First issues that are not renewed by themselves. */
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

/** Until then a document has to hold. Who counts is the service, whose year may have begun already. */
export const endOfYear = (): string => `${clockOf(new Date()).getFullYear()}-12-31`;

/** What can be chosen of each kind of search. */
const CHOOSABLE = {
  employee: ['q', 'contract'],
  mansione: ['role'],
  coursetodo: ['contract', 'filter_course_todo', 'filter_course_id', 'expiry_by'],
} as const;

/**
 * What is chosen of one kind of search, as far as it belongs there. All else is as it is at first: out of sight it would
 * hide people who lack a document.
 */
export function searchBy(
  search_type: StatsSearch['search_type'],
  chosen: Partial<StatsSearch> = {},
): StatsSearch {
  const names = CHOOSABLE[search_type].filter((name) => chosen[name]);
  return {
    search_type,
    q: '',
    role: '',
    // Whoever looks for those who lack something wants them all; otherwise the employees come first.
    contract: search_type === 'coursetodo' ? '0' : '2',
    filter_course_todo: '',
    filter_course_id: '',
    expiry_by: endOfYear(),
    ...Object.fromEntries(names.map((name) => [name, chosen[name]])),
  };
}

/** All who still need a document of that type. */
export const searchFor = ({ id, type }: Pick<DocType, 'id' | 'type'>): StatsSearch =>
  searchBy('coursetodo', {
    filter_course_todo: type === 'PRIMO CORSO' ? 'coursetodonew' : 'coursetodoupdate',
    filter_course_id: String(id),
  });

/** What becomes of the whole search by one choice. */
export function changedSearch(search: StatsSearch, change: Partial<StatsSearch>): StatsSearch {
  // First issues and renewals have doc types of their own.
  const left = change.filter_course_todo ? { filter_course_id: '' } : {};
  const changed = { ...search, ...left, ...change };
  return searchBy(changed.search_type, changed);
}

/** Without a doc type nobody can be found who needs one. */
export const isComplete = ({ search_type, filter_course_id }: StatsSearch): boolean =>
  search_type !== 'coursetodo' || filter_course_id !== '';

/** What the address has to tell of a search: whatever is not so at first. */
export function choiceOf(search: StatsSearch): Pick<ListChoice, 'search' | 'filters'> {
  // A doc type tells by itself what is looked for.
  const first = searchBy(search.search_type === 'coursetodo' ? 'coursetodo' : 'employee');
  const names = searchFilters.filter((name) => search[name] !== first[name]);
  return {
    search: search.q.trim(),
    filters: names.length > 0 ? Object.fromEntries(names.map((name) => [name, search[name]])) : undefined,
  };
}

/** The search that an address tells of, as far as it can be made here: a doc type may belong to another category. */
export function searchOf(
  { search: q = '', filters = {} }: Partial<ListChoice>,
  here: Searchable,
): StatsSearch {
  const told: Partial<StatsSearch> = filters;
  const { contract = '', expiry_by = '', filter_course_id, filter_course_todo, role } = told;
  const isKind = filter_course_todo === 'coursetodonew' || filter_course_todo === 'coursetodoupdate';
  const docTypes = here.docTypes && docTypesFor(filter_course_todo, here);
  const hasType = !docTypes || docTypes.some(({ id }) => sameId(id, filter_course_id));
  const isByRole = told.search_type === 'mansione' && here.modules.includes('mansione');
  return searchBy(isKind && filter_course_id && hasType ? 'coursetodo' : isByRole ? 'mansione' : 'employee', {
    ...told,
    q,
    role: here.listMansione.some(({ id }) => sameId(id, role)) ? role : '',
    contract: CONTRACTS.includes(contract) ? contract : '',
    expiry_by: isDayString(expiry_by) ? expiry_by : '',
  });
}

/** Those of which somebody may still need one. A first issue is renewed by itself where no other type does so. */
export function docTypesFor(
  kind: StatsSearch['filter_course_todo'] | undefined,
  { docTypes = [], excluded }: Searchable,
): readonly DocType[] {
  const first = docTypes.filter(({ type }) => type === 'PRIMO CORSO');
  if (kind !== 'coursetodoupdate') {
    return first;
  }
  const renewals = docTypes.filter(({ type }) => type !== 'PRIMO CORSO');
  const renewed = renewals.flatMap(({ parent_course_id, parents = [] }) => [
    parent_course_id,
    ...parents.map(({ id }) => id),
  ]);
  const isLeftOut = ({ id }: DocType) => [...renewed, ...excluded].some((other) => sameId(id, other));
  return [...renewals, ...first.filter((docType) => !isLeftOut(docType))];
}

/** The search as the service knows it. */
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
