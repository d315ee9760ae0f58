/*
 * Runs the real `SheetImport` against fakes for storage, server, schema and session, from the
 * choice of a file to the confirmed import. A typical test chooses a file, awaits `read()`, which
 * uploads through `put` and asks for a preview through `post`, and then awaits `save()`, which
 * goes through `confirm`. The fakes are shared by the whole file, so `beforeEach` resets them and
 * builds a new injector. Tests override single answers with the `Once` variants, which have to be
 * queued before the call that uses them.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { EmployeeSchemaView, SchemaField } from '../../../../contract/training';
import { TrainingServer } from '../../../core/training-server';
import { ObjectStorage } from '../../../core/uploads/object-storage';
import { Auth } from '../../../session/auth';
import { StateRouter } from '../../../session/state-router';
import { OpenTrainingIds } from '../../open-training-ids';
import { EmployeeSchema } from '../employee-schema';
import { OpenRegistry } from '../open-registry';
import { SheetImport } from './sheet-import';

/**
 * Passing `selected`, even as an empty string, makes the field a `select`. `settingsOf` takes the
 * initial setting from `selected` if `value` is an object, and from `value` otherwise.
 */
const field = (key: string, value: SchemaField['value'], selected?: string): SchemaField => ({
  key,
  type: selected === undefined ? 'text' : 'select',
  placeholder: key,
  value,
  selected,
  disabled: false,
});
/**
 * The values have different types on purpose: the first test expects 2 to be sent as '2', `false`
 * as '', and 'keep' for the field whose `value` is a list.
 */
const itemFields = [
  field('sheet', 'People'),
  field('type', ''),
  field('missing', [], 'keep'),
  field('heads_row', 2),
  field('area', false),
];

const appIds = { context_id: 345, place_id: 6, app_uid: 'records', token: 'secret' };
const put = vi.fn<(key: string) => Promise<string>>();
const post = vi.fn<(url: string, body: object) => Promise<unknown>>();
const confirm = vi.fn<(url: string, body: object) => Promise<unknown>>();
const loadSchema = vi.fn();
const getSchemaView = vi.fn();
let sheetImport: SheetImport;

beforeEach(async () => {
  put.mockReset().mockResolvedValue('tag');
  // The `ref_id` is the address without its query, plus the number of calls so far, so the first
  // reading of people gives 'extract/xls 1'. This shows which reading a later confirmation refers
  // to.
  post.mockReset().mockImplementation(async (url) => ({
    ref_id: `${url.split('?')[0]} ${post.mock.calls.length}`,
    items: [{ first_name: 'Ada' }],
    total_count: 1,
    updated_items: [],
    removed_items: [],
    total_count_removed: 0,
  }));
  // Without `updated_user_role_count`, `countsOf` treats this as a result for people or things,
  // and gives `{ new: 1, updated: 0, removed: 0 }`.
  confirm.mockReset().mockResolvedValue({ total_count: 1, updated_user_count: 0, removed_user_count: 0 });
  loadSchema.mockReset();
  getSchemaView.mockReset().mockResolvedValue({});
  const schema = {
    modules: ['mansione'],
    module_schema: { mansione: [field('sheet', 'Roles')] },
    updateCol: ['first_name'],
    updateView: [],
    updateRoleCol: [],
    newEmployeeSchema: { users: [] },
  } as unknown as EmployeeSchemaView;
  const tabs = { tab1: { id: 'employee', title: 'People' } };
  TestBed.configureTestingModule({
    providers: [
      SheetImport,
      { provide: Auth, useValue: { user: signal({ id: 12 }) } },
      {
        provide: EmployeeSchema,
        useValue: { getSchema: async () => itemFields, getSchemaView },
      },
      {
        provide: ObjectStorage,
        useValue: { ownFolder: async () => 'me', put, readAddress: async (key: string) => `signed ${key}` },
      },
      { provide: OpenRegistry, useValue: { tabs: signal(tabs), schema: signal(schema), loadSchema } },
      { provide: StateRouter, useValue: {} },
      { provide: OpenTrainingIds, useValue: { copy: () => appIds } },
      {
        provide: TrainingServer,
        useValue: {
          as: () => ({
            withLongTimeout: {
              // Both 'confirm/xls' and 'confirm-module/xls' start with 'confirm', so tests can
              // count confirmations apart from readings.
              post: (url: string, body: object) => (url.startsWith('confirm') ? confirm : post)(url, body),
            },
          }),
        },
      },
    ],
  });
  sheetImport = TestBed.inject(SheetImport);
  // The fields come from an asynchronous `getSchema`, so no test may touch the settings before
  // they are there.
  await vi.waitFor(() => expect(sheetImport.form.fields()).toBeDefined());
});

