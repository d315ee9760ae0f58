/*
 * Checks the training endpoints of the test service for different signed-in users: rights on
 * document categories, certificates with filters, attachments and reports, registry schemas, and
 * the apps of a box. Many requests go through scope, which names the app of a box and one document
 * category. A test usually reads seed data, works out the expected result from it, then sends a
 * request and compares. Some tests change data step by step, so their calls depend on the order,
 * and the position in a seed list often decides which item is used.
 */
import type {
  Certificate,
  DocCategory,
  DocType,
  Employee,
  EmployeeSchemaView,
} from '../src/contract/training';
import { Caller, test } from './callers';
import { ALL_ROWS, trainingApp } from './category';
import { expect } from './fixtures';
import { Uploads } from './uploads';

const [SCHOOL, JOINERY, WINDOWS] = [501, 103, 2602];

/** Document categories of a box, in the order of the seed data. */
const categoriesOf = async (caller: Caller, box: number): Promise<DocCategory[]> =>
  (await caller.ask('GET', `kmxdata/category/list?${scope(box)}`)).items;

/**
 * The default of -1 names no single category. Lists accept that, but a change has to name the
 * category of the certificate: a PATCH with -1 is refused in the first test.
 */
const scope = (box: number, doc_cat_id = -1) => `${trainingApp(box)}&doc_cat_id=${doc_cat_id}`;

/**
 * The filter stands before ALL_ROWS in the query. The test of sorted pages relies on this, because
 * the per_page=20 in its filter has to take effect.
 */
const list = async (caller: Caller, box: number, filter = ''): Promise<Certificate[]> =>
  (await caller.ask('GET', `kmxdata/certificates?${scope(box)}&doc_category_id=-1&${filter}&${ALL_ROWS}`))
    .items;

const docTypes = async (caller: Caller, box: number, category: number): Promise<DocType[]> =>
  (await caller.ask('GET', `kmxdata/courses?${scope(box)}&doc_category_id=${category}`)).items;

/**
 * The fields are spread last, so they can replace the issue date. With this default, a type valid
 * for two years expires on 2028-03-05.
 */
const create = (caller: Caller, box: number, category: number, fields: object) =>
  caller.ask('POST', `kmxdata/certificates?env=production&doc_cat_id=${category}`, {
    context_id: box,
    app_uid: `app-23-${box}`,
    issued_on: '2026-03-05',
    ...fields,
  });

test('categories can be read and changed only with the right to do so, and through their own app', async ({
  signedIn,
}) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  const all = await categoriesOf(anna, JOINERY);
  expect(all.map(({ can_edit }) => can_edit)).toEqual([true, true, true]);
  // The names follow the seed order. Bruno can edit gear, can only view courses and doesn't get
  // health; Carla gets no category.
  const [gear, courses, health] = all;
  expect(await categoriesOf(bruno, JOINERY)).toEqual([gear, { ...courses, can_edit: false }]);
  expect(await categoriesOf(carla, JOINERY)).toEqual([]);

  const certificatesOf = async ({ id }: DocCategory) =>
    (await anna.ask('GET', `kmxdata/certificates?${scope(JOINERY)}&doc_category_id=${id}&${ALL_ROWS}`)).items;
  const [[mine], [readable], [hidden]] = await Promise.all(all.map(certificatesOf));
  const [elsewhere] = await list(anna, WINDOWS);
  const seen = (await list(bruno, JOINERY)).map(({ id }) => id);
  expect([mine, readable, hidden].map(({ id }) => seen.includes(id))).toEqual([true, true, false]);

  const rename = (certificate: Certificate, query: string) =>
    bruno.ask('PATCH', `kmxdata/certificates/${certificate.id}?${query}`, [{ field: 'note', value: 'Sì' }]);
  // The error tells which check refused the change. Naming courses gives the refusal to edit even
  // for a certificate from gear, because the right belongs to the named category. Naming gear
  // doesn't help with a certificate from another box. The last three keep a valid certificate and
  // category, but name a wrong app or leave the category out.
  for (const [certificate, query, error] of [
    [readable, scope(JOINERY, courses.id), 'ma non modificarla'],
    [readable, scope(JOINERY), 'non puoi accedervi'],
    [hidden, scope(JOINERY, health.id), 'non puoi accedervi'],
    [mine, scope(JOINERY, courses.id), 'ma non modificarla'],
    [elsewhere, scope(JOINERY, gear.id), 'non puoi accedervi'],
    [mine, scope(JOINERY, gear.id).replace('app-23-103', 'app-24-103'), 'Questa app'],
    [mine, scope(JOINERY, gear.id).replace('app-23-103', 'app-23-501'), 'Questa app'],
    [mine, scope(JOINERY, gear.id).replace(/&doc_cat_id.*/, ''), 'una categoria'],
  ] as const) {
    expect(await rename(certificate, query), query).toEqual({ error: expect.stringContaining(error) });
  }
  // With its own category and app, the same certificate is accepted. The employee is compared as
  // well, to show that the PATCH left that field alone.
  const { employee_id, note } = await rename(mine, scope(JOINERY, gear.id));
  expect([employee_id, note]).toEqual([mine.employee_id, 'Sì']);
});

