import type {
  EmployeeSchemaView,
  ImportResult,
  ItemsExtract,
  RolesExtract,
  RolesImportResult,
} from '../../../../contract/training';
import { ItemColumn, columnsOf } from '../item-columns';

/** What an import does to a person or thing. */
export type Fate = 'new' | 'updated' | 'removed';

/**
 * Number of people or things for each `Fate`. An import of roles has no `new`, for example, since it creates nobody.
 */
export type Counts = Readonly<Partial<Record<Fate, number>>>;

/** Texts of one row in the preview, by the names of its fields. */
export type Texts = Readonly<Record<string, string>>;

/** What an import would change. The user checks this before saving. */
export interface Review {
  readonly ref_id: string;
  readonly counts: Counts;
  readonly parts: readonly { readonly fate: Fate; readonly rows: readonly Texts[] }[];
  readonly columns: readonly ItemColumn[];
}

export function reviewOfItems(extract: ItemsExtract, schema: EmployeeSchemaView): Review {
  const { ref_id, items, total_count, updated_items, removed_items, total_count_removed } = extract;
  return {
    ref_id,
    counts: { new: total_count, updated: updated_items.length, removed: total_count_removed },
    parts: [
      { fate: 'new', rows: items },
      { fate: 'updated', rows: updated_items },
      { fate: 'removed', rows: removed_items },
    ],
    columns: columnsOf(schema, schema.updateCol),
  };
}

export function reviewOfRoles(extract: RolesExtract, schema: EmployeeSchemaView, roleLabel: string): Review {
  const { ref_id, updated_items, removed_user_role } = extract;
  const labels = new Map(schema.updateRoleCol.map(({ key, label }) => [key, label]));
  return {
    ref_id,
    counts: {
      updated: updated_items.length,
      ...(removed_user_role && { removed: removed_user_role.length }),
    },
    parts: [
      { fate: 'updated', rows: updated_items.map((row) => ({ ...row })) },
      { fate: 'removed', rows: (removed_user_role ?? []).map((row) => ({ ...row })) },
    ],
    columns: ['tax_code', 'user_name', 'role_list_title'].map((model) => {
      const label = labels.get(model) || model;
      // The service labels this column "mansione" (role), but it can also contain groups.
      return { model, label: label === 'mansione' ? roleLabel : label };
    }),
  };
}

export const countsOf = (result: ImportResult | RolesImportResult): Counts =>
  'updated_user_role_count' in result
    ? { updated: result.updated_user_role_count, removed: result.removed_user_role_count }
    : {
        new: result.total_count,
        updated: result.updated_user_count,
        removed: result.removed_user_count,
      };
