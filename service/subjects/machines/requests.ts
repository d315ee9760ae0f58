/*
 * Answers three questions about a machine's day: when it went on and off, what its finished runs
 * produced, and which values one of its nodes measured. Each handler gets the runs of the day from
 * `askedDay`, derives its records from them, drops those later than `until` and returns one page
 * through `pageOf`. Ids and flags are calculated from the day and the run's index, so nothing is
 * stored here.
 */
import type { MachineOnOffRecord, RobotRecord } from '../../../src/contract/machines';
import { ListRequest, listed } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import type { Person } from '../people/data';
import { askedMachine } from './asked-machine';
import { Machine, goodOf } from './machines';
import { Run, dayNumber, lastSecond, runsOn, timeOn } from './work-day';

/** On/off events, finished pieces and measured values of machines on one day. */
export const machineRequests: Requests = {
  signedIn: {
    'GET morvik/:line/list/on-off': ({ user, params, query }) => {
      const asked = askedDay(user, params.line, query);
      return pageOf(onOffRecords(asked), query);
    },

    'GET morvik/:line/list': ({ user, params, query }) => {
      const asked = askedDay(user, params.line, query);
      return pageOf(robotRecords(asked), query);
    },

    'GET morvik/:line/node/:node': ({ user, params, query }) => {
      const { machine, day, runs, until } = askedDay(user, params.line, query);
      const { nodes = {}, valueTime = 'time' } = machine;
      // `Object.hasOwn` keeps inherited names such as `toString` from passing as nodes. A machine
      // without `nodes` gets the refusal for any name.
      const node = Object.hasOwn(nodes, params.node)
        ? nodes[params.node]
        : refuse('Questa macchina non fornisce questo dato.', "This machine doesn't provide this data.");
      const values = node(runs, dayNumber(day))
        .filter(({ second }) => second <= until)
        .map(({ second, value }) => ({ [valueTime]: timeOn(day, second), value }));
      return pageOf(values, query);
    },
  },
};

interface AskedDay {
  machine: Machine;
  day: string;
  runs: readonly Run[];
  /** The last second of the day for which there is data. */
  until: number;
}

function askedDay(user: Person, line: string, query: Record<string, unknown>): AskedDay {
  const { machine, box } = askedMachine(user, line, query);
  const day = String(query['from_date']);
  // In a box where the machine doesn't stand, the lists are empty instead of refused.
  const runs = box.id === machine.boxId ? runsOn(day, machine) : [];
  return { machine, day, runs, until: lastSecond(day) };
}

function pageOf<Row extends object>(all: readonly Row[], query: ListRequest) {
  const { rows: items, total } = listed(all, query);
  return { items, total };
}

/**
 * Keeps the ids of different days apart. A run takes two ids, so this holds for indexes from 0 to
 * 2999.
 */
const EVENTS_A_DAY = 6000;

function onOffRecords({ machine, day, runs, until }: AskedDay): MachineOnOffRecord[] {
  const { counters, eventTime = 'timestamp' } = machine;
  const firstId = dayNumber(day) * EVENTS_A_DAY;
  return runs.flatMap(({ index, start, end, program, before, done }) => {
    // Runs 4, 13, 22 and so on are unverified.
    const verified: 0 | 1 = index % 9 === 4 ? 0 : 1;
    // Needs a verified run whose index isn't a multiple of 5: run 6 has 'YES', runs 4 and 5 have
    // an empty text.
    const sync: MachineOnOffRecord['sync'] = verified && index % 5 ? 'YES' : '';
    // For a run that takes the day's count from 12 to 15, the on event has `done` 12 and `pieces`
    // 0, and the off event has 15 and 3.
    const on = { second: start, action: 1, done: before, pieces: 0 } as const;
    const off = { second: end, action: 0, done, pieces: done - before } as const;
    // Events are filtered singly, so a run that is still going at `until` shows its on event
    // alone. Run 3 gets `firstId` + 6 for on and + 7 for off.
    return [on, off]
      .filter(({ second }) => second <= until)
      .map(({ second, action, ...counted }) => ({
        id: firstId + 2 * index + 1 - action,
        sync,
        verified,
        action,
        [eventTime]: timeOn(day, second),
        ...counters({ program, ...counted }),
      }));
  });
}

/** Log records of a robot's finished runs. Runs that were started by hand have no barcode. */
const robotRecords = ({ machine, day, runs, until }: AskedDay): RobotRecord[] =>
  runs
    .filter(({ end }) => end <= until)
    .map(({ index, end, program, before, done }) => {
      // Equals the id of the same run's off event. The barcode is derived from it: for app 25, id
      // 12001 gives 12001 * 97 = 1164097, padded to "8025001164097".
      const id = dayNumber(day) * EVENTS_A_DAY + 2 * index + 1;
      return {
        id,
        timestamp: timeOn(day, end),
        barcode: index % 13 === 6 ? '' : `80${machine.fid}${String(id * 97).padStart(9, '0')}`,
        program,
        total_pieces: done - before,
        good_pieces: goodOf(done - before),
      };
    });
