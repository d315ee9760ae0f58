import type {
  ContractTypeOption,
  Employee,
  EmployeeField,
  NewEmployee,
  NewEmployeeSchema,
} from '../../../../contract/training';
import type { FieldLabels } from '../../../core/field-labels';
import type { Normalizers } from '../../../core/merge-changes';
import { plainDay } from '../../../core/typed-values';
import { updated } from '../../../session/with-defaults';

/**
 * Values in the form for a person or thing: the fields by `key`, the status, and each contract as '1' or ''. The record
 * is flat, so that simultaneous changes of two users to different values can be merged.
 */
export type ItemValues = Readonly<Partial<Record<string, string>>>;

/** A person or thing as entered in the form. The service adds the id and the hidden fields. */
export type WrittenItem = Partial<Employee>;

const contractIds: Record<ContractTypeOption['key'], 1 | 2> = { consulente: 1, dipendente: 2 };

/** Key of a contract in `ItemValues`. The prefix keeps it different from the keys of fields. */
export const contractKey = ({ value }: ContractTypeOption): string => `contract ${value}`;

/** Returns the text in one field of a person or thing, or ''. */
export const textOf = (item: WrittenItem, model: string): string =>
  String(item[model as keyof Employee] ?? '');

/** Returns the values for the form. For a new person or thing, the fields are empty and all contracts are ticked. */
export function valuesOf({ users, contact_types }: NewEmployeeSchema, item?: WrittenItem): ItemValues {
  const hasContract = (option: ContractTypeOption) =>
    !item || item.contact_types?.some(({ contract_id }) => contract_id === contractIds[option.key]);
  return Object.fromEntries([
    ...users.map(({ key, model }) => [key, item ? textOf(item, model) : '']),
    ...contact_types.value.map((option) => [contractKey(option), hasContract(option) ? '1' : '']),
    ['status', item ? item.status : 'ACTIVE'],
  ]);
}

/**
 * Labels of the fields. The others are ticks, which two users can't change in different ways. Other systems identify people
 * by the tax code, so it must not change.
 */
export const labelsOf = ({ users }: NewEmployeeSchema): FieldLabels<ItemValues> =>
  Object.fromEntries(
    users.map(({ key, model, placeholder }) => [key, model === 'tax_code' ? 'fixed' : () => placeholder]),
  );

/** Days can come back in another form than they were typed. */
export const normalizersOf = ({ users }: NewEmployeeSchema): Normalizers<ItemValues> =>
  Object.fromEntries(users.flatMap(({ key, type }) => (type === 'date' ? [[key, plainDay]] : [])));

/** Whether the form shows a field. The others, such as the id, are filled in by the service. */
export const isShown = ({ type }: EmployeeField): boolean => type === 'text' || type === 'date';

/** Returns the values of the form, as far as the service has sent them. */
export const toldValues = (schema: NewEmployeeSchema, item: Employee): Record<string, unknown> => ({
  ...valuesOf({ ...schema, users: [] }, item),
  ...Object.fromEntries(
    schema.users.filter(isShown).map(({ key, model }) => [key, item[model as keyof Employee]]),
  ),
});

/** Converts the form into a person or thing, without status and contracts. */
export const itemOf = ({ users }: NewEmployeeSchema, values: ItemValues): WrittenItem =>
  Object.fromEntries(users.map(({ key, model }) => [model, values[key]]));

/**
 * Adds an empty text for each field that the response leaves out. Otherwise the form would keep showing what a colleague
 * has emptied.
 */
export const wholeItem = (schema: NewEmployeeSchema, item: WrittenItem): WrittenItem =>
  updated(itemOf(schema, valuesOf(schema, item)), item);

/** Converts the form into a request for the service. An inactive person has no contracts. */
export function itemFrom(
  { users, contact_types }: NewEmployeeSchema,
  values: ItemValues,
  action: NewEmployee['action'],
): NewEmployee {
  const { status } = values;
  const contracts = status === 'REMOVED' ? [] : contact_types.value.filter((one) => values[contractKey(one)]);
  return {
    new_user: [
      ...users.map(({ key }) => ({ key, value: values[key] ?? '' })),
      ...(action === 'EDIT' && status ? [{ key: 'status', value: status }] : []),
    ],
    contract_type: contracts.map(({ value }) => ({ key: value, value: 1 })),
    action,
  };
}
