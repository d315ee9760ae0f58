import type { MachineOnOffRecord } from '../../../src/contract/machines';
import { lines } from '../../data/many';
import { Node, perPart, perProgram, perSwitch } from './nodes';
import type { Pace } from './work-day';

/** State of a machine when it is switched on or off. */
export interface Counters {
  program: string;
  /** Parts finished on this day so far. */
  done: number;
  /** Parts finished since the machine was last switched on. */
  pieces: number;
}

export interface Machine extends Pace {
  /** Id of the machine's app. */
  readonly fid: string;
  /**
   * Name of the machine in URLs. `params` is its name in URLs of parameters, which the robots share: `type` tells them
   * apart.
   */
  readonly line: string;
  readonly params: string;
  readonly type?: number;
  /** Box in which the machine stands. In other boxes its app shows no data. */
  readonly boxId: number;
  readonly counters: (counters: Counters) => Partial<MachineOnOffRecord>;
  /** Names of the time fields in on/off events and in measured values, if they differ from `timestamp` and `time`. */
  readonly eventTime?: 'iso_time';
  readonly valueTime?: 'deviceTime';
  readonly nodes?: Readonly<Record<string, Node>>;
}

const robot = (fid: string, type: number, runs: number): Machine => ({
  fid,
  line: `lenta${type}`,
  params: 'lenta',
  type,
  boxId: 130,
  runs,
  secondsPerPart: 35 + 5 * type,
  programs: lines(`
    ANTA_600
    ANTA_450
    FIANCO_720
    RIPIANO_564
    CASSETTO_H140`),
  counters: ({ program, pieces }) => ({ program, total_pieces: pieces, good_pieces: goodOf(pieces) }),
});

/** Returns how many of the pieces are good. Now and then, one is spoilt. */
export const goodOf = (pieces: number): number => pieces - (pieces % 4 === 3 ? 1 : 0);

const named = ({ program, done }: Counters) => ({ part_done: done, program_name: program });

const longPrograms = lines(`
  /Lavori/Cucine/Ferri-Arredi/Ante/anta-rovere-spazzolato-600x2100-maniglia-incassata.prg
  /Lavori/Librerie/Teatro-Comunale/modulo-noce-12.prg
  /Lavori/Prove/battuta-45.prg`);

export const machines: readonly Machine[] = [
  robot('25', 1, 130),
  robot('31', 2, 110),
  robot('32', 3, 64),
  {
    fid: '27',
    line: 'belcaro',
    params: 'belcaro',
    type: 4,
    boxId: 102,
    runs: 60,
    looseRuns: 2500,
    secondsPerPart: 90,
    programs: lines(`
      Anta rovere 600
      Top cucina isola
      Fianco libreria
      Testiera hotel`),
    counters: named,
    nodes: {
      PartToDo: perPart(({ done }) => 800 - done),
      PartDone: perPart(({ done }) => done),
      PartTotal: perPart(({ done, day }) => day * 800 + done),
      MinPartTime: perPart(({ done }) => 71 - (done % 3)),
      MaxPartTime: perPart(({ done }) => 118 + (done % 11)),
      AveragePartTime: perPart(({ done }) => 88 + (done % 5) / 2),
      ProgramName: perProgram(),
    },
  },
  {
    fid: '30',
    line: 'quandel',
    params: 'quandel',
    type: 5,
    boxId: 102,
    runs: 48,
    secondsPerPart: 140,
    programs: lines(`
      SET-0412-A
      SET-0412-B
      SET-0377`),
    counters: ({ program, done }) => ({ part_count: done, work_piece_set_id: program }),
    valueTime: 'deviceTime',
    nodes: {
      part_count: perPart(({ done }) => done),
      nc_start_aktiv: perSwitch(1, 0),
      new_work_piece: perPart(({ done }) => done % 2),
      max_storage_size: perSwitch(24, 24),
      work_piece_set_id: perProgram(),
    },
  },
  {
    fid: '29',
    line: 'tavessa',
    params: 'tavessa',
    boxId: 130,
    runs: 70,
    secondsPerPart: 110,
    programs: longPrograms,
    counters: named,
    eventTime: 'iso_time',
    nodes: {
      Plc_M32_0: perSwitch('true', 'false'),
      Plc_3780_3: perSwitch('false', 'true'),
      Plc_DB2130_DBX2_0: perSwitch('true', 'false'),
      Plc_DB2130_DBX2_1: perSwitch('false', 'true'),
      Plc_DB11_DBX6_0: perSwitch('true', 'false'),
      Plc_DB11_DBX6_1: perSwitch('false', 'false'),
      Plc_DB11_DBX6_2: perSwitch('true', 'true'),
      Plc_DB21_DBX35_0: perSwitch('true', 'false'),
      Plc_DB94_DBD35: perPart(({ done }) => done),
      Channel_ProgramInfo_selectedWorkPProg: perProgram(),
      Channel_Parameter_R_u1_451: perPart(({ done }) => 18 + (done % 7) / 4),
    },
  },
  {
    fid: '37',
    line: 'qd',
    params: 'qd',
    boxId: 102,
    runs: 54,
    secondsPerPart: 125,
    programs: longPrograms,
    counters: named,
    eventTime: 'iso_time',
    nodes: {
      Channel_State_selectedWorkPProg: perProgram(),
      Channel_State_actParts: perPart(({ done }) => done),
      Channel_State_progStatus: perSwitch(3, 5),
    },
  },
];
