import type { Page } from '@playwright/test';

import type { Group } from '../../src/contract/groups';
import type { Member } from '../../src/contract/people';
import type { Caller } from '../callers';
import type { Deed } from '../faults.spec';
import { dialog, expect } from '../fixtures';
import { createOxel } from './boxes';
import { faults, placeOf } from './faults';
import { BOX, choose, describe, name, save, tap, yes } from './steps';

const pending = async (anna: Caller) => (await anna.ask('GET', `context/${BOX}/invitations`)).invitations;
const received = async (anna: Caller): Promise<{ place_name: string }[]> =>
  anna.ask('GET', 'received-invitations');
/** Invites somebody into the guest group of a box. */
const invite = async (caller: Caller, box: number, name: string, email: string) => {
  const { groups } = await caller.ask('GET', `context/${box}/groups`);
  const guests = groups.find(({ category }: Group) => category === '2');
  const form = { action: 'invite', objid: box, to_mail: [{ name, email }], groupid: guests.id };
  expect(await caller.ask('POST', `context/${box}/invitations`, form)).not.toHaveProperty('error');
};
const mailOf = (name: string) => `${name.replace(/\W+/g, '-').toLowerCase()}@posta.example`;
const ofInvitations = { address: `context/${BOX}/people`, list: pending };

const createGroup = (anna: Caller, name: string) =>
  anna.ask('POST', 'group/update', { action: 'create', objid: BOX, name, descr: 'Per prova', category: '1' });
const groups = async (anna: Caller) => (await anna.ask('GET', `context/${BOX}/groups`)).groups;
const emptyGroups = async (anna: Caller) =>
  (await groups(anna)).filter(({ members }: Group) => members.total === 0);
const chooseGroup = async (page: Page, before: string, entry: string) => {
  const order = page.getByRole('button', { name: 'Primo inserito' });
  if (await order.isVisible()) {
    await order.click();
    await page.getByRole('menuitemradio', { name: 'Ultimo inserito' }).click();
  }
  await choose(page, 'vn-group', before, entry);
};
const ofGroups = { address: `context/${BOX}/group`, list: groups };

/** Each fault removes another member of the box, since tests can't create people. */
const leavers = ['Bruno M', 'Elena', 'Fabio', 'Hamid', 'Marta', 'Nicola', 'Alessia', 'Andrea'];
const leaverFor = (before: string) => leavers[placeOf(before)];
const staying = async (anna: Caller) => {
  const { members } = await anna.ask('GET', `context/${BOX}/people`);
  const names: string[] = members.map(({ name, surname }: Member) => `${name} ${surname}`);
  return faults
    .filter((_, index) => names.some((name) => name.startsWith(leavers[index])))
    .map(({ fault }) => ({ name: `Prima: ${fault}` }));
};

/** Id of the box "Produzione", where Anna may edit the bios of others. Each fault edits another person's. */
const WORKSHOP = 102;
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
const bioOf = (worker: string) => `oxel/bio/${WORKSHOP}/${worker.toLowerCase().replace(' ', '-')}`;
const workerFor = (before: string) => workers[placeOf(before)];
const ofBios = {
  address: `context/${WORKSHOP}/people`,
  prepare: (anna: Caller, user_oxel_title: string) =>
    anna.ask('PUT', bioOf(workerFor(user_oxel_title)), { user_oxel_title }),
  open: (page: Page, before: string) => choose(page, 'li.card', workerFor(before), "Modifica bio nell'Oxel"),
  field: (page: Page) => dialog(page).getByLabel('Titolo'),
  shown: (page: Page) => page.locator('vn-toasts'),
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
    field: name,
    complete: async (page) => {
      await dialog(page).getByLabel('Ospiti').check();
      await dialog(page)
        .getByLabel('Email')
        .fill(mailOf(await name(page).inputValue()));
    },
    send: (page) => dialog(page).getByRole('button', { name: 'Invita', exact: true }),
    request: { method: 'POST', path: 'context/*/invitations' },
  },
  {
    name: 'withdrawing an invitation',
    ...ofInvitations,
    prepare: (anna, before) => invite(anna, BOX, before, mailOf(before)),
    open: (page, before) =>
      page.locator('li.card', { hasText: before }).getByRole('button', { name: 'Ritira' }).click(),
    send: yes,
    request: { path: 'group/update', action: 'delete-inv' },
  },
  {
    name: 'accepting an invitation',
    address: 'invitations',
    prepare: async (anna, before, bruno) => {
      const { id } = (await createOxel(bruno, before))[0];
      await invite(bruno, id, 'Anna', anna.user.email);
    },
    open: async () => undefined,
    send: (page, before) =>
      page.locator('li.card', { hasText: before }).getByRole('button', { name: 'Accetta' }),
    request: { path: 'group/update', action: 'accept' },
    list: async (anna) => (await received(anna)).map((row) => ({ name: row.place_name })),
  },
  {
    name: 'creating a group',
    ...ofGroups,
    open: (page) => page.getByRole('button', { name: 'Nuovo Gruppo' }).click(),
    field: name,
    complete: describe,
    send: save,
    request: { path: 'group/update', action: 'create' },
  },
  {
    name: 'renaming a group',
    ...ofGroups,
    prepare: createGroup,
    open: (page, before) => chooseGroup(page, before, 'Modifica gruppo'),
    field: name,
    send: save,
    request: { path: 'group/update', action: 'update' },
  },
  {
    name: 'adding a person to a group',
    ...ofGroups,
    list: emptyGroups,
    prepare: createGroup,
    open: async (page, before) => {
      await chooseGroup(page, before, 'Modifica le persone');
      await dialog(page).getByRole('checkbox', { name: 'Elena Conti' }).check();
    },
    send: save,
    gone: (page, before) => page.locator('vn-group', { hasText: before }).getByText('Nessuna Persona'),
    request: { path: 'group/update', action: 'modify-gu' },
  },
  {
    name: 'deleting a group',
    ...ofGroups,
    prepare: createGroup,
    open: (page, before) => chooseGroup(page, before, 'Elimina gruppo'),
    send: yes,
    request: { path: 'group/update', action: 'delete' },
  },
  {
    name: 'removing a person from a box',
    address: `context/${BOX}/people`,
    open: (page, before) => choose(page, 'vn-person', leaverFor(before), 'Rimuovi da qui'),
    send: yes,
    gone: (page, before) => page.locator('vn-person', { hasText: leaverFor(before) }),
    request: { path: 'group/update', action: 'kickout-user' },
    list: staying,
  },
  {
    name: 'creating a bio in an Oxel',
    ...ofBios,
    prepare: (anna, before) => anna.ask('DELETE', bioOf(workerFor(before))),
    send: (page) => dialog(page).getByRole('button', { name: 'Crea bio' }),
    request: { method: 'POST', path: 'oxel/bio/*/*' },
    isChange: true,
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
    open: async (page, before) => {
      await ofBios.open(page, before);
      await tap(page, 'Elimina bio');
    },
    send: yes,
    request: { method: 'DELETE', path: 'oxel/bio/*/*' },
  },
];
