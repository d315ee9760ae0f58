import type { Bit } from './basics';

/** What an operator or a machine did, or a robot has recorded. */
export interface MorvikJob {
  id: string;
  type: 'user' | 'machine' | 'pimsel';
  user_id: string;
  user_name: string;
  station_id: string;
  station_name: string;
  operation_id: string;
  operation_name: string;
  /** The barcode of the order. */
  order_key: string;
  CODICE_ORDINE: string;
  ARTICOLO: string;
  order_num: string;
  article: string;
  start_time: string;
  end_time: string;
  /** As the server takes it back. */
  start_time_raw: string;
  /** In seconds. */
  duration: number;
  /** "1" once somebody has verified it. */
  checked: Bit;
  /** The customer's management system knows of it: nothing changes any more. */
  synch_gamma_env: 'YES' | '';
  error: 0 | 1;
  error_message: string;
  test: 0 | 1;
  extraInfoExist: 0 | 1;
}

export interface MorvikJobs {
  /** Absent where there are none. */
  data?: MorvikJob[];
  total?: number;
  allChecked: 0 | 1;
  'total-duration': string;
}

/** What is known of a job beyond its hours, such as its pieces: `extraEntries` tells each by its id. */
export interface MorvikExtraEntry {
  id: number | string;
  value: number | string;
}

/** The same, as it is read and written with its job. */
export interface MorvikExtraInfoEntry {
  extra_info_id: number | string;
  value: number | string;
  /** 0: not to be written. */
  extraInfoExist: number | string;
}

export interface MorvikJobInfo {
  data: MorvikJob;
  extraInfo: MorvikExtraInfoEntry[];
}

export interface MorvikUser {
  userId: string;
  userName: string;
}

export interface MorvikMachine {
  stationId: string;
  stationName: string;
}

export interface MorvikOperation {
  id: string;
  operation_id: string;
  name: string;
}

/** When the view of the jobs was to be brought up to date last, and when it was. */
export interface MorvikSynch {
  requested_on?: string;
  synched_on?: string;
}

/** The working time of an operator on a day. */
export interface MorvikUserHours {
  id: number | string;
  uId: number | string;
  userName: string;
  /** Absent where nobody has worked. */
  duration?: string;
  /** The same, without what was counted twice. */
  duration_overlapped?: string;
  user_on_off: boolean;
  user_on_off_validated: boolean;
  /** The hours that are required. */
  workingDuration?: string;
  /** What else the server tells of it is sent back as it came. */
  workingDurationDetail: MorvikHoursRecord;
  barcodeDetail?: { articolo?: string };
  /** Absent where it doesn't apply. */
  allowed_to_synch?: boolean | null;
  deleted_user: 0 | 1;
}

export interface MorvikHoursRecord {
  barcode: string;
  hh: number | string;
  mm: number | string;
}

export interface MorvikUsersHours {
  data?: MorvikUserHours[];
  'total-duration'?: string;
}

/** One of an operator's day. */
export interface MorvikUserJob extends MorvikJob {
  duration_readable: string;
  duration_overlapped_readable: string;
}

/** A day in the month of an operator. */
export interface MorvikUserDay {
  day: string;
  duration: string;
  duration_overlapped: string;
  /** In seconds. */
  raw_duration: number;
  raw_duration_overlapped: number;
  workingDuration: string;
  workingDuration_hour: number | string;
  workingDuration_minute: number | string;
  /** Once the required hours are confirmed. */
  remaining_duration?: string;
  remaining_duration_synch: 0 | 1;
}

export interface MorvikUserMonth {
  data?: MorvikUserDay[];
  workingDuration: string;
}

export type MorvikConfirmedHours = Required<
  Pick<
    MorvikUserDay,
    'remaining_duration' | 'workingDuration' | 'workingDuration_hour' | 'workingDuration_minute'
  >
>;

/** When an operator began at a station, and when they ended. Once validated, it is a job. */
export interface MorvikOnOffPair {
  on: MorvikJob;
  off: MorvikJob;
  /** The job that it becomes. */
  onOff: { operation_on_off: number; operation_map_title: string };
  on_off_validate: boolean;
  /** Its length in seconds. Without one it can't be validated. */
  raw?: number;
  duration: string;
  extra: Pick<MorvikExtraInfoEntry, 'extra_info_id' | 'value'>[];
  good_pcs: number;
}

/** What an operator did of one kind on a day, station by station. */
export interface MorvikOnOffWork {
  data?: {
    station_name: string;
    is_user_on_off_validated: boolean;
    operation_map_title: string;
    data: MorvikOnOffPair[];
  }[];
  actions: { operation_map_title: string };
  /** What the pairs were made of. */
  data_raw?: MorvikJob[];
  validatedAll: boolean;
  warning?: string;
}

/** What one operator did of one kind at one station. */
export interface MorvikOnOffGroup {
  id: number | string;
  user_id: string;
  user_name: string;
  operation_map_title: string;
  station_name: string;
  is_user_on_off_validated: boolean;
  ids?: (number | string)[];
  data?: MorvikOnOffPair[];
  warning?: string;
  /** An "on" without its "off", or the other way round. */
  data_not_matched?: MorvikJob[];
}

export interface MorvikOnOffDay {
  items?: MorvikOnOffGroup[];
  users?: { user_id: string; user_name: string }[];
}

/** What a machine did on a day. */
export interface MorvikMachineHours {
  /** The first one tells which machine it is. */
  data: MorvikJob[];
  'last-operation': { operation_id: string };
  'error-operation': 0 | 1;
  'total-duration': string;
  validated: boolean;
  synced: boolean;
}

export interface MorvikMachinesHours {
  data?: MorvikMachineHours[];
  'total-duration': string;
}

export interface MorvikMachineDay {
  /** By the order that it worked on. */
  jobs?: {
    orderKey: string;
    articolo: string;
    data: { data: MorvikJob[]; totalDuration: string; durationFinal: string };
  }[];
  needValidation?: boolean;
  errorOperation?: boolean;
}

/** How far an order is. */
export interface MorvikOrder {
  orderKey: string;
  articolo: string;
  articolo_desc: string;
  completed_order_percentage: number;
  request_order_count: number;
  overall_count_pieces: number;
  today_count_pieces: number;
  remaining_order_count: number;
  /** Of operators. */
  total_duration: string;
  /** Of machines. */
  total_duration_mc: string;
}

export interface MorvikOrderJob {
  user_name: string;
  station_name: string;
  type: MorvikJob['type'];
  operation_name: string;
  /** Its place among the steps of the order. */
  sequenza: number;
  /** In seconds. */
  duration: number;
  start_time: string;
}

/** A product was tested for leaks. */
export interface MorvikQualityTest {
  id: string;
  user_name: string;
  /** The code on the product. */
  qrcode: string;
  /** The zone that was tested. */
  operation_name: string;
}

/** Of a job that is changed. */
export interface MorvikJobChange {
  start_time: string;
  end_time: string;
  order_key: string;
  station_id: string;
  user_id: string;
  operation_id: string;
  checked: 0 | 1;
  modified_by: number;
  duration: number;
  type?: MorvikJob['type'];
}

export interface MorvikGivenExtra {
  extra_info_id: number;
  value: number | string;
  /** What belongs to a barcode of classes. */
  data?: Omit<MorvikGivenExtra, 'data'>[];
}
