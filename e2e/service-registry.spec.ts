/*
 * Checks the registries of the "Records" app: editing single items, choosing groups, and importing
 * sheets of people, works, projects, roles and group members. An import has two stages. `extract`
 * uploads a sheet and returns a summary of the changes, and only a confirmation applies them, so
 * the tests read the registry before, between and after. `RecordsApp` ties a user to a box, which
 * makes it easy to repeat a request with another user or box and see it refused. Expected results
 * are computed from the summary and the earlier state.
 */
import type {
  Employee,
  EmployeeSchemaView,
  ImportResult,
  ItemsExtract,
  KmxGroupSetting,
  RolesExtract,
} from '../src/contract/training';
import { Caller, test } from './callers';
import { trainingApp } from './category';
import { Service, expect } from './fixtures';
import { Uploads } from './uploads';

/**
 * The boxes hold different kinds of registry: employees for the first two, works of art for
 * `WINDOWS` and projects for `BUILDING`.
 */
const [SCHOOL, DRIVERS, WINDOWS, BUILDING] = [501, 2802, 2602, 702];

const scope = (box: number) => trainingApp(box, '22');

const viewOf = (caller: Caller, box: number): Promise<EmployeeSchemaView> =>
  caller.ask('GET', `kmxdata/schema/employee/list-view?${scope(box)}`);

/**
 * Turns a plain object into the lists of key and value that the service expects. Fields left out
 * of `values` aren't sent at all, and a refusal is returned as an answer with `error`.
 */
const save = (
  caller: Caller,
  box: number,
  action: 'CREATE' | 'EDIT',
  values: object,
  contracts: string[] = [],
) =>
  caller.ask('POST', 'kmxdata/employee?env=production', {
    new_user: Object.entries(values).map(([key, value]) => ({ key, value })),
    contract_type: contracts.map((key) => ({ key, value: 1 })),
    app_uid: `app-22-${box}`,
    context_id: box,
    action,
  });

/** Sends a user's requests for the "Records" app of a box. */
class RecordsApp {
  constructor(
    private readonly caller: Caller,
    private readonly box: number,
    private readonly service: Service,
  ) {}

  ask(path: string, data?: object) {
    return this.caller.askTraining(this.box, '22', path, data);
  }

  /**
   * The filter goes into the query as it is, so callers must encode it themselves, as in
   * `senza%20titolo`.
   */
  async find(filter: string): Promise<Employee[]> {
    return (await this.ask(`employees?env=production&sort=last_name&order=asc&${filter}`)).items;
  }

  /** Uploads one of the sample sheets, and returns what importing it would change. */
  async extract(name: string, import_type: string, settings = {}) {
    const uploads = await Uploads.of(this.caller, this.service.address);
    const sheet = await fetch(`${this.service.address}/local/sheets/${name}`);
    // The number goes before the extension, so `rinnovi.xlsx` is stored as
    // `rinnovi_1767225600.xlsx`. The import is still listed under the plain name later.
    const key = `cognito/kmxdata/${this.caller.user.id}/${this.box}/${name.replace('.', '_1767225600.')}`;
    await uploads.send('PUT', key, '', { body: await sheet.arrayBuffer() });
    // Roles and group members are read by an endpoint of their own, `extract-module`, and all
    // other types by `extract`.
    const module = ['mansione', 'group'].includes(import_type) ? '-module' : '';
    // The position of `settings` matters: it can override the three defaults before it, but not
    // the type and the path after it.
    return this.ask(`extract${module}/xls?env=production`, {
      sheet: '',
      missing: 'remove',
      contract: '2',
      ...settings,
      import_type,
      path: await uploads.readAddress(key),
    });
  }
}

