import type { SchemaField } from '../../../../contract/training';
import { applyDefaults } from '../../../session/with-defaults';
import type { DescribedField } from '../fields/vn-described-fields';

export type Settings = Readonly<Partial<Record<string, string>>>;

/** Returns the initial settings for reading a spreadsheet to import, as the service proposes them. */
export const settingsOf = (fields: readonly SchemaField[]): Settings =>
  Object.fromEntries(
    fields.map(({ key, value, selected }) => [
      key,
      applyDefaults<unknown>(typeof value === 'object' ? selected : value, '') as string,
    ]),
  );

/**
 * Returns the form fields for the settings that the user can see. Hidden settings are sent with their initial values.
 */
export const shownFields = (fields: readonly SchemaField[]): readonly DescribedField[] =>
  fields
    .filter(({ type }) => type !== 'hidden')
    .map(({ key, type, placeholder, value, disabled }) => ({
      key,
      label: placeholder,
      isFixed: disabled,
      ...(type === 'select' && { required: true, options: Object.values(value ?? []) }),
    }));
