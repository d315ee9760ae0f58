import { Injectable, inject } from '@angular/core';

import type {
  MorvikConfirmedHours,
  MorvikExtraEntry,
  MorvikGivenExtra,
  MorvikHoursRecord,
  MorvikJob,
  MorvikJobChange,
  MorvikJobInfo,
  MorvikJobs,
  MorvikMachine,
  MorvikMachineDay,
  MorvikMachinesHours,
  MorvikOnOffDay,
  MorvikOnOffPair,
  MorvikOnOffWork,
  MorvikOperation,
  MorvikOrder,
  MorvikOrderJob,
  MorvikQualityTest,
  MorvikSynch,
  MorvikUser,
  MorvikUserDay,
  MorvikUserJob,
  MorvikUserMonth,
  MorvikUsersHours,
} from '../../../contract/morvik';
import { isDayString, serviceDay } from '../../core/dates';
import { MorvikServer } from '../../core/morvik-server';
import { Auth } from '../../session/auth';
import { path } from '../../session/path';
import { queryStringGenerator } from '../../session/query-string';
import { Defaults, withDefaults } from '../../session/with-defaults';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';

const DAY = 'morvikFilterDate';

/** Value of a filter that excludes nothing. */
export const ALL = 'all';

export interface JobsQuery {
  /**
   * Value of the status filter: `ALL`, "user" or "machine" for who has worked, "verified" or "noverified", "synch" or
   * "not-synch" for whether the customer's management system has received the job.
   */
  status: string;
  /** A date like "2026-03-05", as every `day` in this file. */
  day: string;
  /** Id of an operation, or `ALL`. */
  operationId: string;
  page: number;
  perPage: number;
}

/** The job to create from a validated pair of records: the start ("on") and the stop ("off") of an operator's work. */
export interface ValidatedPair extends Pick<
  MorvikJob,
  | 'start_time'
  | 'end_time'
  | 'order_key'
  | 'station_id'
  | 'station_name'
  | 'user_id'
  | 'user_name'
  | 'operation_name'
> {
  operation_id: number;
  checked: 1;
  duration: number;
  type: 'user';
  jobIds: string[];
  extra: MorvikExtraEntry[];
}

export interface NewJob extends MorvikJobChange {
  user_name?: string;
  operation_name?: string;
  station_name?: string;
  extra: [];
}

/** What the "verified" switch in the list of jobs sends. */
export type Verification = Pick<
  MorvikJob,
  'order_key' | 'station_id' | 'user_id' | 'operation_id' | 'checked'
> &
  Pick<MorvikJobChange, 'modified_by'>;

export interface RequiredHours {
  user_id: string;
  month_date: string;
  validated_by: number;
  worked_duration: number;
  required_duration: number | string;
  remaining_duration: number;
}

/**
 * The lists with the working hours of an operator: the jobs of a day, the days of a month, and the records of when work
 * started and stopped on a day.
 */
export interface HoursViews {
  day: MorvikUserJob[];
  monthly: MorvikUserMonth;
  alarm: MorvikOnOffWork[];
}

/**
 * Requests of all Morvik apps, which show the jobs and hours of a production. `uId` identifies an operator in the list
 * of working hours.
 */
@Injectable({ providedIn: 'root' })
export class MorvikSrv {
  private readonly user = inject(Auth).user;
  private readonly server = inject(MorvikServer);
  private readonly env = inject(ENVIRONMENT_GLOBALS).MORVIK.env;
  private day?: string;

  /** Id of the signed-in user, sent as the author of a change. */
  get userId(): number {
    return this.user()!.id;
  }

  /**
   * Returns a copy that keeps using the current box after the user has opened another one. Use it for work in several
   * steps, and for dialogs.
   */
  copy(): MorvikSrv {
    return Object.create(this, { server: { value: this.server.copy() } }) as MorvikSrv;
  }

  /**
   * The day that is selected on all tabs. A new browser window starts with the day that was selected last, or with
   * today after the user has signed out.
   */
  getFilterDate(): string {
    const stored = localStorage.getItem(DAY) ?? '';
    const day = isDayString(stored) ? (this.day ?? stored) : serviceDay();
    if (day !== this.day) {
      this.setFilterDate(day);
    }
    return day;
  }

  setFilterDate(day: string): void {
    this.day = day;
    localStorage.setItem(DAY, day);
  }

  /**
   * Loads the jobs of a day. For a `status` other than `ALL` the server ignores the page and returns all jobs at once.
   */
  getJobs({ status, day, operationId, page, perPage }: JobsQuery): Promise<MorvikJobs> {
    const jobs = this.server.get<MorvikJobs>(
      path`list/${status}/${day}` +
        (status === ALL ? '/pagination' : '') +
        this.query({ ...ofOperation(operationId), env: this.env, page, per_page: perPage }),
    );
    return withDefaults(jobs, { data: [jobDefaults] });
  }

  getExtraJobInfo(jobId: string): Promise<MorvikExtraEntry[]> {
    return withDefaults(this.server.get(path`extrainfo/${jobId}` + this.query()), [{ id: '' }]);
  }

