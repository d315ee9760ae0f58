/*
 * Checks the way from a record to the form and on to the request: valuesOf fills the form values,
 * and itemFrom turns them into what is sent. The cases in the table share one schema with a
 * visible and a hidden field. The last test checks instead how a shorter response is merged into
 * an older record.
 */
import type { Employee, EmployeeField, NewEmployeeSchema } from '../../../../contract/training';
import { updated } from '../../../session/with-defaults';
import { itemFrom, valuesOf, wholeItem } from './item-values';

/**
 * Key and model differ, so code that mixes them up, such as sending 'first_name' for 'the
 * first_name', fails here.
 */
const field = (model: string, type = 'text'): EmployeeField => ({
  key: `the ${model}`,
  model,
  placeholder: '',
  required: false,
  type,
  value: '',
});

const schema: NewEmployeeSchema = {
  users: [field('first_name'), field('badge', 'hidden')],
  contact_types: {
    type: 'checkbox',
    value: [
      { key: 'consulente', value: 'c', label: 'Consulente', selected: 1 },
      { key: 'dipendente', value: 'd', label: 'Dipendente', selected: 1 },
    ],
  },
  status: 'ACTIVE',
};

const zita = { id: 7, first_name: 'Zita', last_name: '', badge: 12, status: 'ACTIVE' as const };
/**
 * Contract id 2 belongs to 'dipendente', so valuesOf ticks 'contract d' and leaves 'contract c'
 * empty.
 */
const employed: Employee = { ...zita, contact_types: [{ contract_id: 2 }] };
const texts = [
  { key: 'the first_name', value: 'Zita' },
  { key: 'the badge', value: '12' },
];

it.each([
  {
    name: 'a new item has all contracts, and no status',
    sent: itemFrom(schema, valuesOf(schema), 'CREATE'),
    new_user: texts.map(({ key }) => ({ key, value: '' })),
    contracts: ['c', 'd'],
  },
  {
    name: 'an edited item keeps its contracts and its hidden fields',
    sent: itemFrom(schema, valuesOf(schema, employed), 'EDIT'),
    new_user: [...texts, { key: 'status', value: 'ACTIVE' }],
    contracts: ['d'],
  },
  {
    name: 'an inactive item has no contracts',
    sent: itemFrom(schema, valuesOf(schema, { ...employed, status: 'REMOVED' }), 'EDIT'),
    new_user: [...texts, { key: 'status', value: 'REMOVED' }],
    contracts: [],
  },
])('$name', ({ sent, new_user, contracts }) => {
  // toMatchObject also compares the length of arrays, so an extra status or contract fails. The
  // action isn't compared.
  expect(sent).toMatchObject({ new_user, contract_type: contracts.map((key) => ({ key, value: 1 })) });
});

it('shows an empty field if a colleague has emptied it, although the response then leaves it out', () => {
  const { badge, ...latest } = employed as Employee & { badge: number };
  const item = updated(employed, wholeItem(schema, latest));
  expect([badge, item.id, valuesOf(schema, item)['the badge']]).toEqual([12, 7, '']);
});
