/*
 * Describes what a user does with invitations, groups, members and bios. Invitations and groups
 * are made afresh in `prepare` and found by the old name, but people can't be created, so removals
 * and bios assign an existing person to each fault through `faultIndex`. The lists therefore
 * differ in kind: some return stored names, while `staying` translates the members who are left
 * back into names of faults. Changing the order of `faults` changes who is assigned to which.
 */
import type { Page } from '@playwright/test';

import type { Group } from '../../src/contract/groups';
import type { Member } from '../../src/contract/people';
import type { Caller } from '../callers';
import { dialog, expect } from '../fixtures';
import type { Deed } from './deed';
import { createOxel } from './boxes';
import { faults, faultIndex } from './faults';
import {
  BOX,
  chooseFromMenu,
  fillDescription,
  nameField,
  saveButton,
  clickInDialog,
  yesButton,
} from './steps';

const pending = async (anna: Caller) => (await anna.ask('GET', `context/${BOX}/invitations`)).invitations;
const received = async (anna: Caller): Promise<{ place_name: string }[]> =>
  anna.ask('GET', 'received-invitations');
/** Invites somebody into the guest group of a box. */
const invite = async (caller: Caller, box: number, name: string, email: string) => {
  const { groups } = await caller.ask('GET', `context/${box}/groups`);
  // The guest group is found by its category, as its id differs from box to box. Without such a
  // group, reading `guests.id` throws.
  const guests = groups.find(({ category }: Group) => category === '2');
  const form = { action: 'invite', objid: box, to_mail: [{ name, email }], groupid: guests.id };
  expect(await caller.ask('POST', `context/${box}/invitations`, form)).not.toHaveProperty('error');
};
/**
 * Makes a separate address from each name: in "Prima: slow" the colon and space together become
 * one hyphen, so the part before the at sign is "prima-slow".
 */
const mailOf = (name: string) => `${name.replace(/\W+/g, '-').toLowerCase()}@posta.example`;
const ofInvitations = { address: `context/${BOX}/people`, list: pending };

const createGroup = (anna: Caller, name: string) =>
  anna.ask('POST', 'group/update', { action: 'create', objid: BOX, name, descr: 'Per prova', category: '1' });
const groups = async (anna: Caller) => (await anna.ask('GET', `context/${BOX}/groups`)).groups;
/**
 * For adding a person: the new group is listed while it has no members and drops out once somebody
 * is added.
 */
const emptyGroups = async (anna: Caller) =>
  (await groups(anna)).filter(({ members }: Group) => members.total === 0);
const chooseGroup = async (page: Page, oldName: string, entry: string) => {
  const order = page.getByRole('button', { name: 'Primo inserito' });
  // Puts the newest groups first, so that one just created is near the top. On a later call the
  // button already bears the other order's name, and the step is skipped.
  if (await order.isVisible()) {
    await order.click();
    await page.getByRole('menuitemradio', { name: 'Ultimo inserito' }).click();
  }
  await chooseFromMenu(page, 'vn-group', oldName, entry);
};
const ofGroups = { address: `context/${BOX}/group`, list: groups };

/** Members to remove from the box, one for each fault, since tests can't create people. */
const leavers = ['Bruno M', 'Elena', 'Fabio', 'Hamid', 'Marta', 'Nicola', 'Alessia', 'Andrea'];
/**
 * The position in `leavers` must match that in `faults`: a name ending in " forbidden" has index 1
 * and gets the second person. A new fault needs a further entry here.
 */
const leaverFor = (oldName: string) => leavers[faultIndex(oldName)];
/**
 * Reports a removal in terms of the old name. As long as the second person of `leavers` is a
 * member, the list contains "Prima: forbidden"; once that person is gone, so is the entry.
 */
const staying = async (anna: Caller) => {
  const { members } = await anna.ask('GET', `context/${BOX}/people`);
  const names: string[] = members.map(({ name, surname }: Member) => `${name} ${surname}`);
  return faults
    .filter((_, index) => names.some((name) => name.startsWith(leavers[index])))
    .map(({ fault }) => ({ name: `Prima: ${fault}` }));
};

/** Id of the box "Produzione", where Anna may edit the bios of others. Each fault uses the bio of another worker. */
const WORKSHOP = 102;
/**
 * One worker for each fault, in the same order as `faults`.
 */
const workers = [
  'Hamid Karimi',
  'Marta Rinaldi',
  'Emanuele Serra',
  'Giorgio Testa',
  'Jacopo Leone',
  'Omar Haddad',
  'Riccardo Pellegrini',
  'Tommaso Orlandi',
];
/**
 * The path uses the name in lower case with a hyphen. Only the first space is replaced, so this
 * works for names of two words.
 */
const bioOf = (worker: string) => `oxel/bio/${WORKSHOP}/${worker.toLowerCase().replace(' ', '-')}`;
const workerFor = (oldName: string) => workers[faultIndex(oldName)];
const ofBios = {
  address: `context/${WORKSHOP}/people`,
  // Here the old name is the title of the bio, while the worker whose bio it is follows from the
  // fault at its end.
  prepare: (anna: Caller, user_oxel_title: string) =>
    anna.ask('PUT', bioOf(workerFor(user_oxel_title)), { user_oxel_title }),
  open: (page: Page, oldName: string) =>
    chooseFromMenu(page, 'li.card', workerFor(oldName), "Modifica bio nell'Oxel"),
  field: (page: Page) => dialog(page).getByLabel('Titolo'),
  // The people's cards aren't where the result is looked for, but the messages that pop up on the
  // page.
  shown: (page: Page) => page.locator('vn-toasts'),
  // Loads the bios of all assigned workers at once. Where there is no `data`, the entry has no
  // usable name and matches nothing.
  list: async (anna: Caller) => {
    const replies = await Promise.all(workers.map((worker) => anna.ask('GET', bioOf(worker))));
    return replies.map(({ data }) => ({ name: data && data.user_oxel_title }));
  },
};

