/*
 * Describes how a user adds, renames and deletes the costs of an article in one box, and offers
 * the requests that read, add and change such rows directly. The deeds share the page address, the
 * rows to look at and the list through `ofCosts`; `inDialog` adds what the two form-based deeds
 * need on top. Renaming and deleting first store a row through `addCost`, whose article is the old
 * name that the menu is then opened for.
 */
import type { Page } from '@playwright/test';

import type { CostReportForm, CostReportRow } from '../../src/contract/reports';
import type { Caller } from '../callers';
import { dialog } from '../fixtures';
import { rows } from '../training';
import type { Deed } from './deed';
import { chooseFromMenu, saveButton } from './steps';

/** Id of the box "Prove di bottega", which has no costs at first. */
const WORKSHOP = 2702;

const where = (box: number) => `context_id=${box}&app_uid=app-26-${box}`;

export async function costsOf(anna: Caller, box: number): Promise<CostReportRow[]> {
  // A single page of at most 200 rows is requested, so a box with more would be listed
  // incompletely.
  const { items } = await anna.ask(
    'GET',
    `morvik/list/cost-reporting?${where(box)}&sort=id&order=asc&per_page=200`,
  );
  return items;
}

/**
 * `others` is spread last, so a passed `description` replaces the blank one, while omitted fields
 * are sent as empty strings.
 */
export const addCost = (
  anna: Caller,
  box: number,
  { article, ...others }: Partial<CostReportForm>,
): Promise<CostReportRow> =>
  anna.ask('POST', `morvik/cost-reporting?${where(box)}`, {
    article,
    production_cost_calculated: '',
    last_price: '',
    description: '',
    ...others,
  });

/**
 * The id moves into the path and the remaining fields form the body, so pass a whole row, such as
 * one from `costsOf`.
 */
export const changeCost = (anna: Caller, box: number, { id, ...values }: CostReportRow) =>
  anna.ask('PUT', `morvik/cost-reporting/${id}?${where(box)}`, values);

const ofCosts = {
  address: `context/${WORKSHOP}/report-costing`,
  shown: rows,
  // `Deed.list` compares by `name`, hence the article is handed over under that key.
  list: async (anna: Caller) => (await costsOf(anna, WORKSHOP)).map(({ article }) => ({ name: article })),
};
/** The dialog stays open after saving and confirms it. */
const inDialog = {
  ...ofCosts,
  field: (page: Page) => dialog(page).getByLabel("Nome dell'articolo"),
  send: saveButton,
  confirmation: 'Modifiche salvate',
  close: (page: Page) => page.keyboard.press('Escape'),
};
const prepare = (anna: Caller, article: string) => addCost(anna, WORKSHOP, { article });

export const costDeeds: Deed[] = [
  {
    name: 'adding the costs of an article',
    ...inDialog,
    open: (page) => page.getByRole('button', { name: 'Aggiungi una riga' }).click(),
    request: { method: 'POST', path: 'morvik/cost-reporting' },
  },
  {
    name: 'renaming an article in the costs',
    ...inDialog,
    prepare,
    open: (page, oldName) => chooseFromMenu(page, 'tbody tr', oldName, 'Modifica'),
    request: { method: 'PUT', path: 'morvik/cost-reporting/*' },
  },
  {
    name: 'deleting the costs of an article',
    ...ofCosts,
    prepare,
    // Built on `ofCosts` instead of `inDialog`: deleting has no text field and no confirmation
    // text.
    open: (page, oldName) => chooseFromMenu(page, 'tbody tr', oldName, 'Elimina'),
    send: (page) => dialog(page).getByRole('button', { name: 'Rimuovi la riga' }),
    close: (page) => page.keyboard.press('Escape'),
    request: { method: 'DELETE', path: 'morvik/cost-reporting/*' },
  },
];
