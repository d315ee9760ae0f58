import type { MachineNodeValue, MachineOnOffRecord, RobotRecord } from '../../../contract/machines';

/** A value that a machine tells again and again, by the service's name and by that which people read. */
type Nodes = Readonly<Record<string, string>>;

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

/** All that is particular to one of the machine apps. */
export interface MachineDataApp {
  readonly title: string;
  /** The machine's word in addresses. */
  readonly line: string;
  /** What is told of each time that it went on or off, in the order of the columns. */
  readonly onOff: readonly (keyof MachineOnOffRecord)[];
  /** Its log has whole records, and the service keeps the order of its on/off events, in pages. */
  readonly isRobot?: true;
  /** Absent: a robot. */
  readonly nodes?: Nodes;
  readonly firstNode?: string;
  readonly log: readonly (keyof RobotRecord)[] | readonly (keyof MachineNodeValue)[];
  readonly parameters: MachineParameters;
}

const robot = (type: 1 | 2 | 3): MachineDataApp => ({
  title: type === 1 ? 'Gorv Lenta' : `Gorv Lenta${type}`,
  line: `lenta${type}`,
  isRobot: true,
  onOff: ['id', 'timestamp', 'action', 'program', 'total_pieces', 'good_pieces'],
  log: ['id', 'timestamp', 'barcode', 'program', 'total_pieces', 'good_pieces'],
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
    onOff: ['id', 'timestamp', 'action', 'part_done', 'program_name'],
    nodes: {
      PartToDo: 'Part ToDo',
      PartDone: 'Part Done',
      PartTotal: 'Part Total',
      MinPartTime: 'Min Part Time',
      MaxPartTime: 'Max Part Time',
      AveragePartTime: 'Average Part Time',
      ProgramName: 'Program Name',
    },
    firstNode: 'PartToDo',
    log: ['time', 'value'],
    parameters: { line: 'belcaro', type: 4 },
  },
  30: {
    title: 'Quandel',
    line: 'quandel',
    onOff: ['id', 'timestamp', 'action', 'part_count', 'work_piece_set_id'],
    nodes: {
      part_count: 'PartCount',
      nc_start_aktiv: 'NCStartAktiv',
      new_work_piece: 'NewWorkPiece',
      max_storage_size: 'MaxStorageSize',
      work_piece_set_id: 'WorkPiece.Set.ID',
    },
    firstNode: 'part_count',
    log: ['deviceTime', 'value'],
    parameters: { line: 'quandel', type: 5 },
  },
  29: {
    title: 'Tavessa',
    line: 'tavessa',
    onOff: ['id', 'iso_time', 'action', 'part_done', 'program_name'],
    nodes: {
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
    firstNode: 'Plc_DB94_DBD35',
    log: ['time', 'value'],
    parameters: named('tavessa'),
  },
  37: {
    title: 'Qd',
    line: 'qd',
    onOff: ['id', 'iso_time', 'action', 'part_done', 'program_name'],
    nodes: {
      Channel_State_selectedWorkPProg: 'ns=2;s=/Channel/ProgramInfo/selectedWorkPProg',
      Channel_State_actParts: 'ns=2;s=/Channel/State/actParts',
      Channel_State_progStatus: 'ns=2;s=/Channel/State/progStatus',
    },
    firstNode: 'Channel_State_actParts',
    log: ['time', 'value'],
    parameters: named('qd'),
  },
};
