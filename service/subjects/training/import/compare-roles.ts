/*
 * Works out which roles or groups items would gain and lose if a sheet were imported, without
 * storing anything. Rows are matched to items by identity and to roles by title, and faulty rows
 * are refused before any difference is computed. The rows of an item are then merged into one set
 * of wanted ids, which is compared with its current `roleIds`. The differences yield both the
 * changed items and the assignments shown for review.
 */
import type { RoleAssignment } from '../../../../src/contract/training';
import type { StoredRegistry, StoredRegistryItem } from '../data';
import { cleanedText, identityField, itemsByIdentity, hasTaxCodes, isOfPeople } from '../item-fields';
import type { Outcome } from './data';
import { checkNone, sheetRows } from './sheet';

/**
 * Returns what importing a sheet would change in the roles or groups of items. Several rows may be about the same item.
 */
export function compareRoles(
  registry: StoredRegistry,
  items: readonly StoredRegistryItem[],
  content: Uint8Array,
  settings: Record<string, unknown>,
): Outcome {
  const isGroup = settings.import_type === 'group';
  // Roles and groups share one list. Everything below works on this half of it, so importing
  // groups leaves an item's roles alone, and the reverse.
  const roles = registry.listMansione.filter(({ type }) => (type === 'GROUP') === isGroup);
  const rolesByTitle = new Map(roles.map((role) => [role.title.toLowerCase(), role]));
  const identity = identityField(registry);
  const head = isGroup ? 'Gruppo' : isOfPeople(registry) ? 'Mansione' : 'Tipo';
  const byIdentity = itemsByIdentity(registry, items);
  const rows = sheetRows(content, settings, [
    { key: 'identity', heads: [identity.label, identity.model], required: true },
    { key: 'role', heads: [head, 'role_list_title'], required: true },
  ]).map((row) => {
    const title = String(row.cells.role).trim();
    // The cell gets the same cleaning as stored texts, and both sides of the lookup are in lower
    // case, so the spelling “ab12 ” finds the item with “AB12”.
    const name = cleanedText(identity, row.cells.identity)!;
    const item = byIdentity.get(name.toLowerCase());
    return { ...row, item, title, role: rolesByTitle.get(title.toLowerCase()) };
  });
  checkNone(
    rows.filter(({ item }) => !item),
    `«${identity.label}» non è in archivio.`,
    `“${identity.label}” isn't in the registry.`,
  );
  // An empty title passes, because it is the way to take roles away. Only a title that is filled
  // in and unknown is refused.
  checkNone(
    rows.filter(({ title, role }) => title !== '' && !role),
    `Il valore di «${head}» non esiste.`,
    `The value of “${head}” doesn't exist.`,
  );

  // Ids of the roles that each item will have. An item whose role is empty in the sheet loses all roles. If `missing`
  // is `remove`, items that aren't in the sheet lose theirs too.
  const wanted = new Map<StoredRegistryItem, Set<number>>();
  // Starting these items with an empty set makes them lose everything unless a row below adds a
  // role. With any other setting, items without a row never enter the map and stay unchanged.
  for (const item of settings.missing === 'remove' ? items : []) {
    wanted.set(item, new Set());
  }
  // Rows add up: an item with the rows “A”, empty and “B” ends with A and B. The empty row only
  // makes sure that the item has an entry, so it clears the roles just when no other row names
  // one.
  for (const { item, role } of rows) {
    const ids = wanted.get(item!) ?? new Set();
    wanted.set(item!, role ? ids.add(role.id) : ids);
  }
  // With current ids 1 and 2 and wanted ids 2 and 3, the item gains 3 and loses 1, and its new
  // `roleIds` are 2 and 3. Items with no difference drop out here.
  const changes = [...wanted]
    .map(([item, ids]) => ({
      item,
      gained: roles.filter(({ id }) => ids.has(id) && !item.roleIds.includes(id)),
      lost: roles.filter(({ id }) => !ids.has(id) && item.roleIds.includes(id)),
    }))
    .filter(({ gained, lost }) => gained.length + lost.length > 0);

  const updated_items = changes.flatMap(({ item, gained }) => assignmentsOf(registry, item, gained));
  const removed_user_role = changes.flatMap(({ item, lost }) => assignmentsOf(registry, item, lost));
  // These count assignments and not items: one item that gains two roles counts as two.
  const [updated, removed] = [updated_items.length, removed_user_role.length];
  return {
    added: [],
    changed: changes.map(({ item, gained, lost }) => ({
      ...item,
      roleIds: [
        ...item.roleIds.filter((id) => lost.every((role) => role.id !== id)),
        ...gained.map(({ id }) => id),
      ],
    })),
    review: { updated_items, removed_user_role },
    result: isGroup
      ? { total_count: 0, updated_user_count: updated, removed_user_count: removed }
      : { updated_user_role_count: updated, removed_user_role_count: removed },
  };
}

/**
 * In registries without tax codes, `tax_code` carries the item's id as text, so that a row of the
 * review can still be told apart from others with the same name.
 */
const assignmentsOf = (
  registry: StoredRegistry,
  item: StoredRegistryItem,
  roles: StoredRegistry['listMansione'],
): RoleAssignment[] =>
  roles.map(({ title }) => ({
    tax_code: hasTaxCodes(registry) ? item.texts.tax_code : String(item.id),
    user_name: `${item.last_name} ${item.first_name}`.trim(),
    role_list_title: title,
  }));
