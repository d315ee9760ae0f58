import type {
  ContractTypeOption,
  Employee,
  NewEmployee,
  NewEmployeeSchema,
} from '../../../../contract/training';

/**
 * All that a form tells of an item: its fields by their key, its status, and each contract as '1' or ''. They lie side by
 * side, so that two people can change one item, each something else.
 */
export type ItemWords = Readonly<Record<string, string>>;

/** An item as it was written: the service gives it an id and, where it has any, hidden texts. */
export type WrittenItem = Partial<Employee>;

const contractIds: Record<ContractTypeOption['key'], 1 | 2> = { consulente: 1, dipendente: 2 };

/** No field has such a key. */
export const contractKey = ({ value }: ContractTypeOption): string => `contract ${value}`;

/** What an item has for one of the fields that its registry describes. */
export const textOf = (item: WrittenItem, model: string): string =>
  String(item[model as keyof Employee] ?? '');

/** A new item begins empty, and with every contract. */
export function wordsOf({ users, contact_types }: NewEmployeeSchema, item?: WrittenItem): ItemWords {
  const hasContract = (option: ContractTypeOption) =>
    !item || item.contact_types?.some(({ contract_id }) => contract_id === contractIds[option.key]);
  return Object.fromEntries([
    ...users.map(({ key, model }) => [key, item ? textOf(item, model) : '']),
    ...contact_types.value.map((option) => [contractKey(option), hasContract(option) ? '1' : '']),
    ['status', item?.status ?? 'ACTIVE'],
  ]);
}

/** What was written, as the registry will have it. */
export const itemOf = ({ users }: NewEmployeeSchema, words: ItemWords): WrittenItem =>
  Object.fromEntries(users.map(({ key, model }) => [model, words[key]]));

/** As the service wants it. Whoever isn't active has no contract. */
export function itemFrom(
  { users, contact_types }: NewEmployeeSchema,
  words: ItemWords,
  action: NewEmployee['action'],
): NewEmployee {
  const { status } = words;
  const contracts = status === 'ACTIVE' ? contact_types.value.filter((one) => words[contractKey(one)]) : [];
  return {
    new_user: [
      ...users.map(({ key }) => ({ key, value: words[key] })),
      ...(action === 'EDIT' ? [{ key: 'status', value: status }] : []),
    ],
    contract_type: contracts.map(({ value }) => ({ key: value, value: 1 })),
    action,
  };
}
