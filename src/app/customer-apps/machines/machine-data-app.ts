import type { MachineNodeValue, MachineOnOffRecord } from '../../../contract/machines';
import type { MACHINES } from '../../core/apps';

/** The measured values ("nodes") that a machine reports regularly, such as its number of parts. */
interface Nodes {
  /** Display names of the values, by the name that the service uses. */
  readonly names: Readonly<Record<string, string>>;
  /** Name of the value that is selected by default, as the service uses it. */
  readonly first: string;
  /** The field that contains the time of a value. */
  readonly time: Exclude<keyof MachineNodeValue, 'value'>;
}

/** Tells the service which parameters to load or change: those of one machine. */
export interface MachineParameters {
  /** Name of the machine in the URLs of its parameters. All robots have the same. */
  readonly line: string;
  /**
   * Distinguishes machines with the same `line`. Machines without a type have parameters with fixed names: these can't
   * be added or deleted, but everybody who sees them can change their values.
   */
  readonly type?: 1 | 2 | 3 | 4 | 5;
  /** Whether users can sort the table of parameters by "Action", the column with the buttons to edit and delete. */
  readonly isOrderedByAction?: true;
}

/** Names of the fields that only some machines send when they are switched on or off, mostly counters. */
export type Counter = keyof Omit<
  MachineOnOffRecord,
  'id' | 'sync' | 'verified' | 'action' | 'timestamp' | 'iso_time'
>;

/** Properties in which the machine apps differ. */
export interface MachineDataApp {
  readonly title: string;
  /** Name of the machine in the URLs of requests. */
  readonly line: string;
  /** The counters that this machine records when it is switched on or off, in the order of the table columns. */
  readonly counters: readonly Counter[];
  /** The field that contains the time when the machine was switched on or off. */
  readonly eventTime: 'timestamp' | 'iso_time';
  /** The values that the machine logs one by one. Absent for robots, which log whole records. */
  readonly nodes?: Nodes;
  readonly parameters: MachineParameters;
}

const robot = (type: 1 | 2 | 3): MachineDataApp => ({
  title: type === 1 ? 'Gorv Lenta' : `Gorv Lenta${type}`,
  line: `lenta${type}`,
  counters: ['program', 'total_pieces', 'good_pieces'],
  eventTime: 'timestamp',
  parameters: { line: 'lenta', type, ...(type > 1 && { isOrderedByAction: true }) },
});

const withFixedNames = (line: string) => ({ line, isOrderedByAction: true }) as const;
const plc = (address: string) => `ns=2;s=/Random/Plc/${address}`;

/** The machine apps by app id. */
export const machineDataApps: Readonly<Record<number, MachineDataApp>> = {
  25: robot(1),
  31: robot(2),
  32: robot(3),
  27: {
    title: 'Belcaro',
    line: 'belcaro',
    counters: ['part_done', 'program_name'],
    eventTime: 'timestamp',
    nodes: {
      names: {
        PartToDo: 'Part ToDo',
        PartDone: 'Part Done',
        PartTotal: 'Part Total',
        MinPartTime: 'Min Part Time',
        MaxPartTime: 'Max Part Time',
        AveragePartTime: 'Average Part Time',
        ProgramName: 'Program Name',
      },
      first: 'PartToDo',
      time: 'time',
    },
    parameters: { line: 'belcaro', type: 4 },
  },
  30: {
    title: 'Quandel',
    line: 'quandel',
    counters: ['part_count', 'work_piece_set_id'],
    eventTime: 'timestamp',
    nodes: {
      names: {
        part_count: 'PartCount',
        nc_start_aktiv: 'NCStartAktiv',
        new_work_piece: 'NewWorkPiece',
        max_storage_size: 'MaxStorageSize',
        work_piece_set_id: 'WorkPiece.Set.ID',
      },
      first: 'part_count',
      time: 'deviceTime',
    },
    parameters: { line: 'quandel', type: 5 },
  },
  29: {
    title: 'Tavessa',
    line: 'tavessa',
    counters: ['part_done', 'program_name'],
    eventTime: 'iso_time',
    nodes: {
      names: {
        Plc_M32_0: plc('M32.0'),
        Plc_3780_3: plc('3780.3'),
        Plc_DB2130_DBX2_0: plc('DB2130.DBX2.0'),
        Plc_DB2130_DBX2_1: plc('DB2130.DBX2.1'),
        Plc_DB11_DBX6_0: plc('DB11.DBX6.0'),
        Plc_DB11_DBX6_1: plc('DB11.DBX6.1'),
        Plc_DB11_DBX6_2: plc('DB11.DBX6.2'),
        Plc_DB21_DBX35_0: plc('DB21.DBX35.0'),
        Plc_DB94_DBD35: plc('DB94.DBD35'),
        Channel_ProgramInfo_selectedWorkPProg: 'ns=2;s=/Channel/ProgramInfo/selectedWorkPProg',
        Channel_Parameter_R_u1_451: 'ns=2;s=/Channel/Parameter/R[u1,451]',
      },
      first: 'Plc_DB94_DBD35',
      time: 'time',
    },
    parameters: withFixedNames('tavessa'),
  },
  37: {
    title: 'Qd',
    line: 'qd',
    counters: ['part_done', 'program_name'],
    eventTime: 'iso_time',
    nodes: {
      names: {
        Channel_State_selectedWorkPProg: 'ns=2;s=/Channel/ProgramInfo/selectedWorkPProg',
        Channel_State_actParts: 'ns=2;s=/Channel/State/actParts',
        Channel_State_progStatus: 'ns=2;s=/Channel/State/progStatus',
      },
      first: 'Channel_State_actParts',
      time: 'time',
    },
    parameters: withFixedNames('qd'),
  },
} satisfies Record<(typeof MACHINES)[number], MachineDataApp>;
