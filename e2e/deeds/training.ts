/*
 * Describes changes to training records as data: documents, roles, attributes, document types,
 * works of art, the right to see a category, and the app for 3D models. Through the API, deeds
 * prepare entries and list what exists; on the page, they open a form or control and send the
 * change. Shared objects are spread into each other, for example `inDialog` into `ofCertificates`
 * into a deed, and a later field replaces an earlier one. Where a day or an app must differ
 * between faults, it is derived from the index of the fault in the name.
 */
import type { Page } from '@playwright/test';

import type { Certificate, Employee, KmxGroupSetting } from '../../src/contract/training';
import type { Caller } from '../callers';
import { Category } from '../category';
import { dialog, expect } from '../fixtures';
import { add, pick, row, rows } from '../training';
import type { Deed } from './deed';
import { faults, faultIndex } from './faults';
import { chooseFromMenu, createGroup, okButton, saveButton } from './steps';

/** Id of the box "Sicurezza sul lavoro". */
const SAFETY = 103;
const app = `context/${SAFETY}/certificate-bi`;
const gear = (anna: Caller) => Category.open('Dispositivi di protezione', anna, SAFETY);

const titles = (path: string) => async (anna: Caller) =>
  (await (await gear(anna)).list<{ title: string }>(path)).map(({ title }) => ({ name: title }));

/** The dialog stays open after saving and confirms it. */
const inDialog = {
  send: saveButton,
  confirmation: 'Tipo di documento salvato.',
  shown: rows,
  close: (page: Page) => page.keyboard.press('Escape'),
};

/** Each fault has a day of its own in January 1999, a month without documents at first. */
const dayOf = (oldName: string) => `0${1 + faultIndex(oldName)} gen 1999`;
/**
 * The order matters: `confirmation` comes after the spread and so replaces the text for document
 * types with the one for documents. The dates in the address limit the page to January 1999, the
 * month in which `dayOf` looks for rows.
 */
const ofCertificates = {
  ...inDialog,
  address: `${app}?created_after=1999-01-01&created_before=1999-01-31`,
  confirmation: 'Documento salvato.',
  field: (page: Page) => dialog(page).getByLabel('Nota'),
  list: async (anna: Caller) =>
    (await (await gear(anna)).list<Certificate>('certificates')).map(({ note }) => ({ name: note })),
};
const giveCertificate = async (anna: Caller, note: string) => {
  const category = await gear(anna);
  // Borrows the type and the person from the first document of the category, so there must be at
  // least one.
  const [{ course_id, employee_id }] = await category.list<Certificate>('certificates');
  // Must be the day that `dayOf` builds for the page: index 2 gives `1999-01-03` here and `03 gen
  // 1999` there. The fixed zero fits indexes 0 to 8.
  const day = `1999-01-0${1 + faultIndex(note)}`;
  const created = await category.give({ id: course_id }, { id: employee_id }, day, note);
  expect(created).not.toHaveProperty('error');
};

const ofRoles = {
  ...inDialog,
  address: `${app}/mansione`,
  list: titles('mansione'),
};
const ofAttributes = {
  ...inDialog,
  address: `${app}/designation`,
  field: (page: Page) => dialog(page).getByLabel('Titolo del ruolo'),
  list: titles('designation'),
};

const ofDocTypes = {
  ...inDialog,
  // Newest first, so that new types are on the first page.
  address: `${app}/courses?order=desc`,
  field: (page: Page) => dialog(page).getByLabel('Titolo del tipo di documento'),
  list: titles('courses'),
};
const createDocType = async (anna: Caller, title: string) =>
  expect(await (await gear(anna)).createType(title)).not.toHaveProperty('error');

/** Id of the box "Vetrate", which keeps a registry of works of art. */
const WINDOWS = 2602;
const ofItems = {
  // The search for ":" matches all titles of these tests, and keeps them on one page.
  address: `context/${WINDOWS}/kmxdata?q=:`,
  field: (page: Page) => dialog(page).getByLabel('Titolo'),
  shown: rows,
  request: { method: 'POST', path: 'kmxdata/employee' },
  // The title of a work of art is kept in `first_name`, the key that the renaming deed also
  // writes.
  list: async (anna: Caller) => {
    const { items } = await anna.askTraining(WINDOWS, '22', 'employees?env=production');
    return items.map(({ first_name }: Employee) => ({ name: first_name }));
  },
};

