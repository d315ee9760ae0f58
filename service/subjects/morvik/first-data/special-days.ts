import { pickAt } from '../../../data/many';
import { machineSwitch, operators, userSwitches } from '../workshop';
import type { WorkDay } from './calendar';
import { Draft, orderAt, recordAt, switchRecords, work } from './work';

const [SETTING_UP, ASSEMBLING, ALARM] = userSwitches;
const ASSEMBLY_LINE = '17';
const BASES = '800440';

/** Operators whose jobs on the last work day are listed below, in place of an ordinary shift. */
const [ELIA, SARA, PIERO] = ['21', '22', '23'];

/**
 * Id of an operator who has left the company and did not work on the last work day. Nobody else has an ordinary shift
 * at the assembly line, so its hours on that day are exactly those of the jobs below.
 */
export const IRINA = '27';

/** Operators without an ordinary shift on the last work day. */
export const withoutShift = [ELIA, SARA, PIERO, IRINA];

const clock = (time: string): number => {
  const [hours, minutes] = time.split(':').map(Number);
  return hours * 60 + minutes;
};

/** Typical mistakes and open tasks that a supervisor finds on the next morning. */
export function lastWorkDayJobs(day: WorkDay): Draft[] {
  const atAssemblyLine = (uId: string, operationId: string) => ({
    uId,
    operationId,
    stationId: ASSEMBLY_LINE,
    orderKey: BASES,
  });
  const span = (from: string, to: string) => [clock(from), clock(to)] as const;
  const job = (from: string, to: string, details: ReturnType<typeof atAssemblyLine>) =>
    work(day, ...span(from, to), details);
  return [
    // These jobs overlap: 8:50 in total, but 8:20 if the overlap counts once.
    job('06:00', '10:10', atAssemblyLine(ELIA, '26')),
    job('09:30', '10:00', atAssemblyLine(ELIA, '25')),
    job('10:30', '14:40', atAssemblyLine(ELIA, '26')),
    // Sara forgot to end the second job, which should have lasted until 14:20.
    job('06:00', '10:00', atAssemblyLine(SARA, '26')),
    job('10:20', '23:50', atAssemblyLine(SARA, '26')),
    ...switchRecords(day, span('06:10', '10:10'), ASSEMBLING, {
      ...atAssemblyLine(PIERO, ''),
      extra: { 1: 24, 6: 22 },
    }),
    job('10:30', '14:00', atAssemblyLine(PIERO, '26')),
    // An "on" record without an "off", a pair without duration, and a barcode that lacks a digit.
    recordAt(day, clock('07:00'), {
      uId: '25',
      stationId: '15',
      operationId: SETTING_UP.on,
      orderKey: '800433',
    }),
    ...switchRecords(day, span('14:30', '14:30'), ALARM, { uId: '26', stationId: '16', orderKey: '800436' }),
    work(day, clock('13:48'), clock('14:00'), {
      uId: '24',
      stationId: '14',
      operationId: '23',
      orderKey: '80043',
    }),
    // This machine is already running, so it is switched on twice.
    recordAt(day, clock('06:30'), {
      uId: '26',
      type: 'machine',
      stationId: '16',
      operationId: machineSwitch.on,
      orderKey: '800436',
    }),
  ];
}

/** Returns jobs of two and a half minutes each, for the day with 2,000 jobs. */
export const shortJobs = (day: WorkDay, count: number): Draft[] =>
  Array.from({ length: count }, (_, index) => {
    const operator = index % operators.length;
    const turn = Math.floor(index / operators.length);
    const stationId = String(11 + (operator % 8));
    const start = (operator % 2 ? 6 : 14) * 60 + turn * 2.75;
    return work(day, start, start + 2.5, {
      uId: operators[operator].uId,
      stationId,
      orderKey: orderAt(day, stationId),
      ...(turn % 8 === 7
        ? { operationId: '66', extra: { 1: 2, 2: 1, 6: turn % 3 ? 2 : 1, 7: turn % 3 ? 0 : 1 } }
        : { operationId: pickAt(turn)(['20', '21', '22', '23', '25']) }),
    });
  });
