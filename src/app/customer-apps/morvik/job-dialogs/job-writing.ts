import { Injectable, inject } from '@angular/core';

import type { MorvikJob, MorvikJobInfo } from '../../../../contract/morvik';
import { clockOf, getDateString, readTime } from '../../../core/dates';
import { isAsWritten } from '../../../core/merge-changes';
import { Create, CreateOnce } from '../../../core/once';
import { StaleCheck } from '../../../core/stale-check';
import { plainNumber } from '../../../core/typed-values';
import { isRefused } from '../../../session/failure-styles';
import { updated } from '../../../session/with-defaults';
import type { ListedJob } from '../morvik-edit-detail-ctrl';
import { MorvikEvents } from '../morvik-events';
import { ALL, MorvikSrv, NewJob } from '../morvik-srv';
import type { JobForm } from './job-forms';
import { listedLabels } from './job-labels';
import {
  JobValues,
  extraList,
  hasSameNames,
  jobRecord,
  listedValues,
  mergeJobChanges,
  valuesOf,
  withNames,
} from './job-values';

/** Creates, changes and removes jobs, and notifies the views that show jobs. */
@Injectable({ providedIn: 'root' })
export class JobWriting {
  private readonly events = inject(MorvikEvents);
  private readonly staleCheck = inject(StaleCheck);

  /** The server doesn't send the id of the new job. The result is therefore a function that looks up the id. */
  creation(
    morvik: MorvikSrv,
    jobOf: (values: JobValues) => NewJob,
  ): Create<JobValues, { id: () => Promise<string> }> {
    const isCreated = (row: MorvikJob, values: JobValues) => isSameJob(row, jobOf(values));
    const once = new CreateOnce<JobValues, MorvikJob>(
      async (_, values) => values && loadSimilarJobs(jobOf(values), morvik),
      isCreated,
    );
    return async (written) => {
      const { record, values } = await once.run(
        written,
        async () => void (await morvik.newJobInfo(jobOf(written))),
      );
      this.tell();
      const id = async () => {
        const jobs = record
          ? [record]
          : (await loadSimilarJobs(jobOf(values), morvik)).filter((row) => isCreated(row, values));
        return String(Math.max(...jobs.map(({ id }) => Number(id))));
      };
      return { record: { id }, values };
    };
  }

  /** Saves what differs between `before` and `after`. Changes by other users to the remaining fields are kept. */
  async change(
    id: string,
    before: JobValues,
    after: JobValues,
    form: JobForm,
    morvik: MorvikSrv,
  ): Promise<void> {
    const now = await morvik.getJobInfo(id);
    const values = mergeJobChanges(before, after, valuesOf(now));
    await morvik.updateJobInfo(id, {
      data: jobRecord(values, morvik.userId, form.type(now.data)),
      extra: form.hasExtra(now.data) ? extraList(values, now, form.countsBad) : [],
    });
    this.tell();
  }

  /** Loads `load`, which belongs to a job that the user has opened from a list. */
  open<Answer>(load: () => Promise<Answer>, job: ListedJob, morvik: MorvikSrv): Promise<Answer> {
    return this.staleCheck.open(load, () => isGone({ start_time: morvik.getFilterDate(), ...job }, morvik));
  }

  /** Removes a job of a list. If the user has also seen its details, pass them as `info`. */
  async remove(job: DatedJob, morvik: MorvikSrv, info?: MorvikJobInfo): Promise<void> {
    const find = () => findNamed(job, morvik);
    const show = () => this.tell();
    const values = (one: MorvikJobInfo) => ({ ...valuesOf(one), ...listedValues(one.data) });
    const deletion = {
      remove: () => morvik.removeJobInfo(job.id),
      isGone: () => isGone(job, morvik),
      drop: show,
    };
    const findListed = async () => updated(job, (await find()).data);
    await (info
      ? this.staleCheck.delete({ item: info, find, values, labels: listedLabels, show }, deletion)
      : this.staleCheck.delete(
          { item: job, find: findListed, values: listedValues, labels: listedLabels, show },
          deletion,
        ));
  }

  private tell(): void {
    this.events.broadcast('morvikMachineInfoChangedNeedReload');
  }
}

/**
 * Whether the list doesn't contain a job and the server refuses to load it. Either alone proves nothing: the job may have
 * been moved to another day, or the server may refuse every request.
 */
const isGone = async (job: DatedJob, morvik: MorvikSrv): Promise<boolean> =>
  !(await loadSimilarJobs(job, morvik)).some(({ id }) => id === job.id) &&
  morvik.getJobInfo(job.id).then(() => false, isRefused);

/** Loads a job. If somebody has chosen another operator, for example, only the list of jobs has the new name. */
async function findNamed(known: DatedJob, morvik: MorvikSrv): Promise<MorvikJobInfo> {
  const info = await morvik.getJobInfo(known.id);
  const isListed = ({ id }: MorvikJob) => id === known.id;
  const listed = hasSameNames(info.data, known)
    ? known
    : (await loadSimilarJobs(info.data, morvik)).find(isListed);
  return { ...info, data: withNames(info.data, listed) };
}

type DatedJob = ListedJob & Pick<MorvikJob, 'start_time'>;

/**
 * Loads all jobs of the same day, type and operation. If the type is sent as `status`, the server returns all jobs at
 * once instead of pages.
 */
async function loadSimilarJobs(
  { type, start_time, operation_id }: DatedJob | NewJob,
  morvik: MorvikSrv,
): Promise<readonly MorvikJob[]> {
  const [status, operationId] = [type ?? 'user', operation_id || ALL];
  const query = { status, day: dayOf(start_time), operationId, page: 1, perPage: 100 };
  return (await morvik.getJobs(query)).data ?? [];
}

const dayOf = (time: string): string => getDateString(clockOf(readTime(time)));

const isSameJob = (row: MorvikJob, job: NewJob): boolean =>
  // The names belong to the ids, which are compared as well.
  isAsWritten({ ...row, user_name: undefined, station_name: undefined, operation_name: undefined }, job, {
    start_time: toSecond,
    end_time: toSecond,
    duration: plainNumber,
  });

const toSecond = (time: unknown): number => Math.floor(readTime(String(time)).getTime() / 1000);