export const peopleDeeds: Deed[] = [
  {
    name: 'inviting a person',
    ...ofInvitations,
    open: (page) => page.getByRole('button', { name: 'Invita Persone' }).first().click(),
    field: nameField,
    // Reads the name back from the form to derive the address, so the name must be filled in
    // before this runs.
    complete: async (page) => {
      await dialog(page).getByLabel('Ospiti').check();
      await dialog(page)
        .getByLabel('Email')
        .fill(mailOf(await nameField(page).inputValue()));
    },
    send: (page) => dialog(page).getByRole('button', { name: 'Invita', exact: true }),
    request: { method: 'POST', path: 'context/*/invitations' },
  },
  {
    name: 'withdrawing an invitation',
    ...ofInvitations,
    prepare: (anna, oldName) => invite(anna, BOX, oldName, mailOf(oldName)),
    open: (page, oldName) =>
      page.locator('li.card', { hasText: oldName }).getByRole('button', { name: 'Ritira' }).click(),
    send: yesButton,
    request: { path: 'group/update', action: 'delete-inv' },
  },
  {
    name: 'accepting an invitation',
    address: 'invitations',
    // Bruno creates a box with the old name and invites Anna into it, since an invitation to
    // accept has to come from somebody else. Its id is needed before inviting.
    prepare: async (anna, oldName, bruno) => {
      const { id } = (await createOxel(bruno, oldName))[0];
      await invite(bruno, id, 'Anna', anna.user.email);
    },
    // The page lists the invitations with their buttons, so there is nothing to open.
    open: async () => undefined,
    send: (page, oldName) =>
      page.locator('li.card', { hasText: oldName }).getByRole('button', { name: 'Accetta' }),
    request: { path: 'group/update', action: 'accept' },
    list: async (anna) => (await received(anna)).map((row) => ({ name: row.place_name })),
  },
  {
    name: 'creating a group',
    ...ofGroups,
    open: (page) => page.getByRole('button', { name: 'Nuovo Gruppo' }).click(),
    field: nameField,
    complete: fillDescription,
    send: saveButton,
    request: { path: 'group/update', action: 'create' },
  },
  {
    name: 'renaming a group',
    ...ofGroups,
    prepare: createGroup,
    open: (page, oldName) => chooseGroup(page, oldName, 'Modifica gruppo'),
    field: nameField,
    send: saveButton,
    request: { path: 'group/update', action: 'update' },
  },
  {
    name: 'adding a person to a group',
    ...ofGroups,
    list: emptyGroups,
    prepare: createGroup,
    open: async (page, oldName) => {
      await chooseGroup(page, oldName, 'Modifica le persone');
      // Ticks a person in the new, still empty group; saving then makes it a group with one
      // member.
      await dialog(page).getByRole('checkbox', { name: 'Elena Conti' }).check();
    },
    send: saveButton,
    // The group keeps its name after success, so the sign to wait for is that its note about
    // having no people disappears.
    gone: (page, oldName) => page.locator('vn-group', { hasText: oldName }).getByText('Nessuna Persona'),
    request: { path: 'group/update', action: 'modify-gu' },
  },
  {
    name: 'deleting a group',
    ...ofGroups,
    prepare: createGroup,
    open: (page, oldName) => chooseGroup(page, oldName, 'Elimina gruppo'),
    send: yesButton,
    request: { path: 'group/update', action: 'delete' },
  },
  {
    name: 'removing a person from a box',
    address: `context/${BOX}/people`,
    // The card bears the person's name, not the old name, hence the detour through `leaverFor`,
    // here and in `gone`.
    open: (page, oldName) => chooseFromMenu(page, 'vn-person', leaverFor(oldName), 'Rimuovi da qui'),
    send: yesButton,
    gone: (page, oldName) => page.locator('vn-person', { hasText: leaverFor(oldName) }),
    request: { path: 'group/update', action: 'kickout-user' },
    list: staying,
  },
  {
    name: 'creating a bio in an Oxel',
    ...ofBios,
    // Replaces the shared `prepare`: the worker's bio is removed first, so that the form offers to
    // create one instead of updating it.
    prepare: (anna, oldName) => anna.ask('DELETE', bioOf(workerFor(oldName))),
    send: (page) => dialog(page).getByRole('button', { name: 'Crea bio' }),
    request: { method: 'POST', path: 'oxel/bio/*/*' },
  },
  {
    name: 'changing the title of a bio in an Oxel',
    ...ofBios,
    send: (page) => dialog(page).getByRole('button', { name: 'Aggiorna bio' }),
    request: { method: 'PUT', path: 'oxel/bio/*/*' },
  },
  {
    name: 'deleting a bio in an Oxel',
    ...ofBios,
    field: undefined,
    shown: undefined,
    open: async (page, oldName) => {
      // Reuses the shared `open`, as the button for deleting is inside the bio's dialog.
      // `yesButton` then confirms, and no field is filled in.
      await ofBios.open(page, oldName);
      await clickInDialog(page, 'Elimina bio');
    },
    send: yesButton,
    request: { method: 'DELETE', path: 'oxel/bio/*/*' },
  },
];
