/*
 * Describes how a user creates, renames and deletes a parameter of one machine, with helpers to
 * open the tab, find its table and load the stored parameters. The deeds spread `ofParams` and
 * then override what differs, so the order of the properties matters. Their `open` steps begin
 * with `showParams`, because the buttons they press belong to that tab.
 */
import type { Page } from '@playwright/test';

import type { MachineParam } from '../../src/contract/machines';
import type { Caller } from '../callers';
import { dialog, showTab } from '../fixtures';
import { rows } from '../training';
import type { Deed } from './deed';
import { saveButton } from './steps';

/** Parameters of requests for the first robot of the box "Taglio". */
export const ROBOT = { context_id: '130', app_uid: 'app-25-130', lenta_type: '1' };

export const showParams = (page: Page) => showTab(page, 'Parametri');

/** Selected by name, because the other tabs of the machine contain tables too. */
export const params = (page: Page) => page.getByRole('table', { name: 'Parametri' });

/**
 * `ROBOT` supplies the query here and part of the body in `prepare`, so both address the same
 * machine.
 */
export const paramsOf = (anna: Caller): Promise<MachineParam[]> =>
  anna.ask('GET', `morvik/lenta/list/params?${new URLSearchParams(ROBOT)}`);

const ofParams = {
  address: `context/${ROBOT.context_id}/gorv-lenta`,
  // The old name becomes the parameter's key; its value is a plain "1", since the deeds compare
  // keys only.
  prepare: (anna: Caller, key: string) =>
    anna.ask('POST', 'morvik/lenta/param?env=production', { data: { ...ROBOT, key, value: '1' } }),
  field: (page: Page) => dialog(page).getByLabel('Chiave'),
  send: saveButton,
  confirmation: 'Parametro salvato.',
  shown: (page: Page) => rows(params(page)),
  close: (page: Page) => page.keyboard.press('Escape'),
  list: async (anna: Caller) => (await paramsOf(anna)).map(({ key }) => ({ name: key })),
};

/**
 * Setting a shared property to `undefined` after the spread switches it off: creating needs no
 * earlier record, and deleting has neither a field nor a confirmation text.
 */
export const machineDeeds: Deed[] = [
  {
    name: 'creating a machine parameter',
    ...ofParams,
    prepare: undefined,
    open: async (page) => {
      await showParams(page);
      await page.getByRole('button', { name: 'Nuovo parametro' }).click();
    },
    complete: (page) => dialog(page).getByLabel('Valore').fill('18'),
    request: { method: 'POST', path: 'morvik/lenta/param' },
  },
  {
    name: 'renaming a machine parameter',
    ...ofParams,
    open: async (page, oldName) => {
      await showParams(page);
      // Without `exact`, Playwright matches part of a name, so the key "speed" would also find the
      // button of "speed 2".
      await page.getByRole('button', { name: `Modifica: ${oldName}`, exact: true }).click();
    },
    request: { method: 'PUT', path: 'morvik/lenta/param/*' },
  },
  {
    name: 'deleting a machine parameter',
    ...ofParams,
    open: async (page, oldName) => {
      await showParams(page);
      await page.getByRole('button', { name: `Elimina: ${oldName}`, exact: true }).click();
    },
    field: undefined,
    confirmation: undefined,
    send: (page) => dialog(page).getByRole('button', { name: 'Elimina' }),
    request: { method: 'DELETE', path: 'morvik/lenta/param/*' },
  },
];
