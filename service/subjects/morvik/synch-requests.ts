/*
 * Lets hours be approved per operator and day, and simulates handing approved work over to another
 * system. Nothing runs in the background: a synchronisation stamps jobs and hours with a
 * `handedOver` time slightly in the future, and they count as handed over once the clock passes
 * it. Approval therefore has to come before the synchronisation that should include the work.
 */
import type { MorvikSynch } from '../../../src/contract/morvik';
import { wallClock } from '../../clock';
import { kept } from '../../data/kept';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { AskingApp } from '../boxes/apps';
import { changeHours, hoursOf, workOf } from './agreed-hours';
import { operatorByKey } from './asked';
import { StoredJob, hours, jobs } from './data';
import { isHandedOver } from './records';
import { isWork } from './work-time';
import { operators, userIdOf } from './workshop';

/** Simulated duration of a synchronisation, in milliseconds. */
const DELAY = 4000;

export const handOverTime = (): number => Date.now() + DELAY;

/** Time of the last synchronisation that was asked for, by box id. */
const lastRequests = kept(() => new Map<number, number>());

/** Approval of hours, and their synchronisation with the customer's management system. */
export const synchRequests: Requests<AskingApp> = {
  signedIn: {
    'POST gamma/allow-synch/users/:user/:day/:userId': ({ box, params }) => {
      const { uId } = operatorByKey(params.user);
      if (workOf(box.id, uId, params.day).length === 0) {
        refuse('Questo operatore non ha lavorato in quel giorno.', "This operator didn't work on that day.");
      }
      changeHours(hoursOf(box.id, uId, params.day), { isAllowed: true });
    },

    'DELETE gamma/dis-allow-synch/users/:user/:day/:userId': ({ box, params }) => {
      const { uId } = operatorByKey(params.user);
      // One job without a stamp is enough to withdraw the approval. A stamp blocks as soon as it
      // is set, even before its time has come. `every` is also true for an empty list, so a day
      // without work is refused too.
      if (workOf(box.id, uId, params.day).every(({ handedOver }) => handedOver !== undefined)) {
        refuse(
          'Queste attività sono già state sincronizzate con il gestionale e non si possono più modificare.',
          'These activities have already been synchronised with the management system and can no longer be changed.',
        );
      }
      changeHours(hoursOf(box.id, uId, params.day), { isAllowed: false });
    },

    'POST gamma/all-allow-user-hour-synch/:day/:userId': ({ box, params: { day } }) => {
      for (const { uId } of operators) {
        // Operators without work are skipped rather than refused, so that one absence doesn't stop
        // the approval of the others.
        if (workOf(box.id, uId, day).length > 0) {
          changeHours(hoursOf(box.id, uId, day), { isAllowed: true });
        }
      }
    },

    'POST manual-synch/synch-view': ({ box }) => {
      lastRequests().set(box.id, Date.now());
      const handedOver = handOverTime();
      // Hours name the operator by `uId`, but jobs by `userId`, so the key converts it: operator
      // 21 on 2026-03-14 gives "121 2026-03-14".
      const allowed = new Set(
        hours.all
          .filter(({ boxId, isAllowed }) => boxId === box.id && isAllowed)
          .map(({ uId, day }) => `${userIdOf(uId)} ${day}`),
      );
      // Jobs that already have a stamp keep it, and unchecked ones wait for a later
      // synchronisation.
      const isIncluded = (job: StoredJob) =>
        job.boxId === box.id &&
        job.handedOver === undefined &&
        !!job.checked &&
        isWork(job) &&
        allowed.has(`${job.userId} ${job.day}`);
      jobs.changeEach((job) => (isIncluded(job) ? { ...job, handedOver } : job));
      // Hours must also be confirmed to get a stamp, whereas the jobs above only need the
      // approval.
      hours.changeEach((row) =>
        row.boxId === box.id && row.isAllowed && row.isConfirmed && row.handedOver === undefined
          ? { ...row, handedOver }
          : row,
      );
    },

    'GET manual-synch/synch-view': ({ box }): MorvikSynch => {
      const time = lastRequests().get(box.id);
      if (time === undefined) {
        return {};
      }
      // After a request at 10:00:00, `synched_on` is missing until 10:00:04, since spreading
      // `false` adds no field.
      const handedOver = time + DELAY;
      return {
        requested_on: wallClock(time),
        ...(isHandedOver({ handedOver }) && { synched_on: wallClock(handedOver) }),
      };
    },
  },
};
