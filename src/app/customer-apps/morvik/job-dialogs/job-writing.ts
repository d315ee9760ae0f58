import { Injectable, inject } from '@angular/core';

import type { MorvikJob, MorvikJobInfo } from '../../../../contract/morvik';
import { isAsWritten } from '../../../core/beside-others';
import { clockOf, getDateString, readTime } from '../../../core/dates';
import { Create, CreateOnce } from '../../../core/once';
import { Seen } from '../../../core/seen';
import { plainNumber } from '../../../core/typed-values';
import { RequestFailure, isRefusal } from '../../../session/failure-styles';
import { updated } from '../../../session/filled';
import type { ListedJob } from '../morvik-edit-detail-ctrl';
import { MorvikEvents } from '../morvik-events';
import { ALL, MorvikSrv, NewJob } from '../morvik-srv';
import type { JobForm } from './job-forms';
import { listedLabels } from './job-labels';
import {
  JobWords,
  extraList,
  hasSameNames,
  jobBesideOthers,
  jobRecord,
  listedWords,
  withNames,
  wordsOf,
} from './job-words';

/** Creates, changes and removes jobs, and notifies the views that show jobs. */
@Injectable({ providedIn: 'root' })
export class JobWriting {
  private readonly events = inject(MorvikEvents);
  private readonly seen = inject(Seen);

  /**
   * Returns a function that creates a job. It can be called again after a lost response without creating a second job,
   * so use one function for as long as a form is open.
   *
   * The server doesn't send the id of the new job. The result is therefore a function that looks up the id.
   */
  creation(
    morvik: MorvikSrv,
    jobOf: (words: JobWords) => NewJob,
  ): Create<JobWords, { id: () => Promise<string> }> {
    const isCreated = (row: MorvikJob, words: JobWords) => isSameJob(row, jobOf(words));
    const once = new CreateOnce<JobWords, MorvikJob>(
      async (_, words) => words && loadSimilarJobs(jobOf(words), morvik),
      isCreated,
    );
    return async (written) => {
      const { thing, words } = await once.run(
        written,
        async () => void (await morvik.newJobInfo(jobOf(written))),
      );
      this.tell();
      const id = async () => {
        const jobs = thing
          ? [thing]
          : (await loadSimilarJobs(jobOf(words), morvik)).filter((row) => isCreated(row, words));
        return String(Math.max(...jobs.map(({ id }) => Number(id))));
      };
      return { thing: { id }, words };
    };
  }

  /** Saves what differs between `before` and `after`. Changes by other users to the remaining fields are kept. */
  async change(
    id: string,
    before: JobWords,
    after: JobWords,
    form: JobForm,
    morvik: MorvikSrv,
  ): Promise<void> {
    const now = await morvik.getJobInfo(id);
    const words = jobBesideOthers(before, after, wordsOf(now));
    await morvik.updateJobInfo(id, {
      data: jobRecord(words, morvik.userId, form.type(now.data)),
      extra: form.hasExtra(now.data) ? extraList(words, now, form.countsBad) : [],
    });
    this.tell();
  }

  /** Loads `load`, which belongs to a job that the user has opened from a list. */
  open<Answer>(load: () => Promise<Answer>, job: ListedJob, morvik: MorvikSrv): Promise<Answer> {
    return this.seen.open(load, () => isGone({ start_time: morvik.getFilterDate(), ...job }, morvik));
  }

  /** Removes a job of a list. If the user has also seen its details, pass them as `info`. */
  async remove(job: DatedJob, morvik: MorvikSrv, info?: MorvikJobInfo): Promise<void> {
    const find = () => findNamed(job, morvik);
    const show = () => this.tell();
    const words = (one: MorvikJobInfo) => ({ ...wordsOf(one), ...listedWords(one.data) });
    const deletion = {
      remove: () => morvik.removeJobInfo(job.id),
      isGone: () => isGone(job, morvik),
      drop: show,
    };
    const findListed = async () => updated(job, (await find()).data);
    await (info
      ? this.seen.delete({ item: info, find, words, labels: listedLabels, show }, deletion)
      : this.seen.delete(
          { item: job, find: findListed, words: listedWords, labels: listedLabels, show },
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

const isRefused = (failure: RequestFailure): boolean => isRefusal(failure) && !failure.unanswered;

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
