import { TestBed } from '@angular/core/testing';

import type { DocCategory } from '../../../../contract/training';
import { HttpHandler } from '../../../session/http-handler';
import { Attributes } from './attributes';
import type { Trait } from './trait';

const category: DocCategory = { id: 9, title: 'Sicurezza', can_edit: true };
const safety = { id: 1, title: 'Casco', place_id: 5 };

it.each([
  { told: 'no people', now: {}, sent: undefined },
  { told: 'its people', now: { employees: [{ id: 7 }] }, sent: [{ id: 7 }] },
])('renaming an attribute removes nobody from it if the service has sent $told', async ({ now, sent }) => {
  const row = { id: 3, title: 'Squadra', place_id: 5, courses: [safety] };
  type Put = (path: string, body: { data: Partial<Trait> }) => Promise<Partial<Trait>>;
  const put = vi.fn<Put>(async () => ({ id: 3, title: 'Turno' }));
  const get = async () => ({ items: [{ ...row, ...now }], total: 1 });
  TestBed.configureTestingModule({ providers: [{ provide: HttpHandler, useValue: { get, put } }] });
  const attributes = TestBed.inject(Attributes);
  const changes: unknown[] = [];
  attributes.news.on('changed').subscribe((change) => changes.push(change));

  // The form has empty lists where the service has sent none.
  const words = { title: 'Squadra', courses: [safety], exclude_courses: [], employees: [], ...now };
  await attributes.change(
    row as unknown as Trait,
    words as never,
    { ...words, title: 'Turno' } as never,
    category,
  );

  const [[, { data }]] = put.mock.calls;
  expect(data).toMatchObject({ title: 'Turno', courses: [safety] });
  expect([data.employees, data.exclude_courses]).toEqual([sent, undefined]);
  // Lists get the complete attribute, even though the response to the change lacks some fields.
  expect(changes).toEqual([{ ...row, ...now, title: 'Turno' }]);
});
