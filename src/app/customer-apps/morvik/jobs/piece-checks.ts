import { afterRenderEffect, computed, inject, signal, untracked } from '@angular/core';

import type { MorvikExtraEntry, MorvikJob } from '../../../../contract/morvik';
import { Drawing } from '../../../core/drawing';
import { nextFrame } from '../../../core/next-frame';
import { Turns } from '../../../core/turns';
import { EXTRA_IDS } from '../extra-entries';
import { MorvikSrv } from '../morvik-srv';

/** Those of this operation count pieces. */
const COUNTED = '66';
/** Requests at a time. */
const FEW = 3;

/** Tells which jobs have made fewer good pieces than pieces. Each has to be asked for by itself, once its row is there. */
export class PieceChecks {
  private readonly drawing = inject(Drawing);
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly turns = new Turns(FEW);
  private readonly asked = new WeakSet<MorvikJob>();
  private readonly faulty = signal<ReadonlySet<string>>(new Set());

  /** `shown` are the jobs on the page. */
  constructor(shown: () => readonly MorvikJob[]) {
    const counted = computed(() => shown().filter(({ operation_id }) => String(operation_id) === COUNTED));
    afterRenderEffect((onCleanup) => {
      const jobs = counted();
      const left = new AbortController();
      onCleanup(() => left.abort());
      untracked(() => void this.check(jobs, left.signal));
    });
  }

  isFaulty({ id }: MorvikJob): boolean {
    return this.faulty().has(id);
  }

  private async check(jobs: readonly MorvikJob[], left: AbortSignal): Promise<void> {
    await nextFrame();
    // Behind the rest of the rows, which come in parts.
    await this.drawing.inTurn(() => undefined);
    await Promise.all(jobs.map((job) => this.checkOne(job, left)));
  }

  private async checkOne(job: MorvikJob, left: AbortSignal): Promise<void> {
    const end = await this.turns.take();
    try {
      // Another order of the same rows tells nothing new.
      if (!left.aborted && !this.asked.has(job)) {
        const entries = await this.morvikSrv.getExtraJobInfo(job.id);
        this.asked.add(job);
        this.tell(job, areUnequal(entries));
      }
    } catch {
      // It says nothing of the pieces, and the next load asks again.
    } finally {
      end();
    }
  }

  /** Most jobs are as they were: then nothing has to be drawn. */
  private tell({ id }: MorvikJob, isFaulty: boolean): void {
    if (this.faulty().has(id) !== isFaulty) {
      const others = [...this.faulty()].filter((other) => other !== id);
      this.faulty.set(new Set(isFaulty ? [...others, id] : others));
    }
  }
}

function areUnequal(entries: readonly MorvikExtraEntry[]): boolean {
  const valueOf = (wanted: number) =>
    String(entries.find(({ id }) => Number(id) === wanted)?.value ?? '').trim();
  return valueOf(EXTRA_IDS.total) !== valueOf(EXTRA_IDS.good);
}
