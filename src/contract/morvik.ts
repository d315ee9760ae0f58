import type { Bit, TextId } from './basics';

/** A period of work by an operator or a machine, or the record of a robot. The service calls robots "pimsel". */
export interface MorvikJob {
  id: TextId;
  type: 'user' | 'machine' | 'pimsel';
  user_id: TextId;
  user_name: string;
  station_id: TextId;
  station_name: string;
  operation_id: TextId;
  operation_name: string;
  /** Barcode of the order. */
  order_key?: string;
  CODICE_ORDINE?: string;
  ARTICOLO?: string;
  start_time: string;
  end_time: string;
  /** Seconds. */
  duration: number;
  /** "1" if the job has been verified. */
  checked: Bit;
  /** "YES" once the job was transferred to the customer's management system, after which it can't be changed. */
  synch_gamma_env: 'YES' | '';
  error: 0 | 1;
  error_message?: string;
  test: 0 | 1;
  extraInfoExist: 0 | 1;
}

type JobNames = 'user_name' | 'station_name' | 'operation_name';

/** A job that was loaded by its id. Only lists always contain its names. */
export type MorvikUnnamedJob = Omit<MorvikJob, JobNames> & Partial<Pick<MorvikJob, JobNames>>;

export interface MorvikJobs {
  /** Absent if there are no jobs. */
  data?: MorvikJob[];
  total?: number;
  allChecked: 0 | 1;
  'total-duration': string;
}

/** An additional detail of a job, such as the number of parts produced. `id` tells which detail it is. */
export interface MorvikExtraEntry {
  id: TextId;
  value: number | string;
}

/** An additional detail of a job, in a response that also contains the job itself. */
export interface MorvikExtraInfoEntry {
  extra_info_id: TextId;
  value: number | string;
  /** 1 if the value can be edited. */
  extraInfoExist: 0 | 1;
}

export interface MorvikJobInfo {
  data: MorvikUnnamedJob;
  extraInfo: MorvikExtraInfoEntry[];
}

export interface MorvikUser {
  userId: TextId;
  userName: string;
}

export interface MorvikMachine {
  stationId: TextId;
  stationName: string;
}

export interface MorvikOperation {
  id: TextId;
  operation_id: TextId;
  name: string;
}

/** When a synchronisation of the jobs was last requested, and when it last finished. */
export interface MorvikSynch {
  requested_on?: string;
  synched_on?: string;
}

/** Working time of an operator on one day. */
export interface MorvikUserHours {
  id: TextId;
  uId: TextId;
  userName: string;
  /** Worked time, such as "7:45:00". Absent if the operator did not work. */
  duration?: string;
  /** `duration` with overlapping jobs counted only once. */
  duration_overlapped?: string;
  user_on_off: boolean;
  user_on_off_validated?: boolean;
  /** Required working time, such as "8:00". */
  workingDuration?: string;
  /**
   * When the required hours are saved, the client sends this record back, including fields that are not declared here.
   */
  workingDurationDetail: MorvikHoursRecord;
  barcodeDetail?: { articolo?: string };
  /**
   * Whether the hours may be transferred to the customer's management system. Absent if there are none to
   * transfer.
   */
  allowed_to_synch?: boolean;
  deleted_user: 0 | 1;
}

export interface MorvikHoursRecord {
  barcode?: string;
  hh: number | string;
  mm: number | string;
}

export interface MorvikUsersHours {
  data?: MorvikUserHours[];
  'total-duration'?: string;
}

/** A job in the list of an operator's day. */
export interface MorvikUserJob extends Pick<MorvikJob, 'id' | 'checked' | 'synch_gamma_env' | JobNames> {
  duration_readable: string;
  duration_overlapped_readable: string;
}

/** One day in the monthly overview of an operator. */
export interface MorvikUserDay {
  day: string;
  duration: string;
  duration_overlapped: string;
  /** Seconds. */
  raw_duration: number;
  /** Absent if no jobs overlap. */
  raw_duration_overlapped?: number;
  /** Required working time: "8:00", "08:00:00" or a number of seconds. */
  workingDuration?: number | string;
  workingDuration_hour: number | string;
  workingDuration_minute: number | string;
  /** Required time minus worked time, such as "0:15:00". Absent until the required hours are confirmed. */
  remaining_duration?: string;
  remaining_duration_synch: 0 | 1;
}

export interface MorvikUserMonth {
  data?: MorvikUserDay[];
  workingDuration: string;
}

export type MorvikConfirmedHours = Pick<
  MorvikUserDay,
  'remaining_duration' | 'workingDuration' | 'workingDuration_hour' | 'workingDuration_minute'
>;

/** Record of when an operator started or stopped work. */
interface OnOffRecord extends Pick<MorvikJob, 'id' | 'operation_name' | 'station_id' | 'user_id'> {
  order_key: string;
  order_num: string;
  article: string;
}

