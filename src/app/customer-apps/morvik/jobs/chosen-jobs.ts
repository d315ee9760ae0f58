import { computed, inject, signal } from '@angular/core';

import type { MorvikJob } from '../../../../contract/morvik';
import { StaleCheck } from '../../../core/stale-check';
import { unlessRefused } from '../../../session/failure-styles';
import { updated } from '../../../session/with-defaults';
import { PartList } from '../../../ui/table/part-list';
import { DayData } from '../day-data';
import { listedTogether, listedValues } from '../job-dialogs/job-values';
import { isLocked } from '../job-rules';
import { ALL, MorvikSrv } from '../morvik-srv';
import { Switches } from '../switches';

/** The operation to filter by: `ALL`, or the `operation_id` of an operation of the day. */
interface ChosenOperation {
  readonly id: string;
  readonly name: string;
}

interface LoadedJobs {
  readonly rows: readonly MorvikJob[];
  readonly page: number;
  readonly total: number;
  readonly areAllVerified: boolean;
  readonly status: string;
  readonly operationId: string;
  /**
   * When the jobs were requested, as a number that grows with each request. "Verified" switches that were saved later
   * override the state in `rows`.
   */
  readonly askedAt: number;
}

const ALL_OPERATIONS: ChosenOperation = { id: ALL, name: '' };

/** The jobs of a day, filtered by either status or operation. */
export class ChosenJobs {
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly staleCheck = inject(StaleCheck);
  private readonly chosenStatus = signal(ALL);
  private readonly chosenOperation = signal(ALL_OPERATIONS);
  private readonly verified = new Switches();

  readonly status = this.chosenStatus.asReadonly();
  readonly operation = this.chosenOperation.asReadonly();
  readonly operations = new DayData((day) => this.morvikSrv.getOperations(day));
  readonly ofDay = new DayData((day) => this.ask(day));
  /**
   * The response for the selected filters. It is `undefined` while a new filter is loading, since users would take the
   * old jobs for the new result.
   */
  private readonly told = computed(() => {
    const reply = this.ofDay.reply();
    return reply?.status === this.status() && reply.operationId === this.operation().id ? reply : undefined;
  });
  readonly list = new PartList<MorvikJob>(this.ofDay.loading, this.told, () => this.load(), {
    perPage: 30,
  });
  /**
   * Whether all jobs are verified, including those on other pages. Becomes `false` as soon as the user marks one of
   * them as not verified.
   */
  readonly areAllVerified = computed(() => {
    const reply = this.told();
    return !!reply?.areAllVerified && reply.rows.every((job) => job.checked !== '1' || this.isVerified(job));
  });

  constructor() {
    this.operations.follow();
    this.ofDay.follow();
  }

  isVerified({ id, checked }: MorvikJob): boolean {
    return this.verified.isOn(id, checked === '1', this.told()?.askedAt);
  }

  verify(job: MorvikJob, isVerified: boolean): void {
    const morvik = this.morvikSrv.copy();
    const { id, user_name, operation_name } = job;
    const change = {
      id,
      name: `${user_name}, ${operation_name}`,
      wasOn: this.isVerified(job),
      send: async (isOn: boolean) => {
        const latest = await findLatest(job, morvik);
        if (isOn) {
          await this.staleCheck.check({ item: job, find: async () => latest, values: listedValues });
        }
        await sendVerified(latest, isOn, morvik);
        const isLast = this.told()?.rows.every((row) => isLocked(row) || this.isVerified(row));
        if (isOn && isLast && this.status() === ALL) {
          // Only the server knows whether the jobs on the other pages are verified, too.
          void this.load();
        }
      },
    };
    void this.verified.turn(change, isVerified);
  }

  /** Throws if somebody else has changed the jobs on this page since the user saw them, and loads them again. */
  checkShown(morvik: MorvikSrv): Promise<void> {
    const shown = this.told()!;
    const { status, operationId, page } = shown;
    const [day, { perPage }] = [this.ofDay.day(), this.list.choice()];
    return this.staleCheck.check({
      item: shown,
      find: async () => {
        const { data: rows = [] } = await morvik.getJobs({ status, day, operationId, page, perPage });
        return { ...shown, rows };
      },
      // Machines and robots add records all the time: these don't count.
      values: ({ rows }) => listedTogether(rows.filter(({ type }) => type === 'user')),
      show: () => this.load(),
    });
  }

  /**
   * Loads the operations that were recorded on `day`, and clears the operation filter. The jobs are loaded separately.
   */
  followDay(day: string): void {
    this.chosenOperation.set(ALL_OPERATIONS);
    void this.operations.load(day);
  }

  chooseStatus(status: string): void {
    this.chosenStatus.set(status);
    this.chosenOperation.set(ALL_OPERATIONS);
    void this.load();
  }

  chooseOperation(id: string): void {
    const operation = this.operations.reply()?.find(({ operation_id }) => operation_id === id);
    this.chosenOperation.set(operation ? { id, name: operation.name } : ALL_OPERATIONS);
    this.chosenStatus.set(ALL);
    void this.load();
  }

  reset(): void {
    this.chosenStatus.set(ALL);
    this.followDay(this.ofDay.day());
    void this.load();
  }

  load(): Promise<void> {
    return this.ofDay.load();
  }

  private async ask(day: string): Promise<LoadedJobs> {
    // If both have failed, the page shows only the error of the jobs, with one button to try again.
    if (this.operations.loading.failure()) {
      void this.operations.load();
    }
    const [status, operationId, askedAt] = [this.status(), this.operation().id, this.verified.now()];
    const jobs = await this.list.read(async (page, perPage) => {
      const reply = await this.morvikSrv.getJobs({ status, day, operationId, page, perPage });
      const { data: rows = [], total = rows.length, allChecked } = reply;
      // Only the response for all statuses is divided into pages.
      return { rows, total: status === ALL ? total : rows.length, areAllVerified: allChecked === 1 };
    });
    return { ...jobs, status, operationId, askedAt };
  }
}

/** Loads a job again. If that is refused, the request that changes the job will show the reason. */
async function findLatest(job: MorvikJob, morvik: MorvikSrv): Promise<MorvikJob> {
  const found = await unlessRefused(morvik.getJobInfo(job.id));
  return found ? updated(job, found.data) : job;
}

/**
 * Marks a job as verified or not verified. The server requires further fields, so `job` has to be its latest version:
 * corrections by other users are kept.
 */
async function sendVerified(job: MorvikJob, isVerified: boolean, morvik: MorvikSrv): Promise<void> {
  const { userId: modified_by } = morvik;
  const { id, order_key, station_id, user_id, operation_id } = job;
  const checked = isVerified ? '1' : '0';
  await morvik.updateJobInfo(id, {
    data: { order_key, station_id, user_id, operation_id, checked, modified_by },
  });
}
