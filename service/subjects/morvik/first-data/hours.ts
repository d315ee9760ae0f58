import { once } from '../../../data/once';
import type { StoredHours } from '../data';
import { operators, orders } from '../workshop';
import { workDays } from './calendar';
import { IRINA } from './special-days';
import { PRODUCTION } from './work';

/**
 * Eight required hours for each operator on each closed day. The last work day has a row for Irina only: she has left
 * the company, so it is marked as removed.
 */
export const firstHours = once((): StoredHours[] =>
  workDays.flatMap(({ date: day, index, isClosed, isLast }) =>
    operators
      .filter(({ uId }) => isClosed || (isLast && uId === IRINA))
      .map(({ uId }) => ({
        boxId: PRODUCTION,
        uId,
        day,
        hh: 8,
        mm: 0,
        barcode: orders[(Number(uId) + index) % orders.length].key,
        ...(isClosed ? { isAllowed: true, isConfirmed: true, handedOver: 0 } : { isRemoved: true }),
      })),
  ),
);
