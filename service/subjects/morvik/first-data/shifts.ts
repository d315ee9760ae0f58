import { pickAt } from '../../../data/many';
import { operators, stations, userSwitches } from '../workshop';
import type { WorkDay } from './calendar';
import { Draft, orderAt, switchRecords, work } from './work';

const [SETTING_UP, ASSEMBLING, ALARM] = userSwitches;

const NIGHT = 22 * 60;
const PRESS = '15';
/**
 * Index of the operator who loads the press late on Saturday and watches it until morning. Nobody starts a job on a
 * Sunday.
 */
const NIGHT_WATCH = 8;

/** In minutes after midnight. Two operators work until the next morning, and one starts at midnight. */
const shiftStart = (index: number): number => [6, 6, 6, 6, 6, 14, 14, 14, 14, 22, 22, 0][index] * 60;

/** Jobs of all operators on an ordinary day. */
export const shiftsOn = (day: WorkDay, isAway: (uId: string) => boolean): Draft[] =>
  operators.flatMap(({ uId }, index) => (isAway(uId) ? [] : shift(day, index)));

function shift(day: WorkDay, index: number): Draft[] {
  const start = shiftStart(index);
  const stationId = pickAt(index)(stations).id;
  const { uId } = operators[index];
  if (day.isSaturday && index === NIGHT_WATCH) {
    const details = { uId, stationId: PRESS, orderKey: orderAt(day, PRESS), operationId: '24' };
    return [work(day, NIGHT, NIGHT + 460, details)];
  }
  if (day.isSaturday && start === NIGHT) {
    return [];
  }
  const [first, second] = [0, 1].map((part) => ({
    uId,
    stationId,
    orderKey: orderAt(day, stationId, part),
  }));
  const operationId = String(20 + (index % 7));
  const turn = day.index + index;
  const total = 12 + (turn % 9);
  // Now and then, two pieces are spoilt.
  const pieces = { 1: total, 2: 1, 6: total - (turn % 4 === 1 ? 2 : 0), 7: turn % 4 === 1 ? 2 : 0 };
  // Some operators start a job 15 minutes before they finish the previous one.
  const overlap = index % 4 === 2 ? 15 : 0;
  return [
    ...(index % 3 === 1
      ? switchRecords(day, [start, start + 115], ASSEMBLING, { ...first, extra: { 1: total, 6: pieces[6] } })
      : [
          work(day, start, start + 25, { ...first, operationId }),
          work(day, start + 25, start + 115, { ...first, operationId }),
        ]),
    ...(index % 5 === 0 ? switchRecords(day, [start + 235, start + 250], SETTING_UP, second) : []),
    ...(index % 6 === 3 ? switchRecords(day, [start + 300, start + 304 + (turn % 9)], ALARM, second) : []),
    work(day, start + 115 - overlap, start + 230, { ...first, operationId }),
    work(day, start + 255, start + 400 - (turn % 7), { ...second, operationId }),
    work(day, start + 400, start + 408, { ...second, operationId: '66', extra: pieces }),
    work(day, start + 410, start + 468 - (turn % 5), { ...second, ...lastTask(index, turn, operationId) }),
  ];
}

/** Returns the last job of a shift. Some operations also record details such as a comment or a number of pieces. */
function lastTask(index: number, turn: number, operationId: string): Pick<Draft, 'operationId' | 'extra'> {
  if (index % 6 === 5) {
    return {
      operationId: '67',
      extra: { 3: turn % 3 ? '' : 'Venatura irregolare', 4: `CL-${8800 + turn}`, 8: 14, 9: turn % 5, 10: 0 },
    };
  }
  return index % 6 === 4
    ? { operationId: '68', extra: { 3: '', 11: 20 + turn, 12: 'Bordo ABS', 13: 6 } }
    : { operationId };
}