test('creates and updates items of a registry, with valid fields and by authorised users only', async ({
  signedIn,
  service,
}) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const [school, windows] = [SCHOOL, WINDOWS].map((box) => new RecordsApp(anna, box, service));
  // The lower-case tax code and the day-first date are deliberate: they are stored as upper case
  // and as 2026-03-05.
  const ada = { last_name: 'Zuccoli', first_name: 'Ada', tax_code: 'zccdaa80a41a794x', hired_on: '5/3/2026' };
  const [known] = await school.find('per_page=1&status=ACTIVE');
  // A last name of only a space counts as missing, 30 February has a correct form but doesn't
  // exist, and `shoes` isn't a field of this registry.
  for (const [values, error] of [
    [{ ...ada, last_name: ' ' }, 'Manca «Cognome»'],
    [{ ...ada, hired_on: '30/2/2026' }, 'non è una data valida'],
    [{ ...ada, shoes: '38' }, 'il campo «shoes»'],
    [{ ...ada, tax_code: known.tax_code }, `«${known.last_name} ${known.first_name}» è già in archivio`],
  ] as const) {
    expect(await save(anna, SCHOOL, 'CREATE', values)).toEqual({ error: expect.stringContaining(error) });
  }
  expect(await save(bruno, SCHOOL, 'CREATE', ada)).toHaveProperty('error');
  // Editing must fail while the person doesn't exist yet, so this has to run before the successful
  // creation.
  expect(await save(anna, SCHOOL, 'EDIT', ada)).toHaveProperty('error');

  expect(await save(anna, SCHOOL, 'CREATE', ada, ['consulente', 'dipendente'])).toEqual({});
  const [created] = await school.find('open_search=zuccoli&status=ACTIVE&search_contact_type_value=1');
  expect(created).toMatchObject({ tax_code: 'ZCCDAA80A41A794X', hired_on: '2026-03-05' });
  // No id is sent, so the tax code tells whom to edit. Setting the status to REMOVED takes the
  // person off the active list but keeps the record.
  expect(await save(anna, SCHOOL, 'EDIT', { ...ada, first_name: 'Adele', status: 'REMOVED' })).toEqual({});
  expect(await school.find('open_search=zuccoli&status=ACTIVE')).toEqual([]);
  // The edit sent an empty list of contracts, yet the filter by contract type still finds her, so
  // an empty list doesn't clear them.
  expect(await school.find('open_search=zuccoli&status=REMOVED&search_contact_type_value=2')).toEqual([
    { ...created, first_name: 'Adele', status: 'REMOVED' },
  ]);

  // Works of art are identified by their id. Two of them may not have the same title.
  const [one, other] = await windows.find('per_page=2&status=ACTIVE');
  const retitled = { id: one.id, first_name: 'Senza titolo' };
  expect(await save(anna, WINDOWS, 'EDIT', { ...retitled, first_name: other.first_name })).toHaveProperty(
    'error',
  );
  expect(await save(anna, WINDOWS, 'EDIT', retitled)).toEqual({});
  // Only the id and the title were sent, and the other fields must keep their values.
  expect(await windows.find('open_search=senza%20titolo&status=ACTIVE')).toEqual([{ ...one, ...retitled }]);
});

test('adds and removes groups one by one, if the user may edit the box', async ({ signedIn }) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const enabled = async () =>
    (await bruno.ask('GET', `kmxdata/setting/groups/${SCHOOL}`)) as KmxGroupSetting[];
  const all = async (): Promise<KmxGroupSetting[]> =>
    (await bruno.ask('GET', `kmxdata/${SCHOOL}/groups`)).groups;
  const before = await enabled();
  const group = (await all()).find(({ kmx_enabled }) => !kmx_enabled)!;
  const path = `kmxdata/setting/groups?context_id=${SCHOOL}&group_id=${group.id}`;
  expect(await bruno.ask('POST', path, {})).toHaveProperty('error');
  await anna.ask('POST', path, {});
  // Adding the same group again must have no effect. A second entry would break the comparison
  // below.
  await anna.ask('POST', path, {});
  expect(await enabled()).toEqual([...before, { ...group, kmx_enabled: true }]);
  // The list of all groups and the list of enabled ones come from different addresses, and must
  // agree in content and order.
  expect((await all()).filter(({ kmx_enabled }) => kmx_enabled)).toEqual(await enabled());
  await anna.ask('DELETE', path);
  expect(await enabled()).toEqual(before);
});

