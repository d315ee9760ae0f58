import type { MachineNodeValue, MachineOnOffRecord } from '../../../contract/machines';
import type { MACHINES } from '../../core/apps';

/** The values that a machine tells again and again. */
interface Nodes {
  /** By the service's name, as people read them. */
  readonly names: Readonly<Record<string, string>>;
  readonly first: string;
  /** What the machine calls the time of a value. */
  readonly time: Exclude<keyof MachineNodeValue, 'value'>;
}

/** Where the parameters of a machine are kept. */
export interface MachineParameters {
  /** Its word for them in addresses. The robots share one. */
  readonly line: string;
  /**
   * Tells a machine from others of its line. Those without one have parameters with a name, which can't be added or deleted:
   * they only get another value, by whoever sees them.
   */
  readonly type?: 1 | 2 | 3 | 4 | 5;
  /** The service also orders them by what can be done with them. */
  readonly isOrderedByAction?: true;
}

/** What a machine counts. */
export type Counter = keyof Omit<
  MachineOnOffRecord,
  'id' | 'sync' | 'verified' | 'action' | 'timestamp' | 'iso_time'
>;

/** All that is particular to one of the machine apps. */
export interface MachineDataApp {
  readonly title: string;
  /** The machine's word in addresses. */
  readonly line: string;
  /** What it tells whenever it goes on or off, in the order of the columns. */
  readonly counters: readonly Counter[];
  /** What it calls the time of that. */
  readonly eventTime: 'timestamp' | 'iso_time';
  /** Absent: a robot. Its log has whole records, and the service keeps the order of its on/off events, in pages. */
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

const named = (line: string) => ({ line, isOrderedByAction: true }) as const;
const plc = (address: string) => `ns=2;s=/Random/Plc/${address}`;

/** By the id of the app. */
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
    parameters: named('tavessa'),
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
    parameters: named('qd'),
  },
} satisfies Record<(typeof MACHINES)[number], MachineDataApp>;
