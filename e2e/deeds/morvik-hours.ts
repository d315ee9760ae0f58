/*
 * Describes how a user changes the barcode in an operator's working hours for today, and loads
 * those hours with `hoursOf`. Each fault works on another operator, picked by position in that
 * list, so tests of different faults don't overwrite each other's barcode. `prepare` has to add a
 * job before it reads the list.
 */
import type { MorvikUserHours } from '../../src/contract/morvik';
import type { Caller } from '../callers';
import { factoryDays } from '../factory-days';
import { dialog, expect } from '../fixtures';
import { row, rows } from '../training';
import type { Deed } from './deed';
import { faultIndex } from './faults';
import { WORKSHOP, addJob } from './morvik';
import { saveButton } from './steps';

const { today } = factoryDays;

/** Today's working hours of each operator in the workshop. */
export async function hoursOf(anna: Caller): Promise<MorvikUserHours[]> {
  const { data } = await anna.askMorvik(WORKSHOP, 'GET', `list/users/hours/${today}`);
  return data;
}

export const morvikHoursDeeds: Deed[] = [
  {
    name: "changing the barcode of an operator's working hours",
    address: `context/${WORKSHOP}/morvik-users`,
    prepare: async (anna, barcode) => {
      // Operators are listed only on days with at least one job.
      await addJob(anna, WORKSHOP, '800417');
      // A barcode that ends in " slow" has fault index 6 and so gets the seventh operator. A name
      // without a known fault gives -1, and taking `uId` from the missing entry throws.
      const { uId, id } = (await hoursOf(anna))[faultIndex(barcode)];
      const hours = { barcode, hh: '8', mm: '00', deleted_user: '0', deleted_user_id: id };
      const reply = await anna.askMorvik(WORKSHOP, 'POST', `user-working-hours/${uId}`, hours);
      // The service can report a failure inside its reply, so the preparation checks for `error`
      // instead of carrying on with unchanged hours.
      expect(reply).not.toHaveProperty('error');
    },
    open: (page, oldName) =>
      row(page, oldName)
        .getByRole('button', { name: /^Modifica/ })
        .click(),
    field: (page) => dialog(page).getByLabel('Barcode'),
    send: saveButton,
    request: { base: 'morvik', method: 'POST', path: 'user-working-hours/*' },
    isRepeatable: true,
    shown: rows,
    list: async (anna) =>
      (await hoursOf(anna)).map(({ workingDurationDetail }) => ({ name: workingDurationDetail.barcode })),
  },
];
