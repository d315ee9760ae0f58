import { afterRenderEffect, computed, inject, signal, untracked } from '@angular/core';

import type { MorvikExtraEntry, MorvikJob } from '../../../../contract/morvik';
import { Drawing } from '../../../core/drawing';
import { nextFrame } from '../../../core/next-frame';
import { Turns } from '../../../core/turns';
import { plainNumber } from '../../../core/typed-values';
import { EXTRA_IDS } from '../extra-entries';
import { MorvikSrv } from '../morvik-srv';

/** Id of the operation whose jobs count pieces. */
const COUNTING_OPERATION = '66';
const MAX_PARALLEL_REQUESTS = 3;

/**
 * Finds the jobs in which not all pieces were good. That takes a request for each job, sent after its row was rendered.
 */
export class PieceChecks {
  private readonly drawing = inject(Drawing);
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly turns = new Turns(MAX_PARALLEL_REQUESTS);
  private readonly asked = new WeakSet<MorvikJob>();
  private readonly faulty = signal<ReadonlySet<string>>(new Set());

  /** `shown` returns the jobs on the current page. */
  constructor(shown: () => readonly MorvikJob[]) {
    const counted = computed(() =>
      shown().filter(({ operation_id }) => String(operation_id) === COUNTING_OPERATION),
    );
    afterRenderEffect((onCleanup) => {
      const jobs = counted();
      const controller = new AbortController();
      onCleanup(() => controller.abort());
      untracked(() => void this.check(jobs, controller.signal));
    });
  }

  isFaulty({ id }: MorvikJob): boolean {
    return this.faulty().has(id);
  }

  private async check(jobs: readonly MorvikJob[], abortSignal: AbortSignal): Promise<void> {
    await nextFrame();
    // Wait until all rows are rendered, which happens in several steps.
    await this.drawing.inTurn(() => undefined);
    await Promise.all(jobs.map((job) => this.checkOne(job, abortSignal)));
  }

  private async checkOne(job: MorvikJob, abortSignal: AbortSignal): Promise<void> {
    const end = await this.turns.take();
    try {
      // Check each job only once, even if the user sorts the rows.
      if (!abortSignal.aborted && !this.asked.has(job)) {
        const entries = await this.morvikSrv.getExtraJobInfo(job.id);
        this.asked.add(job);
        this.tell(job, hasBadPieces(entries));
      }
    } catch {
      // Without a response, the job gets no warning. The next load of the list tries again.
    } finally {
      end();
    }
  }

  /** Changes the signal only if necessary, since most results are the same as before and need no rendering. */
  private tell({ id }: MorvikJob, isFaulty: boolean): void {
    if (this.faulty().has(id) !== isFaulty) {
      const others = [...this.faulty()].filter((other) => other !== id);
      this.faulty.set(new Set(isFaulty ? [...others, id] : others));
    }
  }
}

function hasBadPieces(entries: readonly MorvikExtraEntry[]): boolean {
  const valueOf = (wanted: number) => plainNumber(entries.find(({ id }) => Number(id) === wanted)?.value);
  return valueOf(EXTRA_IDS.total) !== valueOf(EXTRA_IDS.good);
}
