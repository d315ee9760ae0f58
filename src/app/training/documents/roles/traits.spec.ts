/*
 * Tests `change` of attributes and roles with the real services and a replaced `HttpHandler`, so
 * that the checks see the request body itself. The calls pass the shown record, the values before
 * and after the edit, and the place. Both tests expect the edit to be merged into the record as
 * the service has it now, not into the copy on the screen.
 */
import { TestBed } from '@angular/core/testing';

import { HttpHandler } from '../../../session/http-handler';
import { Attributes } from './attributes';
import { Roles } from './roles';
import type { Trait } from './trait';

const category = { id: 9, title: 'Sicurezza', can_edit: true };
const place = { context_id: 7, place_id: 5, app_uid: 'mine', token: '', category };
const safety = { id: 1, title: 'Casco', place_id: 5 };

// `now` is what the service returns in addition to the row, and `sent` is the `employees` expected
// in the request. Without people in the reply, the empty list of the form must not be sent.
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
  const values = { title: 'Squadra', courses: [safety], exclude_courses: [], employees: [], ...now };
  await attributes.change(
    row as unknown as Trait,
    values as never,
    { ...values, title: 'Turno' } as never,
    place,
  );

  // If no request was sent, this destructuring throws and the test fails.
  const [[, { data }]] = put.mock.calls;
  expect(data).toMatchObject({ title: 'Turno', courses: [safety] });
  expect([data.employees, data.exclude_courses]).toEqual([sent, undefined]);
  // Lists get the complete attribute, even though the response to the change lacks some fields.
  expect(changes).toEqual([{ ...row, ...now, title: 'Turno' }]);
});

it("keeps a colleague's change to a group on a later page, or saves nothing if that page fails to load", async () => {
  const [night, helmet] = [
    { id: 3, title: 'Notte', place_id: 5 },
    { ...safety, id: 2 },
  ];
  const shown = { ...night, courses: [], exclude_courses: [], filters: { type_id: '41' } };
  // Page 1 holds another group with the same title but id 4, so the search has to compare ids and
  // go on to page 2. There, group 3 already has the course that a colleague added, which `shown`
  // lacks.
  const pages = [[{ ...night, id: 4 }], [{ ...night, courses: [safety], exclude_courses: [] }]];
  let isDown = true;
  const get = async (path: string) => {
    const asked = new URLSearchParams(path.split('?')[1]);
    const page = Number(asked.get('page'));
    if (isDown && page === 2) {
      throw { error: 'Non ora' };
    }
    // A search without the filter of the shown record finds nothing. The total of 2 tells that
    // page 1, with its single row, is not the whole list.
    return { items: asked.get('type_id') === '41' ? pages[page - 1] : [], total: 2 };
  };
  const put = vi.fn(async () => ({ id: 3 }));
  TestBed.configureTestingModule({ providers: [{ provide: HttpHandler, useValue: { get, put } }] });
  const roles = TestBed.inject(Roles);
  const save = () => roles.change(shown, shown, { ...shown, courses: [helmet] }, place);

  // While page 2 fails, group 3 can't be found. The error has to reach the caller, and no request
  // may overwrite the colleague's course.
  await expect(save()).rejects.toEqual({ error: 'Non ora' });
  expect(put).not.toHaveBeenCalled();
  isDown = false;
  await save();
  // The colleague added course 1 and the user course 2, so the request holds both. `filters`
  // belongs to the shown record only and is not sent.
  const data = { ...night, courses: [safety, helmet], exclude_courses: [], category };
  expect(put).toHaveBeenCalledExactlyOnceWith(expect.any(String), { data });
});