/** Which groups may see the category of protective gear, and which may not. */
const rights = async (anna: Caller) => {
  const { id: doc_category_id } = await gear(anna);
  // The same values are used to ask for the holders of the right and, in `give`, to grant it, so
  // both concern one category and one kind of access.
  const right = { context_id: SAFETY, doc_category_id, app_uid: `app-23-${SAFETY}`, acl_type: 'VIEW' };
  const path = 'kmxdata/kelto/setting/groups';
  const query = `app_uid=${right.app_uid}&acl_type=VIEW`;
  const holders: KmxGroupSetting[] = await anna.ask('GET', `${path}/${SAFETY}/${doc_category_id}?${query}`);
  // `others` is the difference by id: with groups 1, 2 and 3 and holder 2, it contains 1 and 3.
  // Both lists are a snapshot, so `rights` must be called again after a change.
  const { groups }: { groups: KmxGroupSetting[] } = await anna.ask('GET', `kmxdata/${SAFETY}/groups`);
  return {
    holders,
    others: groups.filter(({ id }) => !holders.some((holder) => holder.id === id)),
    give: ({ id }: KmxGroupSetting) => anna.ask('POST', path, { ...right, group_id: id }),
  };
};
const ofRights = {
  address: `${app}/acl`,
  open: async (page: Page, oldName: string) => {
    await page.getByLabel('Categoria di documenti').selectOption('Dispositivi di protezione');
    const group = page.getByRole('checkbox', { name: oldName, exact: true });
    // The checkbox may not be on display yet, and then the text has to be clicked first.
    // `isVisible` answers at once and doesn't wait.
    if (!(await group.isVisible())) {
      await page.getByText('Permesso di visualizzazione').click();
    }
  },
  send: (page: Page, oldName: string) => page.getByRole('checkbox', { name: oldName, exact: true }),
};

/** Consecutive faults choose different apps, so that each one is a change. */
const modelApps = ['Studio Moretti 3D', 'Vontrel 3D'];
/**
 * Indexes 0, 2 and 4 give `Studio Moretti 3D`, 1 and 3 give `Vontrel 3D`.
 */
const appFor = (oldName: string) => modelApps[faultIndex(oldName) % 2];

