/*
 * Describes how a user creates, renames, moves and deletes contexts and Oxels, as data for tests
 * to run. In a deed, `prepare` creates the record through the service, `open` brings the page to
 * the form or the question, `send` is the button that confirms, and `request` tells which call
 * this makes. `list` reads the records back from the service. Contexts are created in one box that
 * is otherwise empty, and Oxels in the list of the user.
 */
import type { Page } from '@playwright/test';

import type { Caller } from '../callers';
import { dialog } from '../fixtures';
import type { Deed } from './deed';
import { chooseFromMenu, fillDescription, nameField, saveButton, clickInDialog, yesButton } from './steps';

/** Id of the context "Festa a sorpresa per papà", which is empty. */
const EMPTY_BOX = 33;
const contexts = async (anna: Caller) =>
  (await anna.ask('GET', `context?objid=${EMPTY_BOX}&page_number=1`)).data;
/**
 * Asks for 100 entries at once, so that a new Oxel isn't left on a later page.
 */
const oxels = (anna: Caller) => anna.ask('POST', 'place/update', { action: 'list', per_page: 100 });

/**
 * `home` says where the new box belongs: `parentid` for a context, `cluster_id` for an Oxel.
 */
const createBox = (anna: Caller, path: string, name: string, home: object) =>
  anna.ask('POST', path, { name, descr: 'Per prova', image: '', sesscheck: anna.user.id, ...home });
const createContext = (anna: Caller, name: string) =>
  createBox(anna, 'context/create', name, { parentid: EMPTY_BOX });
export const createOxel = (anna: Caller, name: string) =>
  createBox(anna, 'place/create', name, { cluster_id: 1 });

/**
 * Spread into the deeds below, which share the page to start from and the list to compare.
 */
const ofContexts = { address: `context/${EMPTY_BOX}/list`, list: contexts };
const ofOxels = { address: 'places', list: oxels };

/**
 * Stops at the question whether to delete. The answer is left to `send` of the deed.
 */
async function askToRemove(page: Page, oldName: string): Promise<void> {
  await chooseFromMenu(page, 'vn-box-card', oldName, 'Altre opzioni');
  await dialog(page)
    .getByRole('button', { name: `ELIMINA ${oldName}` })
    .click();
}

export const boxDeeds: Deed[] = [
  {
    name: 'creating a context',
    ...ofContexts,
    // The button has another label if the list is empty.
    open: (page) => page.getByRole('button', { name: /^(Crea un|Nuovo) Contesto$/ }).click(),
    field: nameField,
    complete: fillDescription,
    send: saveButton,
    request: { path: 'context/create' },
  },
  {
    name: 'renaming a context',
    ...ofContexts,
    prepare: createContext,
    open: (page, oldName) => chooseFromMenu(page, 'vn-box-card', oldName, 'Modifica'),
    field: nameField,
    send: saveButton,
    request: { method: 'PUT', path: 'context/update/*' },
  },
  {
    name: 'moving a context',
    ...ofContexts,
    // Moving needs a second context as the target. It is created only if there is none yet,
    // because two called "Altrove" would make the choice in the dialog ambiguous.
    prepare: async (anna, name) => {
      await createContext(anna, name);
      if (!(await contexts(anna)).some((row: { name: string }) => row.name === 'Altrove')) {
        await createContext(anna, 'Altrove');
      }
    },
    open: async (page, oldName) => {
      await chooseFromMenu(page, 'vn-box-card', oldName, 'Sposta Contesto');
      await clickInDialog(page, 'Prossimo', 'Altrove', 'Seleziona');
    },
    send: yesButton,
    // Declines the offer that follows the move and stays on the page.
    close: (page) => clickInDialog(page, 'No, resta qui'),
    request: { path: 'admin/movecontext/*/*' },
  },
  {
    name: 'deleting a context',
    ...ofContexts,
    prepare: createContext,
    open: askToRemove,
    send: yesButton,
    request: { method: 'DELETE', path: 'context/delete/*' },
  },
  {
    name: 'creating an Oxel',
    ...ofOxels,
    open: async (page) => {
      await page.getByRole('button', { name: 'Nuovo Oxel' }).click();
      await dialog(page).getByRole('button', { name: 'Procedi' }).click();
    },
    field: nameField,
    complete: fillDescription,
    send: saveButton,
    request: { path: 'place/create' },
  },
  {
    name: 'renaming an Oxel',
    ...ofOxels,
    prepare: createOxel,
    // An Oxel is renamed through `context/update`, like a context, although it is created and
    // deleted under `place`.
    open: (page, oldName) => chooseFromMenu(page, 'vn-box-card', oldName, 'Modifica'),
    field: nameField,
    send: saveButton,
    request: { method: 'PUT', path: 'context/update/*' },
  },
  {
    name: 'deleting an Oxel',
    ...ofOxels,
    prepare: createOxel,
    open: askToRemove,
    send: yesButton,
    request: { method: 'DELETE', path: 'place/delete/*' },
  },
];
