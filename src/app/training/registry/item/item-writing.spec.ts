/*
 * Tests how ItemWriting.change merges the form with the record that its search finds, by reading
 * the request that reaches the mocked service.
 */
import { TestBed } from '@angular/core/testing';

import type { Employee, NewEmployeeSchema } from '../../../../contract/training';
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
/**
 * There is no `born`, so valuesOf gives '' for 'nascita'.
 */
const rossi = { id: 3, last_name: 'Rossi' } as Employee;
const school = { context_id: 501, place_id: 6, app_uid: 'school', token: '' };

const getPage = vi.fn();
const createEmployee = vi.fn();
let itemWriting: ItemWriting;

beforeEach(() => {
  getPage.mockReset().mockResolvedValue({ data: [rossi] });
  createEmployee.mockReset().mockResolvedValue({});
  // The mock has no getEmployees: if the search by surname missed the record, the fallback to all
  // names would throw.
  TestBed.configureTestingModule({
    providers: [{ provide: KmxEmployeesService, useValue: { getPage, createEmployee } }],
  });
  itemWriting = TestBed.inject(ItemWriting);
});

it('saves a day again that an earlier attempt has saved, although it comes back in another form', async () => {
  // The registry already has the day, while the form still starts from ''. Since 'nascita' is a
  // date, the merge gets plainDay to compare both spellings.
  getPage.mockResolvedValue({ data: [{ ...rossi, born: '1990-02-03' }] });
  const before = valuesOf(schema, rossi);
  await itemWriting.change(schema, rossi, before, { ...before, nascita: '3 febbraio 1990' }, school);
  const [[{ new_user }]] = createEmployee.mock.calls;
  expect(new_user).toContainEqual({ key: 'nascita', value: '3 febbraio 1990' });
});