export const trainingDeeds: Deed[] = [
  {
    name: 'creating a training document',
    ...ofCertificates,
    open: (page) => add(page, 'Aggiungi Documento'),
    complete: async (page) => {
      await pick(page, 'Seleziona persone', 'elena conti');
      await pick(page, 'Scegli il tipo di documento', 'casco');
      // Falls in February or May, whichever way day and month are read, so this document takes
      // none of the January days that `dayOf` uses.
      await dialog(page).getByRole('textbox', { name: 'Data di rilascio' }).fill('5/2/1999');
    },
    request: { method: 'POST', path: 'kmxdata/certificates' },
  },
  {
    name: 'changing the note of a training document',
    ...ofCertificates,
    prepare: giveCertificate,
    open: (page, oldName) => chooseFromMenu(page, 'tbody tr', dayOf(oldName), 'Modifica'),
    request: { method: 'PATCH', path: 'kmxdata/certificates/*' },
  },
  {
    name: 'deleting a training document',
    ...ofCertificates,
    prepare: giveCertificate,
    // The two `undefined` fields below must follow the spread: they cancel the note field and the
    // confirmation from `ofCertificates`, which belong to saving and not to deleting.
    open: (page, oldName) => chooseFromMenu(page, 'tbody tr', dayOf(oldName), 'Elimina'),
    field: undefined,
    confirmation: undefined,
    send: (page) => dialog(page).getByRole('button', { name: 'Elimina documento' }),
    // Relies on each fault having its own day; a second document of the same day would keep a
    // matching row in view.
    gone: (page, oldName) => row(page, dayOf(oldName)),
    request: { method: 'DELETE', path: 'kmxdata/certificates/*' },
  },
  {
    name: 'creating a role',
    ...ofRoles,
    open: (page) => add(page, 'Aggiungi mansione/gruppo'),
    field: (page) => dialog(page).getByLabel('Titolo della mansione/gruppo'),
    request: { method: 'POST', path: 'kmxdata/mansione/course' },
  },
  {
    name: 'creating an attribute',
    ...ofAttributes,
    open: (page) => add(page, 'Aggiungi ruolo'),
    request: { method: 'POST', path: 'kmxdata/designation/course' },
  },
  {
    name: 'renaming an attribute',
    ...ofAttributes,
    prepare: async (anna, title) => {
      const created = await (await gear(anna)).ask('POST', 'designation/course', { data: { title } });
      expect(created).not.toHaveProperty('error');
    },
    open: (page, oldName) => page.getByRole('button', { name: `Modifica: ${oldName}`, exact: true }).click(),
    request: { method: 'PUT', path: 'kmxdata/designation/course/*' },
  },
  {
    name: 'creating a document type',
    ...ofDocTypes,
    open: (page) => add(page, 'Aggiungi tipo di documento'),
    complete: async (page) => {
      await dialog(page).getByLabel('Scade dopo').fill('0');
      await dialog(page).getByLabel('Primo rilascio/Aggiornamento').selectOption('Primo rilascio');
      await dialog(page).getByLabel('Obbligatorio per legge?').selectOption('No');
    },
    request: { method: 'POST', path: 'kmxdata/courses' },
  },
  {
    name: 'renaming a document type',
    ...ofDocTypes,
    prepare: createDocType,
    open: (page, oldName) => chooseFromMenu(page, 'tbody tr', oldName, 'Modifica'),
    request: { method: 'PATCH', path: 'kmxdata/courses/*' },
  },
  {
    name: 'deleting a document type',
    ...ofDocTypes,
    prepare: createDocType,
    open: (page, oldName) => chooseFromMenu(page, 'tbody tr', oldName, 'Elimina'),
    field: undefined,
    confirmation: undefined,
    send: (page) => dialog(page).getByRole('button', { name: 'Elimina tipo di documento' }),
    request: { method: 'DELETE', path: 'kmxdata/courses/*' },
  },
  {
    name: 'registering a work of art',
    ...ofItems,
    open: (page) => page.getByRole('button', { name: 'Nuova opera' }).click(),
    send: (page) => dialog(page).getByRole('button', { name: 'Crea' }),
  },
  {
    name: 'renaming a work of art',
    ...ofItems,
    prepare: (anna, value) =>
      anna.ask('POST', 'kmxdata/employee?env=production', {
        new_user: [{ key: 'first_name', value }],
        contract_type: [],
        action: 'CREATE',
        context_id: WINDOWS,
        app_uid: `app-22-${WINDOWS}`,
      }),
    // Renaming sends a POST to the same path as creating, so both deeds share the `request` of
    // `ofItems`.
    open: (page, oldName) => page.getByRole('button', { name: oldName }).click(),
    send: saveButton,
    isRepeatable: true,
  },
  {
    name: 'giving a group the right to see a category',
    ...ofRights,
    prepare: createGroup(SAFETY),
    gone: (page, name) => page.getByRole('checkbox', { name, exact: true, checked: false }),
    request: { method: 'POST', path: 'kmxdata/kelto/setting/groups' },
    isRepeatable: true,
    list: async (anna) => (await rights(anna)).others,
  },
  {
    name: 'taking the right to see a category from a group',
    ...ofRights,
    // `rights` must be called after the group exists, since in an older snapshot `find` would give
    // `undefined`. `give` already knows the category and the kind of right, so the group is
    // enough.
    prepare: async (anna, oldName) => {
      await createGroup(SAFETY)(anna, oldName);
      const { others, give } = await rights(anna);
      await give(others.find(({ name }) => name === oldName)!);
    },
    gone: (page, name) => page.getByRole('checkbox', { name, exact: true, checked: true }),
    request: { method: 'DELETE', path: 'kmxdata/kelto/setting/groups' },
    list: async (anna) => (await rights(anna)).holders,
  },
  {
    name: 'choosing another app for 3D models',
    address: `context/${WINDOWS}/certificate-bi/acl`,
    // Choosing the app is part of opening, because `send` is the 'OK' button of an alert dialog
    // that follows the choice.
    open: async (page, oldName) => {
      await page.getByLabel('Forge AutoDesk Viewer App').selectOption(appFor(oldName));
    },
    send: okButton,
    // Matches the option of the wanted app while it isn't the selected one, so nothing is left
    // once the choice holds.
    gone: (page, oldName) =>
      page
        .getByLabel('Forge AutoDesk Viewer App')
        .locator('option:not(:checked)', { hasText: appFor(oldName) }),
    request: { method: 'PUT', path: 'message/my/pbi-apps' },
    // A second request would process all 3D models again.
    isRepeatable: false,
    // The service keeps one default app and no entry per fault, so the list is derived: it names
    // the faults whose app isn't the default. With `Vontrel 3D` as default these are the even
    // indexes, and choosing `Studio Moretti 3D` removes them.
    list: async (anna) => {
      const query = `app_type=FORGE-AD&context_id=${WINDOWS}`;
      const { default_app } = await anna.ask('GET', `message/my/pbi-apps?${query}`);
      return faults
        .map(({ fault }) => ({ name: `Prima: ${fault}` }))
        .filter(({ name }) => appFor(name) !== default_app.title);
    },
  },
];
