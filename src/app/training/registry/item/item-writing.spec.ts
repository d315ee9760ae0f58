import { TestBed } from '@angular/core/testing';

import type { Employee, NewEmployeeSchema } from '../../../../contract/training';
import { OpenTrainingIds } from '../../open-training-ids';
import { KmxEmployeesService } from '../kmx-employees-service';
import { valuesOf } from './item-values';
import { ItemWriting } from './item-writing';

const schema = {
  users: [
    { key: 'cognome', model: 'last_name' },
    { key: 'nascita', model: 'born', type: 'date' },
  ],
  contact_types: { value: [] },
} as unknown as NewEmployeeSchema;
const rossi = { id: 3, last_name: 'Rossi' } as Employee;
const school = { context_id: 501, place_id: 6, app_uid: 'school' };

const getPage = vi.fn();
const createEmployee = vi.fn();
let itemWriting: ItemWriting;
let open: typeof school;

beforeEach(() => {
  open = school;
  getPage.mockReset().mockResolvedValue({ data: [rossi] });
  createEmployee.mockReset().mockResolvedValue({});
  TestBed.configureTestingModule({
    providers: [
      { provide: KmxEmployeesService, useValue: { getPage, createEmployee } },
      { provide: OpenTrainingIds, useValue: { copy: () => open } },
    ],
  });
  itemWriting = TestBed.inject(ItemWriting);
});

it('saves a day again that an earlier attempt has saved, although it comes back in another form', async () => {
  getPage.mockResolvedValue({ data: [{ ...rossi, born: '1990-02-03' }] });
  const before = valuesOf(schema, rossi);
  await itemWriting.change(schema, rossi, before, { ...before, nascita: '3 febbraio 1990' });
  const [[{ new_user }]] = createEmployee.mock.calls;
  expect(new_user).toContainEqual({ key: 'nascita', value: '3 febbraio 1990' });
});

it('looks for a created item in its own registry, even if another box is open by then', async () => {
  createEmployee.mockImplementation(() => {
    open = { ...school, context_id: 2602 };
    return Promise.reject({ error: 'Lost', unanswered: true });
  });
  await itemWriting
    .creation(schema)(valuesOf(schema))
    .catch(() => undefined);
  const scopes = getPage.mock.calls.map(([, , scope]) => scope);
  expect([createEmployee.mock.calls.length, new Set(scopes)]).toEqual([1, new Set([school])]);
});
