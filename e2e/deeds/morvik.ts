/*
 * Describes how a user creates, changes and deletes a job in the workshop box, and holds the
 * helpers for jobs that other deeds build on. `addJob` stores a job directly, `jobsOn` reads a
 * day's jobs back, and `fillJob` and `fillTime` work the form in the dialog. The order key serves
 * as the record's name throughout: it is what `prepare` stores, what `editJob` searches for and
 * what the list returns.
 */
import type { Page } from '@playwright/test';

import type { MorvikJob } from '../../src/contract/morvik';
import type { Caller } from '../callers';
import { factoryDays } from '../factory-days';
import { dialog, expect } from '../fixtures';
import { row, rows } from '../training';
import type { Deed } from './deed';
import { saveButton, yesButton } from './steps';

/** Id of the box "Prove di bottega", which has no jobs at first. */
export const WORKSHOP = 2702;

/**
 * A reply without `data` counts as a day without jobs.
 */
export async function jobsOn(anna: Caller, box: number, day: string): Promise<MorvikJob[]> {
  const { data = [] } = await anna.askMorvik(box, 'GET', `list/not-synch/${day}`);
  return data;
}

/** Adds a job of an operator, from 8 to 9 o'clock today unless `others` say otherwise. */
export async function addJob(
  anna: Caller,
  box: number,
  order_key: string,
  others: object = {},
): Promise<void> {
  // `others` comes last and so overrides any default. The duration isn't derived from the times:
  // whoever passes another period must pass a matching `duration` too, as 3600 seconds only fit
  // the hour from 8 to 9.
  const job = {
    start_time: `${factoryDays.today} 08:00:00`,
    end_time: `${factoryDays.today} 09:00:00`,
    order_key,
    station_id: '15',
    user_id: '125',
    operation_id: '26',
    checked: 0,
    modified_by: anna.user.id,
    duration: 3600,
    type: 'user',
    extra: [],
    ...others,
  };
  // Fails at once if the service answers with an `error`, so that a test doesn't go on without its
  // job.
  expect(await anna.askMorvik(box, 'POST', 'alpha-job', job)).not.toHaveProperty('error');
}

/** Stores a day as the user's last choice in the "Morvik" apps. The page reads it when it is opened. */
export const chooseDay = (page: Page, day: string) =>
  page.evaluate((day) => (localStorage['morvikFilterDate'] = day), day);

export const barcode = (page: Page) => dialog(page).getByRole('textbox', { name: 'Barcode' });

export const editJob = (page: Page, barcode: string) =>
  row(page, barcode)
    .getByRole('button', { name: /^Modifica/ })
    .click();

/** Fills in day and time in the group "Inizio" or "Fine". */
export async function fillTime(
  page: Page,
  name: string,
  time: string,
  day = factoryDays.today,
): Promise<void> {
  // Both groups have a field "Ora", so the search is limited to the group first. The day's field
  // bears the name of the group itself.
  const group = dialog(page).getByRole('group', { name });
  // Turns the order of the date around for the Italian form: "2031-04-09" is split, reversed and
  // joined to "09/04/2031".
  await group.getByRole('textbox', { name }).fill(day.split('-').reverse().join('/'));
  await group.getByRole('textbox', { name: 'Ora', exact: true }).fill(time);
}

/**
 * Leaves out the barcode, which is the deed's `field` and is filled in separately.
 */
export async function fillJob(page: Page): Promise<void> {
  await fillTime(page, 'Inizio', '8:00');
  await fillTime(page, 'Fine', '9:00');
  for (const [name, choice] of [
    ['Stazione', 'Pressa'],
    ['Operatori', 'Youssef Amrani'],
    ['Operazione', 'MONTAGGIO'],
  ]) {
    await dialog(page).getByRole('combobox', { name }).selectOption(choice);
  }
}

const ofJobs = {
  address: `context/${WORKSHOP}/morvik-jobs`,
  shown: rows,
  // Reads today's jobs only, which suits `addJob` and `fillJob`, as both use today by default.
  list: async (anna: Caller) =>
    (await jobsOn(anna, WORKSHOP, factoryDays.today)).map(({ order_key }) => ({ name: order_key })),
};
const prepare = (anna: Caller, barcode: string) => addJob(anna, WORKSHOP, barcode);

export const morvikDeeds: Deed[] = [
  {
    name: 'creating a job',
    ...ofJobs,
    open: (page) => page.getByRole('button', { name: 'Nuova attività' }).click(),
    field: barcode,
    complete: fillJob,
    send: saveButton,
    request: { base: 'morvik', method: 'POST', path: 'alpha-job' },
  },
  {
    name: 'changing the barcode of a job',
    ...ofJobs,
    prepare,
    open: editJob,
    field: barcode,
    send: saveButton,
    request: { base: 'morvik', method: 'POST', path: 'job/*' },
    isRepeatable: true,
  },
  {
    name: 'deleting a job',
    ...ofJobs,
    prepare,
    // The button for deleting is inside the edit dialog, so that has to be opened first;
    // `yesButton` then answers the question that follows.
    open: async (page, oldName) => {
      await editJob(page, oldName);
      await dialog(page).getByRole('button', { name: 'Elimina' }).click();
    },
    send: yesButton,
    request: { base: 'morvik', method: 'DELETE', path: 'job/*' },
  },
];
