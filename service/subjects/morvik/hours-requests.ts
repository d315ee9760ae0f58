/*
 * Answers how long operators worked on a day or in a month, and stores the hours they are required
 * to work. Worked time is added up from the jobs of `workOf` on each request, while the required
 * hours come from the row that `hoursOf` returns. Both POST handlers take that row through
 * `changeable` first, then read the hours with `givenHours`, and call `changeHours` last, so a
 * refusal leaves the row as it was.
 */
import type {
  MorvikConfirmedHours,
  MorvikUserDay,
  MorvikUserHours,
  MorvikUserJob,
  MorvikUserMonth,
  MorvikUsersHours,
} from '../../../src/contract/morvik';
import { wallClock } from '../../clock';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { changeHours, hoursOf, workOf } from './agreed-hours';
import { operatorByKey } from './asked';
import { StoredHours, jobsOn } from './data';
import { switchOf } from './pairs';
import { isChecked, isHandedOver, namesOf, stateOf } from './records';
import { clockSeconds, isWork, lengthText, ownSeconds, spanOf, sum } from './work-time';
import { operators, orderWith } from './workshop';

/** Worked and required hours of operators. */
export const hoursRequests: Requests<AskingApp> = {
  signedIn: {
    'GET list/users/hours/:day': ({ box, params: { day } }): MorvikUsersHours => {
      // The total counts work alone, but `data` appears as soon as the day has any record. A day
      // with nothing but "on" and "off" records thus lists the operators with a total of zero.
      const work = jobsOn(box.id, day).filter(isWork);
      return {
        ...(jobsOn(box.id, day).length > 0 && {
          data: operators.map(({ uId }) => userHours(box.id, uId, day)),
        }),
        'total-duration': lengthText(sum(work.map(({ duration }) => duration))),
      };
    },

    'GET list/users/hours/:user/:day': ({ box, params }): MorvikUserJob[] => {
      // `own[index]` has to belong to `work[index]`, so both lists must keep the same order.
      // Sorting or filtering one of them would attach the time to another job.
      const work = workOf(box.id, operatorByKey(params.user).uId, params.day);
      const own = ownSeconds(work.map(spanOf));
      return work.map((job, index) => ({
        ...stateOf(job),
        ...namesOf(job),
        duration_readable: lengthText(job.duration),
        duration_overlapped_readable: lengthText(own[index]),
      }));
    },

    'GET list/users/hours/:user/:day/monthly': ({ box, params }): MorvikUserMonth => {
      const { uId } = operatorByKey(params.user);
      // Days without work are left out, even if hours are required on them. `workingDuration`
      // therefore adds up the required hours of the days worked, not of the whole month.
      const days = daysOfMonth(params.day).filter((day) => workOf(box.id, uId, day).length > 0);
      const required = days.map((day) => requiredSeconds(hoursOf(box.id, uId, day)));
      return {
        ...(days.length > 0 && { data: days.map((day) => userDay(hoursOf(box.id, uId, day))) }),
        workingDuration: lengthText(sum(required)),
      };
    },

    'POST user-working-hours/:uId': ({ box, params, fields }) => {
      // The id of a row consists of the operator's number and the date.
      const [, uId, ...date] = /^(\d+)(\d{4})(\d\d)(\d\d)$/.exec(String(fields['deleted_user_id'])) ?? [];
      // For "1220240305" the pattern yields the uId "12" and the date parts 2024, 03 and 05, the
      // reverse of the id built in `userHours`. An id that doesn't match leaves `uId` undefined,
      // which differs from the path and is refused as well.
      if (uId !== params.uId) {
        refuse('Questa giornata non esiste.', "This day doesn't exist.");
      }
      // The lock is tested before the hours are read, so a synchronised day is refused for that
      // reason whatever was entered. Any `deleted_user` other than 1 passes `isRemoved` as false.
      const row = changeable(hoursOf(box.id, uId, date.join('-')));
      const barcode = String(fields['barcode'] ?? '');
      changeHours(row, {
        ...givenHours(fields['hh'], fields['mm']),
        barcode,
        isRemoved: Number(fields['deleted_user']) === 1,
      });
    },

    'POST verify/all/remaining/hours': ({ box, fields }): MorvikConfirmedHours => {
      const [uId, day] = ['user_id', 'month_date'].map((name) => String(fields[name]));
      const row = changeable(hoursOf(box.id, uId, day));
      // "8:00:00" gives "8" and "00", and the seconds are dropped. Without a colon `mm` is
      // undefined, which `givenHours` refuses.
      const [hh, mm] = String(fields['required_duration']).split(':');
      const required = givenHours(hh, mm);
      // With 8:00 required and 27000 seconds worked, 28800 - 27000 leaves 1800. Required hours
      // equal to the worked time leave 0 and are refused.
      const remaining = requiredSeconds(required) - workedSeconds(row);
      if (remaining <= 0) {
        refuse('Il tempo selezionato non è valido', 'The selected time is not valid');
      }
      // The client sends back the remaining seconds it knows. If a job was changed since then, the
      // fresh result differs and nothing is stored. A missing field becomes NaN, which equals no
      // number, so it is refused too.
      if (remaining !== Number(fields['remaining_duration'])) {
        refuse(
          'Nel frattempo le ore di questo giorno sono cambiate. Ricarica la pagina.',
          'The hours of this day have changed in the meantime. Reload the page.',
        );
      }
      // `isConfirmed` is what makes `userDay` report the remaining time.
      changeHours(row, { ...required, isConfirmed: true });
      return { ...requiredFields(required), remaining_duration: lengthText(remaining) };
    },
  },
};

