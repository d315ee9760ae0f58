import type { Box } from '../src/contract/boxes';
import type {
  Certificate,
  Designation,
  DocCategory,
  DocType,
  Employee,
  EmployeeSchemaView,
  Mansione,
} from '../src/contract/training';
import { Caller, test } from './callers';
import { expect } from './fixtures';

const app = { context_id: 501, app_uid: 'app-23-501' };
const APP = `env=production&context_id=${app.context_id}&app_uid=${app.app_uid}`;

/** Somebody at work in one category of "Corso antincendio". */
class Category {
  private constructor(
    private readonly caller: Caller,
    private readonly training: string,
    readonly id: number,
  ) {}

  static async open(title: string, caller: Caller, service: { address: string }): Promise<Category> {
    const { items } = await caller.ask('GET', `kmxdata/category/list?${APP}`);
    const { id } = (items as DocCategory[]).find((category) => category.title === title)!;
    return new Category(caller, `${service.address}/training/`, id);
  }

  ask(method: string, path: string, body?: object) {
    const query = `${APP}&doc_cat_id=${this.id}&doc_category_id=${this.id}`;
    return this.caller.ask(method, `kmxdata/${path}?${query}`, body);
  }

  async find<Row extends { title: string }>(path: string, title: string): Promise<Row> {
    const { items } = await this.ask('GET', path);
    return items.find((row: Row) => row.title === title);
  }

  createType(title: string, fields: object = {}): Promise<DocType> {
    const docType = { title, type: 'PRIMO CORSO', expires_in: 1, required_by_law: 0 };
    return this.ask('POST', 'courses', { ...docType, ...fields, ...app, document_category_id: this.id });
  }

  give(docType: DocType, employee: Employee, issued_on: string): Promise<Certificate> {
    return this.ask('POST', 'certificates', { ...app, issued_on, employees: [employee], courses: [docType] });
  }

  /** As the app itself does, which has a token of its own. */
  async askApp(path: string) {
    const box: Box = await this.caller.ask('POST', 'place/update', { action: 'get-this', objid: 501 });
    const { token, app_uid } = box.extra_apps.find(({ fid }) => fid === '23')!;
    const headers = { Authorization: `Bearer ${token}`, app_uid };
    return (await fetch(`${this.training}${path}`, { headers })).json();
  }

  async reportToken(): Promise<string> {
    return (await this.ask('GET', 'courses')).access_token_download;
  }

  async report({ id }: DocType, token: string): Promise<string> {
    const wanted = `search_course_to_do_course_id=${id}&doc_category_id=${this.id}&open_search=undefined`;
    const asking = `access_token_for_download=${token}&app_uid_for_download=${app.app_uid}`;
    return (await fetch(`${this.training}report/by-user/5?${APP}&${wanted}&${asking}`)).text();
  }

  /** By their tax codes. The counter says the same as the report. */
  async stillNeeding(docType: DocType): Promise<string[]> {
    const [, ...lines] = (await this.report(docType, await this.reportToken())).split('\r\n');
    const counter = await this.askApp(`courses-todo?${APP}&course_id=${docType.id}&type=PRIMO CORSO`);
    expect(counter).toEqual({ course_todo: lines.length });
    return lines.map((line) => line.split('";"')[2]).sort();
  }
}

