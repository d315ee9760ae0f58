import type { DocType, EmployeeSchemaView } from '../../../../contract/training';
import { isDayString } from '../../../core/dates';
import { sameId } from '../../../core/ids';
import { withoutEmpty } from '../../../ui/filters/without-empty';

/**
 * Filters for documents, as named in the URL. `cid`, `eid` and `sid` hold ids, separated by commas: of doc types, of
 * the people or things that have the documents, and of the shops (branches of a company) to which these belong.
 */
export const documentFilters = [
  'cid',
  'eid',
  'sid',
  'created_after',
  'created_before',
  'expiry_from',
  'expiry_by',
  'role_id',
  'profile_item_1',
  'profile_item_value_1',
  'profile_item_2',
  'profile_item_value_2',
] as const;

export type DocumentFilters = Partial<Record<(typeof documentFilters)[number], string>>;

export const dayFilters = ['created_after', 'created_before', 'expiry_from', 'expiry_by'] as const;

export const idsIn = (text = ''): string[] => text.split(',').filter(Boolean);

/**
 * Converts filters into query parameters. The service needs those in `always` even if they are empty, and those in
 * `whenSet` only if they have a value.
 */
export function filterPairs(wanted: DocumentFilters = {}) {
  const always = {
    issued_from: wanted.created_after,
    issued_to: wanted.created_before,
    expire_from: wanted.expiry_from,
    expire_by: wanted.expiry_by,
  };
  const whenSet = {
    role_id: wanted.role_id,
    ...profilePairs(1, wanted.profile_item_1, wanted.profile_item_value_1),
    ...profilePairs(2, wanted.profile_item_2, wanted.profile_item_value_2),
    cid: wanted.cid?.split(','),
    shop_ref_id: wanted.sid?.split(','),
    eid: wanted.eid?.split(','),
  };
  return { always, whenSet: withoutEmpty(whenSet) };
}

/** A filter by profile field needs both the field and its value. */
const profilePairs = (number: 1 | 2, key?: string, value?: string) =>
  key && value ? { [`profile_value_${number}`]: value, [`profile_key_${number}`]: key } : {};

/**
 * Removes filters that don't apply: a URL may come from another category or another box, or name a role that was
 * deleted since.
 */
export function fittingFilters(
  wanted: DocumentFilters,
  { modules = [], listMansione = [], listProfile = [] }: Partial<EmployeeSchemaView>,
  docTypes?: readonly Pick<DocType, 'id'>[],
): DocumentFilters {
  const fits = {
    cid: (id: string) => !docTypes || docTypes.some((docType) => sameId(docType.id, id)),
    role: (id: string) => modules.includes('mansione') && listMansione.some((role) => sameId(role.id, id)),
  };
  const profile = ([1, 2] as const).flatMap((number) => {
    const [field, value] = [`profile_item_${number}`, `profile_item_value_${number}`] as const;
    const isKnown = wanted[value] && listProfile.some(({ model }) => model === wanted[field]);
    return isKnown ? [] : [field, value];
  });
  const days = dayFilters.filter((name) => !isDayString(wanted[name] ?? ''));
  const unfit = [...profile, ...days, ...(modules.includes('shop') ? [] : ['sid'])];
  return withoutEmpty({
    ...wanted,
    cid: idsIn(wanted.cid).filter(fits.cid).join(','),
    role_id: fits.role(wanted.role_id ?? '') ? wanted.role_id : '',
    ...Object.fromEntries(unfit.map((name) => [name, ''])),
  });
}