test('creates one document for each person and type, and calculates when it expires', async ({
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const [{ id: category }, other] = await categoriesOf(anna, SCHOOL);
  const types = await docTypes(anna, SCHOOL, category);
  // An expires_in of 0 means that the type never expires. The category has to contain such a type
  // and one valid for two years.
  const [inTwo, never] = [2, 0].map((years) => types.find(({ expires_in }) => expires_in === years)!);
  const before = await list(anna, SCHOOL);
  // A person can have several certificates, so repeated ids are removed before 25 are taken.
  // Repeats would make the expected 50 wrong.
  const employees = [...new Set(before.map(({ employee_id }) => employee_id))]
    .slice(0, 25)
    .map((id) => ({ id }));

  const [foreign] = await docTypes(anna, SCHOOL, other.id);
  // Each entry replaces one part of a valid request. 2026-02-30 has the right form but is no real
  // day, and the foreign type exists, but in the other category.
  for (const wrong of [
    { courses: [foreign] },
    { courses: [] },
    { issued_on: '2026-02-30' },
    { employees: [{ id: 1 }] },
  ]) {
    expect(await create(anna, SCHOOL, category, { employees, courses: [inTwo], ...wrong })).toHaveProperty(
      'error',
    );
  }
  expect(await list(anna, SCHOOL)).toHaveLength(before.length);

  const courses = [inTwo, never];
  // The first employee is sent twice: 26 entries with two types would give 52 certificates. The
  // repeated pairs must be dropped, which leaves 50.
  const first = await create(anna, SCHOOL, category, { employees: [...employees, employees[0]], courses });
  const known = new Set(before.map(({ id }) => id));
  const created = (await list(anna, SCHOOL)).filter(({ id }) => !known.has(id));
  expect(created).toContainEqual(first);
  expect(created).toHaveLength(50);
  expect(new Set(created.map(({ employee_id, course_id }) => `${employee_id} ${course_id}`)).size).toBe(50);
  expect(new Set(created.map(({ expires_on }) => expires_on))).toEqual(new Set(['2028-03-05', '']));

  const { id } = created.find(({ course_id }) => course_id === never.id)!;
  const path = `kmxdata/certificates/${id}?${scope(SCHOOL, category)}`;
  // Both changes go in one request, and the expiry must follow from the new date and the new type
  // together: 2025-12-31 plus two years is 2027-12-31.
  const changes = [
    { field: 'issued_on', value: '2025-12-31' },
    { field: 'course_id', value: inTwo.id },
  ];
  const changed = await anna.ask('PATCH', path, changes);
  expect(changed).toMatchObject({
    issued_on: '2025-12-31',
    expires_on: '2027-12-31',
    course_title: inTwo.title,
  });
  expect(await anna.ask('PATCH', path, [])).toEqual(changed);
  await anna.ask('DELETE', path);
  expect(await anna.ask('DELETE', path)).toHaveProperty('error');
});

test('filters documents by every field, and returns sorted pages', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const everything = await list(anna, SCHOOL);
  const [sample] = everything.filter(({ shop_name }) => shop_name === 'Bergamo, via Tasso');
  const sameType = everything.filter(({ course_id }) => course_id === sample.course_id);
  // Dates written as YYYY-MM-DD sort in time order as plain text, so the comparisons below need no
  // conversion.
  const days = everything.map(({ issued_on }) => issued_on).sort();
  // The seed data must hold more than 2000 certificates for these positions. Both bounds are
  // included, so at least 1001 rows match.
  const [from, to] = [days[1000], days[2000]];
  // The value decodes to "r&d #1". Left as it is, the & would start another parameter and the #
  // would end the query.
  const department = 'profile_key_1=department&profile_value_1=r%26d%20%231';
  const ids = (rows: Certificate[]) => rows.map(({ id }) => id).sort();
  // Each filter is paired with a predicate that has to select the same rows. An empty expires_on
  // would pass a text comparison with a date, so the last predicate excludes it first. The text
  // undefined in issued_from has to act as no filter.
  for (const [filter, isWanted] of [
    [`cid=${sample.course_id},1`, (row) => sameType.includes(row)],
    [`eid=${sample.employee_id}`, (row) => row.employee_id === sample.employee_id],
    ['shop_ref_id=BG01,TRV', (row) => ['Bergamo, via Tasso', 'Treviglio'].includes(row.shop_name)],
    [`issued_from=${from}&issued_to=${to}`, ({ issued_on }) => issued_on >= from && issued_on <= to],
    [
      `expire_by=${sample.expires_on}&issued_from=undefined&`,
      (row) => row.expires_on !== '' && row.expires_on <= sample.expires_on,
    ],
  ] as [string, (row: Certificate) => boolean][]) {
    const wanted = everything.filter(isWanted);
    // Without this, a filter could pass because both lists are empty.
    expect(wanted.length, filter).toBeGreaterThan(0);
    expect(ids(await list(anna, SCHOOL, filter)), filter).toEqual(ids(wanted));
  }
  const theirs = await list(anna, SCHOOL, `shop_ref_id=BG01&${department}`);
  expect(theirs.length).toBeGreaterThan(0);
  expect(theirs.length).toBeLessThan(everything.length / 8);

  const newest = 'sort=issued_on&order=desc&per_page=20';
  const [first, second] = [
    await list(anna, SCHOOL, `${newest}&page=1`),
    await list(anna, SCHOOL, `${newest}&page=2`),
  ];
  // Two pages of 20 must give the 40 newest dates. Only dates are compared, so certificates of the
  // same day may come in either order. The copy keeps reverse from changing days.
  expect([...first, ...second].map(({ issued_on }) => issued_on)).toEqual([...days].reverse().slice(0, 40));
});