/**
 * Works only after an upload, since it takes the last part of the key that `put` got most
 * recently.
 */
const storedName = () => put.mock.lastCall![0].split('/').at(-1)!;
const choose = (name: string) => sheetImport.chooseFile(new File(['rows'], name));

it.each([
  { name: 'new people.xlsx', type: '' },
  { name: 'old.xls', type: 'Excel5' },
  { name: 'OLD.XLS', type: '' },
])('reads $name by its URL, with the chosen settings and the file format', async ({ name, type }) => {
  choose(name);
  sheetImport.form.write({ ...sheetImport.form.settings(), sheet: '2026' });
  await sheetImport.read();
  // For 'new people.xlsx' the pattern ends in 'new%20people_', some digits and '.xlsx'. The prefix
  // 'signed' proves that the service gets the address from `readAddress` rather than the bare key.
  // 12 is the user's id and 345 the `context_id`.
  const [own, ending] = name.split('.');
  const path = expect.stringMatching(
    new RegExp(`^signed cognito/kmxdata/12/345/${encodeURIComponent(own)}_\\d+\\.${ending}$`),
  );
  expect(post.mock.calls).toEqual([
    [
      'extract/xls?env=production',
      {
        sheet: '2026',
        missing: 'keep',
        heads_row: '2',
        area: '',
        type,
        user_id: 12,
        place_id: 6,
        context_id: 345,
        import_type: 'employee',
        path,
      },
    ],
  ]);
});

it('discards the review when another kind of import is chosen', async () => {
  choose('a.xlsx');
  sheetImport.form.write({ sheet: 'Mine' });
  await sheetImport.read();
  sheetImport.form.chooseKind('mansione');
  expect([sheetImport.review(), sheetImport.form.settings()]).toEqual([undefined, { sheet: 'Roles' }]);
  // With no review left, `save()` returns before it sends anything.
  await sheetImport.save();
  expect(confirm).not.toHaveBeenCalled();

  // This is the second call of `post` in this test, hence the 2 in the expected `ref_id`. The kind
  // now chosen also decides which addresses are used.
  await sheetImport.read();
  await sheetImport.save();
  expect(confirm.mock.calls).toEqual([
    ['confirm-module/xls?env=production&import_type=mansione&place_id=6', { ref_id: 'extract-module/xls 2' }],
  ]);
  // The file is uploaded again for each reading.
  expect(new Set(put.mock.calls.map(([key]) => key)).size).toBe(2);

  // Settings are kept for each kind: 'Mine' was written before the switch, and 'keep' is the
  // untouched initial value.
  sheetImport.form.chooseKind('employee');
  expect(sheetImport.form.settings()).toMatchObject({ sheet: 'Mine', missing: 'keep' });
});

