import type { SchemaField } from '../../../../contract/training';
import type { DescribedField } from '../fields/vn-described-fields';

export type Settings = Readonly<Partial<Record<string, string>>>;

/** Returns the default settings that the service proposes. */
export const settingsOf = (fields: readonly SchemaField[]): Settings =>
  Object.fromEntries(
    fields.map(({ key, value, selected }) => [key, typeof value === 'string' ? value : (selected ?? '')]),
  );

/** Returns the fields that the user can see. Hidden ones are sent with their default values. */
export const shownFields = (fields: readonly SchemaField[]): readonly DescribedField[] =>
  fields
    .filter(({ type }) => type !== 'hidden')
    .map(({ key, type, placeholder, value, disabled }) => ({
      key,
      label: placeholder,
      isFixed: disabled,
      ...(type === 'select' && { required: true, options: Object.values(value) }),
    }));