/** The start or the stop in a pair. */
export interface MorvikPairedRecord extends OnOffRecord, Pick<MorvikJob, 'station_name' | 'user_name'> {
  /** Time in the format that the server accepts when it is sent back. */
  start_time_raw: string;
}

/** A start without its stop, or a stop without its start. */
export interface MorvikSingleRecord extends OnOffRecord, Pick<MorvikJob, 'checked' | 'start_time'> {
  synch_gamma_env?: MorvikJob['synch_gamma_env'];
}

/**
 * A start ("on") and stop ("off") of an operator at a station. Validating the pair turns it into a job. While somebody
 * corrects the records of the day, a part of it may be missing.
 */
export interface MorvikOnOffPair {
  on?: MorvikPairedRecord;
  off?: MorvikPairedRecord;
  /** Operation of the job that is created from this start and stop. */
  onOff?: { operation_on_off: number; operation_map_title: string };
  on_off_validate: boolean;
  /** Seconds between start and stop. Without this value, no job can be created from them. */
  raw?: number;
  duration: string;
  extra: Pick<MorvikExtraInfoEntry, 'extra_info_id' | 'value'>[];
  good_pcs: number;
}

/** Starts and stops of an operator on one day, for one kind of work, grouped by station. */
export interface MorvikOnOffWork {
  data?: {
    station_name: string;
    is_user_on_off_validated: boolean;
    operation_map_title: string;
    data: MorvikOnOffPair[];
  }[];
  actions: { operation_map_title: string };
  /** All starts and stops of the day, including a start without its stop, or a stop without its start. */
  data_raw?: MorvikJob[];
  validatedAll: boolean;
  warning?: string;
}

/** Starts and stops of one operator at one station, for one kind of work. */
export interface MorvikOnOffGroup {
  id: TextId;
  user_id: TextId;
  user_name: string;
  operation_map_title: string;
  station_name: string;
  is_user_on_off_validated: boolean;
  ids?: string[];
  data?: MorvikOnOffPair[];
  warning?: string;
  data_not_matched?: MorvikSingleRecord[];
}

export interface MorvikOnOffDay {
  items?: MorvikOnOffGroup[];
  users?: { user_id: TextId; user_name: string }[];
}

/** Running time of a machine on one day. */
export interface MorvikMachineHours {
  /** The first job contains the name of the machine. */
  data: MorvikJob[];
  'last-operation': { operation_id: TextId };
  'error-operation': 0 | 1;
  'total-duration': string;
  validated: boolean;
  synced: boolean;
}

export interface MorvikMachinesHours {
  data?: MorvikMachineHours[];
  'total-duration': string;
}

/** A job in the list of a machine's day. */
export type MorvikMachineJob = Pick<
  MorvikJob,
  'id' | 'operation_name' | 'order_key' | 'user_name' | 'start_time' | 'checked' | 'synch_gamma_env'
>;

export interface MorvikMachineDay {
  /** Jobs grouped by the order that the machine worked on. */
  jobs?: {
    orderKey: string;
    articolo: string;
    data: { data: MorvikMachineJob[]; totalDuration: string; durationFinal: string };
  }[];
  needValidation?: boolean;
  errorOperation?: boolean;
}

/** Progress of an order. */
export interface MorvikOrder {
  orderKey: string;
  articolo: string;
  articolo_desc: string;
  completed_order_percentage: number;
  request_order_count: number;
  overall_count_pieces: number;
  today_count_pieces: number;
  remaining_order_count: number;
  /** Total working time of operators, such as "12:30:00". */
  total_duration: string;
  /** Total running time of machines, such as "12:30:00". */
  total_duration_mc: string;
}

export interface MorvikOrderJob {
  user_name: string;
  station_name: string;
  type: MorvikJob['type'];
  operation_name: string;
  /** Position of this step in the production sequence. */
  sequenza: number;
  /** Seconds. */
  duration: number;
  start_time: string;
}

/** A leak test of a product. */
export interface MorvikQualityTest {
  id: TextId;
  user_name: string;
  /** QR code on the product. */
  qrcode: string;
  /** The tested zone of the product. */
  operation_name: string;
}

/** Request body that changes a job. */
export interface MorvikJobChange {
  start_time: string;
  end_time: string;
  order_key: string;
  station_id: TextId;
  user_id: TextId;
  operation_id: TextId;
  checked: 0 | 1;
  modified_by: number;
  duration: number;
  type?: MorvikJob['type'];
}

export interface MorvikGivenExtra {
  extra_info_id: number;
  value: number | string;
  /** Only for the detail "class barcode": the number of parts in each of the classes A, B and C. */
  data?: Omit<MorvikGivenExtra, 'data'>[];
}