  getJobInfo(jobId: string): Promise<MorvikJobInfo> {
    return withDefaults(this.server.get(path`job/${jobId}` + this.query()), {
      // Only lists always contain the names of a job.
      data: { ...jobDefaults, user_name: String, station_name: String, operation_name: String },
      extraInfo: [{ extra_info_id: '' }],
    });
  }

  updateJobInfo(
    jobId: string,
    body: { data: MorvikJobChange | Verification; extra?: MorvikGivenExtra[] },
  ): Promise<unknown> {
    return this.server.postChange(path`job/${jobId}` + this.query(), body);
  }

  removeJobInfo(jobId: string): Promise<unknown> {
    return this.server.deleteItem(path`job/${jobId}` + this.query());
  }

  newJobInfo(body: NewJob | ValidatedPair): Promise<unknown> {
    return this.server.post('alpha-job' + this.query(), body);
  }

  getUsers(): Promise<MorvikUser[]> {
    return withDefaults(this.server.get('list/users' + this.query()), [{ userId: '', userName: '' }]);
  }

  getMachines(): Promise<MorvikMachine[]> {
    return withDefaults(this.server.get('list/machines' + this.query()), [
      { stationId: '', stationName: '' },
    ]);
  }

  /** Loads the operations that were recorded on `day`, or all operations. */
  getOperations(day?: string): Promise<MorvikOperation[]> {
    const operations = this.server.get<MorvikOperation[]>(
      'list/operations' + this.query({ ...(day && { start_time: day }), env: this.env }),
    );
    return withDefaults(operations, [operationDefaults]);
  }

  /** Loads the operations of operators and machines, without those of robots and leak tests. */
  getUserOperations(): Promise<MorvikOperation[]> {
    return withDefaults(this.server.get('list/user-operations' + this.query()), [operationDefaults]);
  }

  markAllDone(isDone: boolean, day: string, operationId: string): Promise<MorvikJobs> {
    return this.server.postChange(
      path`update/all/${Number(isDone)}/${this.userId}/${day}` +
        this.query({ ...ofOperation(operationId), env: this.env }),
      undefined,
    );
  }

  requestManualSynch(): Promise<unknown> {
    return this.server.withLongTimeout.post('manual-synch/synch-view' + this.query(), {});
  }

  getLastManualSynchRequest(): Promise<MorvikSynch> {
    return this.server.get('manual-synch/synch-view' + this.query());
  }

  getUsersDuration(day: string): Promise<MorvikUsersHours> {
    return withDefaults(this.server.get(path`list/users/hours/${day}` + this.query()), {
      data: [
        {
          id: '',
          uId: '',
          userName: '',
          user_on_off: false,
          user_on_off_validated: Boolean,
          workingDurationDetail: { barcode: String, hh: '', mm: '' },
          allowed_to_synch: Boolean,
          deleted_user: 0,
        },
      ],
    });
  }

  getExtraUserHoursInfo<View extends keyof HoursViews>(
    uId: string,
    day: string,
    view: View,
  ): Promise<HoursViews[View]> {
    const user = `1${uId}`;
    const address = {
      day: path`list/users/hours/${user}/${day}`,
      monthly: path`list/users/hours/${user}/${day}/monthly`,
      alarm: path`list/user/${user}/on-off/hours/${day}/per-machine`,
    }[view];
    const defaults: { [Each in keyof HoursViews]: Defaults<HoursViews[Each]> } = {
      day: [{ ...stateDefaults, ...namesDefaults }],
      monthly: { data: [dayDefaults], workingDuration: '' },
      alarm: [
        {
          data: [workDefaults],
          actions: { operation_map_title: '' },
          data_raw: [jobDefaults],
          validatedAll: false,
        },
      ],
    };
    const hours = this.server.get(address + this.query());
    return withDefaults(hours as Promise<HoursViews[View]>, defaults[view] as Defaults<HoursViews[View]>);
  }

  /** Loads the records of when operators started ("on") and stopped ("off") work on a day. */
  getUserHoursInfo(day: string): Promise<MorvikOnOffDay> {
    return withDefaults(this.server.get(path`list/users/on-off/hours/${day}/per-machine` + this.query()), {
      items: [
        {
          ...workDefaults,
          id: '',
          user_id: '',
          user_name: '',
          data_not_matched: [{ ...recordDefaults, checked: '0' }],
        },
      ],
      users: [{ user_id: '', user_name: '' }],
    });
  }

  updateUserHoursInfo(
    uId: string,
    hours: MorvikHoursRecord & { deleted_user: '0' | '1'; deleted_user_id: string },
  ): Promise<unknown> {
    return this.server.postChange(path`user-working-hours/${uId}` + this.query(), hours);
  }

  /**
   * Confirms how long an operator has to work on a day. Send this with `ChangeOnce`, which checks after a lost response
   * whether that was confirmed.
   */
  validateRemainingDuration(hours: RequiredHours): Promise<MorvikConfirmedHours> {
    return this.server.withLongTimeout.post('verify/all/remaining/hours' + this.query(), hours);
  }

