import { newId } from '../../data/kept';
import { dayFrom } from './day-from';
import type { RegistryField, StoredRegistry, StoredRegistryItem } from './data';

export interface ItemField extends RegistryField {
  model: string;
}

/** All texts of an item by field, including its names, without leading or trailing spaces. */
export type ItemTexts = Readonly<Record<string, string>>;

type Named = Pick<StoredRegistryItem, 'first_name' | 'last_name' | 'texts'>;

export const isOfPeople = ({ registryType }: StoredRegistry): boolean => registryType === 'EMPLOYEE';

export const fieldsOf = (registry: StoredRegistry): ItemField[] => [
  ...(isOfPeople(registry)
    ? [
        { model: 'last_name', label: 'Cognome', required: true },
        { model: 'first_name', label: 'Nome', required: true },
      ]
    : [{ model: 'first_name', label: 'Titolo', required: true }]),
  ...Object.entries(registry.fields).map(([model, field]) => ({ model, ...field })),
];

/** Returns `undefined` if the field is a date and the text isn't a valid one. */
export function cleanedText({ model, type }: ItemField, given: unknown): string | undefined {
  const text = String(given ?? '').trim();
  return type === 'date' && text ? dayFrom(text) : model === 'tax_code' ? text.toUpperCase() : text;
}

export const textsOf = ({ first_name, last_name, texts }: Named): ItemTexts => ({
  ...texts,
  first_name,
  last_name,
});

/** Reverse of `textsOf`: separates the names from the other texts, as items are stored. */
export const storedTexts = ({ first_name, last_name = '', ...texts }: ItemTexts): Named => ({
  first_name,
  last_name,
  texts,
});

export const newItem = (
  { boxId }: StoredRegistry,
  texts: ItemTexts,
  contracts: StoredRegistryItem['contracts'],
): StoredRegistryItem => ({ id: newId(), boxId, roleIds: [], contracts, ...storedTexts(texts) });

export const hasTaxCodes = ({ fields }: StoredRegistry): boolean => 'tax_code' in fields;

/** The field whose value is unique in the registry: the tax code, or the title in registries without tax codes. */
export const identityField = (registry: StoredRegistry): ItemField =>
  fieldsOf(registry).find(({ model }) => model === (hasTaxCodes(registry) ? 'tax_code' : 'first_name'))!;

export const identityOf = (registry: StoredRegistry, texts: ItemTexts): string =>
  (hasTaxCodes(registry) ? texts.tax_code : texts.first_name).toLowerCase();

export const itemsByIdentity = (
  registry: StoredRegistry,
  items: readonly StoredRegistryItem[],
): Map<string, StoredRegistryItem> =>
  new Map(items.map((item) => [identityOf(registry, textsOf(item)), item]));
