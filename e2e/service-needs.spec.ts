/*
 * Checks who needs which document in a training school, and that each view of this gives the same
 * answer. A Category, opened by a caller for the box SCHOOL, sends the requests, and its scope is
 * added to addresses that are built by hand. Needs arise from roles and attributes and end with a
 * valid document, so the tests create types, link them to people, issue documents and compare the
 * figures after each step. The report is fetched outside the callers' sessions, with a token that
 * comes along with a list.
 */
import type {
  Designation,
  DocType,
  Employee,
  EmployeeSchemaView,
  EmployeeStatsDetail,
  EmployeeStatsReply,
  KeltoGlobalRow,
  Mansione,
  ShopCoverageRow,
} from '../src/contract/training';
import { test } from './callers';
import { ALL_ROWS, Category } from './category';
import { dayFromNow } from './factory-days';
import { Service, expect } from './fixtures';

/** Id of the box "Corso antincendio". */
const SCHOOL = 501;

/** Order of the statistics and of their report. */
const SORTED = 'sort=user_name&order=asc';

/**
 * The token is a by-product of reading a list, so it stands for the caller who opened this
 * category.
 */
const reportToken = async (category: Category): Promise<string> =>
  (await category.ask('GET', 'courses')).access_token_download;

/** Report of the people who need a document of this type. The token alone gives access to it. */
async function report(
  { address }: Service,
  category: Category,
  { id }: DocType,
  token: string,
): Promise<string> {
  const wanted = `search_course_to_do_course_id=${id}&open_search=undefined`;
  // The page is the word asc here, not a number, and the report isn't divided into pages.
  const asking = `sort=id&order=asc&page=asc&access_token_for_download=${token}&app_uid_for_download=app-23-${SCHOOL}`;
  // A plain fetch without headers, so the token in the query is all that identifies the user. A
  // refusal arrives as JSON in the same text, which the caller has to parse.
  return (await fetch(`${address}/training/report/by-user/5?${category.scope}&${wanted}&${asking}`)).text();
}

