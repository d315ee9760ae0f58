import { pickAt } from '../../../data/many';
import { ROBOT, machineSwitch, operators, stations } from '../workshop';
import type { WorkDay } from './calendar';
import { Draft, orderAt, recordAt } from './work';

/** When machines are switched on and off, in minutes after midnight. Every third one also runs at night. */
const DAY_RUNS = [
  [365, 598],
  [620, 835],
  [850, 1075],
  [1105, 1310],
] as const;
const NIGHT_RUNS = [[1, 352], ...DAY_RUNS, [1325, 1438]] as const;

/** The last two stations have no machine: all work there is manual. */
const WITH_MACHINE = stations.slice(0, 6);
const TESTS = ['7101', '7102', '7103', '7104'];

/** On/off records of machines, cycles of a robot, and leak tests of products. */
export const machinesOn = (day: WorkDay): Draft[] => [
  ...WITH_MACHINE.flatMap(({ id: stationId }, index) =>
    (index % 3 === 0 ? NIGHT_RUNS : DAY_RUNS).flatMap(([on, off], run) => {
      const details = {
        uId: pickAt(day.index + index + run)(operators).uId,
        type: 'machine',
        stationId,
        orderKey: orderAt(day, stationId, run > 2 ? 1 : 0),
      } as const;
      const shifted = (day.index * 7 + index * 3) % 11;
      return [
        recordAt(day, on + (on > 60 ? shifted : 0), { ...details, operationId: machineSwitch.on }),
        recordAt(day, off - shifted, {
          ...details,
          operationId: machineSwitch.off,
          extra: { 1: 60 + 7 * shifted },
        }),
      ];
    }),
  ),
  ...[395, 655, 905, 1165].map((at, index) =>
    recordAt(day, at, {
      uId: operators[8].uId,
      type: 'pimsel',
      stationId: '14',
      operationId: ROBOT.id,
      orderKey: orderAt(day, '14', index % 2),
    }),
  ),
  ...Array.from({ length: 8 }, (_, index) =>
    recordAt(day, 430 + index * 97, {
      uId: operators[index % 2 ? 6 : 1].uId,
      stationId: '18',
      operationId: pickAt(index)(TESTS),
      orderKey: '800440',
      extra: { 5: `BL-${20_000 + day.index * 8 + index}` },
    }),
  ),
];