test('an import changes nothing until it is confirmed, and then exactly what it announced', async ({
  signedIn,
  service,
}) => {
  const davide = await signedIn('davide');
  const [drivers, school] = [DRIVERS, SCHOOL].map((box) => new RecordsApp(davide, box, service));
  const list = () => drivers.find('status=ACTIVE');
  const confirm = (ref_id: string, app = drivers): Promise<ImportResult> =>
    app.ask('confirm/xls?env=production', { ref_id });

  const before = await list();
  const summary: ItemsExtract = await drivers.extract('rinnovi.xlsx', 'employee');
  expect(await list()).toEqual(before);
  // A summary can be confirmed only in the box it was made for.
  expect(await confirm(summary.ref_id, school)).toHaveProperty('error');

  const result = await confirm(summary.ref_id);
  // `total_count` is the number of new items, here 120, and not the sum of all changes.
  expect(result).toEqual({
    total_count: summary.items.length,
    updated_user_count: summary.updated_items.length,
    removed_user_count: summary.removed_items.length,
  });
  // People whose data is unchanged, dates included, aren't counted as updated.
  expect(result).toMatchObject({ total_count: 120, updated_user_count: 240 });
  const after = await list();
  expect(after).toHaveLength(3000);
  const { updateCol, lastImport } = await viewOf(davide, DRIVERS);
  // Joins the columns of the view into one text per row. Fields outside the view, such as ids,
  // therefore play no part in the comparison.
  const texts = (row: object) => updateCol.map((model) => Reflect.get(row, model)).join('|');
  // Later entries replace earlier ones with the same tax code: updated rows take the place of the
  // old ones, and new rows are added. The removed people are deleted afterwards.
  const expected = new Map(
    [...before, ...summary.updated_items, ...summary.items].map((row) => [row.tax_code, texts(row)]),
  );
  summary.removed_items.forEach(({ tax_code }) => expected.delete(tax_code));
  // The service sorts by last name and the map keeps its order of insertion, so both sides are
  // sorted before they are compared.
  expect(after.map(texts).sort()).toEqual([...expected.values()].sort());
  expect(lastImport?.file_name).toBe('rinnovi.xlsx');

  // Nothing protects the registry from a second confirmation, so the client must not repeat it by itself.
  expect(await confirm(summary.ref_id)).toEqual(result);
  // The second confirmation inserts the new people once more, which makes 3000 + 120 = 3120 rows.
  expect(await list()).toHaveLength(after.length + summary.items.length);
});

test('reads every kind of registry with all its fields, from both file formats', async ({
  signedIn,
  service,
}) => {
  const anna = await signedIn('anna');
  for (const [box, name, type] of [
    [SCHOOL, 'corso-antincendio.xlsx', 'employee'],
    [WINDOWS, 'vetrate.xls', 'artpiece'],
    [BUILDING, 'cascina-rosa.xlsx', 'project'],
  ] as const) {
    const { items, updated_items, removed_items }: ItemsExtract = await new RecordsApp(
      anna,
      box,
      service,
    ).extract(name, type);
    const { updateCol } = await viewOf(anna, box);
    // None of the three lists may be empty, or there would be no first row whose fields could be
    // compared with the view's columns.
    for (const rows of [items, updated_items, removed_items]) {
      expect(rows.length, name).toBeGreaterThan(0);
      expect(Object.keys(rows[0]).sort(), name).toEqual([...updateCol].sort());
    }
  }
  const school = new RecordsApp(anna, SCHOOL, service);
  const kept: ItemsExtract = await school.extract('corso-antincendio.xlsx', 'employee', {
    missing: 'keep',
  });
  // With `keep`, people who aren't in the sheet stay. The same sheet did remove some above, where
  // the default `remove` applied.
  expect(kept.removed_items).toEqual([]);
});

