import type { MachineOnOffRecord, RobotRecord } from '../../../src/contract/machines';
import { ListRequest, listed } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { askedMachine } from './asked-machine';
import { Machine, goodOf } from './machines';
import { Run, busiestDay, dayNumber, hasBeen, runsOn, timeOn } from './work-day';

/** What machines have told of a day. */
export const machineRequests: Requests = {
  signedIn: {
    'GET morvik/:line/list/on-off': ({ user, params, query }) => {
      const { machine, day, runs } = askedDay(user, params.line, query);
      return pageOf(onOffRecords(machine, day, runs), query);
    },

    'GET morvik/:line/list': ({ user, params, query }) => {
      const { day, runs } = askedDay(user, params.line, query);
      return pageOf(robotRecords(day, runs), query);
    },

    'GET morvik/:line/node/:node': ({ user, params, query }) => {
      const { machine, day, runs } = askedDay(user, params.line, query);
      const { nodes = {}, valueTime = 'time' } = machine;
      const node = Object.hasOwn(nodes, params.node)
        ? nodes[params.node]
        : refuse('Questa macchina non ha questo valore.', 'This machine has no such value.');
      const values = node(runs, dayNumber(day))
        .map(({ second, value }) => ({ [valueTime]: timeOn(day, second), value }))
        .filter((row) => hasBeen(String(row[valueTime])));
      return pageOf(values, query);
    },
  },
};

type Asked = Parameters<typeof askedMachine>;

function askedDay(user: Asked[0], line: string, query: Asked[2]) {
  const { machine, box } = askedMachine(user, line, query);
  const day = String(query['from_date']);
  // A loose contact at its door, all day long.
  const isLoose = machine.line === 'belcaro' && day === busiestDay();
  const runs = box.id === machine.boxId ? runsOn(day, isLoose ? { ...machine, runs: 2500 } : machine) : [];
  return { machine, day, runs };
}

function pageOf<Row extends object>(all: readonly Row[], query: ListRequest) {
  const { rows: items, total } = listed(all, query);
  return { items, total };
}

const EVENTS_A_DAY = 6000;

function onOffRecords(machine: Machine, day: string, runs: readonly Run[]): MachineOnOffRecord[] {
  const { counters, eventTime = 'timestamp' } = machine;
  const firstId = dayNumber(day) * EVENTS_A_DAY;
  return runs.flatMap(({ index, start, end, program, before, done }) => {
    const verified: 0 | 1 = index % 9 === 4 ? 0 : 1;
    const sync: MachineOnOffRecord['sync'] = verified && index % 5 ? 'YES' : '';
    const on = { second: start, action: 1, done: before, pieces: 0 } as const;
    const off = { second: end, action: 0, done, pieces: done - before } as const;
    return [on, off]
      .map(({ second, action, ...counted }) => ({
        id: firstId + 2 * index + 1 - action,
        sync,
        verified,
        action,
        [eventTime]: timeOn(day, second),
        ...counters({ program, ...counted }),
      }))
      .filter((event) => hasBeen(String(event[eventTime])));
  });
}

/** One for each run, once it has ended. What is started by hand has no barcode. */
const robotRecords = (day: string, runs: readonly Run[]): RobotRecord[] =>
  runs
    .map(({ index, end, program, before, done }) => {
      const id = dayNumber(day) * EVENTS_A_DAY + 2 * index + 1;
      return {
        id,
        timestamp: timeOn(day, end),
        barcode: index % 13 === 6 ? '' : `80${String(id * 7919).padStart(11, '0')}`,
        program,
        total_pieces: done - before,
        good_pieces: goodOf(done - before),
      };
    })
    .filter(({ timestamp }) => hasBeen(timestamp));