test('roles, attributes and existing documents determine who needs a document', async ({
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const category = await Category.open('Formazione obbligatoria', anna, SCHOOL);
  /** Tax codes of the people who need a document of this type. Also checks that the counter agrees with the report. */
  const stillNeeding = async (docType: DocType) => {
    // The first line holds the headings and is dropped. A report without people is just that line,
    // which leaves an empty list and a count of 0.
    const [, ...lines] = (await report(service, category, docType, await reportToken(category))).split(
      '\r\n',
    );
    const wanted = `${category.scope}&course_id=${docType.id}&type=PRIMO CORSO`;
    expect(await anna.askTraining(SCHOOL, '23', `courses-todo?${wanted}`)).toEqual({
      course_todo: lines.length,
    });
    // The cells are quoted and joined by semicolons, so splitting at the quotes between them gives
    // the third cell without its quotes. Sorting makes the result comparable with allBut.
    return lines.map((line) => line.split('";"')[2]).sort();
  };
  const first = await category.createType('Cambio turno');
  // Nobody needs a type that no role or attribute contains yet.
  expect(await stillNeeding(first)).toEqual([]);

  const role = await category.find<Required<Mansione>>('mansione', 'Capoturno');
  // The courses sent replace those of the role, so the existing ones have to be repeated.
  const data = { ...role, courses: [...role.courses, first] };
  await category.ask('PUT', `mansione/course/${role.id}`, { data });
  const { items } = await anna.askTraining(
    SCHOOL,
    '23',
    `employees?env=production&open_search_type_value=${role.id}`,
  );
  const twelve: Employee[] = items;
  expect(twelve).toHaveLength(12);
  // Compares by identity, so the exceptions must be elements of twelve and not copies with the
  // same data.
  const allBut = (...others: Employee[]) =>
    twelve
      .filter((one) => !others.includes(one))
      .map(({ tax_code }) => tax_code)
      .sort();
  expect(await stillNeeding(first)).toEqual(allBut());

  const [holder, formerHolder, exempted] = twelve;
  const today = dayFromNow(0);
  await category.give(first, holder, today);
  await category.give(first, formerHolder, '2001-03-05');
  // An expired document has to be issued anew as long as there is no type for updates.
  expect(await stillNeeding(first)).toEqual(allBut(holder));
  // From now on the former holder needs the update instead of the first document, so he moves from
  // one list to the other.
  const update = await category.createType('Cambio turno, ripasso', {
    type: 'AGGIORNAMENTO',
    parents: [first],
  });
  expect(await stillNeeding(first)).toEqual(allBut(holder, formerHolder));
  expect(await stillNeeding(update)).toEqual([formerHolder.tax_code]);
  await category.give(update, formerHolder, today);
  expect(await stillNeeding(update)).toEqual([]);

  // The attribute excludes the first document and adds the update, both for the same person, to
  // show that the exclusion wins over the role.
  const attribute = {
    title: 'Formati altrove',
    employees: [exempted],
    courses: [update],
    exclude_courses: [first],
  };
  await category.ask('POST', 'designation/course', { data: attribute });
  expect(await stillNeeding(first)).toEqual(allBut(holder, formerHolder, exempted));
  // A person who doesn't need the first document needs its update.
  expect(await stillNeeding(update)).toEqual([exempted.tax_code]);
});

test('list, person, counter, shop and report agree on who lacks a document', async ({
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const category = await Category.open('Formazione obbligatoria', anna, SCHOOL);
  const { scope } = category;
  // Alice belongs to the shop of this box, whose figures are compared as well.
  const { items } = await anna.askTraining(
    SCHOOL,
    '23',
    'employees?env=production&open_search=Agazzi%20Alice',
  );
  const [{ id }]: Employee[] = items;
  const docType = await category.createType('Patente nautica');
  // Only this one person needs the new type, which is why each figure below can only be 1 or 0.
  const data = { title: 'Chi va in barca', employees: [{ id }], courses: [docType] };
  await category.ask('POST', 'designation/course', { data });

  /** How many people lack the document according to each of these requests. */
  const counts = async () => {
    const search = `search_course_to_do=coursetodonew&search_course_to_do_course_id=${docType.id}`;
    const list: EmployeeStatsReply = await anna.ask(
      'GET',
      `kmxdata/report/by-user?${scope}&${search}&${ALL_ROWS}`,
    );
    const person: EmployeeStatsDetail = await category.ask('GET', `single-report/by-user/${id}`);
    const counter = `courses-todo?${scope}&course_id=${docType.id}&type=PRIMO CORSO`;
    const shop = await category.list<ShopCoverageRow>(`${SCHOOL}/shop-coverage`);
    // Uses the token that came with the list just read, as a user of that page would.
    const [, ...lines] = (await report(service, category, docType, list.access_token_download!)).split(
      '\r\n',
    );
    return {
      list: list.total,
      person: person.remaining_courses!.filter((one) => one.id === docType.id).length,
      counter: (await anna.askTraining(SCHOOL, '23', counter)).course_todo,
      shop: 1 - shop.find((row) => row.id === docType.id)!.actual_coverage_count,
      sheet: lines.length,
    };
  };
  const all = (count: number) => ({ list: count, person: count, counter: count, shop: count, sheet: count });
  // Also shows that the figures start at 1, without which the 0 after issuing the document would
  // prove nothing.
  expect(await counts()).toEqual(all(1));

  const certificate = await category.give(docType, { id }, dayFromNow(0));
  expect(await counts()).toEqual(all(0));

  // The document is valid for a year, so with this date of issue it expired yesterday.
  const day = new Date(dayFromNow(-1));
  // The UTC methods match toISOString below, so the local time zone can't shift the day.
  day.setUTCFullYear(day.getUTCFullYear() - 1);
  const value = day.toISOString().slice(0, 10);
  // Changes only the date of issue, and the need must return in all five places.
  await category.ask('PATCH', `certificates/${certificate.id}`, [{ field: 'issued_on', value }]);
  expect(await counts()).toEqual(all(1));
  const everywhere: { data: KeltoGlobalRow[] } = await category.ask('GET', 'report/global');
  expect(everywhere.data).toContainEqual(
    expect.objectContaining({ id: certificate.id, type: 'Persone', doc_type_title: 'Patente nautica' }),
  );
});

test('the downloaded report contains the rows of all pages, in the same order', async ({
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { scope } = await Category.open('Antincendio ed emergenze', anna, SCHOOL);
  // The second search adds a text with an encoded space, so the report has to understand the same
  // filters as the list.
  for (const search of ['search_contact_type_value=1', 'open_search=ro%20al&search_contact_type_value=2']) {
    const page = (number: number): Promise<EmployeeStatsReply> =>
      anna.ask('GET', `kmxdata/report/by-user?${scope}&${search}&${SORTED}&per_page=7&page=${number}`);
    const [one, two, three] = await Promise.all([1, 2, 3].map(page));
    const rows = [one, two, three].flatMap(({ data }) => data);
    // More rows than fit on one page of 7, or the order across pages would not be tested.
    expect(rows.length).toBeGreaterThan(7);
    const asking = `access_token_for_download=${one.access_token_download}&app_uid_for_download=app-23-${SCHOOL}`;
    const sheet = await fetch(
      `${service.address}/training/report/by-user/5?${scope}&${search}&${SORTED}&${asking}&per_page=50&page=asc`,
    );
    // Removes the quotes and the line of headings, after which a line can be split at its
    // semicolons.
    const [, ...lines] = (await sheet.text()).replaceAll('"', '').split('\r\n');
    expect(lines).toHaveLength(one.total!);
    // The first two cells and the last one hold the names and the number of missing documents.
    // Only as many lines are compared as the three pages have, which is 21 at most, while the line
    // above checks the length of the whole report.
    expect(
      lines.slice(0, rows.length).map((line) => [...line.split(';').slice(0, 2), line.split(';').at(-1)]),
    ).toEqual(rows.map((row) => [row.last_name, row.first_name, String(row.remaining_courses)]));
  }
});

test('the token of a list opens only reports that its user may see', async ({ main, service, signedIn }) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const hidden = await Category.open('Macchine e attrezzature', anna, SCHOOL);
  const shared = await Category.open('Antincendio ed emergenze', bruno, SCHOOL);
  // Comes from bruno's list, so it must not open more than bruno may see.
  const token = await reportToken(shared);
  const [defibrillator, crane] = [
    await shared.find<DocType>('courses', 'Uso del defibrillatore'),
    await hidden.find<DocType>('courses', 'Gru a torre'),
  ];
  expect(await report(service, shared, defibrillator, token)).toContain('"Codice fiscale"');
  // Anna's own token opens this report, so the refusal below is due to the token and not to the
  // type.
  expect(await report(service, hidden, crane, await reportToken(hidden))).toContain('"Codice fiscale"');
  // A category hidden from bruno, a type of that category asked for through one he may see, and no
  // token at all.
  for (const refused of [
    report(service, hidden, crane, token),
    report(service, shared, crane, token),
    report(service, shared, defibrillator, ''),
  ]) {
    expect(JSON.parse(await refused)).toEqual({ error: expect.any(String) });
  }
  // The token is meant for downloads only. Sent in place of the credentials of a person or of an
  // app, it must be rejected by both services.
  const asPerson = { Authentication: `${token},${bruno.user.uid}` };
  const asApp = { Authorization: `Bearer ${token}`, app_uid: `app-23-${SCHOOL}` };
  expect((await fetch(`${main}kmxdata/courses?${shared.scope}`, { headers: asPerson })).status).toBe(401);
  expect((await fetch(`${service.address}/training/employees`, { headers: asApp })).status).toBe(401);
});

test("changing roles and attributes keeps the fields that aren't sent, also in other categories", async ({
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
  // Only the title is sent. The other fields, among them the 40 people, must come back unchanged.
  expect(await category.ask('PUT', path, { data: { title } })).toEqual({ ...before, title });
  // The list of employees names the attributes too, so the new title must reach it.
  const view: EmployeeSchemaView = await category.ask('GET', 'schema/employee/list-view');
  expect(view.listDesignation).toContainEqual({ id: before.id, title });

  const role = await category.find<Required<Mansione>>('mansione', 'Capoturno');
  // The role has the same title in both categories but its own courses in each. They must not be
  // empty here, or emptying the others below would prove nothing.
  const inOther = await other.find<Required<Mansione>>('mansione', 'Capoturno');
  expect(inOther.courses).not.toEqual([]);
  const emptied = { ...role, courses: [] };
  expect(await category.ask('PUT', `mansione/course/${role.id}`, { data: emptied })).toEqual(emptied);
  expect(await other.find('mansione', 'Capoturno')).toEqual(inOther);

  const readable = await Category.open('Formazione obbligatoria', bruno, SCHOOL);
  // Bruno can open the category but not change it. The other two are sent by anna and fail for
  // their content: a role of another category, and a title that differs from an existing one only
  // in its capital letter.
  for (const refused of [
    readable.ask('PUT', path, { data: { title } }),
    readable.ask('PUT', `mansione/course/${role.id}`, { data: role }),
    category.ask('PUT', `mansione/course/${role.id}`, { data: inOther }),
    category.ask('POST', 'mansione/course', { data: { title: 'capoturno' } }),
  ]) {
    expect(await refused).toEqual({ error: expect.any(String) });
  }
});

test("a document type can't be deleted while documents of it exist, and disappears from roles and updates", async ({
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const category = await Category.open('Formazione obbligatoria', anna, SCHOOL);
  const first = await category.createType('Primo');
  const update = await category.createType('Ripasso', { type: 'AGGIORNAMENTO', parents: [first] });
  // A blank title, a negative duration, an unknown type, and an update whose parent is itself an
  // update.
  for (const wrong of [
    { title: ' ' },
    { expires_in: -1 },
    { type: 'ALTRO' },
    { type: 'AGGIORNAMENTO', parents: [update] },
  ]) {
    expect(await category.createType('Terzo', wrong)).toEqual({ error: expect.any(String) });
  }
  // The value is an object that repeats the name of the field, unlike the plain date sent for a
  // certificate elsewhere.
  const change = (docType: DocType, field: string, value: unknown) =>
    category.ask('PATCH', `courses/${docType.id}`, [{ field, value }]);
  expect(await change(first, 'type', { type: 'AGGIORNAMENTO' })).toHaveProperty('error');
  expect(await change(first, 'title', { title: 'Primissimo' })).toHaveProperty('title', 'Primissimo');
  // The update was created with the old title of its parent, so the new one shows that parents are
  // looked up and not kept as copies.
  expect((await category.find<DocType>('courses', 'Ripasso')).parents).toMatchObject([
    { title: 'Primissimo' },
  ]);

  // The object sent still has the title Primo. The answer with the new title shows that only its
  // id counts.
  const role = await category.ask('POST', 'mansione/course', { data: { title: 'Nuovo', courses: [first] } });
  expect(role.courses).toMatchObject([{ id: first.id, title: 'Primissimo' }]);
  const { items } = await anna.askTraining(SCHOOL, '23', 'employees?env=production&per_page=1');
  const certificate = await category.give(first, items[0], '2026-03-05');
  // Called twice with the same request: it must fail while the certificate exists and succeed once
  // that is deleted.
  const remove = () => category.ask('DELETE', `courses/${first.id}`);
  expect(await remove()).toHaveProperty('error');
  await category.ask('DELETE', `certificates/${certificate.id}`);
  expect(await remove()).toEqual({});
  // The update and the role stay, but neither may still refer to the deleted type.
  expect((await category.find<DocType>('courses', 'Ripasso')).parents).toEqual([]);
  expect((await category.find<Required<Mansione>>('mansione', 'Nuovo')).courses).toEqual([]);
});