test('refuses faulty sheets and tells what is wrong', async ({ signedIn, service }) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const school = new RecordsApp(anna, SCHOOL, service);
  const settings = { sheet: 'Anagrafica' };
  // Each message names the exact fault, such as the missing column, the rows concerned or the
  // sheets that do exist. Only a part of it is compared, since lists of rows may go on.
  for (const [name, error] of [
    ['senza-colonna.xlsx', 'Colonne mancanti in questo foglio: «Codice fiscale»'],
    ['campo-vuoto.xlsx', 'Manca «Cognome». Righe 5, 95,'],
    ['doppioni.xlsx', '«Codice fiscale» si ripete. Righe'],
    ['altro-foglio.xlsx', 'Fogli disponibili: «Foglio1»'],
    ['vuoto.xlsx', 'non ha righe'],
    ['non-un-foglio.xlsx', 'come foglio di calcolo'],
  ]) {
    expect(await school.extract(name, 'employee', settings)).toEqual({
      error: expect.stringContaining(error),
    });
  }
  // This sheet was imported without trouble in the test above, so the next refusals are due to the
  // contract, the type or the user.
  const good = 'corso-antincendio.xlsx';
  expect(await school.extract(good, 'employee', { contract: '' })).toHaveProperty('error');
  expect(await school.extract(good, 'artpiece')).toHaveProperty('error');
  expect(await new RecordsApp(bruno, SCHOOL, service).extract(good, 'employee')).toHaveProperty('error');
});

test('imports roles and group members from a sheet', async ({ signedIn, service }) => {
  const anna = await signedIn('anna');
  const school = new RecordsApp(anna, SCHOOL, service);
  const { listMansione } = await viewOf(anna, SCHOOL);
  // Groups are looked up in the same list as roles, which is why one helper serves both kinds of
  // sheet.
  const holders = async (title: string) => {
    const { id } = listMansione.find((role) => role.title === title)!;
    return (await school.find(`open_search_type_value=${id}`)).map(({ tax_code }) => tax_code);
  };
  for (const [name, type, title, missing] of [
    ['mansioni.xlsx', 'mansione', 'Cuoco', 'keep'],
    ['gruppi.xlsx', 'group', 'Squadra antincendio', 'remove'],
  ] as const) {
    const before = await holders(title);
    const summary: RolesExtract = await school.extract(name, type, { missing });
    // `removed_user_role` may be absent from a summary, and then counts as empty.
    const codes = (rows: RolesExtract['updated_items'] = []) =>
      rows.filter(({ role_list_title }) => role_list_title === title).map(({ tax_code }) => tax_code);
    const [gained, lost] = [codes(summary.updated_items), codes(summary.removed_user_role)];
    // The product is 0 as soon as one list is empty, so the sheet must both add and remove
    // holders. This applies even to the roles, which are imported with `keep`.
    expect(gained.length * lost.length, name).toBeGreaterThan(0);

    // Unlike the import of items, this confirmation sends back the whole summary and not just its
    // `ref_id`.
    const confirm = (import_type: string) =>
      school.ask(`confirm-module/xls?env=production&import_type=${import_type}`, summary);
    // The wrong type must be refused without using up the summary, because the next line confirms
    // the same one.
    expect(await confirm(type === 'group' ? 'mansione' : 'group')).toHaveProperty('error');
    expect(await confirm(type)).toEqual(
      type === 'group'
        ? {
            total_count: 0,
            updated_user_count: summary.updated_items.length,
            removed_user_count: summary.removed_user_role!.length,
          }
        : {
            updated_user_role_count: summary.updated_items.length,
            removed_user_role_count: summary.removed_user_role!.length,
          },
    );
    // Arrays keep duplicates, so somebody reported as gained who already held the role would
    // appear twice here and fail the test.
    const expected = [...before.filter((code) => !lost.includes(code!)), ...gained];
    expect((await holders(title)).sort(), name).toEqual(expected.sort());
  }
});
