import { once } from '../../../data/once';
import type { StoredHours } from '../data';
import { operators, orders } from '../workshop';
import { workDays } from './calendar';
import { HALL } from './work';

/** Eight hours were required on each day that is closed. */
export const firstHours = once((): StoredHours[] =>
  workDays()
    .filter(({ isClosed }) => isClosed)
    .flatMap(({ date: day, index }) =>
      operators.map(({ uId }) => ({
        boxId: HALL,
        uId,
        day,
        hh: 8,
        mm: 0,
        barcode: orders[(Number(uId) + index) % orders.length].key,
        isAllowed: true,
        isConfirmed: true,
        handedOver: 0,
      })),
    ),
);
