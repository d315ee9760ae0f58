/*
 * Describes what a user does with the "on" and "off" records of assemblies: turning a matched pair
 * into a job, or deleting an "on" record that has no partner. `addOn` and `addPair` store such
 * records as jobs through `addJob`, and `pairsOf` loads them as the service has grouped them. Each
 * fault's records lie in an hour of their own, from which the button of a pair is found again.
 */
import type { Page } from '@playwright/test';

import type { MorvikOnOffDay } from '../../src/contract/morvik';
import type { Caller } from '../callers';
import { factoryDays } from '../factory-days';
import { expect } from '../fixtures';
import { row, rows } from '../training';
import type { Deed } from './deed';
import { faultIndex } from './faults';
import { WORKSHOP, addJob } from './morvik';
import { yesButton } from './steps';

const { today } = factoryDays;

/** Adds an event of an operator who starts or ends an assembly. `time` is the time of day, such as "6:05". */
const record = (anna: Caller, operation_id: string, time: string, order_key: string, others?: object) => {
  // Pads the hour to two digits: "6:05" becomes "06:05", and the stored time ends in "06:05:00".
  // "16:05" is left as it is.
  const at = `${today} ${time.padStart(5, '0')}:00`;
  // An event is a moment, so start and end are equal and the duration is 0, in place of the hour
  // that `addJob` fills in.
  return addJob(anna, WORKSHOP, order_key, {
    operation_id,
    start_time: at,
    end_time: at,
    duration: 0,
    ...others,
  });
};

export const addOn = (anna: Caller, on: string, order_key: string, others?: object) =>
  record(anna, '7020', on, order_key, others);

export async function addPair(
  anna: Caller,
  on: string,
  off: string,
  order_key: string,
  others?: object,
): Promise<void> {
  // The "on" record is stored before the "off" record is sent, and both carry the same order key.
  await addOn(anna, on, order_key, others);
  await record(anna, '7021', off, order_key, others);
}

export const pairsOf = (anna: Caller): Promise<MorvikOnOffDay> =>
  anna.askMorvik(WORKSHOP, 'GET', `list/users/on-off/hours/${today}/per-machine`);

/** The button that confirms a pair; `times` is its period, such as "06:05 - 06:45". */
export const validate = (page: Page, times: string) =>
  page.getByRole('button', { name: new RegExp(`^Valida: ASSEMBLAGGIO OFF ${times}(,|$)`) });

/** Each fault gets an hour of its own, from 10 o'clock on. */
const hourOf = (oldName: string) => `1${faultIndex(oldName)}`;
/**
 * For an old name ending in " slow" the index is 6, which gives "16:05 - 16:45". The minutes must
 * agree with those in `prepare`, and the hour is valid only for indexes 0 to 9.
 */
const validateOf = (page: Page, oldName: string) =>
  validate(page, `${hourOf(oldName)}:05 - ${hourOf(oldName)}:45`);

const ofPairs = { address: `context/${WORKSHOP}/morvik-users-hours`, shown: rows };

export const pairDeeds: Deed[] = [
  {
    name: 'turning a pair of "on" and "off" records into a job',
    ...ofPairs,
    prepare: (anna, oldName) => addPair(anna, `${hourOf(oldName)}:05`, `${hourOf(oldName)}:45`, oldName),
    // Nothing needs opening; this only waits until the page shows the pair.
    open: (page, oldName) => expect(validateOf(page, oldName)).toBeVisible(),
    send: validateOf,
    gone: validateOf,
    request: { base: 'morvik', method: 'POST', path: 'alpha-job' },
    // Pairs already validated are filtered out, so after success the old name leaves the list even
    // if the service still returns the pair.
    list: async (anna) =>
      ((await pairsOf(anna)).items ?? [])
        .flatMap(({ data = [] }) => data)
        .filter((pair) => !pair.on_off_validate)
        .map(({ on }) => ({ name: on!.order_key })),
  },
  {
    name: 'deleting an "on" record without its "off" record',
    ...ofPairs,
    prepare: (anna, oldName) => addOn(anna, `${hourOf(oldName)}:05`, oldName),
    open: (page, oldName) =>
      row(page, oldName)
        .getByRole('button', { name: /^Elimina/ })
        .click(),
    send: yesButton,
    request: { base: 'morvik', method: 'DELETE', path: 'job/*' },
    // Unpaired records come in `data_not_matched`, apart from the pairs in `data`; a group without
    // any counts as empty.
    list: async (anna) =>
      ((await pairsOf(anna)).items ?? [])
        .flatMap(({ data_not_matched = [] }) => data_not_matched)
        .map(({ order_key }) => ({ name: order_key })),
  },
];
