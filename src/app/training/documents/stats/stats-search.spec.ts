/*
 * Checks the rules for searches without Angular or a service, since all the tested functions take
 * plain values. The path runs from the filter values of a URL through `searchOf` to a
 * `StatsSearch`, and from there either to query parameters with `askedSearch` or back to the URL
 * with `choiceOf`. The cases share the registry data and the three sample searches below, and vary
 * them by spreading, so none of them affects another.
 */
import type { DocType } from '../../../../contract/training';
import {
  Searchable,
  StatsSearch,
  askedSearch,
  changedSearch,
  choiceOf,
  docTypesFor,
  isComplete,
  searchBy,
  searchOf,
} from './stats-search';

/**
 * The cast allows a doc type with only the fields that `docTypesFor` reads. Without `parents`,
 * that function falls back to an empty list.
 */
const docType = (id: number, type: DocType['type'], parent_course_id?: number) =>
  ({ id, type, parent_course_id }) as DocType;

/**
 * Type 12 renews type 1, while nothing renews type 2. Role 6 and doc type 99 are absent on
 * purpose, as cases below ask for them.
 */
const here: Searchable = {
  registryType: 'EMPLOYEE',
  modules: ['contract_types', 'mansione', 'stats'],
  listMansione: [{ id: 5, title: 'Cuoco', type: 'MANSIONE' }],
  docTypes: [docType(1, 'PRIMO CORSO'), docType(2, 'PRIMO CORSO'), docType(12, 'AGGIORNAMENTO', 1)],
  excluded: [],
};
/**
 * Computed at run time because `searchBy` fills `expiry_by` with the end of the current year.
 */
const lastDay = `${new Date().getFullYear()}-12-31`;
const renewal = { filter_course_todo: 'coursetodoupdate', filter_course_id: '12' } as const;
const named: StatsSearch = searchBy('employee', { q: 'rossi', contract: '1' });
const ofRole: StatsSearch = searchBy('mansione', { role: '5' });
const lacking: StatsSearch = searchBy('coursetodo', renewal);

// `then` names only the fields that matter to a case. The contract shows the difference between
// keeping and resetting: '1' survives the change to missing documents, which has that filter, but
// becomes the default '2' in a search by role, which lacks it.
it.each<{ what: string; search: StatsSearch; change: Partial<StatsSearch>; then: Partial<StatsSearch> }>([
  {
    what: 'a search by role clears the text',
    search: named,
    change: { search_type: 'mansione' },
    then: { q: '', contract: '2' },
  },
  {
    what: 'a search for missing documents clears the text',
    search: named,
    change: { search_type: 'coursetodo' },
    then: { q: '', contract: '1' },
  },
  {
    what: 'a search for missing documents clears the role',
    search: ofRole,
    change: { search_type: 'coursetodo' },
    then: { role: '' },
  },
  {
    what: 'a search by name clears the doc type',
    search: lacking,
    change: { search_type: 'employee' },
    then: { filter_course_todo: '', filter_course_id: '', contract: '0' },
  },
  {
    what: 'another kind of missing document clears the doc type',
    search: lacking,
    change: { filter_course_todo: 'coursetodonew' },
    then: { filter_course_todo: 'coursetodonew', filter_course_id: '' },
  },
  {
    what: 'another contract keeps the text',
    search: named,
    change: { contract: '0' },
    then: { q: 'rossi', contract: '0' },
  },
])('resets filters that no longer apply: $what', ({ search, change, then }) => {
  const changed = changedSearch(search, change);
  expect(changed).toMatchObject(then);
  // Each case that ends in a search for missing documents has lost its doc type or never had one,
  // so it is incomplete until the user chooses one.
  expect(isComplete(changed)).toBe(changed.search_type !== 'coursetodo');
});

// `told` holds the filters of the URL, `off` overrides parts of the registry data, and `asked`
// lists the expected parameters. With no filters, the contract defaults to '2', which is sent
// because the `contract_types` module is on.
it.each<{ what: string; told: Record<string, string>; off?: Partial<Searchable>; asked: object }>([
  { what: 'no filters', told: {}, asked: { search_contact_type_value: '2' } },
  {
    what: 'a missing renewal, for all contracts',
    told: renewal,
    asked: {
      search_course_to_do: 'coursetodoupdate',
      search_course_to_do_course_id: '12',
      expiry_on: lastDay,
    },
  },
  {
    what: 'a missing renewal before doc types are loaded, without the invalid day',
    told: { ...renewal, expiry_by: '2026-02-31' },
    off: { docTypes: undefined },
    asked: {
      search_course_to_do: 'coursetodoupdate',
      search_course_to_do_course_id: '12',
      expiry_on: lastDay,
    },
  },
  {
    what: 'no doc type of another category',
    told: { ...renewal, filter_course_id: '99' },
    asked: { search_contact_type_value: '2' },
  },
  {
    what: 'no deleted role',
    told: { search_type: 'mansione', role: '6' },
    asked: { search_contact_type_value: '2' },
  },
  {
    what: 'no roles and contracts without their modules',
    told: { search_type: 'mansione', role: '5', contract: '1' },
    off: { modules: ['stats'] },
    asked: {},
  },
])('searches for what the URL names, as far as it applies: $what', ({ told, off, asked }) => {
  const searchable = { ...here, ...off };
  const search = searchOf({ filters: told }, searchable);
  const pairs = askedSearch(search, searchable.modules);
  // `toEqual` treats an undefined property like a missing one, so these two entries fail only if a
  // text or a role is sent after all.
  expect(pairs).toEqual({ open_search: undefined, open_search_type_value: undefined, ...asked });
});

it('restores a search from its URL', () => {
  for (const search of [
    searchBy('employee'),
    named,
    ofRole,
    lacking,
    { ...lacking, expiry_by: '2027-03-05' },
  ]) {
    // This works only while `here` contains role 5 and doc type 12, because `searchOf` drops ids
    // that it can't find there.
    expect(searchOf(choiceOf(search), here)).toEqual(search);
  }
  // The URL leaves out filters with their default value.
  expect(choiceOf(lacking).filters).toEqual(renewal);
});

it('offers first issues as renewals where no other doc type renews them', () => {
  const offered = (excluded: Searchable['excluded']) =>
    docTypesFor('coursetodoupdate', { ...here, excluded }).map(({ id }) => id);
  // Type 1 is left out since 12 renews it. Type 2 follows the real renewals.
  expect(offered([])).toEqual([12, 2]);
  // The configured id is a string and the doc type's id a number, and they must still match.
  expect(offered(['2'])).toEqual([12]);
});
