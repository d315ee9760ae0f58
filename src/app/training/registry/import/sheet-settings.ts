import type { SchemaField } from '../../../../contract/training';
import type { DescribedField } from '../fields/vn-described-fields';

export type Settings = Readonly<Partial<Record<string, string>>>;

/** What the service proposes. */
export const settingsOf = (fields: readonly SchemaField[]): Settings =>
  Object.fromEntries(
    fields.map(({ key, value, selected }) => [key, typeof value === 'string' ? value : (selected ?? '')]),
  );

/** Those that are shown. The others are sent as they are. */
export const shownFields = (fields: readonly SchemaField[]): readonly DescribedField[] =>
  fields
    .filter(({ type }) => type !== 'hidden')
    .map(({ key, type, placeholder, value, disabled }) => ({
      key,
      label: placeholder,
      isFixed: disabled,
      ...(type === 'select' && { required: true, options: Object.values(value) }),
    }));
