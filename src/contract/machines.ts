/**
 * A machine was switched on or off. The record also contains the counters of the machine at that moment, which depend
 * on the production line.
 */
export interface MachineOnOffRecord {
  id: number;
  /** "YES" once the record was transferred to the customer's own system. */
  sync: 'YES' | '';
  /** 1 once a user has verified the record. */
  verified?: 0 | 1;
  action: 0 | 1;
  timestamp?: string;
  /** Time of the record. Some production lines send it instead of `timestamp`. */
  iso_time?: string;
  program?: string;
  total_pieces?: number;
  good_pieces?: number;
  part_done?: number;
  program_name?: string;
  part_count?: number;
  work_piece_set_id?: string;
}

/** Record of a robot: how many parts it produced in one run of a program. */
export interface RobotRecord {
  id: number;
  timestamp: string;
  barcode: string;
  program: string;
  total_pieces: number;
  good_pieces: number;
}

/** Value of a machine's counter or sensor at a point in time. */
export interface MachineNodeValue {
  time?: string;
  /** Time of the value. Some production lines send it instead of `time`. */
  deviceTime?: string;
  value: string | number;
}

/** A setting of a machine. Undeclared fields must be sent back unchanged. */
export interface MachineParam {
  id: number;
  key: string;
  value: string;
  /** Display name. Only some production lines send one. */
  label?: string;
}

/** A production run, an alarm or a stop of the Rilvano production line. */
export interface RilvanoRecord {
  NR_RECORD: number;
  MACCHINA: string;
  DATA_INIZIO: string;
  DATA_FINE: string;
  COD_ALLARME?: string;
  DESCRIZIONE?: string;
  COD_FERMO?: string;
  MATRICOLA?: string;
  TEMPO_FER?: string;
}
