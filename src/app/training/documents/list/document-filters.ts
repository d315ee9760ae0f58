/** What documents can be looked for by, under the names that it has in the address. Ids are parted by ",". */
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

/** The same as the service knows them, some of which it wants to be told always. */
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
  return { always, whenSet: Object.fromEntries(Object.entries(whenSet).filter(([, value]) => value)) };
}

/** Neither says anything without the other. */
const profilePairs = (number: 1 | 2, key?: string, value?: string) =>
  key && value ? { [`profile_value_${number}`]: value, [`profile_key_${number}`]: key } : {};
