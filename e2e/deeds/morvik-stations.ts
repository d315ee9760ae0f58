/*
 * Describes how a user verifies all jobs of a machine's day and how a leak test is deleted. For
 * the first, each fault has a machine of its own, because verifying covers the whole day of a
 * machine and would otherwise take in the jobs of other tests. `open` is written so that it can
 * run again while the dialog is still open from a failed try.
 */
import type { Page } from '@playwright/test';

import type { Caller } from '../callers';
import { factoryDays } from '../factory-days';
import { dialog, expect } from '../fixtures';
import { row, rows } from '../training';
import type { Deed } from './deed';
import { faultIndex } from './faults';
import { WORKSHOP, addJob } from './morvik';
import { okButton } from './steps';

export const verifyAll = (page: Page) => dialog(page).getByRole('button', { name: 'Verifica tutti i dati' });

/** Adds a leak test of a product, done today. */
export const addTest = (anna: Caller, qrcode: string): Promise<void> =>
  addJob(anna, WORKSHOP, '800440', { operation_id: '7101', extra: [{ id: 5, value: qrcode }] });

/** Each fault gets a machine of its own. */
const stationOf = (oldName: string): string => String(11 + faultIndex(oldName));

export const morvikStationDeeds: Deed[] = [
  {
    name: "verifying a machine's day",
    address: `context/${WORKSHOP}/morvik-machines`,
    // A barcode ending in " slow" has index 6, so its job goes to station 17. `open` computes the
    // same number to find the row.
    prepare: (anna, barcode) => addJob(anna, WORKSHOP, barcode, { station_id: stationOf(barcode) }),
    open: async (page, oldName) => {
      // The dialog stays open after an error.
      if (!(await verifyAll(page).isVisible())) {
        // The brackets keep the number from matching elsewhere: "[17]" doesn't occur in a barcode
        // like "80017".
        await row(page, `[${stationOf(oldName)}]`)
          .getByRole('button')
          .click();
      }
      // After a failure the jobs are loaded again, and meanwhile a press doesn't count.
      await expect(async () => {
        // Presses only while the confirmation is missing, so that a repeat doesn't press the
        // button behind an open question. If none appears within a second, `toPass` runs the whole
        // block again.
        if (!(await okButton(page).isVisible())) {
          await verifyAll(page).click();
        }
        await expect(okButton(page)).toBeVisible({ timeout: 1000 });
      }).toPass();
    },
    send: okButton,
    gone: verifyAll,
    close: (page) => page.keyboard.press('Escape'),
    request: { base: 'morvik', method: 'POST', path: 'verify/all/machine/hours/*/*' },
    // Lists the jobs still to be verified, so success means that the old name is gone from here.
    list: async (anna) => {
      const { data = [] } = await anna.askMorvik(WORKSHOP, 'GET', `list/noverified/${factoryDays.today}`);
      return data.map(({ order_key }: { order_key: string }) => ({ name: order_key }));
    },
  },
  {
    name: 'deleting a leak test',
    address: `context/${WORKSHOP}/morvik-leak-test`,
    prepare: addTest,
    // `exact` prevents a hit on another test whose code merely contains this one.
    open: (page, oldName) => page.getByRole('button', { name: `Elimina: ${oldName}`, exact: true }).click(),
    send: (page) => dialog(page).getByRole('button', { name: 'Conferma' }),
    request: { base: 'morvik', method: 'DELETE', path: 'job/*' },
    shown: rows,
    list: async (anna) => {
      const tests = await anna.askMorvik(WORKSHOP, 'GET', `list/jobs/quality-test/${factoryDays.today}`);
      return tests.map(({ qrcode }: { qrcode: string }) => ({ name: qrcode }));
    },
  },
];