test('one upload can be opened from each of its documents, until it is removed from that document', async ({
  main,
  service,
  signedIn,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const uploads = await Uploads.of(anna, service.address);
  const headers = { Authentication: anna.user.authToken.join(',') };
  const open = async ({ id, context_id }: Certificate) =>
    (await fetch(`${main}kmxdata/certificates/${id}/file?${scope(context_id)}`, { headers })).text();
  const attach = (path: string, fields: object, box = SCHOOL) =>
    anna.ask('POST', `kmxdata/certificates/${path}/file?${scope(box)}`, fields);
  // The path contains the ids of the user and the box. The refusals at the end of the test depend
  // on these parts.
  const upload = async (box: number, extension: string, content: string) => {
    const file_path = `cognito/kmxdata/${anna.user.id}/${box}/certificate_7_1767225600${extension}`;
    await uploads.send('PUT', file_path, '', { body: content });
    return { file_path, file_name: `Attestato${extension}`, is_url_attachment: false };
  };

  const certificates = (await list(anna, SCHOOL)).slice(0, 20);
  const [first, second] = certificates;
  const link = { file_path: 'https://attestati.example/7', file_name: 'N/A', is_url_attachment: true };
  expect(await attach(`${first.id}`, link)).toEqual({ url: link.file_path, upload_type: 'external_link' });
  expect(await attach(`${first.id}`, { ...link, file_path: 'javascript:alert(1)' })).toHaveProperty('error');

  const scan = await upload(SCHOOL, '.pdf', 'for all of them');
  // To attach one upload to several certificates, the word false takes the place of the id in the
  // path, and the body names the certificates. The reply has 20 items, as many as were sent.
  expect(await attach('false', { ...scan, certificates, type: 'multiple' })).toHaveLength(20);
  const contents = await Promise.all(certificates.map(open));
  expect(new Set(contents)).toEqual(new Set(['for all of them']));
  // Reads the first certificate again by its person and type. It had an external link until now,
  // which the upload must have replaced.
  const [listed] = await list(
    anna,
    SCHOOL,
    `eid=${first.employee_id}&cid=${first.course_id}&sort=id&order=asc`,
  );
  expect(listed.upload_type).not.toBe('external_link');
  expect(await anna.ask('DELETE', `kmxdata/certificates/${first.id}/file?${scope(SCHOOL)}`)).toEqual({
    url: '',
  });
  expect([await open(first), await open(second)]).toEqual([
    expect.stringContaining('error'),
    'for all of them',
  ]);

  // Files of other users and files uploaded for another box are refused.
  const { file_path } = await upload(WINDOWS, '.LAZ', 'points');
  expect(await attach(`${first.id}`, { ...scan, file_path })).toHaveProperty('error');
  const theirs = file_path.replace(`/${anna.user.id}/`, `/${bruno.user.id}/`);
  expect(await attach(`${first.id}`, { ...scan, file_path: theirs })).toHaveProperty('error');

  // The same .LAZ file is accepted in the box it was uploaded for. The certificate had no
  // forge_status before, so READY shows the effect of attaching it.
  const [window] = (await list(anna, WINDOWS)).filter(({ forge_status }) => !forge_status);
  await attach(`${window.id}`, { file_path, file_name: 'Scansione.LAZ' }, WINDOWS);
  const after = await list(anna, WINDOWS, `eid=${window.employee_id}`);
  expect(after.find(({ id }) => id === window.id)).toMatchObject({ forge_status: 'READY' });
});

test('a file of the box attached to a document stays readable after it is deleted from the box', async ({
  main,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const headers = { Authentication: anna.user.authToken.join(',') };
  const [certificate] = await list(anna, SCHOOL);
  const path = `kmxdata/certificates/${certificate.id}/file?${scope(SCHOOL)}`;
  const attach = async (box: number) => {
    // This file already belongs to the box and isn't uploaded here. Its address is cut at "?t=",
    // and only the part before that is sent.
    const [file] = await anna.ask('POST', 'doc/updateDoc', { action: 'get', objid: box });
    const [file_path] = file.content.split('?t=');
    const fields = { file_path, file_name: file.filename, upload_type: 'RIDIRER' };
    return { file, reply: await anna.ask('POST', path, fields) };
  };
  expect((await attach(510)).reply).toHaveProperty('error');
  const { file, reply } = await attach(SCHOOL);
  expect(reply.upload_type).toBe('RIDIRER');
  // The content has to be read before the file is deleted. The check for %PDF prevents two equal
  // error replies from passing the comparison at the end.
  const original = await (await fetch(file.content, { headers })).text();
  expect(original).toContain('%PDF');
  await anna.ask('POST', 'doc/updateDoc', { action: 'delete-file', msgid: file.id });
  expect(await (await fetch(main + path, { headers })).text()).toBe(original);
});

test('a report contains all matches regardless of the page size, and can be opened without a session', async ({
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { id } = (await categoriesOf(anna, SCHOOL)).find(
    ({ title }) => title === 'Antincendio ed emergenze',
  )!;
  for (const [format, type] of [
    ['csv', 'text/csv'],
    ['pdf', 'application/pdf'],
  ]) {
    // This text hides the list function inside the loop. Its page of 200 rows must not limit the
    // report.
    const list = 'sort=issued_on&order=asc&page=1&per_page=200';
    const asked = `${scope(SCHOOL)}&doc_category_id=${id}&${list}&download_report=YES&Authentication=any`;
    const { url } = await anna.ask('GET', `kmxdata/certificates/download/${format}?${asked}`);
    const reply = await fetch(url);
    expect(reply.headers.get('content-type')).toContain(type);
    const text = await reply.text();
    // Counting dates works for both formats without parsing them. A report cut at 200 rows would
    // need more than five dates in a row to pass.
    expect(text.match(/\d{4}-\d\d-\d\d/g)!.length).toBeGreaterThan(1000);
    // The 1001 lines are the header and 1000 certificates. A line break after the last row would
    // add an empty item.
    if (format === 'csv') {
      // The first line is the header.
      expect(text.split('\r\n')).toHaveLength(1001);
    }
  }
});

test('describes how each registry is displayed and edited', async ({ signedIn }) => {
  const [anna, davide] = await Promise.all(['anna', 'davide'].map(signedIn));
  for (const [caller, box, type, known] of [
    [anna, SCHOOL, 'EMPLOYEE', 'tax_code'],
    [anna, JOINERY, 'EMPLOYEE', 'tax_code'],
    [davide, 2802, 'EMPLOYEE', 'tax_code'],
    [anna, WINDOWS, 'ARTPIECE', 'id'],
    [anna, 702, 'PROJECT', 'id'],
  ] as const) {
    const view: EmployeeSchemaView = await caller.ask(
      'GET',
      `kmxdata/schema/employee/list-view?${trainingApp(box)}`,
    );
    expect(view.registryType).toBe(type);
    const { users, contact_types } = view.newEmployeeSchema;
    // The form has the field that identifies a saved item.
    expect(users.map(({ key }) => key)).toContain(known);
    // Each column of the list needs a form field with the same model, but the form may have
    // further fields.
    expect(users.map(({ model }) => model)).toEqual(expect.arrayContaining(view.listCol));
    // The number of contact types depends on a module: two with it, none without.
    expect(contact_types.value).toHaveLength(view.modules.includes('contract_types') ? 2 : 0);
    expect(view.module_schema?.mansione.map(({ key }) => key)).toContain('sheet');
    expect(view.registryView.it.create_new_registry.lable).not.toBe('');
  }
});

test('an app can request only people and shops of its own box', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const ask = (box: number, path: string, app = '23') => anna.askTraining(box, app, path);
  const search = 'employees?env=production&sort=last_name&order=asc&search_in=employees&open_search=';
  // The search has two words, "ros" and "al". Both must occur in the full name, in either order,
  // as the two lookaheads below check. total_count also counts matches outside the page of three.
  const { items, total_count } = await ask(2802, `${search}ros%20al&per_page=3&page=1`);
  expect(items).toHaveLength(3);
  expect(total_count).toBeGreaterThan(3);
  for (const { first_name, last_name } of items as Employee[]) {
    expect(`${last_name} ${first_name}`.toLowerCase()).toMatch(/(?=.*ros)(?=.*al)/);
  }
  // The text undefined counts as no search, so all 5000 employees match.
  expect(await ask(2802, `${search}undefined`)).toMatchObject({ total_count: 5000 });
  expect((await ask(SCHOOL, 'shops?env=production')).items).toContainEqual(
    expect.objectContaining({ ref_id: 'BG01', title: 'Bergamo, via Tasso' }),
  );
  expect((await ask(JOINERY, 'shops?env=production')).items).toEqual([]);
  // App 24 is of another kind, and may not request shops.
  expect(await ask(JOINERY, 'shops?env=production', '24')).toHaveProperty('error');
});

test('a group can view or edit a category as soon as it has the right', async ({ signedIn }) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const { id } = (await categoriesOf(anna, JOINERY)).find(({ title }) => title === 'Sorveglianza sanitaria')!;
  const { groups } = await anna.ask('GET', `kmxdata/${JOINERY}/groups`);
  const [, members] = groups as { id: number; name: string }[];
  const path = 'kmxdata/kelto/setting/groups';
  const right = (acl_type: string) => ({
    context_id: `${JOINERY}`,
    group_id: `${members.id}`,
    doc_category_id: `${id}`,
    app_uid: `app-23-${JOINERY}`,
    acl_type,
  });
  const give = (fields: object, caller = anna) => caller.ask('POST', path, fields);
  const takeBack = (acl_type: string) =>
    anna.ask('DELETE', `${path}?${new URLSearchParams(right(acl_type))}`);
  const holders = async (acl_type: string) =>
    (await anna.ask('GET', `${path}/${JOINERY}/${id}?app_uid=app-23-${JOINERY}&acl_type=${acl_type}`)).map(
      (group: { name: string }) => group.name,
    );
  // Gives undefined while Bruno's list lacks the category, false if he can only view it, and true
  // if he can edit it.
  const offered = async () =>
    (await categoriesOf(bruno, JOINERY)).find((category) => category.id === id)?.can_edit;

  expect(await offered()).toBeUndefined();
  // Each entry spoils one field of a valid request. Lists accept -1 as a category, but a right
  // can't be given for it.
  for (const wrong of [
    { group_id: 5011 },
    { doc_category_id: 1 },
    { doc_category_id: -1 },
    { app_uid: 'app-23-501' },
    { acl_type: 'OWN' },
  ]) {
    expect(await give({ ...right('VIEW'), ...wrong }), JSON.stringify(wrong)).toHaveProperty('error');
  }
  expect(await give(right('VIEW'), bruno)).toHaveProperty('error');
  expect(await offered()).toBeUndefined();

  await give(right('VIEW'));
  expect(await offered()).toBe(false);
  await takeBack('VIEW');
  expect(await offered()).toBeUndefined();

  await give(right('MODIFY'));
  // A right given twice is stored once, so the group appears once among the holders. MODIFY lets
  // Bruno view the category without making the group a holder of VIEW.
  await give(right('MODIFY'));
  expect(await offered()).toBe(true);
  expect([await holders('VIEW'), await holders('MODIFY')]).toEqual([[], [members.name]]);
  // VIEW is added beside MODIFY. Taking MODIFY back therefore leaves the group able to view,
  // instead of without access.
  await give(right('VIEW'));
  await takeBack('MODIFY');
  expect(await offered()).toBe(false);
});

test('users who may edit the box can read the API log and choose the app for 3D models', async ({
  signedIn,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  // Page 3 with 50 rows skips the first 100 entries, so the length check below holds for totals
  // from 101 to 150.
  const log = (box: number, caller = anna) =>
    caller.ask('GET', `kmxdata/courses-api-log?${scope(box)}&sort=id&order=desc&page=3&per_page=50`);
  const { error_log } = await log(SCHOOL);
  expect(error_log.total).toBeGreaterThan(100);
  expect(error_log.items).toHaveLength(error_log.total - 100);
  expect(await log(JOINERY)).toEqual({ error_log: { total: 0, items: [] } });
  expect(await log(SCHOOL, bruno)).toHaveProperty('error');
  const { items } = await anna.askTraining(SCHOOL, '23', 'employees?env=production');
  const known = new Set(
    (items as Employee[]).map(({ first_name, last_name }) => `${first_name} ${last_name}`),
  );
  const named: Employee[] = error_log.items.flatMap(
    (entry: { json_output: Employee[] }) => entry.json_output,
  );
  // Names in the log must not belong to employees of the box. A failure prints those that do.
  expect(named.filter(({ first_name, last_name }) => known.has(`${first_name} ${last_name}`))).toEqual([]);

  const apps = (method: string, box: number, more = '') =>
    anna.ask(method, `message/my/pbi-apps?app_type=FORGE-AD&${scope(box)}${more}`);
  const { default_app, apps: choices } = await apps('GET', WINDOWS);
  const other = choices.find(({ id }: { id: number }) => id !== default_app.id);
  expect(await apps('PUT', WINDOWS, '&user_connector_app_id=99&reset_all=NO')).toHaveProperty('error');
  // The reply to PUT has only the new default. The GET after it shows that the choice was stored
  // and the list is unchanged.
  expect(await apps('PUT', WINDOWS, `&user_connector_app_id=${other.id}&reset_all=NO`)).toEqual({
    default_app: other,
  });
  expect(await apps('GET', WINDOWS)).toEqual({ default_app: other, apps: choices });
  expect(await apps('GET', SCHOOL)).toEqual({});
});
