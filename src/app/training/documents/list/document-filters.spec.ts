/*
 * Checks `fittingFilters` with a table of cases. Each row names the filters wanted from a URL, may
 * replace parts of a shared registry through `off`, and states which filters should be left. The
 * doc types are the same in each case: ids 1 and 2.
 */
import { DocumentFilters, fittingFilters } from './document-filters';

/**
 * The role's id is a number while `role_id` in the rows is text, so the row with role '5' also
 * needs `sameId` to match 5 with '5'.
 */
const registry = {
  modules: ['shop', 'mansione'],
  listMansione: [{ id: 5, title: 'Cuoco', type: 'MANSIONE' }],
  listProfile: [{ model: 'department', label: 'Reparto' }],
} as const;
const department: DocumentFilters = { profile_item_1: 'department', profile_item_value_1: 'R&D #1' };

it.each<{ what: string; wanted: DocumentFilters; off?: object; fits: DocumentFilters }>([
  { what: 'doc types of another category', wanted: { cid: '1,9,2' }, fits: { cid: '1,2' } },
  { what: 'only doc types of another category', wanted: { cid: '9' }, fits: {} },
  { what: 'a shop and a role', wanted: { sid: 'BG01', role_id: '5' }, fits: { sid: 'BG01', role_id: '5' } },
  {
    what: 'a shop and a role without their modules',
    wanted: { sid: 'BG01', role_id: '5' },
    off: { modules: [] },
    fits: {},
  },
  { what: 'a deleted role', wanted: { role_id: '6' }, fits: {} },
  { what: 'a profile field', wanted: department, fits: department },
  {
    what: 'a profile field that this registry lacks',
    wanted: department,
    off: { listProfile: undefined },
    fits: {},
  },
  { what: 'a profile field without a value', wanted: { profile_item_2: 'department' }, fits: {} },
  {
    what: 'valid and invalid days',
    wanted: {
      created_after: '2026-03-05',
      created_before: 'soon',
      expiry_from: '2026-02-31',
      expiry_by: '2026-99-01',
    },
    fits: { created_after: '2026-03-05' },
  },
])('keeps only the filters that apply: $what', ({ wanted, off, fits }) => {
  // `off` is spread last, so its keys win, even with the value `undefined`: that is how a row
  // takes `listProfile` away.
  const { listMansione, listProfile, modules } = { ...registry, ...off };
  const has = {
    listMansione: [...listMansione],
    listProfile: listProfile && [...listProfile],
    modules: [...modules],
  };
  expect(fittingFilters(wanted, has, [{ id: 1 }, { id: 2 }])).toEqual(fits);
});
