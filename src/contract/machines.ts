/** A machine went on or off. Its counters are those of that moment; each line has some of them. */
export interface MachineOnOffRecord {
  id: number;
  /** "YES" once the customer's own system knows of it. */
  sync: 'YES' | '';
  /** 0: nobody has made sure of it yet. */
  verified?: 0 | 1;
  action: 0 | 1;
  timestamp?: string;
  /** What some lines call the same. */
  iso_time?: string;
  program?: string;
  total_pieces?: number;
  good_pieces?: number;
  part_done?: number;
  program_name?: string;
  part_count?: number;
  work_piece_set_id?: string;
}

/** What a robot has made. */
export interface RobotRecord {
  id: number;
  timestamp: string;
  barcode: string;
  program: string;
  total_pieces: number;
  good_pieces: number;
}

/** What one of the values of a machine was at a time. */
export interface MachineNodeValue {
  time?: string;
  /** What some lines call the same. */
  deviceTime?: string;
  value: string | number;
}

/** How a machine is set. What else a line tells of it comes back as it was sent. */
export interface MachineParam {
  id: number;
  key: string;
  value: string;
  /** What people call it, in lines that know. */
  label?: string;
}

/** What a production line has made, why it gave alarm, or why it stood still. */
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