  updateAllowedToSynch(uId: string, day: string): Promise<unknown> {
    const address = path`gamma/allow-synch/users/${userKey(uId)}/${day}/${this.userId}`;
    return this.server.postChange(address + this.query(), {});
  }

  removeAllowedToSynch(uId: string, day: string): Promise<unknown> {
    const address = path`gamma/dis-allow-synch/users/${userKey(uId)}/${day}/${this.userId}`;
    return this.server.deleteItem(address + this.query());
  }

  updateAllAllowedToSynch(day: string): Promise<unknown> {
    const address = path`gamma/all-allow-user-hour-synch/${day}/${this.userId}`;
    return this.server.postChange(address + this.query(), {});
  }

  getMachinesDuration(day: string): Promise<MorvikMachinesHours> {
    return withDefaults(this.server.get(path`list/machines/hours/${day}` + this.query()), {
      data: [
        {
          data: [jobDefaults],
          'last-operation': { operation_id: '' },
          'error-operation': 0,
          'total-duration': '',
          validated: false,
          synced: false,
        },
      ],
      'total-duration': '',
    });
  }

  getExtraMachineHoursInfo(stationId: string, day: string): Promise<MorvikMachineDay> {
    return withDefaults(this.server.get(path`list/machines/${stationId}/hours/${day}` + this.query()), {
      jobs: [
        {
          orderKey: '',
          articolo: '',
          data: {
            data: [{ ...stateDefaults, operation_name: '', user_name: '' }],
            totalDuration: '',
            durationFinal: '',
          },
        },
      ],
      needValidation: false,
      errorOperation: false,
    });
  }

  /**
   * Verifies the jobs of a machine on a day. Send this with `ChangeOnce`, which checks after a lost response whether the
   * jobs were verified.
   */
  validateMachineDuration(jobIds: readonly string[], day: string): Promise<unknown> {
    const address = path`verify/all/machine/hours/${this.userId}/${day}`;
    return this.server.withLongTimeout.post(address + this.query(), { data: jobIds });
  }

  getOrdersDuration(day: string): Promise<readonly MorvikOrder[]> {
    return withDefaults(this.server.get(path`list/orders/${day}` + this.query()), [
      {
        orderKey: '',
        articolo: '',
        articolo_desc: '',
        completed_order_percentage: 0,
        total_duration: '',
        total_duration_mc: '',
      },
    ]);
  }

  getExtraOrderHoursInfo(orderKey: string, day: string): Promise<readonly MorvikOrderJob[]> {
    return withDefaults(this.server.get(path`list/orders/${orderKey}/${day}` + this.query()), [
      { user_name: '', station_name: '', operation_name: '', duration: Number },
    ]);
  }

  getQualityTestJobs(day: string): Promise<readonly MorvikQualityTest[]> {
    return withDefaults(this.server.get(path`list/jobs/quality-test/${day}` + this.query()), [
      { id: '', user_name: '', qrcode: '', operation_name: '' },
    ]);
  }

  /** The query string. The order of `pairs` matters, since the URL is signed. */
  private query(pairs: Record<string, number | string> = { env: this.env }): string {
    return `?${queryStringGenerator(pairs)}`;
  }
}

const stateDefaults = { id: '', checked: '0', synch_gamma_env: '', error: 0, test: 0 } as const;
const namesDefaults = { user_name: '', station_name: '', operation_name: '' };
const jobDefaults = {
  ...stateDefaults,
  ...namesDefaults,
  user_id: '',
  station_id: '',
  operation_id: '',
  order_key: String,
  start_time: '',
  end_time: '',
  duration: Number,
} satisfies Defaults<MorvikJob>;
const recordDefaults = { id: '', operation_name: '', order_key: '', station_id: '', user_id: '' };
const pairDefaults: Defaults<MorvikOnOffPair> = {
  // A pair without one of these can't become a job.
  on: () => ({ ...recordDefaults, ...namesDefaults }),
  off: () => ({ ...recordDefaults, ...namesDefaults }),
  onOff: () => ({ operation_on_off: 0, operation_map_title: '' }),
  on_off_validate: false,
  raw: Number,
  duration: '',
  extra: [{ extra_info_id: '' }],
  good_pcs: 0,
};
const operationDefaults: Defaults<MorvikOperation> = { id: '', operation_id: '', name: '' };
const dayDefaults: Defaults<MorvikUserDay> = {
  day: '',
  duration: '',
  duration_overlapped: '',
  raw_duration: 0,
  raw_duration_overlapped: Number,
  remaining_duration_synch: 0,
};
const workDefaults = {
  is_user_on_off_validated: false,
  station_name: '',
  operation_map_title: '',
  data: [pairDefaults],
};

const ofOperation = (operationId: string): { operation_id?: string } =>
  operationId === ALL ? {} : { operation_id: operationId };

/** Some URLs identify an operator by the `uId` with a "1" in front. */
const userKey = (uId: string): string => `1${uId}`;
