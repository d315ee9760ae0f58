import type { Designation, DocType, Employee, EmployeeSchemaView, Mansione } from '../src/contract/training';
import { test } from './callers';
import { Category } from './category';
import { Service, expect } from './fixtures';

/** "Corso antincendio". */
const SCHOOL = 501;

const reportToken = async (category: Category): Promise<string> =>
  (await category.ask('GET', 'courses')).access_token_download;

/** Who needs a document of this type, as a file that its token alone opens. */
async function report(
  { address }: Service,
  category: Category,
  { id }: DocType,
  token: string,
): Promise<string> {
  const wanted = `search_course_to_do_course_id=${id}&open_search=undefined`;
  const asking = `access_token_for_download=${token}&app_uid_for_download=app-23-${SCHOOL}`;
  return (await fetch(`${address}/training/report/by-user/5?${category.scope}&${wanted}&${asking}`)).text();
}

test('who still needs a document follows from roles, attributes and documents', async ({
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const category = await Category.open('Formazione obbligatoria', anna, SCHOOL);
  /** By their tax codes. The counter says the same as the report. */
  const stillNeeding = async (docType: DocType) => {
    const [, ...lines] = (await report(service, category, docType, await reportToken(category))).split(
      '\r\n',
    );
    const wanted = `${category.scope}&course_id=${docType.id}&type=PRIMO CORSO`;
    expect(await anna.askTraining(SCHOOL, '23', `courses-todo?${wanted}`)).toEqual({
      course_todo: lines.length,
    });
    return lines.map((line) => line.split('";"')[2]).sort();
  };
  const first = await category.createType('Cambio turno');
  expect(await stillNeeding(first)).toEqual([]);

  const role = await category.find<Mansione>('mansione', 'Capoturno');
  const data = { ...role, courses: [...role.courses, first] };
  await category.ask('PUT', `mansione/course/${role.id}`, { data });
  const { items } = await anna.askTraining(
    SCHOOL,
    '23',
    `employees?env=production&open_search_type_value=${role.id}`,
  );
  const twelve: Employee[] = items;
  expect(twelve).toHaveLength(12);
  const allBut = (...others: Employee[]) =>
    twelve
      .filter((one) => !others.includes(one))
      .map(({ tax_code }) => tax_code)
      .sort();
  expect(await stillNeeding(first)).toEqual(allBut());

  const [has, had, exempted] = twelve;
  const today = new Date().toISOString().slice(0, 10);
  await category.give(first, has, today);
  await category.give(first, had, '2001-03-05');
  // As long as there is no update, what ran out is needed anew.
  expect(await stillNeeding(first)).toEqual(allBut(has));
  const update = await category.createType('Cambio turno, ripasso', {
    type: 'AGGIORNAMENTO',
    parents: [first],
  });
  expect(await stillNeeding(first)).toEqual(allBut(has, had));
  expect(await stillNeeding(update)).toEqual([had.tax_code]);
  await category.give(update, had, today);
  expect(await stillNeeding(update)).toEqual([]);

  const attribute = { title: 'Solo di giorno', employees: [exempted], exclude_courses: [first] };
  await category.ask('POST', 'designation/course', { data: attribute });
  expect(await stillNeeding(first)).toEqual(allBut(has, had, exempted));
});

test('the token of the list opens reports of what its reader may see, and nothing else', async ({
  main,
  service,
  signedIn,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const hidden = await Category.open('Macchine e attrezzature', anna, SCHOOL);
  const shared = await Category.open('Antincendio ed emergenze', bruno, SCHOOL);
  const token = await reportToken(shared);
  const [defibrillator, crane] = [
    await shared.find<DocType>('courses', 'Uso del defibrillatore'),
    await hidden.find<DocType>('courses', 'Gru a torre'),
  ];
  expect(await report(service, shared, defibrillator, token)).toContain('"Codice fiscale"');
  expect(await report(service, hidden, crane, await reportToken(hidden))).toContain('"Codice fiscale"');
  for (const refused of [
    report(service, hidden, crane, token),
    report(service, shared, crane, token),
    report(service, shared, defibrillator, ''),
  ]) {
    expect(JSON.parse(await refused)).toEqual({ error: expect.any(String) });
  }
  const asPerson = { Authentication: `${token},${bruno.user.uid}` };
  const asApp = { Authorization: `Bearer ${token}`, app_uid: `app-23-${SCHOOL}` };
  expect((await fetch(`${main}kmxdata/courses?${shared.scope}`, { headers: asPerson })).status).toBe(401);
  expect((await fetch(`${service.address}/training/employees`, { headers: asApp })).status).toBe(401);
});

test('roles and attributes keep whatever a change doesn’t tell, also in other categories', async ({
  signedIn,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const [category, other] = [
    await Category.open('Formazione obbligatoria', anna, SCHOOL),
    await Category.open('Antincendio ed emergenze', anna, SCHOOL),
  ];
  const before = await category.find<Designation>('designation', 'Già formati altrove');
  expect(before.employees).toHaveLength(40);
  const title = 'Formati da altri';
  const path = `designation/course/${before.id}`;
  expect(await category.ask('PUT', path, { data: { title } })).toEqual({ ...before, title });
  const view: EmployeeSchemaView = await category.ask('GET', 'schema/employee/list-view');
  expect(view.listDesignation).toContainEqual({ id: before.id, title });

  const role = await category.find<Mansione>('mansione', 'Capoturno');
  const inOther = await other.find<Mansione>('mansione', 'Capoturno');
  expect(inOther.courses).not.toEqual([]);
  const emptied = { ...role, courses: [] };
  expect(await category.ask('PUT', `mansione/course/${role.id}`, { data: emptied })).toEqual(emptied);
  expect(await other.find('mansione', 'Capoturno')).toEqual(inOther);

  const readable = await Category.open('Formazione obbligatoria', bruno, SCHOOL);
  for (const refused of [
    readable.ask('PUT', path, { data: { title } }),
    readable.ask('PUT', `mansione/course/${role.id}`, { data: role }),
    category.ask('PUT', `mansione/course/${role.id}`, { data: inOther }),
    category.ask('POST', 'mansione/course', { data: { title: 'capoturno' } }),
  ]) {
    expect(await refused).toEqual({ error: expect.any(String) });
  }
});

test('a doc type takes its places with it, but no documents', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const category = await Category.open('Formazione obbligatoria', anna, SCHOOL);
  const first = await category.createType('Primo');
  const update = await category.createType('Ripasso', { type: 'AGGIORNAMENTO', parents: [first] });
  for (const wrong of [
    { title: ' ' },
    { expires_in: -1 },
    { type: 'ALTRO' },
    { type: 'AGGIORNAMENTO', parents: [update] },
  ]) {
    expect(await category.createType('Terzo', wrong)).toEqual({ error: expect.any(String) });
  }
  const change = (docType: DocType, field: string, value: unknown) =>
    category.ask('PATCH', `courses/${docType.id}`, [{ field, value }]);
  expect(await change(first, 'type', { type: 'AGGIORNAMENTO' })).toHaveProperty('error');
  const renamed: DocType = await change(first, 'title', { title: 'Primissimo' });
  expect((await category.find<DocType>('courses', 'Ripasso')).parents).toMatchObject([
    { title: 'Primissimo' },
  ]);

  const role = await category.ask('POST', 'mansione/course', { data: { title: 'Nuovo', courses: [first] } });
  expect(role.courses).toMatchObject([{ id: first.id, title: 'Primissimo' }]);
  const { items } = await anna.askTraining(SCHOOL, '23', 'employees?env=production&per_page=1');
  const certificate = await category.give(renamed, items[0], '2026-03-05');
  const remove = () => category.ask('DELETE', `courses/${first.id}`);
  expect(await remove()).toHaveProperty('error');
  await category.ask('DELETE', `certificates/${certificate.id}`);
  expect(await remove()).toEqual({});
  expect((await category.find<DocType>('courses', 'Ripasso')).parents).toEqual([]);
  expect((await category.find<Mansione>('mansione', 'Nuovo')).courses).toEqual([]);
});
