/*
 * Turns a search and the registry's data into the dropdowns of the filter bar. Options are built
 * first for all the filters, whether they apply or not, and each filter gets an `isOffered` flag
 * from the search type, the modules and the registry type. The last step drops those without it.
 * Nothing is stored here, so the caller has to ask again whenever the search or the loaded data
 * changes. Option ids are the very values that a `StatsSearch` holds.
 */
import type { TextKey } from '../../../startup/translations';
import type { FilterOption } from '../../../ui/filters/vn-filter';
import { capital } from '../../../ui/text/capital-pipe';
import { labelsFor } from '../registry-labels';
import { CONTRACTS, Searchable, StatsSearch, docTypesFor } from './stats-search';

/**
 * `q` and `expiry_by` are excluded because they are a free text and a day, which have no list of
 * options.
 */
interface StatsChoice {
  readonly filter: Exclude<keyof StatsSearch, 'q' | 'expiry_by'>;
  readonly label: string;
  readonly options: readonly FilterOption[];
}

/** Returns the filters that apply to the current search, with their options as texts for the user. */
export function choicesFor(
  search: StatsSearch,
  here: Searchable,
  text: (key: TextKey) => string,
): StatsChoice[] {
  const { listMansione, modules, registryType } = here;
  const isOfPeople = registryType === 'EMPLOYEE';
  const { filter_course_id, filter_course_todo, search_type } = search;
  const isTodo = search_type === 'coursetodo';
  // Its empty id is the value of an unset filter in `StatsSearch`, so choosing this option clears
  // the filter.
  const none = { id: '', title: '–' };

  const searchTypes: FilterOption[] = [
    { id: 'employee', title: text(isOfPeople ? 'TRAINING.PERSON' : 'TRAINING.NAME_OR_TITLE') },
    { id: 'mansione', title: text(isOfPeople ? 'TRAINING.ROLES_GROUPS' : 'PHRASE.GROUPS_TYPES') },
    { id: 'coursetodo', title: `${text('TRAINING.STATS_TYPE')} ${text('PHRASE.LABEL_8043')}` },
  ];
  const [role, group] = [text('TRAINING.ROLE_LETTER'), text('TRAINING.GROUP_LETTER')];
  // Ids become strings because the search keeps them that way: the role with id 5 matches `role:
  // '5'`.
  const roles = listMansione.map(({ id, title, type }) => {
    const isOther = type === 'GROUP';
    return { id: String(id), title: `${isOther ? group : role} ${title}`, isOther };
  });
  const kinds: FilterOption[] = [
    { id: 'coursetodonew', title: text('TRAINING.FIRST_TYPES') },
    { id: 'coursetodoupdate', title: text('TRAINING.RENEWAL_TYPES') },
  ];
  const isRenewal = filter_course_todo === 'coursetodoupdate';
  // Among renewals, a first issue is marked with a letter and `isOther`. If type 12 renews type 1
  // and nothing renews type 2, the options are 12 and then the marked 2.
  const docTypes = docTypesFor(filter_course_todo, here).map(({ id, title, type }) => {
    const isOther = isRenewal && type === 'PRIMO CORSO';
    return {
      id: String(id),
      title: isOther ? `${text('TRAINING.FIRST_TYPE_LETTER')} ${title}` : title,
      isOther,
    };
  });
  // The URL may ask for a doc type whose name isn't loaded yet. Offer it as "#id".
  const unknown = docTypes.some(({ id }) => id === filter_course_id)
    ? []
    : [filter_course_id].filter(Boolean);
  // Labels are paired with `CONTRACTS` by position, so both lists must keep the same order: the
  // third label belongs to '2'.
  const contracts = (
    [
      'TRAINING.ALL_CONTRACTS',
      'TRAINING.CONSULTANTS',
      'TRAINING.EMPLOYEES',
      'TRAINING.BOTH_CONTRACTS',
    ] as const
  ).map((key, index) => ({ id: CONTRACTS[index], title: text(key) }));

  // The conditions mirror the filters that `searchBy` keeps for each search type. A search by
  // role, for example, offers no contract filter, since `searchBy` would reset the contract to '2'
  // anyway.
  const choices: (StatsChoice & { isOffered: boolean })[] = [
    {
      filter: 'search_type',
      label: text('TRAINING.SEARCH_BY'),
      options: searchTypes,
      isOffered: modules.includes('mansione'),
    },
    {
      filter: 'role',
      label: text(labelsFor(registryType).role),
      options: [none, ...roles],
      isOffered: search_type === 'mansione',
    },
    {
      filter: 'filter_course_todo',
      label: capital(text('PHRASE.LABEL_8043')),
      options: filter_course_todo ? kinds : [none, ...kinds],
      isOffered: isTodo,
    },
    {
      filter: 'filter_course_id',
      label: text(isRenewal ? 'TRAINING.CHOOSE_TYPE' : 'TRAINING.CHOOSE_FIRST_TYPE'),
      options: [
        ...(filter_course_id ? [] : [none]),
        ...unknown.map((id) => ({ id, title: `#${id}` })),
        ...docTypes,
      ],
      isOffered: isTodo && filter_course_todo !== '',
    },
    {
      filter: 'contract',
      label: text('TRAINING.CHOOSE_CONTRACT'),
      options: contracts,
      isOffered: modules.includes('contract_types') && (isTodo || (search_type === 'employee' && isOfPeople)),
    },
  ];
  return choices.filter(({ isOffered }) => isOffered);
}