test('who still needs a document follows from roles, attributes and documents', async ({
  service,
  signedIn,
}) => {
  const category = await Category.open('Formazione obbligatoria', await signedIn('anna'), service);
  const first = await category.createType('Cambio turno');
  expect(await category.stillNeeding(first)).toEqual([]);

  const role = await category.find<Mansione>('mansione', 'Capoturno');
  const data = { ...role, courses: [...role.courses, first] };
  await category.ask('PUT', `mansione/course/${role.id}`, { data });
  const { items } = await category.askApp(`employees?env=production&open_search_type_value=${role.id}`);
  const twelve: Employee[] = items;
  expect(twelve).toHaveLength(12);
  const allBut = (...others: Employee[]) =>
    twelve
      .filter((one) => !others.includes(one))
      .map(({ tax_code }) => tax_code)
      .sort();
  expect(await category.stillNeeding(first)).toEqual(allBut());

  const [has, had, exempted] = twelve;
  const today = new Date().toISOString().slice(0, 10);
  await category.give(first, has, today);
  await category.give(first, had, '2001-03-05');
  // As long as there is no update, what ran out is needed anew.
  expect(await category.stillNeeding(first)).toEqual(allBut(has));
  const update = await category.createType('Cambio turno, ripasso', {
    type: 'AGGIORNAMENTO',
    parents: [first],
  });
  expect(await category.stillNeeding(first)).toEqual(allBut(has, had));
  expect(await category.stillNeeding(update)).toEqual([had.tax_code]);
  await category.give(update, had, today);
  expect(await category.stillNeeding(update)).toEqual([]);

  const attribute = { title: 'Solo di giorno', employees: [exempted], exclude_courses: [first] };
  await category.ask('POST', 'designation/course', { data: attribute });
  expect(await category.stillNeeding(first)).toEqual(allBut(has, had, exempted));
});

test('the token of the list opens reports of what its reader may see, and nothing else', async ({
  main,
  service,
  signedIn,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const hidden = await Category.open('Macchine e attrezzature', anna, service);
  const shared = await Category.open('Antincendio ed emergenze', bruno, service);
  const token = await shared.reportToken();
  const [defibrillator, crane] = [
    await shared.find<DocType>('courses', 'Uso del defibrillatore'),
    await hidden.find<DocType>('courses', 'Gru a torre'),
  ];
  expect(await shared.report(defibrillator, token)).toContain('"Codice fiscale"');
  expect(await hidden.report(crane, await hidden.reportToken())).toContain('"Codice fiscale"');
  for (const refused of [
    hidden.report(crane, token),
    shared.report(crane, token),
    shared.report(defibrillator, ''),
  ]) {
    expect(JSON.parse(await refused)).toEqual({ error: expect.any(String) });
  }
  const asPerson = { Authentication: `${token},${bruno.user.uid}` };
  const asApp = { Authorization: `Bearer ${token}`, app_uid: app.app_uid };
  expect((await fetch(`${main}kmxdata/courses?${APP}`, { headers: asPerson })).status).toBe(401);
  expect((await fetch(`${service.address}/training/employees`, { headers: asApp })).status).toBe(401);
});

test('roles and attributes keep whatever a change doesn’t tell, also in other categories', async ({
  service,
  signedIn,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const [category, other] = [
    await Category.open('Formazione obbligatoria', anna, service),
    await Category.open('Antincendio ed emergenze', anna, service),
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

  const readable = await Category.open('Formazione obbligatoria', bruno, service);
  for (const refused of [
    readable.ask('PUT', path, { data: { title } }),
    readable.ask('PUT', `mansione/course/${role.id}`, { data: role }),
    category.ask('PUT', `mansione/course/${role.id}`, { data: inOther }),
    category.ask('POST', 'mansione/course', { data: { title: 'capoturno' } }),
  ]) {
    expect(await refused).toEqual({ error: expect.any(String) });
  }
});

test('a doc type takes its places with it, but no documents', async ({ service, signedIn }) => {
  const category = await Category.open('Formazione obbligatoria', await signedIn('anna'), service);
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
  const { items } = await category.askApp('employees?env=production&per_page=1');
  const certificate = await category.give(renamed, items[0], '2026-03-05');
  const remove = () => category.ask('DELETE', `courses/${first.id}`);
  expect(await remove()).toHaveProperty('error');
  await category.ask('DELETE', `certificates/${certificate.id}`);
  expect(await remove()).toEqual({});
  expect((await category.find<DocType>('courses', 'Ripasso')).parents).toEqual([]);
  expect((await category.find<Mansione>('mansione', 'Nuovo')).courses).toEqual([]);
});