it('repeats a failed save only if the user does, with the same request, and never a successful one', async () => {
  choose('a.xlsx');
  await sheetImport.read();
  // This error is not marked `unanswered`: the service has refused, so nothing counts as saved and
  // the schema isn't reloaded.
  confirm.mockRejectedValueOnce({ error: 'Not now' });
  await sheetImport.save();
  expect([sheetImport.saving.failure()?.error, sheetImport.saved(), loadSchema.mock.calls]).toEqual([
    'Not now',
    undefined,
    [],
  ]);
  // Nobody can tell whether this one has arrived, so only the user repeats it. The last import is still the old one: the
  // service only writes it in another way.
  getSchemaView.mockResolvedValueOnce({ lastImport: { file_name: 'old.xlsx', created_on: '1767225600' } });
  // The name 'old.xlsx' is not among the stored names of 'a.xlsx' either, so `hasArrived` stays
  // `undefined` and the next save sends the request again.
  getSchemaView.mockResolvedValue({ lastImport: { created_on: 1767225600, file_name: 'old.xlsx' } });
  confirm.mockRejectedValueOnce({ error: 'Lost', unanswered: true });
  await sheetImport.save();
  expect([sheetImport.saving.failure()?.unanswered, confirm.mock.calls.length]).toEqual([true, 2]);
  await sheetImport.save();
  // Has no effect, because `saved()` is set by now. That leaves three requests: one refused, one
  // lost and one successful.
  await sheetImport.save();
  const sent = ['confirm/xls?env=production', { ref_id: 'extract/xls 1' }];
  expect(confirm.mock.calls).toEqual([sent, sent, sent]);
  expect(sheetImport.saved()).toEqual({ new: 1, updated: 0, removed: 0 });
  expect(loadSchema).toHaveBeenCalledOnce();

  // A new reading changes the review, and `saved` is linked to it, so the old counts disappear.
  await sheetImport.read();
  expect(sheetImport.saved()).toBeUndefined();
});

// `fileName` is a function because the stored name exists only after the upload. A `sent` of 1
// means that the second save recognized the import as done, and 2 that it had to repeat the
// request.
it.each([
  { what: 'this sheet', fileName: () => 'new people.xlsx', sent: 1 },
  { what: 'this sheet, by its name in the storage', fileName: storedName, sent: 1 },
  { what: 'this sheet, by its decoded name', fileName: () => decodeURIComponent(storedName()), sent: 1 },
  { what: "a colleague's sheet", fileName: () => 'b.xlsx', sent: 2 },
])(
  'after a lost answer, has imported the sheet only if the last import is $what',
  async ({ fileName, sent }) => {
    choose('new people.xlsx');
    await sheetImport.read();
    // There is no last import at first, so the one reported afterwards counts as new, and its file
    // name alone decides.
    getSchemaView.mockResolvedValueOnce({});
    getSchemaView.mockResolvedValue({ lastImport: { file_name: fileName(), created_on: '1767225600' } });
    confirm.mockRejectedValueOnce({ error: 'Lost', unanswered: true });
    await sheetImport.save();
    await sheetImport.save();
    expect(confirm).toHaveBeenCalledTimes(sent);
  },
);

// The second reading fails, and `read()` doesn't throw: the error ends up in `reading.failure()`.
// The user can correct the settings without choosing the file again.
it('keeps file and settings when the service refuses a sheet, but not the former review', async () => {
  choose('a.xlsx');
  await sheetImport.read();
  post.mockRejectedValueOnce({ error: 'No such column' });
  sheetImport.form.write({ sheet: 'Other' });
  await sheetImport.read();
  const { reading, review, file, form } = sheetImport;
  expect([reading.failure()?.error, review(), file()?.name, form.settings()['sheet']]).toEqual([
    'No such column',
    undefined,
    'a.xlsx',
    'Other',
  ]);
});

it('reads no sheet if the user leaves the box during the upload', async () => {
  let arrive: (tag: string) => void = () => undefined;
  // Keeps the upload pending until the test calls `arrive`.
  put.mockReturnValue(new Promise((resolve) => (arrive = resolve)));
  choose('a.xlsx');
  const read = sheetImport.read();
  // `read()` does asynchronous work before it reaches `put`. Without this wait, the box could be
  // left before the upload has begun.
  await vi.waitFor(() => expect(put).toHaveBeenCalled());
  // Destroys the injector and with it `SheetImport`, whose `onDestroy` callback cancels the
  // upload. The answer that arrives afterwards must not lead to a request.
  TestBed.resetTestingModule();
  arrive('tag');
  await read;
  expect(post).not.toHaveBeenCalled();
});