/**
 * A `StoredHours` row fits too, so the helpers below take either a row or freshly read input.
 */
type Required = Pick<StoredHours, 'hh' | 'mm'>;

const requiredSeconds = ({ hh, mm }: Required): number => hh * 3600 + mm * 60;

/**
 * Goes by the spans of the jobs rather than by their `duration`, which a user can correct
 * independently of the times.
 */
const workedSeconds = ({ boxId, uId, day }: StoredHours): number =>
  clockSeconds(workOf(boxId, uId, day).map(spanOf));

/** Formats a number of minutes: "05". */
const twoDigits = (mm: number): string => String(mm).padStart(2, '0');

/** The client has to accept required hours in any format, so a month has "8:00:00" and the list of a day "8:00". */
const requiredFields = (required: Required) => ({
  workingDuration: lengthText(requiredSeconds(required)),
  workingDuration_hour: String(required.hh),
  workingDuration_minute: twoDigits(required.mm),
});

/**
 * Accepts one or two digits with blanks around them, so " 8" and "08" both give 8. The highest
 * value is 12:59.
 */
function givenHours(hours: unknown, minutes: unknown): Required {
  // Input such as "", "7.5" or "-1" becomes NaN. Comparisons with NaN are false, so the range
  // check below refuses it without a test of its own.
  const [hh, mm] = [hours, minutes].map((part) =>
    /^\d{1,2}$/.test(String(part).trim()) ? Number(part) : NaN,
  );
  return hh <= 12 && mm <= 59
    ? { hh, mm }
    : refuse(
        'Inserisci da 0 a 12 ore e da 0 a 59 minuti.',
        'Enter from 0 to 12 hours and from 0 to 59 minutes.',
      );
}

/**
 * Lets a row through until it has been synchronised. The test is for undefined rather than for a
 * falsy value, so a `handedOver` of 0 locks the row too.
 */
function changeable(row: StoredHours): StoredHours {
  return row.handedOver === undefined
    ? row
    : refuse(
        'Le ore di questo giorno sono già state sincronizzate con il gestionale e non si possono più modificare.',
        'The hours of this day have already been synchronised with the management system and can no longer be changed.',
      );
}

/**
 * `uId` must come from `operators`, or reading the fields of the operator throws. An operator
 * without work still gets a row, but without durations.
 */
function userHours(boxId: number, uId: string, day: string): MorvikUserHours {
  const row = hoursOf(boxId, uId, day);
  const { hh, mm, barcode, isAllowed = false, isRemoved } = row;
  const operator = operators.find((one) => one.uId === uId)!;
  const work = workOf(boxId, uId, day);
  // `every` is true for an empty list, so the length is tested as well: an operator without such
  // records doesn't count as validated.
  const switches = jobsOn(boxId, day).filter(
    (job) => job.type === 'user' && job.userId === operator.userId && switchOf(job),
  );
  return {
    id: `${uId}${day.replaceAll('-', '')}`,
    uId,
    userName: operator.name,
    ...(work.length > 0 && {
      duration: lengthText(sum(work.map(({ duration }) => duration))),
      duration_overlapped: lengthText(workedSeconds(row)),
      allowed_to_synch: isAllowed,
    }),
    user_on_off: switches.length > 0,
    user_on_off_validated: switches.length > 0 && switches.every(isChecked),
    workingDuration: `${hh}:${twoDigits(mm)}`,
    workingDurationDetail: { barcode, hh: String(hh), mm: twoDigits(mm) },
    barcodeDetail: { articolo: orderWith.get(barcode)?.article },
    deleted_user: isRemoved ? 1 : 0,
  };
}

/**
 * Confirmed days also report the time still missing, which can't fall below 0: if later jobs raise
 * the worked time to 30000 seconds against 28800 required, the result is 0 and not -1200.
 */
function userDay(row: StoredHours): MorvikUserDay {
  const raw_duration = sum(workOf(row.boxId, row.uId, row.day).map(({ duration }) => duration));
  const raw_duration_overlapped = workedSeconds(row);
  return {
    day: row.day,
    duration: lengthText(raw_duration),
    duration_overlapped: lengthText(raw_duration_overlapped),
    raw_duration,
    raw_duration_overlapped,
    ...requiredFields(row),
    ...(row.isConfirmed && {
      remaining_duration: lengthText(Math.max(0, requiredSeconds(row) - raw_duration_overlapped)),
    }),
    remaining_duration_synch: isHandedOver(row) ? 1 : 0,
  };
}

/** Leaves out days after today. */
function daysOfMonth(day: string): string[] {
  // Dates written as year, month and day can be compared as text. The 31 entries are made for
  // shorter months too; a date like 2024-02-30 is dropped by the caller, as long as no work is
  // found on it.
  const today = wallClock(Date.now()).slice(0, 10);
  return Array.from(
    { length: 31 },
    (_, index) => `${day.slice(0, 8)}${String(index + 1).padStart(2, '0')}`,
  ).filter((each) => each <= today);
}
